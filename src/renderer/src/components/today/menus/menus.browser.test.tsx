import type { ComponentProps } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ChunkMenu } from './ChunkMenu';
import { TaskMenu } from './TaskMenu';

const { keyboard } = userEvent;
const named = (name: string) => page.getByRole('button', { name, exact: true });
const menu = page.getByRole('dialog', { name: 'Task options' });

type Said = unknown[][];

/** A menu whose actions only say that they were asked for. */
async function openMenu(props: Partial<ComponentProps<typeof TaskMenu>> = {}): Promise<Said> {
  const said: Said = [];
  const say =
    (what: string) =>
    (...args: unknown[]) =>
      void said.push([what, ...args]);
  await render(
    <TaskMenu title="Essay" onRename={say('name')} onPriority={say('priority')} onColor={say('colour')} {...props} />,
  );
  await named('Task options').click();
  return said;
}

const rows = () =>
  menu
    .getByRole('button')
    .elements()
    .map((row) => row.textContent);

test('a task is renamed, ranked and coloured with the keyboard', async () => {
  const said = await openMenu({ priority: 'high', color: '#2dd4bf' });
  expect(rows()).toEqual(['Rename', 'Set priority', 'Task colour']);
  await keyboard('{Enter}  {Enter}');
  await keyboard('{Enter}Essay{Enter}');
  await keyboard('{Enter}Draft{Escape}');
  await keyboard('{Enter} Draft {Enter}');
  expect(said.splice(0)).toEqual([['name', 'Draft']]);

  await keyboard('{ArrowDown}{Enter}');
  await expect.element(named('High')).toHaveFocus();
  await keyboard('{Home}{ArrowDown}{Enter}');
  await expect.element(named('Set priority')).toHaveFocus();
  await keyboard('{ArrowDown}{Enter}');
  await named('No colour').click();
  await named('#38bdf8').click();
  expect(said).toEqual([
    ['priority', undefined],
    ['colour', undefined],
    ['colour', '#38bdf8'],
  ]);
  await keyboard('{Escape}{Escape}');
  await expect.element(menu).not.toBeInTheDocument();
});

test('what can be done with a task depends on where it is, and on the days off', async () => {
  const said: string[] = [];
  const say = (what: string) => () => void said.push(what);
  await openMenu({
    isTomorrow: true,
    moveBlocked: true,
    onRecurring: say('recurring'),
    onDuplicate: say('copy'),
    onMove: say('move'),
    onDelete: say('delete'),
  });
  expect(rows().slice(3)).toEqual(['Make this a recurring task', 'Duplicate task', 'Move to Today', 'Delete']);
  await expect.element(named('Move to Today')).toHaveAccessibleDescription('Today is time off. Enjoy your rest.');
  (named('Move to Today').element() as HTMLElement).click();

  // It says that it is done, and closes by itself.
  await named('Make this a recurring task').click();
  await named('Make this a recurring task').click();
  await expect.element(menu).not.toBeInTheDocument();
  await named('Task options').click();
  await named('Delete').click();
  await named('Cancel').click();
  await keyboard('{Enter}');
  await expect.element(page.getByText('Delete this task?')).toBeVisible();
  await named('Delete').last().click();
  expect(said).toEqual(['recurring', 'delete']);
});

test('an alarm holds as soon as it is changed, unless its time is over', async () => {
  onTestFinished(() => void vi.useRealTimers());
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-04T10:02:00') });
  // The wheels do not roll, they are there.
  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  const alarms: unknown[][] = [];
  await openMenu({
    day: '2026-03-04',
    isToday: true,
    defaultDuringFocus: true,
    onAlarm: (...alarm) => void alarms.push(alarm),
  });
  await named('Alarm').click();
  const on = page.getByRole('switch', { name: 'Alarm', exact: true });
  const hour = (name: string) => page.getByRole('listbox', { name: 'Hour' }).getByRole('option', { name, exact: true });
  await on.click();
  await hour('9').click();
  await expect.element(page.getByText('Pick a time later than now.')).toBeVisible();
  await hour('11').click();
  await page.getByText('Notify during focus sessions').click();
  await page.getByText('Remind me 15 min before').click();
  await on.click();
  await on.click();
  expect(alarms).toEqual([
    ['2026-03-04T10:10:00', false, undefined],
    ['2026-03-04T11:10:00', false, undefined],
    ['2026-03-04T11:10:00', false, false],
    ['2026-03-04T11:10:00', true, false],
    [null, false, undefined],
    ['2026-03-04T11:10:00', true, false],
  ]);
});

test('a step is deleted without a question', async () => {
  const said: string[] = [];
  await render(
    <ChunkMenu
      title="Read"
      onRename={(title) => said.push(title)}
      onDuplicate={() => said.push('copy')}
      onDelete={() => said.push('delete')}
    />,
  );
  await named('Step options').click();
  await keyboard('{Enter}Read twice{Enter}{End}{Enter}');
  expect(said).toEqual(['Read twice', 'delete']);
});
