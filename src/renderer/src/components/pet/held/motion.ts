import type { MotionStyle } from './IdlePetMotion';

/**
 * How a thing moves in the pet's hand. A record becomes a style sheet once, when the thing is brought out; from then on the
 * browser moves everything by itself.
 *
 * Lengths are written for a thing that is 187 px wide and grow and shrink with it, through the unit `--u`: a hundredth of
 * its width.
 */
export interface HeldObjectMotion {
  /** Seconds of one loop: of the thing, of the pet, and of every effect that names no other. */
  dur: number;
  /** About which point it moves, as per cent of its picture. */
  origin: string;
  ease: string;
  /** Keyframes. Each stop has a percentage of its own and writes what it turns by in degrees, for `inverseKeys`. */
  keys: string;
  /** How the whole pet moves along, and about which point; empty for a pet that keeps still. */
  petKeys: string;
  petOrigin: string;
  /** An effect's number is its place in this list, whatever its type. */
  fx: readonly MotionEffect[];
  /** Where the pet's hand lies on the picture, as per cent. */
  hand: readonly [x: number, y: number];
}

export type EffectType =
  | 'puff'
  | 'spark'
  | 'mote'
  | 'drop'
  | 'glow'
  | 'line'
  | 'ring'
  | 'steam'
  | 'bubble'
  | 'note'
  /** No particle: the thing itself lights up. */
  | 'flash';

export interface MotionEffect {
  type: EffectType;
  /** Where on the picture it comes from, 0 to 1. */
  at?: readonly [x: number, y: number];
  /** How many particles. */
  n: number;
  size: number;
  color: string;
  /** Seconds until each of them starts. Those without their own follow the first, 0.3 s apart. */
  delays: readonly number[];
  /** Seconds of one loop of a particle. */
  dur: number;
  /** The thing turns, and the particles do not: a falling one falls down. */
  counter: boolean;
  /** How far they go, where the usual motion of their type has them go. */
  travel: readonly [x: number, y: number];
  /** In place of that motion; empty for the usual one. */
  keys: string;
  ease?: string;
}

const MOTION_REF_PX = 187;

const rel = (px: number): string => `calc(${(px / MOTION_REF_PX) * 100 || 0} * var(--u))`;

export const relKeys = (body: string): string => body.replace(/(-?[\d.]+)px/g, (_, px) => rel(Number(px)));

/** Undoes all turning of these keyframes, stop by stop. */
export function inverseKeys(body: string): string {
  const stops = body.matchAll(/([\d.]+%)\s*\{([^}]*)\}/g);
  return Array.from(stops, ([, at, block = '']) => {
    const turned = Array.from(block.matchAll(/rotate\((-?[\d.]+)deg\)/g), ([, angle]) => Number(angle));
    return `${at} { transform: rotate(${(-turned.reduce((sum, angle) => sum + angle, 0)).toFixed(3)}deg); }`;
  }).join(' ');
}

const SHADOW = /filter: (drop-shadow\(.*?([\d.]+)\)\));?/;

/**
 * A shadow that changes would have the page drawn anew for each picture. One that only fades costs little: the strongest
 * lies under the thing, on a copy of its own, and is as strong as the keyframes want it.
 */
function fadingShadow(body: string) {
  const stops = Array.from(body.matchAll(/([\d.]+%) \{(.*?)\}/g), ([, at, block = '']) => {
    const [, shadow = 'none', strength] = SHADOW.exec(block) ?? [];
    return { at, shadow, strength: Number(strength ?? 0) };
  });
  const strongest = stops.reduce((most, stop) => (stop.strength > most.strength ? stop : most));
  const share = (strength: number) => +(strength / strongest.strength).toFixed(3);
  return {
    shadow: strongest.shadow,
    keys: stops.map(({ at, strength }) => `${at} { opacity: ${share(strength)}; }`).join(' '),
  };
}
export const hasShadow = ({ keys }: HeldObjectMotion): boolean => SHADOW.test(keys);

const motionClass = (key: string): string => `im-${key.replace(/[^a-z0-9]/gi, '')}`;

/**
 * The style sheet of a motion, for all within its class. It belongs to the layer of all other pieces: outside of
 * it, it would win against the rules that stop motion in hidden windows and for those who want none.
 */
export function motionCss(key: string, motion: HeldObjectMotion): string {
  const name = motionClass(key);
  const { dur, origin, fx } = motion;
  const keyframes = (what: string, body: string) => `@keyframes ${name}_${what} { ${relKeys(body)} }`;
  const runs = (what: string) => `${name}_${what} ${dur}s ${motion.ease || 'ease-in-out'} infinite`;

  const css = [keyframes('obj', motion.keys.replaceAll(new RegExp(SHADOW, 'g'), ''))];
  const moves = [runs('obj')];
  if (hasShadow(motion)) {
    const { shadow, keys } = fadingShadow(motion.keys);
    css.push(keyframes('shadow', keys));
    css.push(`.${name} .idle-held-shadow { animation: ${runs('shadow')}; filter: ${relKeys(shadow)}; }`);
  }
  const flash = fx.find(({ type }) => type === 'flash');
  if (flash) {
    css.push(keyframes('flash', flash.keys || '50% { filter: brightness(1.3); }'));
    moves.push(`${name}_flash ${flash.dur || dur}s ease-in-out ${flash.delays[0] ?? 0}s infinite`);
  }
  css.push(`.${name} .idle-held-motion { animation: ${moves.join(', ')}; transform-origin: ${origin}; }`);
  if (motion.petKeys.trim()) {
    css.push(keyframes('pet', motion.petKeys));
    const petOrigin = motion.petOrigin || '50% 95%';
    css.push(`.${name}.idle-petwrap { animation: ${runs('pet')}; transform-origin: ${petOrigin}; }`);
  }
  for (const [n, effect] of fx.entries()) {
    if (effect === flash || !effect.keys.trim()) continue;
    css.push(keyframes(`f${n}`, effect.keys));
    const easing = effect.ease ?? 'linear';
    css.push(`.${name} .f${n} { animation-name: ${name}_f${n}; animation-timing-function: ${easing}; }`);
  }
  if (fx.some(({ type, counter }) => type !== 'flash' && counter)) {
    css.push(`@keyframes ${name}_inv { ${inverseKeys(motion.keys)} }`);
    css.push(`.${name} .idle-ctr { animation: ${runs('inv')}; }`);
  }
  return `@layer components { ${css.join('\n')} }`;
}

export const motionStyle = (key: string, motion: HeldObjectMotion): MotionStyle => ({
  name: motionClass(key),
  css: motionCss(key, motion),
});

export interface Emitter {
  effect: number;
  type: EffectType;
  left: string;
  top: string;
  counter: boolean;
  particles: readonly { className: string; style: Readonly<Record<`--${string}`, string>> }[];
}

/** Where the particles of a motion come from, and how each is drawn. */
export const emitters = ({ dur, fx }: HeldObjectMotion): readonly Emitter[] =>
  fx.flatMap((effect, n) => {
    const { type, at, delays, travel, counter } = effect;
    if (type === 'flash' || at?.length !== 2) return [];
    const particle = (_: unknown, p: number) => ({
      className: `idle-fx idle-fx-${type} f${n}`,
      style: {
        '--s': rel(effect.size || 8),
        '--c': effect.color || '#fff',
        '--d': `${effect.dur || dur}s`,
        '--dl': `${(delays[p] ?? (delays[0] ?? 0) + 0.3 * p).toFixed(2)}s`,
        '--tx': rel(travel[0]),
        '--ty': rel(travel[1]),
      },
    });
    return {
      ...{ effect: n, type, counter },
      left: `${(at[0] * 100).toFixed(2)}%`,
      top: `${(at[1] * 100).toFixed(2)}%`,
      particles: Array.from({ length: Math.max(1, effect.n) }, particle),
    };
  });
