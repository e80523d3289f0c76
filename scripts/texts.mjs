import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { runnerImport } from 'vite';
import { root } from './setup.mjs';

const read = async (file) => (await runnerImport(file)).module;

/**
 * A Vite plugin. Makes the two files that a page loads of a language: the texts of the first frame and the rest.
 * English fills the language's gaps here, so that no page needs a second catalog.
 */
export const texts = () => ({
  name: 'texts',
  async load(id) {
    const [, folder, lang, part] = /^(.*\/i18n\/)([\w-]+)\/index\.ts\?(frame|rest)$/.exec(id) ?? [];
    if (!folder) return null;
    const [own, english, { fillGaps }, { isInFrame }] = await Promise.all([
      read(`${folder}${lang}/index.ts`),
      read(`${folder}en/index.ts`),
      read(join(root, 'src/i18n/gaps.ts')),
      read(join(root, 'src/i18n/frame.ts')),
    ]);
    const entries = Object.entries(fillGaps(own.catalog, english.catalog));
    const wanted = entries.filter(([entry]) => isInFrame(entry) === (part === 'frame'));
    return `export const catalog = ${JSON.stringify(Object.fromEntries(wanted))};`;
  },
});

/** Writes the file that the core reads for each language but English, which it has in itself. */
export async function writeCoreTexts(outDir) {
  const folder = join(root, 'src/i18n');
  const languages = readdirSync(folder, { withFileTypes: true }).filter((entry) => entry.isDirectory());
  const [{ core: english }, { fillGaps }] = await Promise.all([
    read(join(folder, 'en/core.ts')),
    read(join(folder, 'gaps.ts')),
  ]);
  mkdirSync(outDir, { recursive: true });
  for (const { name } of languages.filter(({ name }) => name !== 'en')) {
    const { core } = await read(join(folder, name, 'core.ts'));
    writeFileSync(join(outDir, `${name}.json`), JSON.stringify(fillGaps(core, english)));
  }
}
