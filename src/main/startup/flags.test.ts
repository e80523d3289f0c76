import { expect, test } from 'vitest';
import { NO_GPU, RECOVERED, relaunchArgs, SAFE_START, startFlags } from './flags';
import { qaSettings } from './qa';

test('a relaunch keeps foreign arguments, opens no link twice and chooses its own flags anew', () => {
  const args = ['--lang=nl', SAFE_START, 'TOVRIN://settings/devices'];
  expect(startFlags(args)).toEqual({ safe: true, noGpu: false, recovered: false });
  expect(relaunchArgs(args, [RECOVERED, NO_GPU, RECOVERED, '--foreign'])).toEqual(['--lang=nl', RECOVERED, NO_GPU]);
});

test('test settings count in unpacked builds only, and only when they are sound', () => {
  const env = {
    TOVRIN_QA_PROFILE: 'a.b_c-1',
    TOVRIN_QA_WATCHDOG_MS: '900',
    TOVRIN_QA_PLATFORM: 'darwin',
    TOVRIN_QA_API_BASE: 'http://127.0.0.1:8080',
    TOVRIN_QA_PROVIDERS: 'http://127.0.0.1:8081',
  };
  const others = { twitchWs: null, twitchHelix: null, discord: null };
  const none = {
    on: false,
    profile: null,
    watchdogMs: null,
    platform: null,
    apiBase: null,
    providers: null,
    ...others,
  };
  expect(qaSettings(false, env)).toEqual({
    on: true,
    profile: 'a.b_c-1',
    watchdogMs: 900,
    platform: 'darwin',
    apiBase: 'http://127.0.0.1:8080',
    providers: 'http://127.0.0.1:8081',
    ...others,
  });
  expect(qaSettings(true, env)).toEqual(none);
  expect(qaSettings(false, { TOVRIN_QA_PROFILE: '', TOVRIN_QA_WATCHDOG_MS: '99', TOVRIN_QA_PLATFORM: 'os2' })).toEqual(
    none,
  );
  for (const TOVRIN_QA_PROFILE of ['a'.repeat(65), 'a/b', '.', '..', 'a\n']) {
    expect(qaSettings(false, { TOVRIN_QA_PROFILE }).profile).toBeNull();
  }
});
