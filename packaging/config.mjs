import { join } from 'node:path';
import { runnerImport } from 'vite';
import { root } from '../scripts/setup.mjs';

const read = async (file) => (await runnerImport(join(root, file), { configFile: false })).module;
const here = (file) => join(import.meta.dirname, file);

/** Those of the libraries; the packager puts Electron's own into the same folder. */
const notices = [{ from: 'out/LICENSES.txt', to: 'LICENSES.txt' }];

/**
 * How the program is packed, for every system. A trial (`release` is null) is unsigned and has no feed, so it never updates
 * itself.
 *
 * @param {'windows' | 'mac' | 'store' | null} release
 * @param {Record<string, string | undefined>} env
 * @returns {Promise<import('electron-builder').Configuration>}
 */
export async function packagingOf(release, env) {
  const [{ APP_ID }, { SCHEME }] = await Promise.all([read('src/shared/appId.ts'), read('src/shared/links.ts')]);
  const maker = release && env.TOVRIN_MAKER;
  return {
    appId: APP_ID,
    copyright: release ? env.TOVRIN_COPYRIGHT : undefined,
    extraMetadata: maker ? { author: maker } : undefined,
    protocols: { name: 'Tovrin', schemes: [SCHEME] },
    directories: { output: 'dist', buildResources: 'packaging' },
    // All libraries are part of the built scripts. The host on plain Chromium windows is for those who develop.
    files: ['out', 'resources', '!out/**/*.map', '!out/core/{chromium*,page,desk}.js', '!out/LICENSES.txt'],
    npmRebuild: false,
    // The store brings updates itself.
    publish: release && release !== 'store' ? { provider: 'generic', url: env.TOVRIN_FEED } : null,
    forceCodeSigning: release !== null,
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the packager fills these in
    artifactName: '${productName}-${version}.${ext}',

    win: {
      extraFiles: notices,
      // One installer for both processors.
      target: { target: 'nsis', arch: ['x64', 'arm64'] },
      icon: join(root, 'resources', 'icon.ico'),
      signExecutable: release !== null,
      // In the store of Windows lies also what a token holds.
      signtoolOptions: release && env.WIN_CSC_SHA1 ? { certificateSha1: env.WIN_CSC_SHA1 } : undefined,
    },
    nsis: { oneClick: true, perMachine: false, deleteAppDataOnUninstall: false, include: here('installer.nsh') },

    mac: {
      extraResources: notices,
      // Updates come as the archive.
      target: [
        { target: 'dmg', arch: 'universal' },
        { target: 'zip', arch: 'universal' },
      ],
      icon: here('icon.icns'),
      category: 'public.app-category.productivity',
      minimumSystemVersion: '13.0',
      hardenedRuntime: true,
      notarize: release === 'mac',
      identity: release ? undefined : null,
      extendInfo: {
        // Only such notifications have buttons.
        NSUserNotificationAlertStyle: 'alert',
        ...(release === 'store' && { ElectronTeamID: env.APPLE_TEAM_ID }),
      },
    },
    mas: {
      hardenedRuntime: false,
      entitlements: here('store.plist'),
      entitlementsInherit: here('storeHelpers.plist'),
      provisioningProfile: env.TOVRIN_STORE_PROFILE,
    },
  };
}
