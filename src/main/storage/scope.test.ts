import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { startStorage, temporaryFolder, testSecrets } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import { today } from '../../shared/days';
import { scopeKeyForEmail } from './scope';

const ADA = 'ada@example.org';
const BOB = 'id:42';

let folder: ReturnType<typeof temporaryFolder>;
let secrets: ReturnType<typeof testSecrets>;

beforeEach(() => {
  folder = temporaryFolder();
  secrets = testSecrets();
  stopTime('2026-03-04T10:00:00Z');
});
afterEach(() => {
  vi.useRealTimers();
  folder.remove();
});

const start = (identity: string | null = null) => startStorage({ dataFolder: folder.dataFolder, secrets, identity });
const place = (identity: string | null, ...names: string[]): string =>
  join(folder.dataFolder, 'profiles', scopeKeyForEmail(identity), ...names);

/** Puts documents into a user's folder; a text stays as it is. */
function put(identity: string | null, documents: Record<string, unknown>): void {
  mkdirSync(place(identity), { recursive: true });
  for (const [name, value] of Object.entries(documents)) {
    writeFileSync(place(identity, name), typeof value === 'string' ? value : JSON.stringify(value));
  }
}
const files = (identity: string | null): string[] => readdirSync(place(identity)).sort();
const profiles = (): string[] => readdirSync(join(folder.dataFolder, 'profiles')).sort();
const tasks = (...ids: string[]) => ({ 'tovrin-tasks.json': { tasks: ids.map((id) => ({ id })) } });

test('an identity names the same folder however it is written', () => {
  const ada = scopeKeyForEmail(ADA);
  expect(ada).toMatch(/^u_[0-9a-f]{16}$/);
  expect(scopeKeyForEmail(' Ada@Example.ORG ')).toBe(ada);
  expect(scopeKeyForEmail(BOB)).toMatch(/^u_[0-9a-f]{16}$/);
  for (const nobody of ['', '  ', null, undefined]) expect(scopeKeyForEmail(nobody)).toBe('guest');
});

test('the program starts with the stored account, once the system is ready', () => {
  const { app, scope, log } = start(ADA);
  app.isReady = false;
  expect(scope.resolve('tovrin-tasks.json')).toBe(place(null, 'tovrin-tasks.json'));
  expect(log()).toContain('[warn] read before the app was ready: the data scope (tovrin-tasks.json)\n');
  app.isReady = true;
  expect(scope.resolve('tovrin-tasks.json')).toBe(place(ADA, 'tovrin-tasks.json'));
  expect(scope.scopeMatches(' ADA@example.org', true)).toBe(true);
  for (const [identity, signedIn] of [
    [ADA, false],
    [BOB, true],
    ['', true],
  ] as const) {
    expect(scope.scopeMatches(identity, signedIn)).toBe(false);
  }
});

test('documents from before users had folders move into that of the first user', () => {
  writeFileSync(join(folder.dataFolder, 'tovrin-tasks.json'), 'old');
  writeFileSync(join(folder.dataFolder, 'tovrin-tags.json'), 'old');
  put(ADA, { 'tovrin-tags.json': 'new' });
  start(ADA).scope.bootScope();
  expect(readFileSync(place(ADA, 'tovrin-tasks.json'), 'utf8')).toBe('old');
  expect(readFileSync(place(ADA, 'tovrin-tags.json'), 'utf8')).toBe('new');
});

describe('a change of user', () => {
  test('tells who asked to know, before and after, and only when it is one', () => {
    const { scope } = start();
    const told: string[] = [];
    scope.beforeScopeChange(() => told.push(`leaving ${scope.currentScope()}`));
    scope.onScopeChange(() => told.push(`in ${scope.currentScope()}, ${scope.writesSuspended()}`));
    expect([scope.switchScope(null, false), scope.switchScope(' ', true), scope.switchScope(ADA, false)]).toEqual([
      false,
      false,
      false,
    ]);
    expect(scope.writesSuspended()).toBe(false);
    expect(scope.switchScope(ADA, true)).toBe(true);
    expect(scope.switchScope(ADA, true)).toBe(false);
    expect(told).toEqual(['leaving guest', `in ${scopeKeyForEmail(ADA)}, true`]);
  });

  test('holds up writes to documents of users for 15 seconds at most, whatever the clock says', () => {
    const { scope } = start();
    const document = scope.resolve('tovrin-tasks.json');
    scope.switchScope(ADA, true);
    vi.advanceTimersByTime(14_000);
    vi.setSystemTime('2020-01-01');
    expect(scope.writeRefused(document)).toBe(true);
    expect(scope.asScopeOwner(() => scope.writeRefused(document))).toBe(false);
    expect(() =>
      scope.asScopeOwner(() => {
        throw new Error('failed');
      }),
    ).toThrow('failed');
    expect(scope.writeRefused(document)).toBe(true);
    expect(scope.writeRefused(join(folder.dataFolder, 'tovrin-settings.json'))).toBe(false);
    expect(scope.writeRefused(join(tmpdir(), 'profiles', 'holiday', 'plan.json'))).toBe(false);
    vi.advanceTimersByTime(1000);
    expect(scope.writeRefused(document)).toBe(false);

    scope.switchScope(null, false);
    scope.markScopeReady();
    expect(scope.writeRefused(document)).toBe(false);
  });
});

test('an account whose address was changed elsewhere finds its documents, and nobody else does', () => {
  let account = { signedIn: true, email: ADA, id: 12 };
  const begin = () =>
    startStorage({ dataFolder: folder.dataFolder, secrets, identity: account.email, getAccount: () => account }).scope;
  put(ADA, tasks('a'));
  begin().bootScope();
  account = { ...account, email: 'ada@example.net' };
  const scope = begin();
  expect(readFileSync(scope.resolve('tovrin-tasks.json'), 'utf8')).toContain('"a"');
  expect(scope.scopeHasData(ADA)).toBe(false);

  account = { ...account, email: 'ada@example.com' };
  scope.switchScope(account.email, true);
  expect(readFileSync(scope.resolve('tovrin-tasks.json'), 'utf8')).toContain('"a"');
  // The page may still be about to show somebody else.
  scope.switchScope('eve@example.org', true);
  expect(scope.scopeHasData('eve@example.org')).toBe(false);
  // The address is another account's now.
  account = { ...account, id: 13 };
  scope.switchScope(account.email, true);
  expect(scope.scopeHasData(account.email)).toBe(false);
  account = { ...account, id: 12, email: ADA };
  scope.switchScope(ADA, true);
  expect(readFileSync(scope.resolve('tovrin-tasks.json'), 'utf8')).toContain('"a"');
});

describe('a guest who signs in', () => {
  const documents = {
    ...tasks('a'),
    'tovrin-celebrations.json': ['a:first'],
    'tovrin-tasks.json.bak': 'last good',
    'tovrin-templates.json': [],
    'tovrin-timeoff-pause.json': { templateIds: ['t'] },
  };

  test('takes documents, last good copies and the pause of templates along', () => {
    put(null, { ...documents, 'focus-checkpoint.json': {}, 'tovrin-sync-pending.json': {}, 'pet-icon.png': 'picture' });
    put(ADA, { 'tovrin-sync-pending.json': 'own', 'tovrin-templates.json.bak': 'of a document long gone' });
    const { scope } = start();
    const adopted = vi.fn();
    scope.onGuestAdopted(adopted);
    // The timer takes its file out of the old folder while that is still the current one.
    scope.beforeScopeChange(() => rmSync(scope.resolve('focus-checkpoint.json')));
    expect(scope.scopeHasData(ADA)).toBe(false);
    scope.switchScope(ADA, true);
    expect(scope.scopeHasData(ADA)).toBe(true);
    expect(files(ADA)).toEqual([...Object.keys(documents), 'tovrin-sync-pending.json'].sort());
    expect(readFileSync(place(ADA, 'tovrin-sync-pending.json'), 'utf8')).toBe('own');
    expect(files(null)).toEqual(['pet-icon.png', 'tovrin-sync-pending.json']);
    expect(adopted.mock.calls).toEqual([[scopeKeyForEmail(ADA)]]);
  });

  test('has everything in one place again after the program was killed on the way', () => {
    const { 'tovrin-templates.json': templates, 'tovrin-tasks.json.bak': copy, ...left } = documents;
    put(ADA, { 'tovrin-templates.json': templates, 'tovrin-tasks.json.bak': copy });
    // A file that was being copied is in both places.
    put(null, { ...left, 'tovrin-templates.json': templates, [`moving-to-${scopeKeyForEmail(ADA)}`]: '' });
    start().scope.bootScope();
    expect(files(ADA)).toEqual(Object.keys(documents).sort());
    expect(files(null)).toEqual([]);
  });

  test('takes them along at the next start when the program was killed right after the sign-in', () => {
    put(null, documents);
    start(ADA).scope.bootScope();
    expect(files(ADA)).toEqual(Object.keys(documents).sort());
  });

  test('leaves an account alone that has documents', () => {
    put(null, tasks('a'));
    put(ADA, tasks('b'));
    const { scope } = start();
    scope.switchScope(ADA, true);
    scope.switchScope(null, false);
    expect(readFileSync(place(null, 'tovrin-tasks.json'), 'utf8')).toContain('"a"');
    expect(readFileSync(place(ADA, 'tovrin-tasks.json'), 'utf8')).toContain('"b"');
  });

  test('keeps what cannot be moved, whole', () => {
    put(null, documents);
    // Another disk, where there is one: documents must be copied there.
    const elsewhere = mkdtempSync(join(existsSync('/dev/shm') ? '/dev/shm' : tmpdir(), 'tovrin-'));
    try {
      symlinkSync(elsewhere, place(ADA), 'junction');
      mkdirSync(place(ADA, 'tovrin-templates.json.tmp', 'in the way'), { recursive: true });
      start().scope.switchScope(ADA, true);
      expect(files(ADA)).toContain('tovrin-tasks.json');
      expect(files(ADA)).toContain('tovrin-tasks.json.bak');
      expect([...files(ADA), ...files(null)].filter((name) => name === 'tovrin-templates.json')).toHaveLength(1);
    } finally {
      rmSync(elsewhere, { recursive: true });
    }
  });
});

describe('guest data that is a copy of an account', () => {
  /** Its folder is named after the day on this computer. */
  const setAside = () => `guest-quarantine-${today().replaceAll('-', '')}`;

  const dot = (id: string, ts = 5) => ({ 'tovrin-constellations.json': { days: { d: { dots: [{ id, ts }] } } } });
  const growth = (days: number, focusSeconds = 60) => ({
    'tovrin-progression.json': {
      days: Object.fromEntries(Array.from({ length: days }, (_, n) => [`2026-02-0${n + 1}`, { focusSeconds, n }])),
    },
  });
  const ada = scopeKeyForEmail(ADA);

  test.each<[string, Record<string, unknown>, Record<string, unknown>, string | null]>([
    ['a task', tasks('a', 'b', 'c'), tasks('c', 'b'), `2 id(s) of ${ada}`],
    ['nothing', tasks('a', ''), tasks('b', ''), null],
    [
      'a step in the history',
      { 'tovrin-history.json': { d: [{ id: 'x', chunks: [{ id: 'step' }] }] } },
      { 'tovrin-history.json': { d: { tasks: [{ id: 'y', chunks: [{ id: 'step' }] }] } } },
      `1 id(s) of ${ada}`,
    ],
    ['a template', { 'tovrin-templates.json': [{ id: 't' }] }, tasks('t'), `1 id(s) of ${ada}`],
    ['a star', dot('focus'), dot('focus'), `1 id(s) of ${ada}`],
    ['a star of another moment', dot('focus'), dot('focus', 6), null],
    ['the star that everyone gets', dot('showUp:2026-02-01'), dot('showUp:2026-02-01'), null],
    ['three busy days', growth(3), growth(4), `3 growth day(s) identical to ${ada}'s`],
    ['two busy days', growth(2), growth(2), null],
    ['idle days', growth(4, 0), growth(4, 0), null],
  ])('is known by %s', (_, guest, account, copy) => {
    put(null, guest);
    put(ADA, account);
    const { scope, log } = start();
    scope.bootScope();
    const flag = JSON.parse(readFileSync(join(folder.dataFolder, 'guest-quarantine.json'), 'utf8'));
    const quarantined = copy && setAside();
    expect(flag).toEqual({ v: 2, checkedAt: '2026-03-04T10:00:00.000Z', quarantined });
    expect(profiles()).toEqual(copy ? [quarantined, ada] : ['guest', ada]);
    if (copy) {
      const reason = `it held ${copy}, a copy the old boot made`;
      expect(log()).toContain(`[warn] guest folder moved to profiles/${quarantined}: ${reason}\n`);
    }
  });

  test('is set aside when the guest signs in to an account without data, which then starts empty', () => {
    put(ADA, tasks('a'));
    const { scope, log } = start();
    for (const identity of [BOB, 'eve@example.org']) {
      scope.switchScope(null, false);
      put(null, tasks('a'));
      scope.switchScope(identity, true);
      expect(scope.scopeHasData(identity)).toBe(false);
    }
    expect(profiles()).toContain(setAside());
    expect(profiles()).toContain(`${setAside()}-2`);
    const bob = scopeKeyForEmail(BOB);
    expect(log()).toContain(`: ${bob} signed in; the guest folder held 1 id(s) of ${ada}\n`);
  });

  test('is judged only when it can be read, and only once', () => {
    put(ADA, tasks('a'));
    start().store.writeObject(place(null, 'tovrin-tasks.json'), { tasks: [{ id: 'a' }] });
    const flag = join(folder.dataFolder, 'guest-quarantine.json');
    secrets.works = false;
    start().scope.bootScope();
    expect(existsSync(flag)).toBe(false);

    secrets.works = true;
    writeFileSync(flag, '{"v":2}');
    start().scope.bootScope();
    expect(profiles()).toContain('guest');
    rmSync(flag);
    start().scope.bootScope();
    expect(profiles()).not.toContain('guest');
  });
});
