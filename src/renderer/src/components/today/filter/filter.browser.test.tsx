import { useState } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { DEFAULT_TASK_VIEW } from '../../../../../shared/taskView';
import { useTovrin } from '../../../store/index';
import { aTask } from '../../../testing/fixtures';
import { applyTaskView } from './applyTaskView';
import { TaskFilterSortBar } from './TaskFilterSortBar';

const { keyboard } = userEvent;
const named = (name: string) => page.getByRole('button', { name, exact: true });
const box = (name: string) => page.getByRole('checkbox', { name });

const TASKS = [
  aTask('Essay', { projectId: 'school', priority: 'high' }),
  aTask('Laundry', { projectId: 'home' }),
  aTask('Call', { priority: 'low' }),
];

function List() {
  const [view, setView] = useState(DEFAULT_TASK_VIEW);
  return (
    <>
      <TaskFilterSortBar value={view} onChange={setView} />
      <output>{applyTaskView(TASKS, view, 'en').map(({ title }) => `${title} `)}</output>
    </>
  );
}

const expectList = (titles: string) => expect.element(page.getByRole('status')).toHaveTextContent(titles);

test('a list is narrowed and sorted with the keyboard, and widened again without losing its order', async () => {
  const projects = ['Default', 'School', 'Home'].map((name) => ({ id: name.toLowerCase(), name }));
  useTovrin.setState({ projects });
  await render(<List />);
  // Without a tag there is nothing to choose.
  await expect.element(named('Tags')).toHaveAttribute('aria-disabled', 'true');
  await expect.element(named('Ascending')).toHaveAttribute('aria-disabled', 'true');

  await named('Projects').click();
  await keyboard('{ArrowDown}{Enter}');
  await expect.element(named('Projects · 0')).toBeVisible();
  await expectList('');
  await box('School').click();
  await box('Default').click();
  await expectList('Essay Call');
  await box('Home').click();
  await expect.element(named('Projects')).toBeVisible();
  await box('Home').click();
  await keyboard('{Escape}');
  await expect.element(named('Projects · 2')).toHaveFocus();

  await named('Sort · Manual').click();
  await keyboard('{ArrowDown}{Enter}');
  await expect.element(named('Sort · Name')).toHaveFocus();
  await expectList('Call Essay');
  await named('Ascending').click();
  await named('Clear').click();
  await expect.element(named('Descending')).toHaveFocus();
  await expectList('Laundry Essay Call');
  await expect.element(named('Clear')).not.toBeInTheDocument();
});
