import type { Random } from './random';

const LATE = 0.15;

/** The way to the service: requests and answers are late, and overtake each other, until they are let go. */
export function slowly(random: Random) {
  const held = new Set<() => void>();
  const way = {
    /** Requests that are neither held up nor done. */
    moving: 0,
    late: LATE,
    letGo(which = [...held]) {
      for (const go of which) {
        held.delete(go);
        go();
      }
    },
    letOneGo: () => way.letGo([...held].slice(0, random.below(2))),
    async fetch(...[address, request]: Parameters<typeof fetch>): Promise<Response> {
      const mayWait = async () => {
        if (!random.chance(way.late)) return;
        way.moving -= 1;
        await new Promise<void>((go) => held.add(go));
        way.moving += 1;
      };
      way.moving += 1;
      try {
        await mayWait();
        const answer = await fetch(address, request);
        const body = await answer.text();
        await mayWait();
        return new Response(body, answer);
      } finally {
        way.moving -= 1;
      }
    },
  };
  return way;
}

/** Until nothing moves on these ways but what is held up. */
export async function settle(ways: readonly { moving: number }[]): Promise<void> {
  for (let calm = 0; calm < 3; calm += 1) {
    await new Promise((next) => setTimeout(next, 1));
    if (ways.some(({ moving }) => moving > 0)) calm = -1;
  }
}
