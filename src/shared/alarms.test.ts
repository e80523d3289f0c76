import { expect, test } from 'vitest';
import { stopTime } from '../../test/support/time';
import { ringsAt } from './alarms';

const AHEAD = 'Pacific/Kiritimati';
const BEHIND = 'Pacific/Pago_Pago';

test.each<[what: string, now: string, zone: string, alarm: string, rings: string]>([
  ['this evening, when it is tomorrow there', '04T20:00', AHEAD, '05T21:00:00', '04T21:00:00'],
  ['after midnight, when it is yesterday there', '05T00:30', BEHIND, '04T00:35:00', '05T00:35:00'],
  ['tomorrow morning, when it is still today there', '04T20:00', BEHIND, '05T09:00:00', '05T09:00:00'],
  ['on the same date', '04T12:00', BEHIND, '04T15:00:00', '04T15:00:00'],
  ['at no time that there is', '04T20:00', AHEAD, '05T99:00:00', '05T99:00:00'],
  ['without a chosen zone', '04T20:00', '', '05T21:00:00', '05T21:00:00'],
])('an alarm rings %s', (_, now, zone, alarm, rings) => {
  stopTime(new Date(`2026-03-${now}`));
  expect(ringsAt(`2026-03-${alarm}`, zone)).toBe(`2026-03-${rings}`);
  expect(ringsAt('noon', zone)).toBe('noon');
});
