/*
 * Holds on a stopped clock and notes the moment of each step.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../../../test/support/time';
import { hold } from './hold';

afterEach(() => vi.useRealTimers());

test('steps come faster and faster until the button is let go', () => {
  stopTime(0);
  const steps: number[] = [];
  const letGo = hold(() => steps.push(Date.now()));
  vi.advanceTimersByTime(1130);
  letGo();
  // The next step was due at 1154, so a timer left running would show here.
  vi.advanceTimersByTime(1000);
  expect(steps).toEqual([0, 350, 478, 594, 698, 790, 870, 938, 994, 1038, 1070, 1098, 1126]);
});
