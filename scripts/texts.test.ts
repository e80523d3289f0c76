import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { texts } from './texts.mjs';

const catalogs = {
  en: { 'timer.stop': 'Stop', 'timer.pause': 'Pause', 'charts.title': 'Charts' },
  de: { 'timer.pause': 'Pause machen' },
};
let folder: string;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'tovrin-'));
  for (const [lang, catalog] of Object.entries(catalogs)) {
    await mkdir(join(folder, 'i18n', lang), { recursive: true });
    await writeFile(
      join(folder, 'i18n', lang, 'index.ts'),
      `export const catalog = ${JSON.stringify(catalog)} as const;`,
    );
  }
});
afterAll(() => rm(folder, { recursive: true }));

test('a page’s two files of a language hold its texts, and English where it has none', async () => {
  const { build } = await import('vite');
  const load = async (part: string) => {
    const entry = join(folder, `${part}.ts`);
    await writeFile(entry, `export { catalog } from './i18n/de/index.ts?${part}';`);
    const built = await build({
      root: folder,
      configFile: false,
      logLevel: 'silent',
      plugins: [texts()],
      build: { write: false, lib: { entry, formats: ['es'], fileName: part } },
    });
    const [output] = Array.isArray(built) ? built : [built];
    const code = output && 'output' in output ? output.output[0].code : '';
    return (await import(`data:text/javascript,${encodeURIComponent(code)}`)).catalog;
  };
  expect(await load('frame')).toEqual({ 'timer.stop': 'Stop', 'timer.pause': 'Pause machen' });
  expect(await load('rest')).toEqual({ 'charts.title': 'Charts' });
});
