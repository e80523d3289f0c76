/*
 * Puts a year of growth into a temporary data folder and times two things on it: starting
 * progression again for its view, and merging a remote copy. Both timings need that year, so the
 * first grow call comes before them.
 */
import { mergeRemote } from '../../src/main/progression/merge/merge';
import { addDays, today } from '../../src/shared/days';
import { NUDGE_KINDS } from '../../src/shared/progression/nudges';
import { startProgression } from '../../test/support/progression';
import { temporaryFolder } from '../../test/support/storage';
import { many, median } from './documents';

/** Milliseconds that growth takes for a user of every day after a year; each the median. */
export function measureProgression(): { readYear: number; merge: number } {
  const { dataFolder, remove } = temporaryFolder();
  try {
    const { progression, deviceId } = startProgression(dataFolder);
    const days = many(365, (n) => addDays(today(), -n));
    const eachDay = <T>(make: () => T): Record<string, T> => Object.fromEntries(days.map((day) => [day, make()]));
    const answers = { done: { [deviceId()]: 3 }, ignored: { [deviceId()]: 2 } };
    progression.grow((growth) => {
      // One object serves all 365 dates, since eachDay is given a function that returns the same
      // one.
      const day = { ...growth.day(), focusSeconds: 7200, sessions: 5, breakSeconds: 1500, completions: 9 };
      growth.document.days = eachDay(() => day);
      growth.document.nudgeDays = eachDay(() => Object.fromEntries(NUDGE_KINDS.map((kind) => [kind, answers])));
    });
    const sent = progression.getRaw();
    return {
      readYear: median(20, () => startProgression(dataFolder).progression.getView()),
      merge: median(60, (n) => {
        // The runs build on one another in the same progression, so waterCount changes each time
        // and no run repeats the remote copy before it.
        progression.grow((growth) => mergeRemote(growth, { ...sent, waterCount: n + 1 }));
      }),
    };
  } finally {
    remove();
  }
}
