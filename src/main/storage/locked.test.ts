import { mkdirSync, renameSync, rmdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { newFolder, startStorage, testSecrets } from '../../../test/support/storage';
import { stopTime } from '../../../test/support/time';
import type { Sender } from '../../shell/contract';
import { createTemplates } from '../day/templates';
import { createMoments } from '../moments/log';
import { createFocusCap } from '../progression/focusCap';
import { createProgression } from '../progression/progression';
import { timeOffHandlers } from '../progression/timeOff/handlers';
import { createSettings } from '../settings';
import { createSkies } from '../sky/skies';
import { createCheckpoint } from '../timer/checkpoint';

/** Reads of a file that fail as while another program holds it. */
const held = vi.hoisted(() => ({ file: '', reads: 0 }));
vi.mock(import('node:fs'), async (load) => {
  const fs = await load();
  const readFileSync = (...args: Parameters<typeof fs.readFileSync>) => {
    if (String(args[0]).endsWith(held.file) && held.reads-- > 0)
      throw Object.assign(new Error('held'), { code: 'EBUSY' });
    return fs.readFileSync(...args);
  };
  return { ...fs, readFileSync: readFileSync as typeof fs.readFileSync };
});

const from = {} as Sender;
const TODAY = '2026-03-04';

function start(dataFolder: string) {
  const storage = startStorage({ dataFolder, secrets: testSecrets() });
  const parts = { ...storage, openDocument: storage.open };
  const settings = createSettings(storage);
  const moments = createMoments(parts);
  const progression = createProgression({ ...parts, settings, cap: createFocusCap(storage.app) });
  const skies = createSkies({
    ...parts,
    settings,
    moments,
    service: { fetchShape: async () => ({}) as never, markDiscovered: async () => 'retry' as never },
    markSession: () => ({ sameUser: () => true }) as never,
    hall: { recordSkyFinished: () => true, noteSkiesFromGallery: () => 0 },
  });
  const templates = createTemplates(parts);
  const timeOff = timeOffHandlers({ ...parts, progression, templates });
  const checkpoint = createCheckpoint(storage.open);
  return { ...storage, settings, moments, progression, skies, templates, timeOff, checkpoint };
}
type Program = ReturnType<typeof start>;

const focus = (startedAt: number, minutes: number) =>
  ({ kind: 'focus', total: minutes * 60, remaining: 0, startedAt }) as Parameters<Program['checkpoint']['follow']>[0];

interface Case {
  file: string;
  before(program: Program): void;
  meanwhile(program: Program): void;
  read(program: Program): unknown;
  both: unknown;
}
const cases: Case[] = [
  {
    file: 'profiles/guest/tovrin-progression.json',
    before: ({ progression }) => progression.creditStoppedFocus(3600),
    meanwhile: ({ progression }) => progression.creditStoppedFocus(1500),
    read: ({ progression }) => progression.getRaw().totalFocusSeconds,
    both: 5100,
  },
  {
    file: 'profiles/guest/tovrin-progression.json',
    before({ templates, timeOff }) {
      templates.handlers.add([{ id: 'tea', title: 'Tea' }], from);
      timeOff.addLeave([TODAY, null], from);
    },
    // A user who seems to have no leave seems to be back.
    meanwhile: ({ timeOff }) => void timeOff.get([], from),
    read: ({ templates }) => templates.handlers.paused([], from),
    both: ['tea'],
  },
  {
    file: 'profiles/guest/tovrin-moments.json',
    before: ({ moments }) => moments.appendAll(['one', 'two'].map((id) => ({ type: 'activity', id }))),
    meanwhile({ moments }) {
      moments.append({ type: 'activity', id: 'three' });
      moments.remove('one');
    },
    read: ({ moments }) => moments.list().map(({ id }) => id),
    both: ['two', 'three'],
  },
  {
    file: 'tovrin-settings.json',
    before: ({ settings }) =>
      settings.saveSettings({ prefs: { petName: 'Miso' }, kept: { at: 1, texts: { draft: 'Essay' } } }),
    meanwhile({ settings }) {
      const { prefs, kept } = settings.getSettings();
      settings.saveSettings({ prefs: { ...prefs, breakDefault: 12 } });
      settings.saveSettings({ kept: { at: 2, texts: { ...kept.texts, note: 'Tea' } } });
    },
    read({ settings }) {
      const { prefs, kept } = settings.getSettings();
      return [prefs.petName, prefs.breakDefault, prefs.closeToTray, kept];
    },
    both: ['Miso', 12, undefined, { at: 2, texts: { draft: 'Essay', note: 'Tea' } }],
  },
  {
    file: 'profiles/guest/tovrin-constellations.json',
    before({ skies }) {
      void skies.registerDay();
      skies.setName(TODAY, 'Kite');
    },
    meanwhile({ skies }) {
      void skies.registerDay();
      skies.setNote(TODAY, 'A good day');
      skies.replaceAll([{ ...skies.getDay(TODAY), date: '2026-03-01' }], [], []);
    },
    read: ({ skies }) => skies.list().map(({ date, name, note }) => [date, name, note]),
    both: [
      [TODAY, 'Kite', 'A good day'],
      ['2026-03-01', undefined, 'A good day'],
    ],
  },
  {
    file: 'profiles/guest/focus-checkpoint.json',
    before: ({ checkpoint }) => checkpoint.follow(focus(1, 20)),
    meanwhile({ checkpoint }) {
      // As a start does that finds nothing to recover, and then a focus that ends, and one that goes on.
      checkpoint.drop();
      checkpoint.follow(focus(2, 5));
      checkpoint.clear();
      checkpoint.follow(focus(3, 10));
    },
    read: ({ checkpoint }) => checkpoint.left()?.elapsedSec,
    both: 1200,
  },
];

test.each(cases)('$file, locked at the start, has lost nothing once it can be read', (each) => {
  stopTime(`${TODAY}T10:00:00Z`);
  const dataFolder = newFolder();
  each.before(start(dataFolder));

  const path = join(dataFolder, each.file);
  renameSync(path, `${path}.held`);
  mkdirSync(path);
  const program = start(dataFolder);
  const unlocked: string[] = [];
  program.progression.onAchievementsUnlocked((ids) => void unlocked.push(...ids));
  each.meanwhile(program);
  vi.advanceTimersByTime(10_000);
  expect(program.unsaved.saveNow()).toBe(false);
  rmdirSync(path);
  renameSync(`${path}.held`, path);
  vi.advanceTimersByTime(3000);

  expect(each.read(program)).toEqual(each.both);
  expect(program.unsaved.saveNow()).toBe(true);
  expect(each.read(start(dataFolder))).toEqual(each.both);
  // Badges of long ago are no news.
  expect(unlocked).toEqual([]);
});

test('a file that another program holds for a moment is waited for', () => {
  const dataFolder = newFolder();
  start(dataFolder).settings.saveSettings({ prefs: { petName: 'Miso' } });
  Object.assign(held, { file: 'tovrin-settings.json', reads: 3 });
  expect(start(dataFolder).settings.getSettings().prefs.petName).toBe('Miso');
});
