import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import { openPage } from '../../testing/openPage';
import { CompanionView } from '../companion/CompanionView';
import { FocusView } from '../focus/FocusView';

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const thirst = 'Time for a sip of water?';
const remind = () => useTovrin.setState({ activeNudge: { kind: 'water', variant: 0 } });
const isThirsty = () => useTovrin.getState().activeNudge !== null;

test.each([false, true])(
  'a reminder is answered with the keyboard, which then stays at the timer (minimalist: %s)',
  async (minimalist) => {
    const core = await openPage();
    useTovrin.setState({ minimalist });
    await render(
      <div className="h-dvh" role="tabpanel">
        <FocusView />
      </div>,
    );
    remind();
    await expect.element(page.getByRole('tabpanel').getByText(thirst)).toBeVisible();
    (button('Not now').element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    await expect.element(button('Not now')).not.toBeInTheDocument();
    expect([isThirsty(), core.sent('progression.recordNudgeResponse')]).toEqual([false, [['water', 'no']]]);
    await expect.element(button(/^Start/)).toHaveFocus();
  },
);

test('in the companion the pet makes room for its words; without a pet they take the place of the clock, but not of a focus', async () => {
  await openPage();
  history.replaceState(null, '', '?mode=companion');
  await page.viewport(360, 280);
  await render(<CompanionView />);
  remind();
  await expect.element(button('Back to window')).not.toBeInTheDocument();
  await button('Done').click();
  await expect.element(button('Back to window')).toBeInTheDocument();

  useTovrin.setState({ minimalist: true });
  remind();
  await expect.element(button('Done')).toBeVisible();
  expect(document.querySelector('.timer-ring')).toBeNull();
  await expect.element(button('Back to window')).toBeInTheDocument();
  useTovrin.setState({ timer: { kind: 'focus', remaining: 60, total: 60, isRunning: true } });
  remind();
  await expect.element(button('Done')).not.toBeInTheDocument();
});
