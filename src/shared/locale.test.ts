import { expect, test, vi } from 'vitest';
import { byName, numberFormat, writeInstant } from './locale';
import { formatShort, monthTitle, writeYear } from './months';

test('dates, numbers and names are written and sorted as the language does', () => {
  const date = (lang: string) => formatShort('2026-03-14', lang);
  expect(date('pt')).toBe(date('pt-PT'));
  expect(date('pt')).not.toBe(date('pt-BR'));
  expect([date('bn'), numberFormat('bn').format(1500)].join()).toMatch(/14.*2026,1,500/);
  expect([byName('sv'), byName('de')].map((compare) => ['Zoe', 'Ärla'].sort(compare).join())).toEqual([
    'Zoe,Ärla',
    'Ärla,Zoe',
  ]);
  expect(['Chapter 10', 'Chapter 9'].sort(byName('en'))).toEqual(['Chapter 9', 'Chapter 10']);
  const hour = { hour: 'numeric', timeZone: 'UTC' } as const;
  expect(writeInstant(0, 'no language', hour)).toBe(writeInstant(0, undefined, hour));
});

test('after a journey the time is that of the new place', () => {
  vi.stubEnv('TZ', 'Europe/Amsterdam');
  const clock = () => writeInstant(Date.UTC(2026, 2, 14, 9), 'en', { timeStyle: 'short' });
  expect(clock()).toMatch(/^10:00/);
  vi.stubEnv('TZ', 'Asia/Tokyo');
  expect(clock()).toMatch(/^6:00/);
});

test('a year that stands alone is the same as in a date', () => {
  for (const lang of ['en', 'th', 'ja', 'bn']) expect(monthTitle(2026, 2, lang)).toContain(writeYear(2026, lang));
  expect([writeYear(2026, 'th'), writeYear(2026, 'ja')]).toEqual(['2569', '2026']);
});
