/*
 * Pins exact results of the calendar helpers: month arithmetic first, then grids, then texts in
 * several locales. The pure date cases follow from UTC arithmetic, while the expected texts come
 * from the locale data of the runtime.
 */
import { expect, test } from 'vitest';
import {
  daysInMonth,
  fmtWeek,
  localeWeekStart,
  monthGrid,
  monthNames,
  monthOf,
  monthTitle,
  shiftMonth,
  toYmd,
  weekdayNames,
} from './months';

test('a calendar has six whole weeks around its month', () => {
  // 1 February 2026 is a Sunday. With weeks from Monday, `lead` is (0 - 1 + 7) % 7 = 6, so the
  // grid starts six days earlier.
  const cells = monthGrid(2026, 1, 1);
  expect(cells).toHaveLength(42);
  expect(cells[0]).toEqual({ date: '2026-01-26', day: 26, inMonth: false });
  expect(cells[6]).toEqual({ date: '2026-02-01', day: 1, inMonth: true });
  expect(cells.filter(({ inMonth }) => inMonth)).toHaveLength(28);
  expect(monthGrid(2026, 1, 0)[0]?.date).toBe('2026-02-01');
});

test('months lead into each other', () => {
  expect([toYmd(2026, 0, 32), toYmd(2026, 2, 0), toYmd(2026, 12, 1)]).toEqual([
    '2026-02-01',
    '2026-02-28',
    '2027-01-01',
  ]);
  // December is 11, and 11 + 14 = 25 months from January 2026: two years and one month on.
  expect([shiftMonth(2026, 0, -1), shiftMonth(2026, 11, 14)]).toEqual([
    { year: 2025, month: 11 },
    { year: 2028, month: 1 },
  ]);
  expect([daysInMonth(2024, 1), daysInMonth(2025, 1), daysInMonth(2025, 11)]).toEqual([29, 28, 31]);
  expect([monthOf('2026-12-31'), monthOf('2026-13-01')]).toEqual([{ year: 2026, month: 11 }, undefined]);
});

test('a week names its month once, where the locale has it', () => {
  const week = (locale: string) => fmtWeek('2027-01-03', '2027-01-09', locale);
  // Where the closing date starts with its day, the month stays at the end; otherwise it stays
  // with the opening date.
  expect(['en', 'de', 'ja', 'zh', 'ko', 'fil'].map(week)).toEqual([
    '3 – 9 Jan',
    '3 – 9. Jan.',
    '1月3日 – 9日',
    '1月3日 – 9日',
    '1월 3일 – 9일',
    'Ene 3 – 9',
  ]);
  expect(fmtWeek('2027-01-31', '2027-02-06', 'ja')).toBe('1月31日 – 2月6日');
});

test('names are those of the locale; where there is none, numbers', () => {
  expect(weekdayNames('de', 1).join(' ')).toBe('Mo Di Mi Do Fr Sa So');
  expect(monthNames('en').slice(0, 3)).toEqual(['Jan', 'Feb', 'Mar']);
  expect(monthTitle(2026, 2, 'en')).toBe('March 2026');
  expect([localeWeekStart('en-US'), localeWeekStart('de-DE')]).toEqual([0, 1]);

  const nowhere = 'no such locale';
  expect(weekdayNames(nowhere, 1).join('')).toBe('1234560');
  expect(monthNames(nowhere).at(-1)).toBe('12');
  expect([monthTitle(2026, 2, nowhere), localeWeekStart(nowhere)]).toEqual(['2026-03', 1]);
});
