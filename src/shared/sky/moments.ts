import { cut, isNumber, isRecord, record, text } from '../read';
import type { DotMeta, SkyDot, SkyMoment } from './sky';

const DOT_META_MAX = 80;

/** The facts that a dot tells of its moment, whatever that held. Of its own answer it makes the same again. */
export function dotMetaFrom(meta: unknown): DotMeta | undefined {
  const told = record(meta);
  const kept: { -readonly [F in keyof DotMeta]: DotMeta[F] } = {};
  for (const name of ['taskTitle', 'friendName', 'groupName'] as const) {
    const words = cut(text(told[name]).trim(), DOT_META_MAX).trimEnd();
    if (words) kept[name] = words;
  }
  if (text(told.aspect)) kept.aspect = text(told.aspect);
  if (isNumber(told.level)) kept.level = told.level;
  return Object.keys(kept).length > 0 ? kept : undefined;
}

/** The moments behind a day's dots; starlight has none. */
export const dotsToMoments = (dots: readonly SkyDot[]): SkyMoment[] =>
  dots
    .filter(({ type, rescued }) => type !== 'rescue' && !rescued)
    .map(({ id, ts, type, color, meta, seat }) => ({
      id,
      ts,
      type,
      color,
      // The service sends an empty record as a list.
      ...(isRecord(meta) && { meta }),
      ...(isNumber(seat) && { seat }),
    }));

const WORDS = ['taskTitle', 'friendName', 'groupName', 'aspect', 'level'] as const;

const isAlike = (one: SkyMoment, other: SkyMoment): boolean =>
  one.color === other.color && WORDS.every((word) => one.meta?.[word] === other.meta?.[word]);

const looks = ({ type, color, meta }: SkyMoment): string => JSON.stringify([dotMetaFrom(meta), type, color]);

/** Two devices may have logged the same event in other words: both must keep the same ones. */
function join<M extends SkyMoment>(kept: M, other: M): M {
  const ts = Math.min(kept.ts, other.ts);
  const seat = kept.seat ?? other.seat;
  const isTold = other.meta && (!kept.meta || (!isAlike(kept, other) && looks(other) < looks(kept)));
  if (!isTold && ts === kept.ts && seat === kept.seat) return kept;
  const { type, color, meta } = isTold ? other : kept;
  return { ...kept, ts, type, color, ...(meta && { meta }), ...(seat !== undefined && { seat }) };
}

/** One moment for each id, at the earliest time that either list knows; those without an id come last. */
export function unionMomentsById<M extends SkyMoment>(first: readonly M[], second: readonly M[]): M[] {
  const known = new Map<string, M>();
  const nameless: M[] = [];
  for (const moment of [...first, ...second]) {
    const kept = known.get(moment.id);
    if (!moment.id) nameless.push(moment);
    else known.set(moment.id, kept ? join(kept, moment) : moment);
  }
  return [...known.values(), ...nameless];
}
