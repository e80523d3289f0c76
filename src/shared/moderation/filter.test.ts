/*
 * Checks both sides of the word filter: disguised terms must be found, and harmless texts must
 * pass. A new term in the lists can break the second half, since texts are compared without
 * accents: "râpe" is looked up as "rape".
 */
import { expect, test } from 'vitest';
import { interests } from '../../i18n/en/interests';
import { classify, firstViolation, isClean } from './filter';

// Where a text holds terms of two lists, the order of the lists in the filter decides, not the
// place in the text: hate is tried before political.
test.each([
  ['in capitals', 'PORN', 'sexual', 'porn'],
  ['with accents', 'Pólìtics', 'political', 'politics'],
  ['with look-alikes inside', 'p0l1t1cs', 'political', 'politics'],
  ['with two of them side by side', 'fasc15m', 'political', 'fascism'],
  ['in letters of another kind', '𝐏𝐨𝐫𝐧 ｐｏｒｎ', 'sexual', 'porn'],
  ['as a phrase, however it is joined', 'My Election -\n campaign!', 'political', 'election campaign'],
  ['as the longer of two phrases', 'fucking hell', 'sexual', 'fucking'],
  ['beside a worse one', 'politics of a nazi', 'hate', 'nazi'],
])('a listed word is found %s', (_, text, category, term) => {
  expect(classify(text)).toEqual({ category, term });
});

test.each([
  ['nothing', ['', '  \n', '🦊']],
  ['listed words inside longer ones', ['geopolitics', 'Scunthorpe', 'impartisanship']],
  ['look-alikes at the edge of a word', ['politic5', '!politic', 'p o r n']],
  ['what the program offers', Object.values(interests)],
  ['names', ['Dick', 'Kike', 'Aryan', 'Maricon', 'Randy Lynch', 'Fanny Hooker', 'Erdoğan', 'Van Dyke', 'Jap', 'Anal']],
  [
    'everyday words of other languages',
    ['slut', 'fick', 'retard', 'râpe', 'cum', 'spic', 'maga', 'pakis', 'paki', 'kys', 'sambo', 'puta läpparna', 'kkk'],
  ],
])('%s may be written', (_, texts) => {
  // Comparing the refused texts with an empty list makes a failure name them.
  expect(texts.filter((text) => !isClean(text))).toEqual([]);
});

test('of several texts the first that is not fit counts', () => {
  // Here the order of the texts wins, although hate ranks before sexual within a single text.
  expect(firstViolation('Ada', 'Porn', 'Nazi')).toEqual({ category: 'sexual', term: 'porn' });
  expect(firstViolation('Ada', 'Winter')).toBeNull();
});
