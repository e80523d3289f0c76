import { type Day, isDay } from '../../shared/days';
import {
  ASPECTS,
  type Aspect,
  type Aspects,
  DAY_GROWING,
  DAY_TWINS,
  GROWING,
  type Leave,
  type NudgeDays,
  type ProgressionDay,
  type RestSchedule,
  type Stamps,
  type SyncedProgression,
  TWINS,
} from '../../shared/progression/document';
import { finite, isNumber, isRecord, type Json, list, map, positive, record, text } from '../../shared/read';
import { FREEZE_PAIR_SECONDS } from './freezes';

/** Experience that goes again when its source does. */
export interface LedgerEntry {
  /** The task or step that was focused on. */
  readonly id: string;
  readonly aspect: Aspect;
  readonly xp: number;
  /** Its share in the overall experience. */
  readonly overall: number;
}

/** All that is kept of a user's progression: the part that devices exchange, and the part that stays on this one. */
export interface ProgressionDocument extends SyncedProgression {
  finishedSkies: Readonly<Record<string, true>>;
  /** The day on which missed days were last bridged. */
  bridgeDay: Day | null;
  ledger: readonly LedgerEntry[];
  /** When a nudge of this kind last earned experience. */
  nudgeCreditAt: Stamps;
  nudgeXpDay: { readonly date: Day; readonly xp: number } | null;
  founder: boolean;
  /** Steps that every document goes through once. */
  levelingSeeded: boolean;
  achievementsBackfilled: boolean;
  freezeGranted: boolean;
}

/** The larger sum of a counter wins a merge: one that nobody can have counted must not stay for ever. */
const counter = (value: unknown): number =>
  isNumber(value) && value > 0 && value <= Number.MAX_SAFE_INTEGER ? value : 0;

const counters = <N extends string>(stored: Json, names: readonly N[]): Record<N, number> =>
  Object.fromEntries(names.map((name) => [name, counter(stored[name])])) as Record<N, number>;

const pairs = <K extends string, V extends string>(twins: Readonly<Record<K, V>>): (K | V)[] =>
  Object.entries(twins).flat() as (K | V)[];

const COUNTERS = [...pairs(TWINS), ...GROWING];
const DAY_COUNTERS = [...pairs(DAY_TWINS), ...DAY_GROWING];

const dayOrNull = (value: unknown): Day | null => (isDay(value) ? value : null);
const member = (value: unknown): true | undefined => (value ? true : undefined);
const byDay = <T>(value: unknown, clean: (entry: unknown) => T | undefined): Record<Day, T> =>
  map(value, (entry, day) => (isDay(day) ? clean(entry) : undefined));

const aspects = (value: unknown): Aspects => counters(record(value), ASPECTS);

const UNCOUNTED = counters({}, DAY_COUNTERS);

export const blankDay = (): ProgressionDay => ({ ...UNCOUNTED, energy: 100 });

function cleanDay(value: unknown): ProgressionDay | undefined {
  if (!isRecord(value)) return undefined;
  const day: ProgressionDay = { ...UNCOUNTED, ...value };
  for (const name of DAY_COUNTERS) day[name] = counter(day[name]);
  if (!isNumber(day.energy)) delete day.energy;
  if (!isNumber(day.energyAt)) delete day.energyAt;
  return day;
}

function cleanSchedule(value: unknown): RestSchedule | null {
  const { weekdays, since } = record(value);
  const wanted = list(weekdays, (day) => ([0, 1, 2, 3, 4, 5, 6].includes(day as number) ? (day as number) : undefined));
  const kept = [...new Set(wanted)].slice(0, 2).sort();
  if (kept.length === 0) return null;
  return isDay(since) ? { weekdays: kept, since } : { weekdays: kept };
}

function cleanLeave(value: unknown): Leave | undefined {
  const { from, to, note, editedAt } = record(value);
  if (!isDay(from)) return undefined;
  // Only a leave that says so is open-ended.
  const end = (to ?? null) === null ? null : isDay(to) ? to : from;
  const leave = { from, to: end, editedAt: counter(editedAt) };
  return text(note) ? { ...leave, note: text(note) } : leave;
}

const cleanNudgeDays = (value: unknown): NudgeDays =>
  byDay(value, (kinds) => map(kinds, (answers) => map(answers, (devices) => map(devices, positive))));

function cleanEntry(value: unknown): LedgerEntry | undefined {
  const { id, aspect, xp, overall } = record(value);
  const known = ASPECTS.find((name) => name === aspect);
  return known && typeof id === 'string'
    ? { id, aspect: known, xp: counter(xp), overall: counter(overall) }
    : undefined;
}

/** Makes a sound whole of another device's document: a field that is missing or of the wrong kind has its default. */
export function cleanSynced(value: unknown): SyncedProgression & Pick<ProgressionDocument, 'finishedSkies'> {
  const stored = record(value);
  return {
    ...counters(stored, COUNTERS),
    freezeBankSeconds: Math.max(0, finite(stored.freezeBankSeconds, FREEZE_PAIR_SECONDS)),
    aspects: aspects(stored.aspects),
    aspectsRemoved: aspects(stored.aspectsRemoved),
    days: byDay(stored.days, cleanDay),
    firstSeen: dayOrNull(stored.firstSeen),
    lastFocusAt: finite(stored.lastFocusAt, null),
    dayRolledAt: finite(stored.dayRolledAt, null),
    graceDay: dayOrNull(stored.graceDay),
    frozenDays: byDay(stored.frozenDays, member),
    restDays: byDay(stored.restDays, member),
    restSchedule: cleanSchedule(stored.restSchedule),
    restScheduleAt: counter(stored.restScheduleAt),
    restDaysOff: byDay(stored.restDaysOff, member),
    restDaysOffAt: byDay(stored.restDaysOffAt, positive),
    restDaysOffRemoved: byDay(stored.restDaysOffRemoved, positive),
    restWeekCorrected: byDay(stored.restWeekCorrected, member),
    leaves: list(stored.leaves, cleanLeave),
    leavesRemoved: byDay(stored.leavesRemoved, positive),
    hourly: map(stored.hourly, positive),
    nudgeDays: cleanNudgeDays(stored.nudgeDays),
    achievements: map(stored.achievements, (at) => text(at) || undefined),
    finishedSkies: map(stored.finishedSkies, member),
  };
}

/** The same for this device's own document, of which it also keeps what it does not know. */
export function cleanDocument(value: unknown): ProgressionDocument {
  const stored = record(value);
  const { date, xp } = record(stored.nudgeXpDay);
  return {
    ...stored,
    ...cleanSynced(stored),
    // Older documents marked the day of the bridge with that of the roll-over alone.
    bridgeDay: dayOrNull('bridgeDay' in stored ? stored.bridgeDay : stored.graceDay),
    ledger: list(stored.ledger, cleanEntry),
    nudgeCreditAt: map(stored.nudgeCreditAt, positive),
    nudgeXpDay: isDay(date) ? { date, xp: counter(xp) } : null,
    founder: stored.founder === true,
    levelingSeeded: stored.levelingSeeded === true,
    achievementsBackfilled: stored.achievementsBackfilled === true,
    freezeGranted: stored.freezeGranted === true,
  };
}

const SYNCED = Object.keys(cleanSynced({})) as (keyof SyncedProgression)[];

/** The document as this device sends it to the others. */
export function syncedForm(document: ProgressionDocument): SyncedProgression {
  const synced = Object.fromEntries(SYNCED.map((field) => [field, document[field]])) as unknown as SyncedProgression;
  if (Object.keys(document.finishedSkies).length === 0) delete synced.finishedSkies;
  return synced;
}
