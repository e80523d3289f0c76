import { isQuietAt, type NudgeRun, type NudgeRuntime } from '../../../shared/nudges';
import type { NudgeKind, NudgeResponse } from '../../../shared/progression/nudges';
import { pageMode } from '../start/mode';
import { shownBubble } from './bubbles';
import type { Tovrin } from './index';
import type { Slice } from './slice';
import { isRestingToday } from './timeOff';

/**
 * When reminders come: one at a time, in a quiet moment.
 *
 *                 interval over               quiet moment            answered, or nobody did
 *   not due yet ────────────────▶ in the queue ────────────▶ on screen ───────────────────────▶ not due yet
 *
 * Restarting an interval takes its reminder out of the queue and off the screen.
 */
export interface Reminders {
  activeNudge: ActiveNudge | null;
  /** Reminders that are due and wait for a quiet moment; the oldest first. */
  nudgeQueue: readonly NudgeKind[];
  /** After a focus there is a moment's peace until then, in milliseconds. */
  nudgeGraceUntil: number;
  /** How far each kind is. The core holds it for the next page. */
  nudgeRuntime: NudgeRuntime;

  /** Puts reminders that are due into the queue, and shows the first of it when nothing stands against it. */
  tickNudges(): void;
  respondNudge(response: NudgeResponse): void;
  /** The intervals of these kinds begin now, or of all. */
  restartNudges(kinds?: readonly NudgeKind[]): void;
  /** Goes on from the held times of the kinds; a kind without one begins now. Reminders that were due are forgotten. */
  takeUpNudges(held: NudgeRuntime): void;
}

export interface ActiveNudge {
  kind: NudgeKind;
  /** How insistent a reminder to drink is: 0 to 3. */
  variant: number;
}

const DRINK = ['nudge.water.t0', 'nudge.water.t1', 'nudge.water.t2', 'nudge.water.t3'] as const;

/** The key of the pet's text with it. */
export const nudgeText = ({ kind, variant }: ActiveNudge) =>
  kind === 'water' ? (DRINK[variant] ?? DRINK[0]) : (`nudge.${kind}.msg` as const);

const MINUTE = 60_000;
/** A user who has let so many pass is asked half as often. */
const BACK_OFF_AFTER = 3;
const CELEBRATE_MS = 1200;

/**
 * The kinds that are due by now, after those that wait already, and the kinds that are late by more than an interval.
 */
function due({ nudges, nudgeQueue, nudgeRuntime, activeNudge }: Tovrin, now: number) {
  const enabled = nudges.filter((setting) => setting.enabled);
  const queue = nudgeQueue.filter((kind) => enabled.some((setting) => setting.kind === kind));
  const late: NudgeKind[] = [];
  for (const { kind, intervalMin } of enabled) {
    const run = nudgeRuntime[kind];
    if (!run || kind === activeNudge?.kind || queue.includes(kind)) continue;
    const interval = intervalMin * MINUTE * (run.ignores >= BACK_OFF_AFTER ? 2 : 1);
    const passed = now - run.lastFired;
    // Less than nothing has passed when the clock was set back.
    if (passed < 0 || passed > 2 * interval) late.push(kind);
    else if (passed >= interval) queue.push(kind);
  }
  return { queue, late };
}

const isQuietNow = ({ quiet }: Tovrin, now: Date): boolean => isQuietAt(quiet, now.getHours() * 60 + now.getMinutes());

/** The user focuses, here or at another device, or something else has begun by itself. */
export const isTaken = ({ activeNudge, timer, lockedByOther, storyOpen }: Tovrin): boolean =>
  activeNudge !== null || timer?.kind === 'focus' || lockedByOther || storyOpen;

/** The same, and the pet is happy about something, or a focus has just ended. */
export const isBusy = (state: Tovrin, now: number): boolean =>
  isTaken(state) || state.isCelebrating || now < state.nudgeGraceUntil;

/** The panel has the pet on its first tab alone. */
const seesPet = ({ attended, focusOnScreen }: Tovrin): boolean =>
  pageMode() === 'companion' ? attended : focusOnScreen;

/** A card is left alone while the user has it before them. One that they let stand would silence all reminders. */
const isCardInView = (state: Tovrin): boolean => shownBubble(state) !== null && seesPet(state);

export const reminders: Slice<Reminders> = (set, get) => {
  function keepRuntime(nudgeRuntime: NudgeRuntime): void {
    // The times that the core holds are not known before the settings are.
    if (get().nudges.length === 0) return;
    set({ nudgeRuntime });
    window.api.nudges.setRuntime(nudgeRuntime);
  }
  function restart(kinds: readonly NudgeKind[], change: Partial<NudgeRun> = {}): void {
    const { nudgeRuntime, nudgeQueue, activeNudge } = get();
    const lastFired = Date.now();
    const begun = kinds.map((kind) => [kind, { ...(nudgeRuntime[kind] ?? NEW), ...change, lastFired }]);
    keepRuntime({ ...nudgeRuntime, ...Object.fromEntries(begun) });
    set({
      nudgeQueue: nudgeQueue.filter((kind) => !kinds.includes(kind)),
      activeNudge: activeNudge && kinds.includes(activeNudge.kind) ? null : activeNudge,
    });
  }

  return {
    activeNudge: null,
    nudgeQueue: [],
    nudgeGraceUntil: 0,
    nudgeRuntime: {},

    tickNudges() {
      const now = new Date();
      // A reminder that waits from the evening would come late in the morning.
      if (isQuietNow(get(), now) || isRestingToday(get())) {
        if (get().nudgeQueue.length > 0) set({ nudgeQueue: [] });
        return;
      }
      const { queue, late } = due(get(), now.getTime());
      if (late.length > 0) restart(late);
      if (queue.join() !== get().nudgeQueue.join()) set({ nudgeQueue: queue });
      const [kind, ...rest] = queue;
      const { modalOpen, attended, t } = get();
      // A page that was left open in a window that nobody looks at silences nothing.
      const reads = modalOpen > 0 && attended;
      if (!kind || t.isPartial || reads || isCardInView(get()) || isBusy(get(), now.getTime())) return;
      get().putBubbleAway();
      const { nudgeRuntime } = get();
      const activeNudge = { kind, variant: kind === 'water' ? (nudgeRuntime.water?.waterTier ?? 0) : 0 };
      set({ activeNudge, nudgeQueue: rest });
      if (!seesPet(get())) window.api.app.notify(t('nudge.notifyTitle'), t(nudgeText(activeNudge)));
    },
    respondNudge(response) {
      const { activeNudge, nudgeRuntime, celebrate } = get();
      if (!activeNudge) return;
      const { kind } = activeNudge;
      const { waterTier, ignores } = nudgeRuntime[kind] ?? NEW;
      if (response === 'done') {
        celebrate(CELEBRATE_MS);
        window.api.progression.recordNudge(kind).then(
          (progression) => set({ progression }),
          () => undefined,
        );
      } else window.api.progression.recordNudgeResponse(kind, response);
      const counted = {
        done: { waterTier: 0, ignores: 0 },
        no: { waterTier: Math.min(DRINK.length - 1, waterTier + 1), ignores: 0 },
        ignored: { ignores: ignores + 1 },
      };
      restart([kind], counted[response]);
    },
    restartNudges: (kinds = get().nudges.map(({ kind }) => kind)) => restart(kinds),
    takeUpNudges(held) {
      const lastFired = Date.now();
      set({ nudgeQueue: [], activeNudge: null });
      keepRuntime(Object.fromEntries(get().nudges.map(({ kind }) => [kind, held[kind] ?? { ...NEW, lastFired }])));
    },
  };
};

const NEW: NudgeRun = { lastFired: 0, waterTier: 0, ignores: 0 };
