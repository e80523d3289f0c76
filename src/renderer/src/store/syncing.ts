import type { StoreApi } from 'zustand';
import { isLang } from '../../../i18n/languages';
import { own, text } from '../../../shared/read';
import type { Page, TravellingSetting } from '../sync/contract';
import { createSyncEngine } from '../sync/engine';
import { notAnEdit } from '../sync/notAnEdit';
import type { Tovrin } from './index';
import { keep, readKept } from './kept';
import { cosmeticsFromState } from './look';
import { readPreference } from './preferences';
import { TRAVELLING } from './travelling';

const LISTS = ['tasks', 'templates', 'tags', 'projects'] as const;

export const SETTINGS: readonly TravellingSetting<Tovrin>[] = [
  ...Object.entries(TRAVELLING).map(([name, field]) => ({
    name,
    of: (state: Tovrin) => state[field],
    apart: name === 'minimalist',
  })),
  // Before they are read there is nothing to tell.
  { name: 'nudges', of: ({ nudges }) => (nudges.length > 0 ? nudges : undefined) },
  { name: 'quiet', of: ({ nudges, quiet }) => (nudges.length > 0 ? quiet : undefined) },
  // A language that only newer versions speak is still the user's.
  { name: 'lang', of: ({ language, lang }) => (language === 'system' ? lang : language), unwatched: true },
  { name: 'customization', of: cosmeticsFromState, apart: true },
];

/** Joins syncing to the store. Loaded for who is signed in, after the first frame. */
export function createSyncing({ getState: get, setState: set }: Pick<StoreApi<Tovrin>, 'getState' | 'setState'>) {
  const { api } = window;
  /** When the purge was that this account's user has answered last. */
  const answeredKey = () => `tovrin.syncPurgeAnswered.${get().account?.id ?? ''}`;

  const page: Page<Tovrin> = {
    store: { getState: get, setState: set },
    core: api,
    settings: SETTINGS,
    async prepare() {
      await get().checkDayRollover();
      await get().loadLists();
      // The reminders of another device could not be taken over before. Without them the rest is synced all the same.
      await get()
        .loadNudges()
        .catch(() => undefined);
      if (!LISTS.every(get().hasRead)) throw new Error('A list could not be read');
    },
    hasRead: (list) => get().hasRead(list),
    save(lists) {
      for (const list of lists) list === 'tasks' ? get().schedulePersist() : get().saveList(list);
      get().flushPendingPersist();
    },
    afterSaves: (run) => get().afterSaves(run),
    adopt(sent) {
      const taken = Object.entries(TRAVELLING).flatMap(([name, field]) => {
        const value = own(sent, name);
        return typeof value === typeof get()[field] ? [[field, readPreference(field, value)]] : [];
      });
      const preferences: Partial<Tovrin> = Object.fromEntries(taken);
      if (taken.length > 0) get().setPreferences(preferences);
      const { focusLength } = preferences;
      if (focusLength !== undefined) api.config.set({ focus: focusLength }).catch(() => undefined);
      if (sent.nudges || sent.quiet) get().adoptNudges(sent);
      if (isLang(sent.lang)) get().adoptLang(sent.lang);
      get().notePetNameModerated(text(sent.petNameModeratedAt));
    },
    async adoptAi(preferences) {
      get().dropUnwanted(await api.ai.setSettings(preferences));
      get().rereadAi();
    },
    async readGrowth() {
      const progression = await api.progression.get();
      notAnEdit(() => set({ progression }));
      await get()
        .loadTimeOff()
        .catch(() => undefined);
    },
    pastChanged: () => set(({ pastChanges }) => ({ pastChanges: pastChanges + 1 })),
    awaitToday: () => get().joinTodayLoad(),
    refreshAccount: () => get().refreshAccount(),
    turnOn: () => get().setSyncOn(true),
    joined: () => get().isJoined || set({ isJoined: true }),
    noteRefused: (isRefused) => get().isRefused === isRefused || set({ isRefused }),
    purge: {
      isAnswered: (at) => readKept(answeredKey()) === String(at),
      answer(at) {
        keep(answeredKey(), String(at));
        set({ syncPurgedPrompt: null });
      },
      ask: (syncPurgedPrompt) => set({ syncPurgedPrompt }),
    },
  };
  return createSyncEngine(page);
}
