/** Builds what the program runs: the pages, the core for each desktop host, and the scripts that bring the bridge. */
import { renameSync, rmSync, writeFileSync } from 'node:fs';
import { builtinModules } from 'node:module';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'vite';
import { joinLicences, licencesOf } from './licences.mjs';
import { root } from './setup.mjs';
import { writeCoreTexts } from './texts.mjs';

const external = ['electron', ...builtinModules, ...builtinModules.map((name) => `node:${name}`)];

/**
 * Core-side entries: name in `out/core`, source, and the kind of script that its runner wants. One that is split begins before
 * all of it is read.
 */
const scripts = [
  { name: 'chromium.js', entry: 'src/shell/chromium/main.ts', format: 'es', split: true },
  { name: 'electron.js', entry: 'src/shell/electron/main.ts', format: 'es' },
  { name: 'hangWatch.mjs', entry: 'src/main/startup/hangWatchThread.ts', format: 'es' },
  { name: 'preload.cjs', entry: 'src/shell/electron/preload.ts', format: 'cjs' },
  { name: 'page.js', entry: 'src/shell/chromium/page.ts', format: 'iife', browser: true },
  { name: 'desk.js', entry: 'src/shell/chromium/deskPage.ts', format: 'iife', browser: true },
];

/**
 * `libraries` are those that the script finds beside itself.
 *
 * @param {{ name: string, entry: string, format: string, browser?: boolean, split?: boolean, libraries?: string[] }} script
 */
export const buildScript = (
  { name, entry, format, browser = false, split = false, libraries = [] },
  outDir = join(root, 'out', 'core'),
) =>
  build({
    root,
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    ...(browser ? {} : { ssr: { noExternal: true }, resolve: { conditions: ['node'] } }),
    build: {
      outDir,
      emptyOutDir: false,
      target: browser ? 'chrome120' : 'node20',
      minify: false,
      sourcemap: !browser,
      ssr: !browser,
      license: { fileName: licencesOf(name) },
      rolldownOptions: {
        input: join(root, entry),
        external: browser ? [] : [...external, ...libraries],
        output: {
          format,
          entryFileNames: name,
          codeSplitting: split,
          chunkFileNames: `${name.slice(0, -3)}.[name].js`,
          name: browser ? 'tovrinBridge' : undefined,
        },
      },
    },
  });

/** Each for itself: shared code would be cut out of the pages, and the panel would begin with more and larger files. */
const buildPage = (name, outDir) =>
  build({
    configFile: join(root, 'vite.config.ts'),
    logLevel: 'warn',
    build: {
      outDir,
      emptyOutDir: false,
      license: { fileName: licencesOf(name) },
      rolldownOptions: { input: join(root, 'src', 'renderer', name) },
    },
  });

/** Builds aside, and takes the place of the last build only when all is there: another program may start meanwhile. */
export async function buildAll() {
  const out = join(root, 'out');
  const next = join(root, `out-${process.pid}`);
  const remove = (folder) => rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  const [core, pages] = [join(next, 'core'), join(next, 'pages')];
  const documents = ['index.html', 'overlay.html'];
  try {
    await Promise.all([
      ...documents.map((name) => buildPage(name, pages)),
      ...scripts.map((script) => buildScript(script, core)),
      writeCoreTexts(join(core, 'texts')),
    ]);
    const parts = [...documents.map((name) => join(pages, name)), ...scripts.map(({ name }) => join(core, name))];
    writeFileSync(join(next, 'LICENSES.txt'), joinLicences(parts));
    remove(out);
    renameSync(next, out);
  } finally {
    remove(next);
  }
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) await buildAll();
