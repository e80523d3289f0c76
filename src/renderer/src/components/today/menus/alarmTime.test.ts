import { expect, test } from 'vitest';
import { instantOf } from '../../../../../shared/alarms';
import { defaultTime, isPast } from './alarmTime';

test.each<[now: string, time: string]>([
  ['10:02', '10:10'],
  ['10:55', '11:00'],
  ['23:40', '23:45'],
  // The day has no later one, and one of the next day would be over.
  ['23:51', '23:59'],
])('today at %s an alarm starts from %s', (now, time) => {
  const at = new Date(instantOf('2026-03-04', now));
  expect(defaultTime(true, at)).toBe(time);
  expect(isPast(instantOf('2026-03-04', time), at.getTime())).toBe(false);
  expect(defaultTime(false, at)).toBe('09:00');
});
