import { expect, test } from 'vitest';
import { rangeRules } from './dateRange';

const available = ['2025-03-20', '2025-01-05'];
const open = { min: '', max: '' };

test.each([
  [
    'every day between the known ones',
    { available, selectableInRange: true, ...open },
    '01-05 02-10 03-20',
    '0 1 2',
    '2024 2025',
  ],
  [
    'from the other end on',
    { available, selectableInRange: true, min: '2025-02-10', max: '' },
    '02-10 03-20',
    '0 1 2',
    '2024 2025',
  ],
  [
    'up to the other end',
    { available, selectableInRange: true, min: '', max: '2025-02-10' },
    '01-05 02-10',
    '0 1 2',
    '2024 2025',
  ],
  [
    'without known days, any',
    { available: [], selectableInRange: true, ...open },
    '01-04 01-05 02-10 03-20 03-21',
    '0 1 2 3',
    '2024 2025',
  ],
  ['only the known ones', { available, selectableInRange: false, ...open }, '01-05 03-20', '0 2', '2025'],
  [
    'the known ones from the other end on',
    { available, selectableInRange: false, min: '2025-02-10', max: '' },
    '03-20',
    '2',
    '2025',
  ],
  ['without known days, none', { available: [], selectableInRange: false, ...open }, '', '', ''],
])('a calendar offers %s', (_, offered, days, months, years) => {
  const { canPick, canOpenMonth, canOpenYear } = rangeRules(offered);
  const those = <Value>(values: Value[], test: (value: Value) => boolean) => values.filter(test).join(' ');
  expect(those(['01-04', '01-05', '02-10', '03-20', '03-21'], (day) => canPick(`2025-${day}`))).toBe(days);
  expect(those([0, 1, 2, 3], (month) => canOpenMonth({ year: 2025, month }))).toBe(months);
  expect(those([2024, 2025], canOpenYear)).toBe(years);
});
