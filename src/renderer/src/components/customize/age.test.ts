import { expect, test } from 'vitest';
import { catalog } from '../../../../i18n/en/index';
import { translator } from '../../../../i18n/translate';
import { ageParts, fmtAge } from './age';

const t = translator('en', catalog);

test.each([
  ['2026-03-05', '2026-03-05', '0d'],
  ['2026-03-06', '2026-03-05', '0d'],
  ['2025-03-05', '2026-03-05', '1y'],
  ['2025-02-28', '2026-03-05', '1y and 5d'],
  ['2023-11-01', '2026-03-05', '2y, 4m, and 4d'],
  ['2025-12-20', '2026-01-05', '16d'],
  // The month that is borrowed from is shorter than the one that has begun.
  ['2024-01-31', '2024-03-01', '1m'],
])('a pet of %s is on %s %s old', (birthday, today, age) => {
  expect(fmtAge(t, ageParts(birthday, today))).toBe(age);
});
