import { expect, test } from 'vitest';
import { common } from '../../i18n/en/common';
import { translator } from '../../i18n/translate';
import { fmtFocus, fmtMinutes } from './durations';

const t = translator('en', common);

test.each([
  [59.4, '59m'],
  [59.5, '1h'],
  [61, '1h 1m'],
  [125, '2h 5m'],
  [-3, '0m'],
  [Number.NaN, '0m'],
])('%d minutes of focus are %s', (minutes, text) => {
  expect(fmtFocus(t, minutes)).toBe(text);
  expect(fmtMinutes(t, minutes)).toBe(minutes > 0 ? text : '');
});
