/**
 * Goes through the panel's pages at its smallest, keeps a picture of each, and lists labels that are cut off:
 * `npm run screens nl pictures`. The texts are those of the language's folder as it is, finished or not.
 */
import { mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { runnerImport } from 'vite';
import { buildAll } from './build.mjs';
import { root, setUp } from './setup.mjs';
import { readFiles, readSources } from './texts.mjs';

const [lang = 'en', folder = 'pictures'] = process.argv.slice(2);
const pictures = resolve(folder);
setUp();
process.chdir(root);
if (!process.env.TOVRIN_BUILT) await buildAll();

const load = async (name) => (await runnerImport(join(root, name), { configFile: false })).module;
const { withPanel } = await load('scripts/bench/program.ts');
const { goThrough, settleIn } = await load('scripts/screens/tour.ts');
const { startStandIn } = await load('test/service/service.ts');

const { english, fillGaps } = await readSources();
const catalog = lang === 'en' ? english : fillGaps(Object.assign({}, ...Object.values(readFiles(lang))), english);
mkdirSync(pictures, { recursive: true });
const service = await startStandIn();
try {
  await withPanel(async (panel) => {
    const group = await settleIn(panel, service);
    const seen = await goThrough(panel, group, { lang, catalog }, (name) =>
      panel.screenshot({ path: join(pictures, `${name}.png`) }),
    );
    for (const { name, faults } of seen) console.log([name, ...faults].join('\n  '));
  }, service.address);
} finally {
  await service.close();
}
process.exit();
