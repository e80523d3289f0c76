import { NUDGE_KINDS, type NudgeKind } from './progression/nudges';
import { clamp, flag, isNumber, isRecord, list, mend, record, whole } from './read';

/** A gentle reminder to look after oneself. */
export interface NudgeSetting {
  kind: NudgeKind;
  enabled: boolean;
  /** Minutes between two of its kind. */
  intervalMin: number;
}

/** Minutes after midnight between which no reminder comes; over midnight when the end is the smaller number. */
export interface QuietHours {
  enabled: boolean;
  startMin: number;
  endMin: number;
}

export interface NudgeSettings {
  /** One for each kind, in their order. */
  settings: readonly NudgeSetting[];
  quiet: QuietHours;
}

/** How far a kind is. */
export interface NudgeRun {
  /** Its interval runs from there, in milliseconds: its last answer, or when it was set. Showing one changes nothing. */
  lastFired: number;
  /** How insistent the next reminder to drink is: 0 to 3. */
  waterTier: number;
  /** How many in a row nobody has answered. */
  ignores: number;
}
export type NudgeRuntime = Readonly<Partial<Record<NudgeKind, NudgeRun>>>;

/** Minutes between two of a kind. */
export const MIN_INTERVAL = 1;
export const MAX_INTERVAL = 240;
const DAY = 24 * 60;

const INTERVALS: Readonly<Record<NudgeKind, number>> = {
  water: 60,
  posture: 50,
  eyeRest: 20,
  breathing: 90,
  standUp: 45,
};

export const DEFAULT_NUDGES: NudgeSettings = {
  settings: NUDGE_KINDS.map((kind) => ({ kind, enabled: false, intervalMin: INTERVALS[kind] })),
  quiet: { enabled: true, startMin: 22 * 60, endMin: 8 * 60 },
};

/** Minutes between two of a kind, as far as they can be set. */
export const intervalWithin = (minutes: number): number => clamp(minutes, MIN_INTERVAL, MAX_INTERVAL);
/** A time of day, however far it was moved past midnight. */
export const minuteOfDay = (minutes: number): number => ((minutes % DAY) + DAY) % DAY;

export function isQuietAt({ enabled, startMin, endMin }: QuietHours, minute: number): boolean {
  if (!enabled || startMin === endMin) return false;
  const begun = minute >= startMin;
  const over = minute >= endMin;
  return startMin < endMin ? begun && !over : begun || !over;
}

/** One setting for each kind, whatever a file or another device has of them. */
export function readNudgeSettings(stored: unknown): NudgeSetting[] {
  const known = list(stored, (setting) => (isRecord(setting) ? setting : undefined));
  return DEFAULT_NUDGES.settings.map((usual) => {
    const own = known.find(({ kind }) => kind === usual.kind);
    if (!own) return usual;
    return mend<NudgeSetting>(own, {
      kind: () => usual.kind,
      enabled: (enabled) => enabled === true,
      intervalMin: (minutes) => whole(minutes, MIN_INTERVAL, MAX_INTERVAL, usual.intervalMin),
    });
  });
}

export function readQuietHours(stored: unknown): QuietHours {
  const { quiet: usual } = DEFAULT_NUDGES;
  if (!isNumber(record(stored).startMin)) return usual;
  return mend<QuietHours>(record(stored), {
    enabled: (enabled) => flag(enabled) ?? usual.enabled,
    startMin: (minute) => whole(minute, 0, DAY - 1, usual.startMin),
    endMin: (minute) => whole(minute, 0, DAY - 1, usual.endMin),
  });
}
