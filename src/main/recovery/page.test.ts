/*
 * Renders the recovery page for both kinds and checks the order of its buttons, the escaping of
 * its texts and the embedded picture.
 */
import { expect, test } from 'vitest';
import { type RecoveryKind, recoveryHtml } from './page';

test.each<[RecoveryKind, string[]]>([
  ['slow', ['[recovery.safe]', '[recovery.reload]']],
  ['closed', ['[recovery.tryAgain]', '[recovery.safe]']],
])('the page for "%s" offers %j, the advised one last, and shows texts as texts', (kind, buttons) => {
  // Each text carries a tag, both sorts of quotes and an ampersand, so one that skips escapeHtml
  // breaks the labels below or leaves a raw tag in the page.
  const mt = (...[key]: unknown[]) => `[${key}]<b title="it's">&`;
  const html = recoveryHtml({ kind, dark: true, lang: 'de', mt, pet: new Uint8Array([1, 2, 3]) });
  const escaped = '&lt;b title=&quot;it&#39;s&quot;&gt;&amp;';
  const labels = [...html.matchAll(/class="button([^"]*)" href="[^"]*">([^<]*)</g)].map(([, look, label]) => [
    label,
    look,
  ]);
  expect(labels).toEqual([
    [`${buttons[0]}${escaped}`, ''],
    [`${buttons[1]}${escaped}`, ' primary'],
  ]);
  expect(html).not.toContain('<b ');
  expect(html).toContain(`<html lang="de" dir="ltr" data-kind="${kind}">`);
  expect(html).toContain('src="data:image/png;base64,AQID"');
});
