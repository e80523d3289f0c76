import type { EffectType, HeldObjectMotion, MotionEffect } from '../motion';

/** The words in which the motions are written. Numbers before a colon are per cent of a loop. */

type Stops<T> = Readonly<Record<number, T>>;

export const stops = (at: Stops<string>): string =>
  Object.entries(at)
    .map(([percent, css]) => `${percent}% { ${css}; }`)
    .join(' ');

/** Turned by so many degrees, and whatever else happens to it there. */
export const turns = (at: Stops<number | readonly [degrees: number, more: string]>): string =>
  stops(
    Object.fromEntries(
      Object.entries(at).map(([percent, turn]) => {
        const [degrees, more = ''] = typeof turn === 'number' ? [turn] : turn;
        return [percent, `transform: rotate(${degrees}deg) ${more}`.trim()];
      }),
    ),
  );

type Effect = Partial<MotionEffect> & Pick<MotionEffect, 'type'>;

export const effect = (
  type: EffectType,
  at: readonly [x: number, y: number],
  size: number,
  color: string,
  more: Partial<MotionEffect> = {},
): Effect => ({ type, at, size, color, ...more });

type Written = Pick<HeldObjectMotion, 'dur' | 'origin' | 'hand' | 'keys'> &
  Partial<Omit<HeldObjectMotion, 'fx'>> & { fx?: readonly Effect[] };

/**
 * A motion with every field. Fields that an effect leaves out have defaults: one particle, at once, in the loop of the
 * thing.
 */
export const motion = ({ fx = [], ...own }: Written): HeldObjectMotion => ({
  ease: 'ease-in-out',
  petKeys: '',
  petOrigin: '',
  ...own,
  fx: fx.map((one) => ({
    ...{ n: 1, size: 0, color: '#ffffff', delays: [0], dur: own.dur },
    ...{ counter: false, travel: [0, 0], keys: '', ...one },
  })),
});

interface Way {
  /** How strong it is at its best. */
  peak?: number;
  /** How large it begins, and how large it ends. */
  from?: number;
  to?: number;
}

/** A particle that goes its way in the first part of a loop, and is gone for the rest. */
export function goes(until: number, travel: readonly [x: number, y: number], way: Way = {}): Partial<MotionEffect> {
  const { peak = 0.8, from = 0.6, to = 1 } = way;
  const [x, y] = travel;
  const at = (share: number) =>
    `transform: translate(${+(x * share).toFixed(1)}px, ${+(y * share).toFixed(1)}px) scale(${+(from + (to - from) * share).toFixed(2)})`;
  const keys = stops({
    0: `opacity: 0; ${at(0)}`,
    [Math.round(until * 0.2)]: `opacity: ${peak}; ${at(0.15)}`,
    [Math.round(until * 0.65)]: `opacity: ${peak}; ${at(0.7)}`,
    [until]: `opacity: 0; ${at(1)}`,
    100: `opacity: 0; ${at(1)}`,
  });
  return { travel, keys };
}

/** Light that swells and ebbs once a loop. */
export const swells = (ebb: number, flood: number, shift = ''): Partial<MotionEffect> => {
  const at = (opacity: number, scale: number) => `opacity: ${opacity}; transform: ${shift}scale(${scale})`;
  return { keys: stops({ 0: at(ebb, 0.9), 50: at(flood, 1.08), 100: at(ebb, 0.9) }) };
};

/** Light for a moment, at this part of a loop. */
export const flares = (from: number, until: number, peak: number): Partial<MotionEffect> => ({
  keys: stops({
    0: 'opacity: 0; transform: scale(0.7)',
    [from]: 'opacity: 0; transform: scale(0.7)',
    [Math.round(from + (until - from) * 0.3)]: `opacity: ${peak}; transform: scale(1.1)`,
    [until]: 'opacity: 0; transform: scale(1.2)',
    100: 'opacity: 0; transform: scale(1.2)',
  }),
});

/** A star that shines up while it turns. */
export const twinkles = (until: number, size = 1): Partial<MotionEffect> => ({
  keys: stops({
    0: 'opacity: 0; transform: rotate(0deg) scale(0.3)',
    [Math.round(until / 2)]: `opacity: 0.95; transform: rotate(45deg) scale(${size})`,
    [until]: 'opacity: 0; transform: rotate(90deg) scale(0.3)',
    100: 'opacity: 0; transform: rotate(90deg) scale(0.3)',
  }),
});

/** A ring that widens; `flat` for one that lies on the ground. */
export const widens = (until: number, peak: number, flat = 1, shift = ''): Partial<MotionEffect> => {
  const at = (opacity: number, scale: number) =>
    `opacity: ${opacity}; transform: ${shift}scale(${scale}, ${+(scale * flat).toFixed(2)})`;
  return {
    keys: stops({ 0: at(0, 0.3), [Math.round(until * 0.25)]: at(peak, 0.7), [until]: at(0, 1.6), 100: at(0, 1.6) }),
  };
};

/** A line that is drawn and fades; `turn` says in degrees where it points. */
export const draws = (until: number, turn = 0, peak = 0.8): Partial<MotionEffect> => {
  const at = (opacity: number, scale: number) => `opacity: ${opacity}; transform: rotate(${turn}deg) scaleX(${scale})`;
  return {
    keys: stops({
      0: at(0, 0),
      [Math.round(until * 0.2)]: at(peak, 0.5),
      [Math.round(until * 0.6)]: at(peak, 1),
      [until]: at(0, 1),
      100: at(0, 1),
    }),
  };
};
