/*
 * Turns a day into the payload for the AI's note, by counting its stars in broader groups and
 * adding its state, progress and minutes of focus.
 */
import type { AiPayloads } from '../../../../../shared/ai/request';
import type { MomentType } from '../../../../../shared/moments';
import { own } from '../../../../../shared/read';
import type { SkyDay } from '../../../../../shared/sky/sky';
import { companionProgress } from '../today/moments';

/** The facts of a day that the AI hears: numbers alone, no name of a task or a person. */

const BUCKETS: Partial<Record<MomentType, string>> = {
  focusTask: 'focusSessions',
  focusFree: 'focusSessions',
  focusGroup: 'groupFocus',
  coFocus: 'coFocus',
  taskDone: 'tasksDone',
  subtaskDone: 'subtasksDone',
  breakTaken: 'breaks',
  breakLogged: 'breaks',
  activity: 'activity',
  social: 'social',
  cheerSent: 'cheers',
  cheerReceived: 'cheers',
  nudgeWater: 'nudges',
  nudgePosture: 'nudges',
  nudgeEyeRest: 'nudges',
  nudgeBreathing: 'nudges',
  nudgeStandUp: 'nudges',
};

interface Known {
  focusMinutes?: number;
  /** The name of the shape. */
  name?: string;
}

/**
 * Stars of the types focusTask, focusFree and nudgeWater give counts of { focusSessions: 2,
 * nudges: 1 } and a dotCount of 3. The name is sent for a discovered day alone, so an unfound
 * shape stays a secret.
 */
export function artNotePayload(day: SkyDay, { focusMinutes = 0, name }: Known = {}): AiPayloads['art_note'] {
  const { date, dots, discovered, perfected } = day;
  const counts: Record<string, number> = {};
  for (const { type } of dots) {
    const bucket = own(BUCKETS as Record<string, string>, type);
    // A type without a bucket is left out of the counts but is still part of dotCount, so the
    // counts may add up to less.
    if (bucket) counts[bucket] = (counts[bucket] ?? 0) + 1;
  }
  // Rounded before the test, so 0.4 minutes become 0 and the entry is left out.
  const minutes = Math.round(focusMinutes);
  if (minutes > 0) counts.focusMinutes = minutes;
  return {
    date,
    state: perfected ? 'perfected' : discovered ? 'discovered' : 'undone',
    ...(discovered && name && { name }),
    dotCount: dots.length,
    completion: companionProgress(day),
    counts,
  };
}
