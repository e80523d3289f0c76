import {
  DEFAULT_NUDGES,
  intervalWithin,
  minuteOfDay,
  type NudgeSetting,
  type QuietHours,
  readNudgeSettings,
  readQuietHours,
} from '../../../shared/nudges';
import type { NudgeKind } from '../../../shared/progression/nudges';
import { notAnEdit } from '../sync/notAnEdit';
import { scopeCurrent, settledTicket } from '../sync/scope';
import { oneAtATime } from './oneAtATime';
import type { Slice } from './slice';

/** Which reminders the user wants, and when. `reminders.ts` has them come. */
export interface Nudges {
  /** One for each kind, in their order; empty until they are read. Before that nothing of this can be changed. */
  nudges: readonly NudgeSetting[];
  quiet: QuietHours;
  /** Reads them, unless they are here. */
  loadNudges(): Promise<void>;

  setNudgeEnabled(kind: NudgeKind, enabled: boolean): void;
  /** These four move a time by so many minutes. */
  adjustNudgeInterval(kind: NudgeKind, by: number): void;
  adjustQuietStart(by: number): void;
  adjustQuietEnd(by: number): void;
  setQuietEnabled(enabled: boolean): void;
  /** Which kinds come stays. */
  resetNudgeIntervals(): void;
  /** As for somebody new. */
  resetNudges(): void;
  /** Takes over what another device has of them. */
  adoptNudges(sent: { nudges?: unknown; quiet?: unknown }): void;
  /** Brings what the account has of them, for a user who is being welcomed: the first sync comes later. Never fails. */
  pullAccountNudges(): Promise<void>;
}

const DEFAULTS = { nudges: DEFAULT_NUDGES.settings, quiet: DEFAULT_NUDGES.quiet };
const usualInterval = (at: number) => DEFAULTS.nudges[at]?.intervalMin;

/** The settings that the account has, as far as this version can read them. */
async function pullSettings() {
  const { parseSnapshot } = await import('../../../shared/snapshot');
  const { payload } = await window.api.sync.pull();
  return parseSnapshot(payload ?? '')?.settings;
}

export const nudges: Slice<Nudges> = (set, get) => {
  function change(changed: Partial<Pick<Nudges, 'nudges' | 'quiet'>>): void {
    if (get().nudges.length === 0) return;
    set(changed);
    get().saveSoon('nudges', () => {
      const { nudges: settings, quiet } = get();
      window.api.nudges.save({ settings, quiet });
    });
  }
  const changeOne = (kind: NudgeKind, next: (setting: NudgeSetting) => Partial<NudgeSetting>) =>
    change({
      nudges: get().nudges.map((setting) => (setting.kind === kind ? { ...setting, ...next(setting) } : setting)),
    });
  const changeQuiet = (next: Partial<QuietHours>) => change({ quiet: { ...get().quiet, ...next } });

  return {
    nudges: [],
    quiet: DEFAULT_NUDGES.quiet,
    loadNudges: oneAtATime(async () => {
      if (get().nudges.length > 0) return;
      const { settings, quiet } = await window.api.nudges.load();
      const held = await window.api.nudges.getRuntime();
      notAnEdit(() => set({ nudges: settings, quiet }));
      get().takeUpNudges(held);
    }),
    setNudgeEnabled(kind, enabled) {
      changeOne(kind, () => ({ enabled }));
      get().restartNudges([kind]);
    },
    adjustNudgeInterval: (kind, by) =>
      changeOne(kind, ({ intervalMin }) => ({ intervalMin: intervalWithin(intervalMin + by) })),
    adjustQuietStart: (by) => changeQuiet({ startMin: minuteOfDay(get().quiet.startMin + by) }),
    adjustQuietEnd: (by) => changeQuiet({ endMin: minuteOfDay(get().quiet.endMin + by) }),
    setQuietEnabled: (enabled) => changeQuiet({ enabled }),
    resetNudgeIntervals: () =>
      change({
        nudges: get().nudges.map((setting, at) => ({
          ...setting,
          intervalMin: usualInterval(at) ?? setting.intervalMin,
        })),
      }),
    resetNudges() {
      change(DEFAULTS);
      get().takeUpNudges({});
    },
    adoptNudges({ nudges, quiet }) {
      const before = get().nudges;
      change({
        ...(nudges !== undefined && { nudges: readNudgeSettings(nudges) }),
        ...(quiet !== undefined && { quiet: readQuietHours(quiet) }),
      });
      const switched = get().nudges.filter(({ enabled }, at) => enabled !== before[at]?.enabled);
      if (switched.length > 0) get().restartNudges(switched.map(({ kind }) => kind));
    },
    async pullAccountNudges() {
      if (!get().account?.signedIn) return;
      const ticket = await settledTicket();
      const settings = await pullSettings().catch(() => undefined);
      if (settings && scopeCurrent(ticket)) notAnEdit(() => get().adoptNudges(settings));
    },
  };
};
