import { expect, test } from 'vitest';
import { planReturnOffer } from './absence';

// 2026-03-02 is a Monday.
const days = (list: string) => (date: string) => list.split(' ').includes(date.slice(8));
test.each([
  ['a leave parts it, and rest days at its end are left out', '02', '08', '07 08', '04', '02-03 05-06', 4, '', '04'],
  ['rest days within it are filed too', '06', '09', '07 08', '', '06-09', 4, '07 08', ''],
  ['a rest day beside a leave ends no stretch', '02', '06', '03 05', '04', '02-02 06-06', 2, '', '04'],
  ['only rest days', '07', '08', '07 08', '', '', 0, '', ''],
  ['no days', '08', '07', '', '', '', 0, '', ''],
])('an absence can be filed: %s', (_, from, to, rest, declared, stretches, count, inside, known) => {
  const offer = planReturnOffer({
    from: `2026-03-${from}`,
    to: `2026-03-${to}`,
    isRestDay: days(rest),
    isDeclared: days(declared),
  });
  const short = (dates: readonly string[] = []) => dates.map((date) => date.slice(8)).join(' ');
  expect(offer?.stretches.map((one) => `${one.from.slice(8)}-${one.to.slice(8)}`).join(' ') ?? '').toBe(stretches);
  expect(offer?.days ?? 0).toBe(count);
  expect([short(offer?.restDaysInside), short(offer?.alreadyDeclared)]).toEqual([inside, known]);
});
