import { setTimeout as wait } from 'node:timers/promises';

type Measure = () => Promise<number>;

/** In turn, so that whatever else the machine does meets all alike; each begins when the one before has come to rest. */
export async function mediansInTurn(times: number, ...measures: Measure[]): Promise<number[]> {
  const taken: number[][] = measures.map(() => []);
  for (let n = 0; n < times; n++) {
    for (const [at, measure] of measures.entries()) {
      await wait(500);
      taken[at]?.push(await measure());
    }
  }
  return taken.map((values) => values.sort((a, b) => a - b)[Math.floor(times / 2)] ?? 0);
}
