import { expect, test } from 'vitest';
import { common } from '../../i18n/en/common';
import { translator } from '../../i18n/translate';
import { fmtFocus, fmtMinutes, formatNeed } from './durations';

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

test.each([
  [-5, '0m'],
  [61, '2m'],
  [3541, '1h 0m'],
  [7200, '2h 0m'],
])('%d seconds more are %s', (seconds, text) => expect(formatNeed(t, seconds)).toBe(text));
