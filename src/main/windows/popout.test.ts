import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { windowParts } from '../../../test/support/windows';
import type { Popout } from './popout';

beforeEach(() => stopTime());

/** A companion of 360 × 280, and the views that its page shows. */
function companion() {
  const parts = windowParts({ mode: 'companion' });
  const window = parts.start();
  const size = () => [window.bounds.width, window.bounds.height];
  return { ...parts, window, size, popout: parts.main.popout as Popout };
}

test('a view that needs room gets it smoothly, and gives it back', () => {
  const { window, size, popout, settings } = companion();
  const { x, y } = window.bounds;
  popout.setView('room');
  expect(window.limits).toEqual({ minimum: { width: 450, height: 423 }, maximum: { width: 610, height: 560 } });
  vi.advanceTimersByTime(96);
  expect(size()).toEqual([437, 403]);
  vi.advanceTimersByTime(112);
  expect(size()).toEqual([450, 423]);
  expect(window.bounds).toMatchObject({ x, y });

  vi.advanceTimersByTime(300);
  expect(settings.getSettings().companionBounds).toMatchObject({ width: 360, height: 240 });

  popout.setView('list');
  popout.setView('pet');
  vi.advanceTimersByTime(208);
  expect(size()).toEqual([360, 280]);
});

test.each<[string, (parts: ReturnType<typeof companion>) => void, number[]]>([
  ['dragged an edge', ({ window }) => window.drag({ width: 500 }), [500, 423]],
  ['asked for a height', ({ popout }) => popout.resize(500), [540, 500]],
])('a window that the user sized meanwhile stays: %s', (_, act, size) => {
  const parts = companion();
  parts.popout.setView('room');
  vi.advanceTimersByTime(300);
  act(parts);
  parts.popout.setView('pet');
  vi.advanceTimersByTime(300);
  expect(parts.size()).toEqual(size);
});

test('views that change while the window still moves neither lose nor shift its size', () => {
  const { size, popout } = companion();
  popout.setView('room');
  vi.advanceTimersByTime(208);
  popout.setView('pet');
  popout.setView('room');
  vi.advanceTimersByTime(100);
  popout.setView('pet');
  vi.advanceTimersByTime(48);
  popout.setView('room');
  vi.advanceTimersByTime(208);
  expect(size()).toEqual([450, 423]);
  popout.setView('pet');
  vi.advanceTimersByTime(208);
  expect(size()).toEqual([360, 280]);
});
