import { expect, test } from 'vitest';
import { liveTodaySeconds, secondsBeforeMidnight } from './midnight';
import type { TimerSnapshot } from './timer';

const at = (time: string) => Date.parse(`2026-03-05T${time}:00+09:00`);
const ZONE = 'Asia/Tokyo';

test('focus over midnight is counted for the day that it lay in, by the user’s clock', () => {
  const started = at('00:00') - 600_000;
  expect(secondsBeforeMidnight(1800, started, at('00:20'), ZONE)).toBe(600);
  expect(secondsBeforeMidnight(300, started, at('08:00'), ZONE)).toBe(300);
  expect(secondsBeforeMidnight(1800, at('00:01'), at('00:31'), ZONE)).toBe(0);
  expect(secondsBeforeMidnight(1800, 0, at('00:31'), ZONE)).toBe(0);

  const timer: TimerSnapshot = { kind: 'focus', total: 3000, remaining: 1800, isRunning: true, startedAt: started };
  expect(liveTodaySeconds(timer, at('00:10'), ZONE)).toBe(600);
  for (const other of [{ isRunning: false }, { kind: 'break' as const }]) {
    expect(liveTodaySeconds({ ...timer, ...other }, at('00:10'), ZONE)).toBe(0);
  }
});
