/*
 * Runs the plugin and the writer of the core's texts, and checks what comes out. The first test
 * gives the plugin two small languages in a temporary folder and imports the modules it generates;
 * the second writes the real languages there and reads the files back.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { texts, writeCoreTexts } from './texts.mjs';

test('a page’s two files of a language hold its texts, and English where it has none', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'tovrin-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  await mkdir(join(folder, 'de'));
  await writeFile(join(folder, 'de', 'core.json'), '{ "timer.pause": "Pause machen" }');
  await writeFile(join(folder, 'de', 'charts.json'), '{ "charts.title": "Verlauf per E-Mail" }');
  await mkdir(join(folder, 'th'));
  // The first word touches a Thai letter, so a zero-width space follows it; brackets enclose the
  // second, which gets none.
  await writeFile(join(folder, 'th', 'core.json'), '{ "timer.pause": "สตรีคนี้ (แท็บ)" }');

  // The real ones may be in any state.
  const { load } = texts(folder);
  // `load` answers source code; imported from a data address, it yields the `catalog` that a page
  // would get.
  const read = async (name: string) => {
    const code = (await load(`\0virtual:texts/${name}`)) ?? '';
    return (await import(`data:text/javascript,${encodeURIComponent(code)}`)).catalog;
  };
  const [frame, rest] = [await read('de/frame'), await read('de/rest')];
  expect(frame).toMatchObject({ 'timer.stop': 'Stop', 'timer.pause': 'Pause machen' });
  expect(rest).toMatchObject({ 'charts.title': 'Verlauf per E-\u2060Mail', 'nudge.notifyTitle': 'A little nudge' });
  expect(Object.keys(frame).filter((entry) => entry in rest)).toEqual([]);
  // Words that the browser would part, as "สตรี|คนี้".
  expect((await read('th/frame'))['timer.pause']).toBe('สตรี\u2060ค\u200bนี้ (แท็บ)');
  expect(await load('\0virtual:texts')).toContain("'de': {");
});

test('of all that says where lines end, menus and other programs get only the blanks that hold', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'tovrin-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  // The argument is only where to write: the languages come from `FOLDER`, so the French check
  // below needs a real text with a question mark.
  await writeCoreTexts(folder);
  const read = (lang: string) => readFile(join(folder, `${lang}.json`), 'utf8');
  expect((await Promise.all(['fil', 'th'].map(read))).join()).not.toMatch(/[\u00ad\u200b\u2060]/);
  expect(await read('fr')).toContain('\u00a0?');
});
