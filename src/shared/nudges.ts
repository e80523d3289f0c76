import { NUDGE_KINDS, type NudgeKind } from './progression/nudges';
import type { Json } from './read';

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
  settings: NudgeSetting[];
  quiet: QuietHours;
}

/** When each kind came last, as the pages keep it. */
export type NudgeRuntime = Json;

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
