/*
 * Walks through the screens with a catalog made of the longest text for each entry, and expects no
 * faults on any of them. One pass thus stands in for a pass per language.
 */
import { expect, test } from 'vitest';
import { goThrough, settleIn } from '../../scripts/screens/tour';
import { languageFolders, readFiles, readSources } from '../../scripts/texts.mjs';
import type { Catalog } from '../../src/i18n/translate';
import { startApp } from '../support/app';
import { startService } from '../support/service';

/** The longest text that any language has for each entry; long ones of a narrow script are no longer than others. */
async function longestTexts(): Promise<Catalog> {
  const { english } = await readSources();
  // A copy, so the English catalog itself stays as it was read. English is also the length to
  // beat.
  const longest: Record<string, string> = { ...english };
  for (const lang of languageFolders()) {
    const texts: Catalog = Object.assign({}, ...Object.values(readFiles(lang)));
    for (const [entry, text] of Object.entries(texts)) {
      // A text of 9 characters replaces one of 4, and a later one of 9 does not replace it, so on
      // a tie the earlier one stays.
      if (text.length > (longest[entry]?.length ?? 0)) longest[entry] = text;
    }
  }
  return longest;
}

test('in the smallest panel no label is cut off, whichever language has the longest', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const panel = await app.panel();
  const group = await settleIn(panel, service);
  const seen = await goThrough(panel, group, { lang: 'de', catalog: await longestTexts() });
  // An empty tour would have no faults either.
  expect(seen.length).toBeGreaterThan(40);
  expect(seen.filter(({ faults }) => faults.length > 0)).toEqual([]);
});
