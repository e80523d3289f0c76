/*
 * Plays through the pet's idle life on the focus tab with a clock that the tests move by hand.
 * `after` advances it and waits for a phase, which `phase` reads from the classes in the page.
 * Store changes and pointer events then interrupt the play or compete for the face. The setup must
 * see the late code, motions and lines loaded before any time passes.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { keepTimeStill, stopTime } from '../../../../../../test/support/time';
import type { AiBubble } from '../../../store/bubbles';
import { useTovrin } from '../../../store/index';
import { fakeCore } from '../../../testing/fakeCore';
import { aView } from '../../../testing/fixtures';
import { drawn } from '../../../testing/later';
import { FocusView } from '../../focus/FocusView';
import { cachedMotions, cachedTokenLines } from './loads';

const pet = () => document.querySelector('.idle-petwrap')?.parentElement as HTMLElement;
const held = () => document.querySelector('.idle-held');
const phase = () => {
  if (!held()) return 'nothing';
  // Asked before `landed`, so that a leaving thing counts as leaving even if its effects are still
  // there.
  if (held()?.classList.contains('is-leaving')) return 'leaving';
  return held()?.querySelector('.idle-fx') ? 'landed' : 'growing';
};
const typed = () => document.querySelector('.typed-line > span')?.textContent;
/**
 * The start of each mouth's path is enough to tell these faces apart.
 */
const MOUTHS = { delighted: 'M101 147', laugh: 'M101 145', wink: 'M104 148', idle: 'M100 148' };
const face = () => {
  const drawn = document.querySelector('.blob')?.innerHTML ?? '';
  return Object.entries(MOUTHS).find(([, mouth]) => drawn.includes(mouth))?.[0];
};
/**
 * The phase is polled because the page follows the clock only after a render.
 */
const after = async (ms: number, expected: string) => {
  vi.advanceTimersByTime(ms);
  await expect.poll(phase).toBe(expected);
  await drawn();
};

/** The pet on the focus tab, where nothing else goes on. All draws are the lowest: a pebble after 40 seconds. */
beforeEach(async () => {
  stopTime();
  keepTimeStill();
  onTestFinished(() => void vi.useRealTimers());
  // With 0 the first entry wins: no topics leave only the unpicked pool, which begins with the
  // pebble. Later rounds bring it again, since all five draws give the same.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  fakeCore();
  useTovrin.setState({ hydrated: true, tourSeen: true, progression: aView() });
  await render(
    <div style={{ height: 800 }}>
      <FocusView />
    </div>,
  );
  // The code that makes it play is loaded later than the pet.
  await expect.poll(() => pet().style.touchAction).toBe('none');
  await expect.poll(() => cachedMotions() && cachedTokenLines('en')).toBeTruthy();
});

test('left alone it brings out a thing, says something about it, and puts it away', async () => {
  await after(39_999, 'nothing');
  await after(1, 'growing');
  await after(900, 'landed');
  await expect.poll(face).toBe('delighted');
  const line = 'Found it myself. A perfect handful.';
  // Heard once and whole, while it is still being typed.
  await expect.poll(typed).toBe('');
  await drawn();
  // The first write shows no letter, so one interval gives one letter.
  vi.advanceTimersByTime(55);
  await expect.element(page.getByRole('status').last()).toHaveTextContent(line);
  expect(typed()).toBe('F');
  vi.advanceTimersByTime(55 * line.length);
  expect(typed()).toBe(line);
  // The line has 35 letters: 55 + 1925 + 26,120 makes 28,100 ms since landing, and the thing is
  // still held.
  await after(28_045 - 55 * line.length, 'landed');
  await after(1000, 'leaving');
  await expect.poll(typed).toBeUndefined();
  await after(420, 'nothing');
  await after(179_000, 'nothing');
  // 420 + 179,000 + 580 makes 180,000 ms from leaving to the next thing, far longer than the first
  // wait.
  await after(580, 'growing');
});

// Each row closes the gate by another way: the timer, the window, the bubble.
test.each([
  ['a focus', { timer: { kind: 'focus', isRunning: true, total: 60, remaining: 60 } as never }],
  ['a hidden window', { shown: false }],
  ['a word of the pet', { activeNudge: { kind: 'posture', variant: 0 } as const }],
])('%s ends that at once; later it begins anew', async (_, busy) => {
  await after(40_000, 'growing');
  await after(900, 'landed');
  const before = useTovrin.getState();
  useTovrin.setState(busy);
  // No time passes: the change in the store alone must end it.
  await after(0, 'leaving');
  await after(420, 'nothing');
  useTovrin.setState({ timer: before.timer, shown: true, activeNudge: null });
  await drawn();
  // The full 40 seconds start over once the gate opens; neither the time before nor the long pause
  // counts.
  await after(39_000, 'nothing');
  await after(1000, 'growing');
});

test('its face is that of its words, then of being touched, then of the thing in its hand', async () => {
  await after(40_000, 'growing');
  await after(900, 'landed');
  await expect.poll(face).toBe('delighted');
  const { x, y, width, height } = pet().getBoundingClientRect();
  // The middle of the box lies on the body but between the cheeks.
  const at = { bubbles: true, pointerId: 1, clientX: x + width / 2, clientY: y + height / 2 };
  // Three taps at the same moment, as the clock stands still.
  for (const type of ['pointerdown', 'pointerup', 'pointerdown', 'pointerup', 'pointerdown', 'pointerup'])
    pet().dispatchEvent(new PointerEvent(type, at));
  await expect.poll(face).toBe('laugh');
  // Touching does not end the play.
  expect(phase()).toBe('landed');
  const aiBubble: AiBubble = { kind: 'encourage', text: 'Well done.', face: 'wink', buttons: ['Thanks'] };
  useTovrin.setState({ aiBubble });
  await expect.poll(face).toBe('wink');
});
