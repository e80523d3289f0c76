import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { startAiSettings } from '../../../test/support/ai';
import { stopTime } from '../../../test/support/time';
import { type AiMode, type AiProvider, DEFAULT_AI_SETTINGS, syncedAiDefaults } from '../../shared/ai/settings';
import { addDays } from '../../shared/days';
import { SITE } from '../../shared/site';
import { scopeKeyForEmail } from '../storage/scope';

const FILE = 'tovrin-ai.json';
const ADA = 'ada@example.org';

test('what earlier and later versions have stored is read, and only what is sound of it', () => {
  const { dataFolder } = startAiSettings();
  const settings = {
    mode: 'byo',
    provider: 'abacus',
    persona: 'pirate',
    claudeModel: 'claude-haiku-4-5-20251001',
    ollamaModel: 'mistral',
    hostedBaseUrl: 'http://127.0.0.1:8080',
    interests: 7,
    features: { encourage: true, reflect: 'yes', sing: true },
  };
  writeFileSync(join(dataFolder, FILE), JSON.stringify({ settings, usage: 3, history: [{ date: 'today' }] }));
  const { getSettings, callsToday, usageSummary } = startAiSettings(dataFolder);
  expect(getSettings()).toEqual({
    ...DEFAULT_AI_SETTINGS,
    mode: 'byo',
    persona: 'pirate',
    ollamaModel: 'mistral',
    features: { chunk: true, encourage: true, reflect: false, dailySummary: true, sing: true },
  });
  expect([callsToday(), usageSummary('total').total]).toEqual([0, 0]);
});

test.each([
  [{ dailyCap: 0 }, { dailyCap: 1 }],
  [{ dailyCap: 25_000 }, { dailyCap: 10_000 }],
  [{ dailyCap: 12.6 }, { dailyCap: 13 }],
  [{ dailyCap: 'many' }, { dailyCap: undefined }],
  [
    { customPersona: 'A porn star', interests: 'Politics', funCap: 3 },
    { customPersona: 'An owl', interests: 'Owls', funCap: 3 },
  ],
  [{ features: { chunk: false } }, { features: { ...DEFAULT_AI_SETTINGS.features, chunk: false } }],
  [{ hostedBaseUrl: 'https://other.example' }, { hostedBaseUrl: 'https://other.example' }],
  [{ hostedBaseUrl: 'nowhere' }, { hostedBaseUrl: SITE }],
])('of %j, %j is kept for the next start', (patch, kept) => {
  const { setSettings, dataFolder } = startAiSettings();
  const before = setSettings({ customPersona: 'An owl', interests: 'Owls', dailyCap: 7 });
  expect(setSettings(patch)).toEqual({ ...before, ...kept });
  expect(startAiSettings(dataFolder).getSettings()).toEqual({ ...before, ...kept });
});

test('the address of the service is written down only when it is not the own one of the build', () => {
  const { setSettings, storage, dataFolder } = startAiSettings();
  setSettings({ hostedBaseUrl: `${SITE}/`, mode: 'hosted' });
  expect(storage.store.peek(join(dataFolder, FILE))).not.toHaveProperty('settings.hostedBaseUrl');
});

test('tastes go along with a guest who signs in, and nobody else gets to know them', () => {
  const { setSettings, getSettings, storage } = startAiSettings();
  const { scope } = storage;
  const tastes = { persona: 'coach', interests: 'Owls', interestCategories: ['music'] };
  setSettings({ ...tastes, mode: 'byo' });
  scope.switchScope(ADA, true);
  expect(getSettings()).toMatchObject(tastes);
  for (const other of ['ben@example.org', null]) {
    scope.switchScope(other, other !== null);
    expect(getSettings()).toMatchObject({ ...syncedAiDefaults(), mode: 'byo' });
  }
  scope.switchScope(ADA, true);
  expect(getSettings()).toMatchObject(tastes);
  scope.switchScope(null, false);
  setSettings({ funCap: 9 });
  scope.switchScope(ADA, true);
  expect(getSettings()).toMatchObject({ ...syncedAiDefaults(), funCap: 9 });
});

test('calls count by the day in UTC, also where it is tomorrow already', () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  stopTime('2026-03-04T23:00:00Z');
  onTestFinished(() => void vi.useRealTimers());
  const { setSettings, incrementCalls, callsToday, usageSummary, dataFolder } = startAiSettings();
  setSettings({ mode: 'byo' });
  incrementCalls('chunk');
  incrementCalls('fun');
  incrementCalls('chunk', 'hosted');
  expect([callsToday(), usageSummary('day')]).toEqual([
    2,
    { period: 'day', total: 2, byFeature: { chunk: 1, fun: 1 } },
  ]);
  vi.setSystemTime('2026-03-05T00:00:01Z');
  expect([callsToday(), usageSummary('day').total, usageSummary('week').total]).toEqual([0, 0, 2]);
  setSettings({ mode: 'hosted' });
  incrementCalls('reflect');
  expect([callsToday(), usageSummary('total').total]).toEqual([1, 2]);

  for (let day = 1; day <= 366; day += 1) {
    vi.setSystemTime(`${addDays('2026-03-05', day)}T12:00:00Z`);
    incrementCalls('chunk', 'byo');
  }
  expect(startAiSettings(dataFolder).usageSummary('total')).toEqual({
    period: 'total',
    total: 366,
    byFeature: { chunk: 366 },
  });
});

test('a key survives a restart, and lies nowhere in the clear', () => {
  const { setKey, clearKey, dataFolder, secrets } = startAiSettings();
  expect(setKey('claude', ' sk-secret ')).toMatchObject({ saved: true, hasKey: true });
  expect(setKey('ollama', 'sk-secret')).toMatchObject({ saved: false });
  for (const name of readdirSync(dataFolder)) {
    if (name.includes('.')) expect(readFileSync(join(dataFolder, name), 'latin1')).not.toContain('sk-secret');
  }
  const again = startAiSettings(dataFolder);
  expect(again.secretStore.getSecret('byo:claude')).toBe('sk-secret');
  secrets.works = false;
  // The one before is still there.
  expect(setKey('claude', 'sk-other')).toMatchObject({ saved: false, hasKey: true, keychainAvailable: false });
  expect(setKey('openai', 'sk-other')).toMatchObject({ saved: false });
  expect(setKey('claude', '  ')).toMatchObject({ saved: false, hasKey: false });
  expect(clearKey('claude').hasKey).toBe(false);
});

test.each<[signedIn: boolean, mode: AiMode, provider: AiProvider, keys: AiProvider[], after: string[]]>([
  [true, 'off', 'claude', [], ['hosted', 'claude']],
  [true, 'off', 'claude', ['openai'], ['byo', 'openai']],
  [true, 'off', 'openai', ['claude', 'openai'], ['byo', 'openai']],
  [true, 'off', 'ollama', ['claude'], ['byo', 'ollama']],
  [true, 'byo', 'claude', [], ['byo', 'claude']],
  [false, 'hosted', 'claude', [], ['off', 'claude']],
  [false, 'hosted', 'openai', ['claude'], ['byo', 'claude']],
  [false, 'byo', 'openai', [], ['byo', 'openai']],
])('signed in: %s, after mode %s with %s and keys of %j, the AI is %j', (signedIn, mode, provider, keys, after) => {
  const { setSettings, getSettings, setKey, become } = startAiSettings();
  become(signedIn ? null : ada);
  setSettings({ mode, provider });
  for (const key of keys) setKey(key, 'sk-secret');
  become(signedIn ? ada : null);
  const settings = getSettings();
  expect([settings.mode, settings.provider]).toEqual(after);
});

const ada = { id: 1, email: ADA };
const ben = { id: 2, email: 'ben@example.org' };

/** The mode that each user in turn finds; a mode stands for the choice of who is here. */
type Turn = typeof ada | null | AiMode;
test.each<[who: string, turns: Turn[], found: AiMode[]]>([
  ['who has turned it off', [ada, 'off', null, ada], ['hosted', 'off', 'off']],
  ['who has turned it off as a guest', [null, 'off', ada, null, ada], ['off', 'off', 'off', 'off']],
  ['who has turned it off since they were signed out', [ada, 'hosted', null, 'off', ada], ['hosted', 'off', 'off']],
  ['who has tried a key only as a guest', [ada, 'off', null, 'byo', ada], ['hosted', 'off', 'off']],
  ['who comes after a guest who wanted none', [null, 'off', ada, null, ben], ['off', 'off', 'off', 'hosted']],
  ['who was signed out with a key of their own', [ada, 'byo', 'hosted', null, ada], ['hosted', 'byo', 'hosted']],
  [
    'who comes after somebody who has none',
    [ada, 'off', null, ben, null, ada],
    ['hosted', 'off', 'hosted', 'off', 'off'],
  ],
  [
    'who comes after somebody with a key',
    [ada, 'byo', null, ben, null, ada],
    ['hosted', 'byo', 'hosted', 'off', 'byo'],
  ],
  [
    'who comes after a guest with a key, who has signed in meanwhile',
    [null, 'byo', ada, null, ben],
    ['off', 'byo', 'byo', 'hosted'],
  ],
  ['who takes the place of somebody with a key', [ada, 'byo', ben, ada], ['hosted', 'hosted', 'byo']],
  ['who has another address now', [ada, 'off', null, { ...ada, email: 'a@example.org' }], ['hosted', 'off', 'off']],
  ['who cannot be named yet', [ada, 'off', null, { id: 0, email: '' }], ['hosted', 'off', 'off']],
  [
    'who cannot be named yet, after a key,',
    [ada, 'byo', null, { id: 0, email: '' }, ada],
    ['hosted', 'byo', 'off', 'byo'],
  ],
  ['who signs in for the first time, and is named later,', [null, { id: 0, email: '' }, ben], ['off', 'off', 'hosted']],
])('%s finds the AI as they had it, and nobody else’s key', (_, turns, found) => {
  let device = startAiSettings();
  device.become(null);
  const modes = turns.flatMap((turn) => {
    if (typeof turn === 'string') {
      if (turn === 'byo') device.setKey('claude', 'sk-secret');
      device.setSettings({ mode: turn });
      device.keepMode();
      return [];
    }
    device.become(turn?.id === 0 ? {} : turn);
    const { mode } = device.getSettings();
    // Each of them is also found by the next start.
    device = startAiSettings(device.dataFolder, device.secrets);
    device.become(turn?.id === 0 ? {} : turn);
    expect(device.getSettings().mode).toBe(mode);
    return [mode];
  });
  expect(modes).toEqual(found);
});

test('each of several users finds the provider that they had, and nobody is sent to another’s', () => {
  const { become, setKey, setSettings, keepMode, getSettings } = startAiSettings();
  const found = (user: typeof ada | null) => {
    become(null);
    become(user);
    const { mode, provider } = getSettings();
    return mode === 'byo' ? provider : mode;
  };
  const choose = (provider: AiProvider) => {
    setSettings({ mode: 'byo', provider });
    keepMode();
  };
  found(ada);
  choose('ollama');
  expect(found(ben)).toBe('hosted');
  setKey('claude', 'sk-secret');
  setKey('openai', 'sk-secret');
  choose('openai');
  expect([found(ada), found(ben), found(ada)]).toEqual(['ollama', 'openai', 'ollama']);
});

test.each<[here: typeof ada | null, mode: AiMode, bens: AiMode, adas: AiMode]>([
  [ada, 'off', 'hosted', 'off'],
  [null, 'off', 'off', 'off'],
  [ada, 'byo', 'hosted', 'byo'],
  [null, 'byo', 'hosted', 'byo'],
])('after an update while %j is here, with Ada’s mode %s, Ben has %s and she %s', (here, mode, bens, adas) => {
  const { dataFolder, secrets, setKey, storage } = startAiSettings();
  setKey('claude', 'sk-secret');
  const owner = scopeKeyForEmail(ADA);
  storage.store.writeObject(join(dataFolder, FILE), { settings: { mode, provider: 'claude' }, owner });
  const { become, getSettings, clearKey } = startAiSettings(dataFolder, secrets);
  become(here);
  if (mode === 'off') clearKey('claude');
  const modes = [null, ben, null, ada].map((next) => {
    become(next);
    return getSettings().mode;
  });
  expect([modes[1], modes[3]]).toEqual([bens, adas]);
});
