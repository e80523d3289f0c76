/**
 * The seeds of a run: new ones each time, so that they find what earlier ones did not. `TEST_SEED` runs one again. Where a
 * change is let in or not (`CI`) they are always the same: it must not answer for what has been there before.
 */
export function seeds(usual: number): number[] {
  const { TEST_SEED, TEST_SEEDS, CI } = process.env;
  if (TEST_SEED) return [Number(TEST_SEED)];
  const first = CI ? 1 : Math.floor(Math.random() * 1e9);
  return Array.from({ length: Number(TEST_SEEDS ?? usual) }, (_, at) => first + at);
}

export interface Random {
  /** A whole number from 0 to below this. */
  below(limit: number): number;
  pick<T>(from: readonly T[]): T;
  chance(of: number): boolean;
  shuffled<T>(list: readonly T[]): T[];
}

/** Draws that a seed gives again in the same order. */
export function randomFrom(seed: number): Random {
  let state = seed;
  const next = (): number => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (limit: number): number => Math.floor(next() * limit);
  return {
    below,
    pick: (from) => from[below(from.length)] as (typeof from)[number],
    chance: (of) => next() < of,
    shuffled: (list) =>
      list
        .map((item) => ({ item, at: next() }))
        .sort((a, b) => a.at - b.at)
        .map(({ item }) => item),
  };
}
