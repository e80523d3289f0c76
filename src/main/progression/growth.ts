import type { Day } from '../../shared/days';
import type { ProgressionDay } from '../../shared/progression/document';
import { energyFromTotals } from '../../shared/progression/energy';
import type { StreakMoment } from '../../shared/progression/view';
import { own } from '../../shared/read';
import { blankDay, type ProgressionDocument } from './document';
import type { GrowthLevels } from './levels';

/**
 * How progression changes: by functions on a `Growth`. They touch no file and no clock, so a test runs them on a document
 * of its own, made with `growthOn` of `test/support/progression.ts`.
 *
 *     export function recordActivity(growth: Growth, minutes: number): void {
 *       growth.document.activityMinutes += minutes;
 *       growth.day().activityMinutes += minutes;
 *       grantXp(growth, 'body', minutes * XP_ACTIVITY_PER_MIN);
 *     }
 *
 * The program runs them through the one way in, `store.grow((growth) => recordActivity(growth, 10), { badges: true })`,
 * which loads, runs, reconciles what it is asked to, saves, and only then tells the listeners.
 *
 * The fields of `growth.document` may be set. The values in them belong to the document in force and is replaced, never
 * written into; a day's record to write into comes from `growth.day()`.
 */
export interface Growth extends Instant {
  readonly document: ProgressionDocument;
  /** The record of a day, today's unless another is named, made when there is none. */
  day(day?: Day): ProgressionDay;
  /** Heard by the listeners once the change is in force. */
  tell(news: GrowthNews): void;
}

/** Facts that an operation needs beside the document; it stays the same from its begin to its end. */
export interface Instant {
  /** Milliseconds since the epoch. */
  readonly now: number;
  readonly today: Day;
  /** Since when a focus or break is open, here or on another device of the user. */
  readonly busySince: number | null;
  /** The energy that a minute without either brings back. */
  readonly idlePerMin: number;
  /** A focus from an earlier day is still open: that day's figures are not complete. */
  readonly overnight: boolean;
}

export type GrowthNews =
  /** Experience was granted; the levels before and after. */
  | { type: 'grant'; before: GrowthLevels; after: GrowthLevels }
  | { type: 'energyFull' }
  | { type: 'unlocked'; ids: string[] }
  | { type: 'streakExtended'; moment: Omit<StreakMoment, 'scope'> };

/** Begins a change of the document, which stays as it is: the changed one is in the answer. */
export function beginGrowth(before: ProgressionDocument, instant: Instant): Growth & { readonly news: GrowthNews[] } {
  const document = { ...before };
  const opened = new WeakSet<object>();
  const news: GrowthNews[] = [];
  return {
    ...instant,
    document,
    news,
    tell: (item) => news.push(item),
    day(day = instant.today) {
      const held = own(document.days, day);
      if (held && opened.has(held)) return held as ProgressionDay;
      const record = { ...(held ?? blankDay()) };
      opened.add(record);
      document.days = { ...document.days, [day]: record };
      if (day === instant.today) {
        record.energy ??= energyFromTotals(record);
        document.firstSeen ??= day;
      }
      return record;
    },
  };
}
