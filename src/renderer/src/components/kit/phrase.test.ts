/*
 * Runs `phrase` with the real translator and small catalogs of its own, and compares the static
 * markup, which shows wording, order and bold pieces at once.
 */
import { createElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { type Catalog, translator } from '../../../../i18n/translate';
import { phrase } from './phrase';

test('what stands among the words of a text goes where the language wants it, and chooses their form', () => {
  const bold = (text: string | number) => createElement('b', null, text);
  const says = (lang: string, texts: Catalog, n: number) => {
    const t = translator(lang, texts);
    // `n` is an element here and says nothing about its number, so `count` carries it for the
    // plural form.
    return [
      phrase(t, 'recl.everyN', { n: bold(n), count: n }),
      phrase(t, 'groups.invites.from', { who: 'Ben', group: bold('Readers') }),
    ].map((node) => renderToStaticMarkup(node));
  };
  const english = {
    'recl.everyN#one': 'Every {n} day',
    'recl.everyN#other': 'Every {n} days',
    'groups.invites.from': '{who} invited you to {group}',
  };
  // The group comes before the person here, and 3 takes the `few` form.
  const turned = {
    'recl.everyN#few': '{n} дні',
    'recl.everyN#many': '{n} днів',
    'recl.everyN#other': '{n} дня',
    'groups.invites.from': '{group}: {who}',
  };
  expect(says('en', english, 8)).toEqual(['Every <b>8</b> days', 'Ben invited you to <b>Readers</b>']);
  expect(says('uk', turned, 3)).toEqual(['<b>3</b> дні', '<b>Readers</b>: Ben']);
});
