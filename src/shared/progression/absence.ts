import { addDays, type Day, daysBetween, isDay } from '../days';

/** Time without focus that the user has not declared as time off, and may still. */

const ABSENCE_RETURN_MS = 3 * 24 * 60 * 60 * 1000;

/** Whether somebody who was last here then comes back from an absence; 0 or null says nothing. */
export const absenceDue = (lastActiveAt: number | null, now: number): boolean =>
  Boolean(lastActiveAt) && now - Number(lastActiveAt) >= ABSENCE_RETURN_MS;

interface Return<Story> {
  /** When the last focus ended; the absence that was answered is named by the same. */
  anchor: number | null;
  ackAnchor: number | null;
  now: number;
  /** Those that can be shown here. */
  stories: readonly Story[];
}

/** The story for somebody who comes back, unless this absence has had its answer. */
export const decideReturn = <Story extends { kind: string }>(back: Return<Story>): Story | undefined =>
  absenceDue(back.anchor, back.now) && back.ackAnchor !== back.anchor
    ? back.stories.find(({ kind }) => kind === 'return')
    : undefined;

/** Days that follow each other, both ends included. */
export interface Stretch {
  from: Day;
  to: Day;
}

export interface ReturnOffer {
  stretches: Stretch[];
  /** In all stretches. */
  days: number;
  /** The rest days among them. */
  restDaysInside: Day[];
  alreadyDeclared: Day[];
}

interface Absence extends Stretch {
  isRestDay(date: Day): boolean;
  isDeclared(date: Day): boolean;
}

const daysOf = ({ from, to }: Stretch): Day[] =>
  isDay(from) && isDay(to)
    ? Array.from({ length: Math.max(0, daysBetween(from, to) + 1) }, (_, n) => addDays(from, n))
    : [];

/**
 * The part of an absence that could be filed as leaves; null when there is none. No stretch begins or ends with a rest
 * day.
 */
export function planReturnOffer({ isRestDay, isDeclared, ...range }: Absence): ReturnOffer | null {
  const dates = daysOf(range);
  const worked = dates.filter((date) => !isDeclared(date) && !isRestDay(date));
  const stretches: Stretch[] = [];
  for (const date of worked) {
    const last = stretches.at(-1);
    const isNext = last && !daysOf({ from: last.to, to: date }).some(isDeclared);
    if (isNext) last.to = date;
    else stretches.push({ from: date, to: date });
  }
  if (stretches.length === 0) return null;
  const inside = stretches.flatMap(daysOf);
  return {
    stretches,
    days: inside.length,
    restDaysInside: inside.filter(isRestDay),
    alreadyDeclared: dates.filter(isDeclared),
  };
}

/** The user's declared time off. */
interface Declared {
  readonly timeOffDays: readonly Day[];
  readonly leaves: readonly { readonly from: Day; readonly to: Day | null }[];
}

/** The same with the days that the user rests on, and the leaves that are filed already. */
export const planLeaves = (stretch: Stretch, { timeOffDays, leaves }: Declared): ReturnOffer | null =>
  planReturnOffer({
    ...stretch,
    isRestDay: (date) => timeOffDays.includes(date),
    isDeclared: (date) => leaves.some(({ from, to }) => from <= date && (to === null || date <= to)),
  });
