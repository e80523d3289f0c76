import { afterEach, beforeEach, expect, test } from 'vitest';
import { startStorage, temporaryFolder } from '../../test/support/storage';
import type { Preferences } from '../shared/settings';
import type { Sender } from '../shell/contract';
import { createPreferences } from './preferences';
import { createSettings } from './settings';
import { PomodoroEngine } from './timer/engine';

let folder: ReturnType<typeof temporaryFolder>;
beforeEach(() => {
  folder = temporaryFolder();
});
afterEach(() => folder.remove());

const from = {} as Sender;

function start() {
  const settings = createSettings(startStorage(folder));
  const engine = new PomodoroEngine(settings.getSettings().config);
  let atLogin = false;
  const system = {
    opensAtLogin: () => atLogin,
    setOpensAtLogin(open: boolean) {
      atLogin = open;
    },
  };
  return createPreferences({ settings, engine, system });
}

test.each([
  [{ focus: 0 }, 25],
  [{ focus: 500 }, 180],
  [{ focus: Number.POSITIVE_INFINITY }, 180],
  [{ focus: '12.6' }, 13],
  [null, 25],
])('the configuration %j means a focus of %i minutes, after a restart too', (config, focus) => {
  expect(start().config.set([config], from)).toEqual({ kind: null, remaining: 0, total: 0, isRunning: false });
  expect(start().config.get([], from)).toEqual({ focus });
});

test('a patch replaces only the preferences that it names', () => {
  const { prefs, onPreferences } = start();
  const heard: Preferences[] = [];
  onPreferences((patch) => heard.push(patch));
  expect([prefs.initialTheme([], from), prefs.initialLang([], from)]).toEqual([null, null]);

  const before = prefs.get([], from);
  const patch = { petName: 'Mochi', theme: 'latte', language: 'nl', twitchSwitches: { markers: false } };
  expect(prefs.set([patch], from)).toEqual({ ...before, ...patch });
  expect(prefs.set(['theme'], from)).toEqual({ ...before, ...patch });
  expect(heard).toEqual([patch, {}]);

  const restarted = start().prefs;
  expect(restarted.get([], from)).toEqual({ ...before, ...patch });
  expect([restarted.initialTheme([], from), restarted.initialLang([], from)]).toEqual(['latte', 'nl']);
});

test('any truthy value opens the program at log-in', () => {
  const { startup } = start();
  expect(startup.set(['yes'], from)).toBe(true);
  expect(startup.get([], from)).toBe(true);
  expect(startup.set([undefined], from)).toBe(false);
});
