/*
 * Times how long a year of skies takes to read from storage and to merge with an equal copy. The
 * year is grown day by day from one shape, with a seed and moments for each day.
 */
import { randomUUID } from 'node:crypto';
import { readSkies } from '../../src/main/sky/document';
import { addDays, today } from '../../src/shared/days';
import { growDay } from '../../src/shared/sky/day';
import { mergeConstellations } from '../../src/shared/sky/merge';
import type { SkyShape } from '../../src/shared/sky/sky';
import { startStorage, temporaryFolder } from '../../test/support/storage';
import { many, median } from './documents';

/**
 * Both ends of a line are point indexes, kept below 40 by the remainder. Point 3 lies at x 7.5 and
 * y 11, because 111 wraps at 100.
 */
export const shape: SkyShape = {
  shapeId: 'figure',
  viewBox: [0, 0, 100, 100],
  colourCount: 5,
  points: many(40, (order) => ({ x: order * 2.5, y: (order * 37) % 100, role: order < 12 ? 'key' : 'fill', order })),
  lines: many(50, (at) => [at % 40, (at * 7 + 1) % 40]),
};

export const yearOfSkies = () =>
  many(365, (n) => {
    const date = addDays(today(), -n);
    const moments = many(25, (at) => ({
      id: randomUUID(),
      ts: Date.parse(date) + at,
      type: 'taskDone',
      color: '#7c83ff',
      meta: { taskTitle: 'Write the second chapter of the essay' },
    }));
    return growDay(date, { shape, seed: n }, moments, {});
  });

/** Milliseconds that the skies of a user of every day take after a year; each the median. */
export function measureSkies(): { readYear: number; merge: number } {
  const { dataFolder, remove } = temporaryFolder();
  try {
    // Starts storage anew on each call, so a timed read does not go through the instance that
    // wrote the year.
    const open = () =>
      startStorage({ dataFolder }).open({
        file: 'tovrin-constellations.json',
        scoped: true,
        empty: () => readSkies({}),
        clean: readSkies,
      });
    const skies = yearOfSkies();
    const days = Object.fromEntries(skies.map((day) => [day.date, day]));
    open().write({ ...readSkies({}), days });
    // The round trip through JSON keeps the ids but shares no object with skies.
    const fromService: unknown = JSON.parse(JSON.stringify(skies));
    return {
      readYear: median(20, () => open().read()),
      merge: median(20, () => mergeConstellations(skies, fromService, false)),
    };
  } finally {
    remove();
  }
}
