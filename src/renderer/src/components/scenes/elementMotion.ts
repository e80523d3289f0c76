/*
 * Turns the motions of one scene element into a single style and the keyframes that it needs.
 * elementMotion leaves out disabled motions, lets layerFor build one layer from each of the rest
 * through the table of presets, has withOrbit settle who owns the transform, and then writes the
 * layers out as comma-separated lists, one entry per layer. Some presets name a fixed animation
 * and steer it by variables; others work out their own stops and pass them to made, whose rule
 * must reach the page together with the style. Nothing is kept between calls.
 */
import type { SceneMotion, ScenePlace } from '../../../../shared/media/scenes';
import { clamp, isNumber, isRecord, type Json, list, own } from '../../../../shared/read';
import type { Style } from './pace';
import { num, on } from './params';

/**
 * How something in a scene moves: each of its motions becomes one animation, and all play at once on one node. Shifts are
 * shares of the motion box, the nearest one around it with `container-type: size`. All of it is transforms, opacity and
 * brightness, which the browser moves without painting anything anew. The fixed animations stand in `scenes.css`.
 */

export interface MotionAnchor extends ScenePlace {
  /** Unique among what is on the screen. */
  id: string;
}

interface Keyframes {
  name: string;
  rule: string;
}

/**
 * One animation of the stack. What a preset leaves out is filled in by elementMotion: ease-in-out,
 * normal direction, no delay, endless.
 */
interface MotionLayer {
  name: string;
  duration: number;
  timing?: string;
  direction?: 'reverse' | 'alternate';
  once?: boolean;
  delay?: number;
  /**
   * The variables of all layers end up in one style, where the later layer wins if two set the
   * same name.
   */
  variables?: Record<`--je-${string}`, string>;
  /** Of an animation that is made for this layer alone. */
  keyframes?: string;
  /** It changes the whole `transform`; the others move, turn and scale separately. */
  whole?: boolean;
}

/**
 * Returns undefined when the parameters describe no movement, and the motion is then skipped. The
 * index keeps the names of made animations apart.
 */
type Preset = (params: Json, anchor: MotionAnchor, index: number) => MotionLayer | undefined;

const EASINGS = ['linear', 'ease', 'ease-in', 'ease-out', 'ease-in-out'];
/**
 * Only the listed keywords get into the style; any other value falls back to the preset's own
 * choice.
 */
const easing = (params: Json, otherwise = 'ease-in-out') =>
  EASINGS.find((name) => name === own(params, 'easing')) ?? otherwise;

const round = (value: number) => Math.round(value * 1000) / 1000;
/**
 * A share becomes a percentage of the container's width, so 0.65 gives 65cqw.
 */
const wide = (share: number) => `${round(share * 100)}cqw`;
const high = (share: number) => `${round(share * 100)}cqh`;
const deg = (angle: number) => `${round(angle)}deg`;
const degrees = (radians: number) => (radians * 180) / Math.PI;
const radians = (angle: number) => (angle * Math.PI) / 180;
/**
 * Zero points right and angles grow clockwise, since y grows downwards: heading(0, 1) is 90.
 */
const heading = (dx: number, dy: number) => degrees(Math.atan2(dy, dx));

const isCcw = (params: Json) => own(params, 'direction') === 'ccw';
const turning = (params: Json) => (isCcw(params) ? ('reverse' as const) : undefined);

/** Where the element is at a moment of the cycle, in percent. */
interface Stop {
  at: number;
  /**
   * Lengths ready for CSS. A part that a stop leaves out is not written into its frame, and the
   * browser then blends it between the neighbouring stops that have it.
   */
  shift?: readonly [x: string, y: string];
  turn?: number;
  opacity?: number;
}

/** A made animation. Its name holds the element's, which may be any text. */
function made(prefix: string, { id }: MotionAnchor, index: number, stops: readonly Stop[]) {
  // Signs that could break a CSS name become an underscore and their hex code, so "a b" turns into
  // "a_20b".
  const safe = id.replace(/[^\w-]/g, (sign) => `_${sign.codePointAt(0)?.toString(16)}`);
  const name = `${prefix}${safe}_${index}`;
  let last: number | undefined;
  const frames = stops.map(({ at, shift, turn, opacity }) => {
    const rules = shift ? [`translate:${shift.join(' ')}`] : [];
    // Angles are unwrapped against the stop before: after 170, a turn of -170 is written as 190, a
    // step of 20 degrees instead of 340 backwards. The factor 0.999 keeps an exact half turn from
    // being rounded to a whole extra round.
    if (turn !== undefined) {
      // The nearest way round, half a turn as it is, so that it never spins between two of them.
      last = last === undefined ? turn : turn + 360 * Math.round(((last - turn) / 360) * 0.999);
      rules.push(`rotate:${deg(last)}`);
    }
    if (opacity !== undefined) rules.push(`opacity:${opacity}`);
    return `${round(at)}%{${rules.join(';')}}`;
  });
  return { name, keyframes: `@keyframes ${name}{${frames.join('')}}` };
}

/**
 * For places in the scene, which are shares of its width and of its height.
 */
const byBox = (x: number, y: number) => [wide(x), high(y)] as const;
/** On both axes by the box's width, so that a circle stays one. */
const byWidth = (x: number, y: number) => [wide(x), wide(y)] as const;
const HOME = byBox(0, 0);

/**
 * Both coordinates must be numbers, or there is no point at all.
 */
const pointOf = (value: unknown): ScenePlace | undefined =>
  isRecord(value) && isNumber(value.x) && isNumber(value.y) ? { x: value.x, y: value.y } : undefined;

const drift = (dx: number, dy: number, duration: number): MotionLayer => ({
  name: 'jeDrift',
  duration,
  direction: 'alternate',
  variables: { '--je-dx': wide(dx), '--je-dy': high(dy) },
  whole: true,
});

const PRESETS: Record<string, Preset> = {
  'linear-loop'(params, anchor, index) {
    // The goal is a place in the scene, but a shift starts at the element: with bx 0.65 and an
    // anchor at 0.2 it moves by 0.45, which is 45cqw.
    const [dx, dy] = [num(params, 'bx', 0.65) - anchor.x, num(params, 'by', 0.5) - anchor.y];
    const duration = num(params, 'duration', 16);
    const timing = easing(params);
    if (!on(params, 'orient')) {
      const variables = { '--je-dx': wide(dx), '--je-dy': high(dy) };
      return { name: 'jeLinear', duration, timing, direction: 'alternate', variables };
    }
    // Nose first both ways: it turns about at each end.
    const [there, turn] = [byBox(dx, dy), heading(dx, dy) + num(params, 'angle', 0)];
    // One cycle holds the way there, the turn, the way back and the second turn, hence the doubled
    // duration below. With 16 seconds the cycle takes 32: 14.4 for each way and 1.6 for each turn.
    const stops = [
      { at: 0, shift: HOME, turn },
      { at: 45, shift: there, turn },
      { at: 50, shift: there, turn: turn + 180 },
      { at: 95, shift: HOME, turn: turn + 180 },
      { at: 100, shift: HOME, turn },
    ];
    return { ...made('jeLinearO_', anchor, index, stops), duration: duration * 2, timing };
  },

  circular(params) {
    const ahead = (isCcw(params) ? 270 : 90) + num(params, 'angle', 0);
    // An oriented element keeps one facing angle for the whole cycle; otherwise the angle runs
    // back by a full turn. Counterclockwise plays the animation in reverse, which is why ahead
    // starts from 270 there.
    const [from, to] = on(params, 'orient') ? [ahead, ahead] : [0, -360];
    return {
      name: 'jeOrbit',
      duration: num(params, 'period', 24),
      timing: 'linear',
      direction: turning(params),
      variables: {
        '--je-radius': wide(num(params, 'radius', 0.08, 0, 1)),
        '--je-faces': deg(from),
        '--je-faces-then': deg(to),
      },
    };
  },

  // The anchor is the centre, and the element starts at the end of the rx axis. 48 steps need 49
  // stops, as the last repeats the first place to close the loop.
  oval(params, anchor, index) {
    const [rx, ry] = [num(params, 'rx', 0.12, 0, 1), num(params, 'ry', 0.08, 0, 1)];
    const tilt = radians(num(params, 'angle', 0));
    const way = isCcw(params) ? -1 : 1;
    const tilted = (x: number, y: number) =>
      [x * Math.cos(tilt) - y * Math.sin(tilt), x * Math.sin(tilt) + y * Math.cos(tilt)] as const;
    const stops = Array.from({ length: 49 }, (_, i) => {
      const a = (way * 2 * Math.PI * i) / 48;
      // The heading is the derivative of the position, tilted like it. With the default radii,
      // stop 12 lies at 25% with a shift of 0cqw 8cqw and a heading of 180: at the lowest point,
      // moving left.
      const ahead = heading(...tilted(-rx * Math.sin(a) * way, ry * Math.cos(a) * way));
      return {
        at: (i / 48) * 100,
        shift: byWidth(...tilted(rx * Math.cos(a), ry * Math.sin(a))),
        ...(on(params, 'orient') && { turn: ahead + num(params, 'orientAngle', 0) }),
      };
    });
    return {
      ...made('jeOval_', anchor, index, stops),
      duration: num(params, 'period', 24, 0.1),
      timing: 'linear',
    };
  },

  arc(params, anchor, index) {
    const radius = num(params, 'radius', 0.15, 0, 1);
    const sweep = num(params, 'sweep', 270, 1, 360);
    const way = isCcw(params) ? -1 : 1;
    const closed = on(params, 'closed');
    // About one step for every 6 degrees, so the default sweep of 270 makes 45 steps and 46
    // points. A short sweep still gets 8.
    const steps = Math.max(8, Math.round(sweep / 6));
    const points = Array.from({ length: steps + 1 }, (_, i) => {
      const angle = num(params, 'startAngle', 180) + (way * sweep * i) / steps;
      const [x, y] = [radius * Math.cos(radians(angle)), radius * Math.sin(radians(angle))];
      // The tangent stands at a right angle to the radius, on the side towards which the element
      // travels.
      return { x, y, turn: angle + 90 * way };
    });
    const [first, end] = [points[0], points.at(-1)];
    // A closed arc returns to its start along a straight line and turns to face it. When the gap
    // is practically zero a heading would mean nothing, so the last tangent is kept.
    if (closed && first && end) {
      const [dx, dy] = [first.x - end.x, first.y - end.y];
      // A whole circle ends where it began.
      points.push({ ...first, turn: Math.hypot(dx, dy) > 1e-6 ? heading(dx, dy) : end.turn });
    }
    // By the way it has gone, so that its speed is the same everywhere.
    let gone = 0;
    const ways = points.map(({ x, y }, i) => {
      const before = points[i - 1];
      if (before) gone += Math.hypot(x - before.x, y - before.y);
      return gone;
    });
    // The percentage is the share of the distance covered: the default arc, closed, ends near 77%
    // and the straight way back takes the rest. With a radius of 0 there is no distance to divide
    // by, so the stops are spread evenly.
    const stops = points.map(({ x, y, turn }, i) => ({
      at: gone ? ((ways[i] ?? 0) / gone) * 100 : (i / (points.length - 1)) * 100,
      shift: byWidth(x, y),
      ...(on(params, 'orient') && { turn: turn + num(params, 'orientAngle', 0) }),
    }));
    return {
      ...made('jeArc_', anchor, index, stops),
      duration: num(params, 'period', 12, 0.1),
      timing: 'linear',
      direction: closed ? undefined : 'alternate',
    };
  },

  // The phase is a share of the period, and the negative delay starts the animation in mid-cycle:
  // 0.25 of 3 seconds gives -0.75s.
  blink(params) {
    const period = num(params, 'period', 3);
    return {
      name: 'jeBlink',
      duration: period,
      delay: -num(params, 'phase', 0, 0, 1) * period,
      variables: { '--je-dim': String(num(params, 'minOpacity', 0.35, 0, 1)) },
    };
  },

  'self-rotate'(params): MotionLayer {
    // A range swings to and fro between two angles; any other mode spins by a number of degrees.
    if (own(params, 'mode') === 'range') {
      return {
        name: 'jeSway',
        duration: num(params, 'duration', 8, 0.1),
        timing: easing(params),
        direction: 'alternate',
        variables: { '--je-from': deg(num(params, 'from', -45)), '--je-to': deg(num(params, 'to', 45)) },
      };
    }
    // Here the sign of the angle sets the direction. A spin that does not loop runs once and stays
    // at its last angle, because elementMotion fills it forwards.
    const turn = num(params, 'degrees', 360);
    return {
      name: 'jeSpin',
      duration: num(params, 'duration', 60),
      timing: 'linear',
      once: !on(params, 'loop', true),
      variables: { '--je-turn': deg(isCcw(params) ? -turn : turn) },
    };
  },

  resize: (params) => ({
    name: 'jeScale',
    duration: num(params, 'duration', 6, 0.1),
    timing: easing(params),
    direction: 'alternate',
    variables: {
      '--je-small': String(num(params, 'from', 0.8, 0.05, 5)),
      '--je-large': String(num(params, 'to', 1.2, 0.05, 5)),
    },
  }),

  'path-once'(params, anchor, index) {
    const [dx, dy] = [num(params, 'bx', 0.2) - anchor.x, num(params, 'by', 0.6) - anchor.y];
    const bend = num(params, 'arc', 0);
    const length = Math.hypot(dx, dy);
    // The middle of the flight is half the way, pushed sideways by the bend along the unit normal:
    // a shift of (0.4, 0) with a bend of 0.1 passes (0.2, 0.1). Without any length there is no
    // normal, so the bend goes straight up.
    const [mx, my] = length ? [dx / 2 - (dy / length) * bend, dy / 2 + (dx / length) * bend] : [0, -bend];
    const interval = num(params, 'interval', 16, 0.1);
    // The share of the interval spent in flight, in percent: 2.5 of 16 seconds is 16. For the rest
    // of the interval the element waits unseen.
    const travel = clamp(Math.round((num(params, 'duration', 2.5, 0.1) / interval) * 100), 2, 100);
    const turn = (x: number, y: number) =>
      on(params, 'orient') ? { turn: heading(x, y) + num(params, 'angle', 0) } : undefined;
    const there = { shift: byBox(dx, dy), ...turn(dx - mx, dy - my) };
    const gone = { ...there, opacity: 0 };
    // It fades in over the first 2% and vanishes within half a percent of arriving. The stop at
    // 100 repeats the end place, as the browser would otherwise move it back towards its own style
    // while it waits.
    const stops: Stop[] = [
      { at: 0, shift: HOME, opacity: 0, ...turn(mx, my) },
      { at: 2, opacity: 1 },
      { at: travel / 2, shift: byBox(mx, my), ...turn(dx, dy) },
      { at: travel, ...there, opacity: 1 },
      // An element that flies all the time is seen to the end.
      ...(travel < 100
        ? [
            { at: Math.min(travel + 0.5, 100), ...gone },
            { at: 100, ...gone },
          ]
        : []),
    ];
    return { ...made('jePath_', anchor, index, stops), duration: interval, timing: easing(params, 'ease-in') };
  },

  path(params, anchor, index) {
    const points = list(own(params, 'points'), pointOf);
    const closed = on(params, 'closed', true);
    if (points.length < 2) return undefined;
    // The start is added again as the last stop, so the cycle ends where the next one begins. An
    // open path runs back and forth instead.
    if (closed && points[0]) points.push(points[0]);
    const stops = points.map(({ x, y }, i) => {
      // Each leg gets the same time whatever its length: four points, closed, make stops at 0, 25,
      // 50, 75 and 100.
      const stop: Stop = { at: (i / (points.length - 1)) * 100, shift: byBox(x - anchor.x, y - anchor.y) };
      // A stop faces along the leg that led to it; the first has none and takes the leg that
      // leaves it.
      const [from, to] = [points[Math.max(0, i - 1)], points[Math.max(1, i)]];
      if (!on(params, 'orient') || !from || !to) return stop;
      return { ...stop, turn: heading(to.x - from.x, to.y - from.y) + num(params, 'angle', 0) };
    });
    return {
      ...made('jePathMove_', anchor, index, stops),
      duration: num(params, 'duration', 20, 0.1),
      timing: easing(params, 'linear'),
      direction: closed ? undefined : 'alternate',
    };
  },

  // The fields below are from before motions were stacked.

  twinkle: (params) => ({
    name: 'jeTwinkle',
    duration: num(params, 'period', 3),
    delay: num(params, 'phase', 0),
    variables: { '--je-dim': String(num(params, 'minOpacity', 0.4, 0, 1)) },
  }),

  'glow-pulse': (params) => ({
    name: 'jeGlow',
    duration: num(params, 'period', 4),
    variables: { '--je-amount': String(num(params, 'amount', 0.15, 0, 0.6)) },
    whole: true,
  }),

  drift: (params) => drift(num(params, 'dx', 0.03), num(params, 'dy', 0), num(params, 'duration', 20)),

  // A drift along the width alone.
  parallax: (params) => drift(num(params, 'strength', 0.02), 0, num(params, 'duration', 24)),

  'slow-rotate': (params) => ({
    name: 'jeRotate',
    duration: num(params, 'duration', 60),
    timing: 'linear',
    direction: turning(params),
    whole: true,
  }),

  'shooting-star': (params) => ({
    name: 'jeShoot',
    duration: num(params, 'interval', 20),
    timing: 'linear',
    variables: { '--je-dx': wide(num(params, 'dx', -0.2)), '--je-dy': high(num(params, 'dy', 0.1)) },
    whole: true,
  }),
};

/**
 * A preset that is not in the table gives undefined, and elementMotion goes on without it.
 */
const layerFor = (preset: string, params: Json, anchor: MotionAnchor, index: number): MotionLayer | undefined =>
  own(PRESETS, preset)?.(params, anchor, index);

/** An orbit goes on beneath what changes the whole transform, which would otherwise take its place. */
function withOrbit(layers: readonly MotionLayer[]): readonly (MotionLayer & { adds?: boolean })[] {
  const orbit = layers.find(({ name }) => name === 'jeOrbit');
  // Of several animations of one property the later in the list wins, so the last whole layer is
  // the one that would hide the orbit.
  const last = layers.findLast(({ whole }) => whole);
  if (!orbit || !last) return layers;
  const others = layers.filter(({ name }) => name !== 'jeOrbit');
  // The orbit moves to just before that layer, which then adds to it: orbit, blink, drift becomes
  // blink, orbit, drift with drift adding.
  return others.flatMap((layer) => (layer === last ? [orbit, { ...layer, adds: true }] : [layer]));
}

export interface ElementMotion {
  style: Style;
  /** To be placed into the page beside the element. */
  keyframes: readonly Keyframes[];
}

/**
 * Shared by all elements without motion, so it must not be changed by those who receive it.
 */
const STILL: ElementMotion = { style: {}, keyframes: [] };

/**
 * The animations of one element. Whether they run is not said here: only the marks on the page and on the scene stop them,
 * since a style of the element itself would overrule those.
 */
export function elementMotion(
  motions: readonly SceneMotion[] | SceneMotion | null | undefined,
  anchor: MotionAnchor,
): ElementMotion {
  // One motion, a list or nothing at all end up as a list.
  const all = [motions ?? []].flat() as readonly SceneMotion[];
  // A motion without the enabled field counts as enabled.
  const enabled = all.filter(({ preset, enabled }) => preset && enabled !== false);
  const layers = withOrbit(
    enabled.flatMap(({ preset, params }, index) => layerFor(preset, params ?? {}, anchor, index) ?? []),
  );
  if (layers.length === 0) return STILL;
  // All lists are built from the same layers in the same order, since the browser pairs their
  // entries by position.
  const each = (part: (layer: MotionLayer & { adds?: boolean }) => string) => layers.map(part).join(', ');
  // A negative duration would make the browser discard the whole list, so it is raised to 0. The
  // composition is written only when a layer adds to an orbit.
  return {
    style: {
      '--motion': each(({ name }) => name),
      animationDuration: each(({ duration }) => `${round(Math.max(0, duration))}s`),
      animationTimingFunction: each(({ timing = 'ease-in-out' }) => timing),
      animationDirection: each(({ direction = 'normal' }) => direction),
      animationIterationCount: each(({ once }) => (once ? '1' : 'infinite')),
      animationDelay: each(({ delay = 0 }) => `${round(delay)}s`),
      animationFillMode: each(({ once }) => (once ? 'forwards' : 'none')),
      ...(layers.some(({ adds }) => adds) && { animationComposition: each(({ adds }) => (adds ? 'add' : 'replace')) }),
      ...Object.assign({}, ...layers.map(({ variables }) => variables)),
    },
    keyframes: layers.flatMap(({ name, keyframes }) => (keyframes ? { name, rule: keyframes } : [])),
  };
}
