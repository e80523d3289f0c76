import { expect, test } from 'vitest';
import { catalog } from '../../../../i18n/en/index';
import { translator } from '../../../../i18n/translate';
import { fitReaction } from './fitReaction';

test.each([
  // The sum of "abc" is 96354, a multiple of 3.
  ['abc', ['Not my kind of thing', 'Maybe', 'Tell me more of it'], ['Nope', 'Maybe', 'Yes!']],
  ['abc', ['Not my kind of thing'], ['Nice!']],
  [
    'abc',
    ['No way', ' So so so so ', 'Twelve chars', 'Thirteen char'],
    ['No way', 'So so so so', 'Twelve chars', 'Nice!'],
  ],
  // Their sum is the lowest number that there is in 32 bits.
  ['polygenelubricants', ['Not my kind of thing', 'Yes'], ['No way', 'Yes']],
])('under "%s", %j are shown as %j', (text, labels, shown) => {
  const t = translator('en', catalog);
  expect(labels.map((label, at) => fitReaction(label, at, labels.length, text, t))).toEqual(shown);
});
