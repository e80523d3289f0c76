/**
 * The words of the animation documents: the Lottie format, which names everything with one or two letters. Only those
 * that the drawings here need. Nothing in them is code, and the player in use runs none.
 */

type Point = readonly [number, number];
/** The value from each of these frames on. */
type Frames = { a: 1; k: readonly object[] };
type Moving<Value> = { a: 0; k: Value } | Frames;
type Shape = { ty: string } & Record<string, unknown>;

export interface Animation {
  v: string;
  /** Frames in a second; the first; the one after the last. */
  fr: number;
  ip: number;
  op: number;
  w: number;
  h: number;
  assets: readonly [];
  layers: readonly object[];
}

export const still = <Value>(k: Value) => ({ a: 0, k }) as const;

/** Eased from each frame to the next. */
export const moving = (...frames: readonly (readonly [frame: number, value: number | Point])[]): Frames => ({
  a: 1,
  k: frames.map(([t, value]) => {
    const s = [value].flat();
    const at = (share: number) => s.map(() => share);
    return { t, s, o: { x: at(0.3), y: at(0) }, i: { x: at(0.6), y: at(1) } };
  }),
});

const rgb = (hex: string): number[] => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255);

export const fill = (hex: string): Shape => ({ ty: 'fl', c: still([...rgb(hex), 1]), o: still(100), r: 1 });

/** From one colour to the other, from here to there. */
export const shade = (light: string, dark: string, from: Point, to: Point): Shape => ({
  ty: 'gf',
  t: 1,
  g: { p: 2, k: still([0, ...rgb(light), 1, ...rgb(dark)]) },
  s: still(from),
  e: still(to),
  o: still(100),
  r: 1,
});

export const line = (hex: string, width: number, opacity = 100): Shape => ({
  ty: 'st',
  c: still([...rgb(hex), 1]),
  w: still(width),
  o: still(opacity),
  lc: 2,
  lj: 2,
});

/** As in an SVG path: where it starts, then for each curve its two handles and its end, seen from where it begins. */
export function path([x, y]: Point, ...curves: readonly (readonly [number, number, number, number, number, number])[]) {
  const v: Point[] = [[x, y]];
  const i: Point[] = [[0, 0]];
  const o: Point[] = [];
  for (const [outX, outY, inX, inY, endX, endY] of curves) {
    o.push([outX, outY]);
    i.push([inX - endX, inY - endY]);
    x += endX;
    y += endY;
    v.push([x, y]);
  }
  o.push([0, 0]);
  return { ty: 'sh', ks: still({ c: false, v, i, o }) };
}

export const oval = (x: number, y: number, width: number, height: number): Shape => ({
  ty: 'el',
  p: still([x, y]),
  s: still([width, height]),
  d: 1,
});

export const box = (x: number, y: number, width: number, height: number): Shape => ({
  ty: 'rc',
  p: still([x, y]),
  s: still([width, height]),
  r: still(0),
  d: 1,
});

/** A star whose points are so round that it is a seal. */
export const seal = (radius: number): Shape => ({
  ty: 'sr',
  sy: 1,
  d: 1,
  p: still([0, 0]),
  r: still(0),
  pt: still(8),
  or: still(radius),
  os: still(100),
  ir: still(radius * 0.89),
  is: still(60),
});

/** The line before it is drawn from its start on. */
export const drawn = (share: Frames): Shape => ({ ty: 'tm', s: still(0), e: share, o: still(0), m: 1 });

interface Place {
  at?: Moving<Point>;
  /** In per cent. */
  scale?: Moving<Point>;
  /** In degrees. */
  turn?: Moving<number>;
}

const place = ({ at = still([0, 0]), scale = still([100, 100]), turn = still(0) }: Place) => ({
  a: still([0, 0]),
  p: at,
  s: scale,
  r: turn,
  o: still(100),
});

/** The first lies on top; a colour takes the shapes before it. */
export const group = (shapes: readonly Shape[], where: Place = {}): Shape => ({
  ty: 'gr',
  it: [...shapes, { ty: 'tr', ...place(where) }],
});

export const layer = (shapes: readonly Shape[], where: Place = {}) => ({
  ty: 4,
  ip: 0,
  op: 1000,
  st: 0,
  sr: 1,
  bm: 0,
  ks: place(where),
  shapes,
});
