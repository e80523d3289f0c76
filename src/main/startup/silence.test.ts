/*
 * Plays stories of beats, waits and clock jumps through `look`, one call per simulated second, and
 * compares the findings with the second at which each appeared. The state returned by one look is
 * fed to the next, as `look` itself keeps nothing.
 */
import { expect, test } from 'vitest';
import { type Finding, type Look, look, type Silence } from './silence';

const thresholds = { logAfterMs: 15_000, reportAfterMs: 45_000 };

/** Looks once a second; each step of the story says what holds for so many seconds. */
function findings(story: [seconds: number, what: Partial<Look> & { beats?: boolean }][]): [number, Finding][] {
  let state: Silence = { beat: 0, since: 0, lookedAt: 0, logged: false, reported: false };
  let at = 0;
  let beat = 0;
  const all: [number, Finding][] = [];
  for (const [seconds, { beats = false, ...seen }] of story) {
    for (let second = 0; second < seconds; second++) {
      // An `at` in the story sets the clock outright; later steps count on from there.
      at = seen.at ?? at + 1_000;
      if (beats) beat++;
      // `at` and `beat` follow the spread so that the simulated values win over the story's, while
      // the defaults before it can be overridden.
      const { next, found } = look(state, { held: false, reportable: true, ...seen, at, beat }, thresholds);
      all.push(...found.map((finding): [number, Finding] => [at / 1_000, finding]));
      state = next;
    }
  }
  return all;
}

// The second long silence begins at 51 and is logged at 66; it would be due for a report at 96,
// but the run has had its one. A report held back at 45 is found at 51, the first look that allows
// it. A jump of more than 5 s, or backwards, restarts the count: after a jump to 30,000 s the
// silence is logged at 30,015. It does not clear a silence already logged, so "responding" waits
// for the next beat.
test.each<[string, Parameters<typeof findings>[0], [number, Finding][]]>([
  [
    'a short silence',
    [
      [14, {}],
      [5, { beats: true }],
    ],
    [],
  ],
  [
    'a silence of 20 s',
    [
      [20, {}],
      [5, { beats: true }],
    ],
    [
      [15, 'silent'],
      [21, 'responding'],
    ],
  ],
  [
    'two long silences: one report per run',
    [
      [50, {}],
      [1, { beats: true }],
      [50, {}],
    ],
    [
      [15, 'silent'],
      [45, 'report'],
      [51, 'responding'],
      [66, 'silent'],
    ],
  ],
  [
    'a report that is allowed late',
    [
      [50, { reportable: false }],
      [2, {}],
    ],
    [
      [15, 'silent'],
      [51, 'report'],
    ],
  ],
  [
    'an announced wait, and a silence counted from its end',
    [
      [120, { held: true }],
      [15, {}],
    ],
    [[135, 'silent']],
  ],
  [
    'a wait announced at the end of a hang',
    [
      [16, {}],
      [9, { held: true }],
    ],
    [
      [15, 'silent'],
      [17, 'responding'],
    ],
  ],
  [
    'a night of sleep',
    [
      [3, { beats: true }],
      [1, { at: 30_000_000 }],
      [14, {}],
      [9, { beats: true }],
    ],
    [],
  ],
  [
    'a hang after a sleep',
    [
      [1, { at: 30_000_000 }],
      [15, {}],
    ],
    [[30_015, 'silent']],
  ],
  [
    'a hang that outlives a sleep keeps its mark until the core responds',
    [
      [16, {}],
      [1, { at: 30_000_000 }],
      [20, {}],
      [1, { beats: true }],
    ],
    [
      [15, 'silent'],
      [30_021, 'responding'],
    ],
  ],
  [
    'a clock that is set back',
    [
      [10, {}],
      [1, { at: -9_000_000 }],
      [15, {}],
    ],
    [[-8_985, 'silent']],
  ],
])('%s', (_, story, found) => {
  expect(findings(story)).toEqual(found);
});
