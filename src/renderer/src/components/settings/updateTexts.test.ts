/*
 * Pins down the wording at the edges: a negative age, an age under half a minute, and ages that
 * round up into the next unit.
 */
import { expect, test } from 'vitest';
import { catalog } from '../../../../i18n/en/index';
import { translator } from '../../../../i18n/translate';
import { checkedText } from './updateTexts';

const MINUTE = 60_000;

test.each([
  [-5, 'Checked just now'],
  [0.4, 'Checked just now'],
  [1.5, 'Checked 2 minutes ago'],
  [59.6, 'Checked 1 hour ago'],
  [36 * 60, 'Checked 2 days ago'],
])('a check %f minutes ago', (minutes, text) => {
  expect(checkedText(translator('en', catalog), minutes * MINUTE)).toBe(text);
});
