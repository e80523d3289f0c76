/*
 * For each release, asks which settings an empty environment lacks, fills them in, and has the
 * packager validate the resulting configuration. Nothing is packed.
 */
import { Packager } from 'electron-builder';
import { expect, test } from 'vitest';
import { packagingOf } from '../packaging/config.mjs';
import { missingSettings, releases } from '../packaging/settings.mjs';
import { root } from './setup.mjs';

test.each(releases)(
  'the release for %s is described in the words of the packager, and needs its settings',
  async (release) => {
    const missing = missingSettings(release, {});
    expect(missing).toContain('VITE_SITE');
    // A setting may be named by alternatives, as in "WIN_CSC_LINK or CSC_LINK or WIN_CSC_SHA1";
    // filling the first is enough.
    const env = Object.fromEntries(missing.map((names) => [names.split(' or ')[0], 'https://somewhere.example']));
    expect(missingSettings(release, env)).toEqual([]);
    if (release === 'windows') {
      expect(missing).toContain('WIN_CSC_LINK or CSC_LINK or WIN_CSC_SHA1');
      Object.assign(env, { WIN_CSC_SHA1: 'ab12' });
    }

    const packager = new Packager({ projectDir: root, config: await packagingOf(release, env) });
    await packager.validateConfig();
    // Outside Windows no fingerprint was set, so both sides are undefined.
    expect(packager.config.win?.signtoolOptions?.certificateSha1).toBe(env.WIN_CSC_SHA1);
    expect(packager.config.publish).toEqual(
      release === 'store' ? null : { provider: 'generic', url: 'https://somewhere.example' },
    );
  },
);
