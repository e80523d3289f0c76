/** How the pet and its things move while it looks for the keepsake. */

/** The scene's box. */
const [WIDTH, HEIGHT] = [340, 300];

/** Where the pet digs, as (left, bottom) in per cent of the scene. */
const SEARCH_POS = [
  [63, 32],
  [66, 11],
  [15, 22],
  [61, 13],
  [40, 5],
] as const;
/** When it is there, in milliseconds of its search, and when that ends. */
const REACHED = [0, 2900, 6400, 9900, 12800, 14800] as const;
export const SEARCH_MS = 14_800;
/** To its pile, and back with the keepsake. */
export const WALK_MS = 3000;

type Place = readonly [x: number, y: number, scale: number];

/** The small pet stands at the lower left of the scene, and is moved from there. */
const SPOTS = SEARCH_POS.map(([left, bottom]): Place => [(left * WIDTH) / 100, (-bottom * HEIGHT) / 100, 1]);
const [FIRST, LAST] = [SPOTS[0] as Place, SPOTS.at(-1) as Place];

const FRONT: Place = [0, 0, 1];
/** The same spot, for the pet that stands at the front and grows smaller on the way; both measure from their feet. */
const asFront = ([x, y]: Place, scale: number): Place => [x + 41 - WIDTH / 2, y + 20, scale];

/** In `count` hops from one place to another, each a parabola; its size changes evenly on the way. */
function hops([x0, y0, k0]: Place, [x1, y1, k1]: Place, count: number, height: number): Keyframe[] {
  const steps = count * 8;
  return Array.from({ length: steps + 1 }, (_, at) => {
    const [way, hop] = [at / steps, (at % 8) / 8];
    const [x, y] = [x0 + (x1 - x0) * way, y0 + (y1 - y0) * way - height * 4 * hop * (1 - hop)];
    return { offset: way, transform: `translate(${x}px, ${y}px) scale(${k0 + (k1 - k0) * way})` };
  });
}

export const walkThere = hops(FRONT, asFront(FIRST, 0.55), 8, 16);
export const comeBack = hops(asFront(LAST, 0.52), FRONT, 6, 9);

/** Puts keyframes into a part of a longer way. */
const within = (frames: Keyframe[], from: number, to: number): Keyframe[] =>
  frames.map((frame) => ({ ...frame, offset: (from + (frame.offset ?? 0) * (to - from)) / SEARCH_MS }));

/** At each spot it digs, squashed twice; then it hops on. */
export const search: Keyframe[] = SPOTS.flatMap((spot, at) => {
  const next = SPOTS[at + 1];
  const [from, leaves, to] = [REACHED[at] as number, (REACHED[at] as number) + 2000, REACHED[at + 1] as number];
  const stands = `translate(${spot[0]}px, ${spot[1]}px)`;
  const digs = [1, 0.9, 1, 0.9, 1].map((high, nth) => ({
    offset: nth / 4,
    transform: `${stands} scale(${high < 1 ? 1.07 : 1}, ${high})`,
    easing: 'ease-in-out',
  }));
  return [...within(digs, from, leaves), ...(next ? within(hops(spot, next, 3, 22), leaves, to) : [])];
});

/** A cloud of earth at each spot, as the pet arrives. */
const DUST_DELAY = [100, 3000, 6500, 10_000, 12_900] as const;
const DUST_DUR = [1700, 2300, 1500, 2100, 1900] as const;
const RISES: Keyframe[] = [
  { opacity: 0, transform: 'scale(0.3)' },
  { opacity: 0.75, offset: 0.2 },
  { opacity: 0, transform: 'translateY(-46px) scale(1.9)' },
];
export const DUST = SPOTS.map(([x, y], at) => ({
  place: { left: x + 21, bottom: -y },
  frames: RISES,
  timing: { delay: DUST_DELAY[at], duration: DUST_DUR[at] },
}));

/** The flights of things out of the pile: how far and how high. */
const FLIGHTS = [
  ['rubberduck', 300, -92, 116],
  ['sock', 3200, 6, 138],
  ['die', 6700, 96, 112],
  ['mug', 10_200, 170, 84],
] as const;

function flight(far: number, high: number): Keyframe[] {
  const turns = far < 0 ? -700 : 700;
  return Array.from({ length: 17 }, (_, at) => {
    const way = at / 16;
    const [x, y] = [far * way, 40 * way * way - high * 4 * way * (1 - way)];
    const scale = 0.55 + 0.6 * way * (1 - way) + 0.17 * way;
    return {
      opacity: way > 0.8 ? (1 - way) * 5 : 1,
      transform: `translate(${x}px, ${y}px) rotate(${turns * way}deg) scale(${scale})`,
    };
  });
}
export const THROWS = FLIGHTS.map(([key, delay, far, high], at) => {
  const [x, y] = SPOTS[at] as Place;
  return {
    key,
    place: { left: x + 18, bottom: 58 - y },
    frames: flight(far, high),
    timing: { delay, duration: 2000 },
  };
});
