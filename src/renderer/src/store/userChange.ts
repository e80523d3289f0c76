import type { StoreApi } from 'zustand';
import { DEFAULT_COSMETICS } from '../../../shared/pet/look';
import { notAnEdit } from '../sync/notAnEdit';
import { beginScopeChange } from '../sync/scope';
import { forgetSummary } from './dailyRead';
import type { Tovrin } from './index';
import { keep } from './kept';
import { readPreference } from './preferences';
import { WORK_OVERRIDE_KEY } from './timeOff';
import { TRAVELLING } from './travelling';

/**
 * The page's knowledge of one user, besides the documents: it is forgotten before the next one. A feature adds its
 * fields.
 */
const PERSONAL = [
  'activeDevice',
  'aiFeedbackPrompt',
  'backgroundsCatalog',
  'cancelledElsewhere',
  'cheerDeliver',
  'churnPrompt',
  'groupInvites',
  'journeyServerSublevel',
  'journeyServerTier',
  'journeyTiers',
  'liveRooms',
  'lockedByOther',
  'lockedSessionId',
  'musicCatalog',
  'pendingBreak',
  'petNameModeratedNotice',
  'progression',
  'reflection',
  'streamSessionHat',
  'taskCollapse',
  'taskFocus',
  'taskView',
  'timeOff',
  'timeOffReturn',
  'timeOffWelcome',
  'unseenNews',
] as const satisfies readonly (keyof Tovrin)[];

/**
 * Puts the documents of one user into the place of another's
 *
 *     save what is unsaved ─▶ empty the page ─▶ the core changes the folder ─▶ read everything anew
 *
 * Unsent edits stay in the ledger of their user, for the next sign-in.
 */
export function createUserChange(store: Pick<StoreApi<Tovrin>, 'getState' | 'getInitialState' | 'setState'>) {
  const { getState: get, getInitialState, setState: set } = store;

  function empty(): void {
    get().flushPendingPersist();
    get().endSync();
    get().disarmCeremonies();
    get().dropCeremonies();
    get().resetFunState();
    get().dismissRolloverNotice();
    keep(WORK_OVERRIDE_KEY, null);
    forgetSummary();
    get().refreshWorkOverride();
    get().cancelPendingPersist();
    const initial = getInitialState();
    notAnEdit(() => set(Object.fromEntries(PERSONAL.map((field) => [field, initial[field]]))));
  }

  /** The core answers in order: whatever is still on its way for the user before comes first. */
  async function read(): Promise<void> {
    const { api } = window;
    get().beginTodayLoad();
    // Of what was under way, the first call only sees the end.
    const readTasks = async () => {
      while (!get().hasRead('tasks')) await get().checkDayRollover();
    };
    const readLists = async () => {
      await get().loadLists();
      await get().loadLists();
    };
    const readGrowth = async () => {
      const progression = await api.progression.get();
      notAnEdit(() => set({ progression }));
    };
    await Promise.allSettled([readTasks(), readLists(), readGrowth(), get().loadTimeOff()]);
    api.constellation.register().catch(() => undefined);
  }

  return {
    /** The settings that travel are those of somebody who has changed nothing, also at the next start. */
    resetSyncedSettings(): void {
      const fields = Object.values(TRAVELLING);
      const preferences = Object.fromEntries(fields.map((field) => [field, readPreference(field, undefined)]));
      notAnEdit(() => {
        get().setPreferences(preferences);
        get().resetNudges();
        set(DEFAULT_COSMETICS);
      });
      window.api.config.set({ focus: get().focusLength }).catch(() => undefined);
    },
    /**
     * `owner` names the user as `accountIdentity` does, or is null for a guest. At the start of a page the documents are
     * nearly always the right ones.
     */
    async changeUser(owner: string | null, isStart: boolean): Promise<void> {
      const { dataScope } = window.api;
      const change = () => dataScope.switch(owner, owner !== null).catch(() => false);
      if (isStart && !(await change())) return;
      const end = beginScopeChange();
      try {
        empty();
        get().holdLists(true);
        if (!isStart) await change();
        await read();
      } finally {
        await dataScope.ready().catch(() => undefined);
        get().holdLists(false);
        end();
      }
      get().rereadAi();
      await get()
        .spawnDueTemplates()
        .catch(() => undefined);
      get().markTodayLoaded();
    },
  };
}
