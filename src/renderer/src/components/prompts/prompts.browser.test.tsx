import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import type { TimeOffReturn } from '../../store/timeOff';
import { fakeCore } from '../../testing/fakeCore';
import { aTimeOff, aView } from '../../testing/fixtures';
import { ReflectionCard } from '../global/ReflectionCard';
import { PetNameModeratedPrompt } from './PetNameModeratedPrompt';
import { TimeOffReturnPrompt } from './TimeOffReturnPrompt';
import { TimeOffWelcome } from './TimeOffWelcome';

const { getState, setState } = useTovrin;
const button = (name: string) => page.getByRole('button', { name, exact: true });
const sheet = (name: string) => page.getByRole('dialog', { name });
const focus = { kind: 'focus', remaining: 60, total: 60, isRunning: true } as const;

const offer: TimeOffReturn = {
  ...{ from: '2026-03-02', to: '2026-03-12', awayDays: 8, restDaysInside: ['2026-03-07', '2026-03-08'] },
  stretches: [
    { from: '2026-03-02', to: '2026-03-03' },
    { from: '2026-03-06', to: '2026-03-12' },
  ],
};

test('what there is to tell waits for the end of a focus, and comes one by one', async () => {
  fakeCore();
  setState({ timer: focus, petName: 'Miso' });
  setState({ timeOffWelcome: { restedDays: 3 }, petNameModeratedNotice: '2026-03-04', reflection: 'Yesterday …' });
  await render(
    <>
      <input aria-label="New task" />
      <TimeOffWelcome />
      <PetNameModeratedPrompt />
      <ReflectionCard />
    </>,
  );
  const field = page.getByRole('textbox', { name: 'New task' });
  await userEvent.type(field, 'Ess');
  setState({ timer: null });
  // Nobody is interrupted in the middle of a word.
  await userEvent.type(field, 'ay');
  await expect.element(field).toHaveValue('Essay');
  expect(getState().bottomSheetCount).toBe(0);

  await expect.element(sheet('Welcome back')).toHaveTextContent('Your streak stayed safe');
  expect(getState().bottomSheetCount).toBe(1);
  setState({ timer: focus });
  await expect.element(sheet('Welcome back')).not.toBeInTheDocument();
  setState({ timer: null });
  await button('Good to be back').click();
  await expect.element(sheet('Your pet’s name was changed')).toHaveTextContent('changed it to Miso');
  await userEvent.keyboard('{Escape}');
  await expect.element(sheet('A look back')).toBeVisible();
  expect(getState()).toMatchObject({ timeOffWelcome: null, petNameModeratedNotice: null, bottomSheetCount: 1 });
});

test('days that were not declared are filed with one press, and what fails is tried again', async () => {
  let works = true;
  const addLeave = vi.fn((from: string) => {
    if (!works) throw new Error('busy');
    works = from !== '2026-03-02';
    return aTimeOff();
  });
  fakeCore({ timeOff: { addLeave }, progression: { get: () => aView() } });
  await render(<TimeOffReturnPrompt />);
  setState({ timeOffReturn: offer });
  const asks = sheet('Welcome back');
  await expect.element(asks).toHaveTextContent('away for about 8 days');
  await expect.element(asks).toHaveTextContent('Mar 7 and Mar 8 were already your usual time off');
  await expect.element(asks).toHaveTextContent('Mar 2 – Mar 12');
  await button('Mark as time off').click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  works = true;
  await button('Mark as time off').click();
  await expect.element(asks).toHaveTextContent('Done: those days are time off.');
  expect(addLeave.mock.calls.map(([from]) => from)).toEqual(['2026-03-02', '2026-03-06', '2026-03-06']);
  // The thanks are over when a focus begins, and nothing is asked again.
  setState({ timer: focus });
  await expect.element(asks).not.toBeInTheDocument();
  setState({ timer: null });
  setState({ timeOffReturn: offer });
  await expect.element(asks).toHaveTextContent('away for about 8 days');
  await button('No thanks').click();
  await expect.element(asks).not.toBeInTheDocument();
  expect(getState().timeOffReturn).toBeNull();
});
