import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { coreWithTimer } from '../testing/fakeTimer';
import { App } from './App';

const button = (name: string | RegExp) => page.getByRole('button', { name });
const clock = () => page.getByRole('timer');

test('a focus starts, pauses, goes on and stops', async () => {
  const core = coreWithTimer({ config: { get: () => ({ focus: 40 }) } });
  await render(<App />);
  await expect.element(clock()).toHaveTextContent('40:00');
  await button('More').click();
  await expect.element(clock()).toHaveTextContent('41:00');
  await button('Start · 41m').click();
  await expect.element(page.getByRole('status')).toHaveTextContent('Focusing…');
  core.pass(61);
  await expect.element(clock()).toHaveTextContent('39:59');
  await button('Pause').click();
  await button('Resume').click();
  await button('Stop').click();
  // The length is the one offered next time.
  await expect.element(clock()).toHaveTextContent('41:00');
  expect(core.sent('prefs.set')).toEqual([[{ freeFocusDefault: 41 }]]);
});

test('the keyboard alone is enough', async () => {
  const core = coreWithTimer();
  await render(<App />);
  await expect.poll(() => core.sent('pageStart.ready')).toHaveLength(1);
  (button('Less').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter} ');
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  expect(core.sent('timer.startFocus')).toEqual([[23]]);
  // The pressed buttons are gone each time; the keyboard stays with those that took their place.
  await expect.element(button('Pause')).toHaveFocus();
  await userEvent.tab({ shift: true });
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Start · 23m')).toHaveFocus();
});

test('the page is ready once it knows the timer, or knows that it cannot', async () => {
  let fail = () => {};
  const core = coreWithTimer({
    timer: { getState: () => new Promise((_, reject) => (fail = () => reject(new Error('no timer')))) },
  });
  await render(<App />);
  await expect.poll(() => core.sent('pageStart.stage')).toEqual([['mounted']]);
  await expect.poll(() => core.sent('prefs.get')).toHaveLength(1);
  expect(core.sent('pageStart.ready')).toHaveLength(0);
  fail();
  await expect.poll(() => core.sent('pageStart.ready')).toHaveLength(1);
});

test('what fails is said', async () => {
  coreWithTimer({
    timer: {
      startFocus() {
        throw new Error('Another program holds the timer');
      },
    },
  });
  await render(<App />);
  await button('Start · 25m').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Start focus: Another program holds the timer');
});

test('the companion has the same timer, moves with the pointer and goes back', async () => {
  let answer = (_: { x: number; y: number; width: number; height: number }) => {};
  const core = coreWithTimer({
    window: { getBounds: () => new Promise((resolve) => (answer = resolve)), setMode: () => undefined },
  });
  history.replaceState(null, '', '?mode=companion');
  const { container } = await render(<App />);
  await button('Start a 25-minute focus').click();
  await expect.element(button('Pause')).toBeVisible();

  const handle = container.querySelector('.cursor-grab') as HTMLElement;
  const at = (type: string, screenX: number, screenY: number) =>
    handle.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 1, screenX, screenY }));
  handle.setPointerCapture = () => {};
  const bounds = { x: 100, y: 100, width: 360, height: 280 };
  at('pointerdown', 10, 10);
  at('pointerup', 10, 10);
  answer(bounds);
  await Promise.resolve();
  at('pointermove', 50, 50);
  expect(core.sent('window.move')).toEqual([]);
  at('pointerdown', 10, 10);
  answer(bounds);
  await expect.poll(() => at('pointermove', 15, 8) && core.sent('window.move').at(-1)).toEqual([105, 98]);

  await button('Back').click();
  expect(core.sent('window.setMode')).toEqual([['panel']]);
});
