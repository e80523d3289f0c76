/**
 * Packs the program. `npm run package` makes an unpacked trial for Windows and macOS; `npm run package windows`, `mac` or
 * `store` makes what people install.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { missingSettings, releases } from '../packaging/settings.mjs';
import { root, setUp } from './setup.mjs';

/**
 * Packs what is built into folders below `output`. Where Electron cannot or need not be fetched, empty files stand in for it.
 */
export async function packTrial(output, needsElectron = true) {
  // Loaded here and not at the top, so that importing this module, or a run that is refused for
  // its arguments, does without the packager.
  const { downloadArtifact } = await import('@electron/get');
  const { build, Platform } = await import('electron-builder');
  const { packagingOf } = await import('../packaging/config.mjs');
  const { writeEmptyElectron } = await import('../packaging/emptyElectron.mjs');
  const checksums = createRequire(import.meta.url)('electron/checksums.json');
  const config = await packagingOf(null, process.env);
  const folder = mkdtempSync(join(tmpdir(), 'tovrin-electron-'));

  // Tells the packager where to take Electron from for one platform: the downloaded archive, or a
  // folder of empty files. A failed download only warns, so a trial can still be packed without a
  // connection.
  async function electronDist({ platformName: platform, arch, version }) {
    const empty = () => writeEmptyElectron(join(folder, platform), platform);
    if (!needsElectron) return empty();
    try {
      return await downloadArtifact({ version, platform, arch, artifactName: 'electron', checksums });
    } catch (error) {
      console.warn(`Electron for ${platform} could not be fetched (${error.message}).`);
      console.warn('Empty files stand in for it: this program can be looked at, not opened.');
      return empty();
    }
  }

  // The packager makes nothing for a Mac on Windows.
  const platforms = process.platform === 'win32' ? [Platform.WINDOWS] : [Platform.WINDOWS, Platform.MAC];
  // The folder of empty files must outlast the build, which reads from it, and goes away even when
  // the build fails.
  try {
    await build({
      projectDir: root,
      targets: new Map(platforms.flatMap((platform) => [...platform.createTarget('dir')])),
      config: { ...config, electronDist, directories: { ...config.directories, output } },
    });
  } finally {
    rmSync(folder, { recursive: true });
  }
}

/**
 * Makes one release, of a name that `run` has already checked. Targets for all three are
 * described, but only the chosen one reaches the packager, and nothing is uploaded.
 */
async function packRelease(release) {
  const { Arch, build, Platform } = await import('electron-builder');
  const { packagingOf } = await import('../packaging/config.mjs');
  const targets = {
    windows: Platform.WINDOWS.createTarget(),
    mac: Platform.MAC.createTarget(),
    store: Platform.MAC.createTarget('mas', Arch.universal),
  };
  await build({
    projectDir: root,
    targets: targets[release],
    config: await packagingOf(release, process.env),
    publish: 'never',
  });
}

/**
 * A wrong name or a missing setting is reported before the setup and the long build begin. Without
 * a name, the trial goes to `dist`.
 */
async function run([release]) {
  if (release) {
    if (!releases.includes(release)) throw new Error(`There is no release "${release}", only ${releases.join(', ')}.`);
    const missing = missingSettings(release, process.env);
    if (missing.length > 0) throw new Error(`The release for ${release} lacks these settings: ${missing.join(', ')}.`);
  }
  setUp();
  const { buildAll } = await import('./build.mjs');
  await buildAll();
  await (release ? packRelease(release) : packTrial(join(root, 'dist')));
}

// Packs only when started as a script, so that others can import `packTrial`. A failure prints its
// message without a stack and ends with code 1.
if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  await run(process.argv.slice(2)).catch((error) => {
    console.error(error.message);
    process.exit(1);
  });
}
