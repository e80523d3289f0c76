import { useState } from 'react';
import { type Json, own } from '../../../../shared/read';
import { Moving } from './Moving';
import { BEATS, pace, plays, type Style, since } from './pace';
import { type Area, areaOf, color, image, num, on, region, wordOf } from './params';

/** The overlays that scatter many small things over a scene. */

/** One random draw for each of them. */
interface Seed {
  left: number;
  top: number;
  delay: number;
  /** The time by which its cycle can be longer than the shortest. */
  spread: number;
  /** For whatever else it leaves to chance. */
  chance: readonly [number, number];
}

interface Scatter {
  count: number;
  within: Area;
  /** The longest head start, in seconds. */
  delay: number;
  spread: readonly [from: number, to: number];
}

/** Drawn anew only when their number changes, so that none of them jumps. */
function useSeeds({ count: wanted, within, delay, spread: [from, to] }: Scatter): readonly Seed[] {
  const count = Math.max(0, Math.round(wanted));
  const draw = () =>
    Array.from({ length: count }, () => ({
      left: within.x + Math.random() * within.w,
      top: within.y + Math.random() * within.h,
      delay: Math.random() * delay,
      spread: from + Math.random() * (to - from),
      chance: [Math.random(), Math.random()] as const,
    }));
  const [seeds, setSeeds] = useState(draw);
  if (seeds.length !== count) setSeeds(draw);
  return seeds;
}

interface BitsProps extends Scatter {
  className?: string;
  look: (seed: Seed) => Style;
}

const Bits = ({ className = '', look, ...scatter }: BitsProps) =>
  useSeeds(scatter).map((seed, n) => (
    <Moving
      // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike.
      key={n}
      className={className}
      style={{
        left: `${seed.left * 100}%`,
        top: `${seed.top * 100}%`,
        animationDelay: since(seed.delay),
        ...look(seed),
      }}
    />
  ));

const LIGHTS = { delay: 5, spread: [2, 6] } as const;

export function Twinkle({ params }: { params: Json }) {
  const size = num(params, 'sizePx', 2, 1, 12);
  const light = color(params, 'color', 'white');
  return (
    <Bits
      {...LIGHTS}
      count={Math.min(60, num(params, 'density', 0.4) * 90)}
      within={region(params, { x: 0, y: 0, w: 1, h: 0.5 })}
      className="rounded-full"
      look={({ spread }) => ({
        width: size,
        height: size,
        background: light,
        boxShadow: `0 0 3px ${light}`,
        ...plays('bgTwinkle', (2 + spread) / num(params, 'speed', 1)),
      })}
    />
  );
}

export function CityLights({ params }: { params: Json }) {
  const lights = [color(params, 'color', '#fde68a'), color(params, 'color2', '#fca5a5')];
  return (
    <Bits
      {...LIGHTS}
      count={Math.min(50, num(params, 'density', 0.4) * 80)}
      within={region(params, { x: 0, y: 0.45, w: 1, h: 0.4 })}
      className="h-[3px] w-[2px] opacity-90"
      look={({ spread, chance: [of] }) => ({
        background: lights[Math.round(of)],
        ...plays('bgTwinkle', 1.5 + spread),
      })}
    />
  );
}

export function Fireflies({ params }: { params: Json }) {
  const light = color(params, 'color', '#fde68a');
  return (
    <Bits
      {...LIGHTS}
      count={Math.min(20, num(params, 'count', 12))}
      within={region(params, { x: 0.1, y: 0.4, w: 0.8, h: 0.5 })}
      className="size-1 rounded-full"
      look={({ spread, chance: [aside, up] }) => ({
        background: light,
        boxShadow: `0 0 6px 2px ${light}`,
        '--dx': `${aside * 30 - 15}px`,
        '--dy': `${up * 16 - 24}px`,
        ...plays('bgFirefly', (4 + spread) / num(params, 'speed', 1), 2, 15),
      })}
    />
  );
}

/** How far it falls, at an angle (180 is straight down) and blown aside, in the scene's own width and height. */
const way = (angle: number, distance: number, aside = 0): Style => ({
  '--dx': `${(Math.sin((angle * Math.PI) / 180) * distance + aside) * 100}cqw`,
  '--dy': `${-Math.cos((angle * Math.PI) / 180) * distance * 100}cqh`,
});

/**
 * It falls, and beside that fades in and out.
 *
 * @param parts of the cycle; the fade begins and ends with one of them, and so on the same beats as the fall
 */
function falls(names: string, seconds: number, parts: number): Style {
  const fade = pace(seconds, BEATS, parts, true);
  const fall = pace(fade.duration, BEATS, 1, true);
  return {
    '--motion': names,
    animationDuration: `${fade.duration}s`,
    animationTimingFunction: `${fall.timing}, ${fade.timing}`,
  };
}

export function Rain({ params }: { params: Json }) {
  const angle = num(params, 'angle', 195);
  const thick = num(params, 'thickness', 1, 1, 10);
  const water = color(params, 'color', 'rgba(174,194,224,0.55)');
  const drop: Style =
    wordOf(params, 'style') === 'drops'
      ? { width: thick + 1, height: thick + 1, background: water }
      : {
          width: thick,
          height: num(params, 'length', 16, 2, 80),
          background: `linear-gradient(transparent, ${water})`,
          // Along its way.
          rotate: `${angle - 180}deg`,
        };
  return (
    <Bits
      count={Math.min(140, num(params, 'density', 0.5) * 180)}
      within={areaOf(own(params, 'region'), { x: 0, y: 0, w: 1, h: 0.08 })}
      delay={2}
      spread={[0.5, 1.2]}
      className="rounded-full"
      look={({ spread }) => ({
        ...drop,
        ...way(angle, num(params, 'distance', 1.2)),
        '--seen': num(params, 'opacity', 0.55, 0.05, 1),
        ...falls('bgFall, bgRainFade', (0.9 + spread) / num(params, 'speed', 1.6), 8),
      })}
    />
  );
}

const PETALS = { color: '#f9a8d4', round: false };
const SPRITE: Record<string, typeof PETALS> = {
  petals: PETALS,
  leaves: { color: '#ea8a3c', round: false },
  snow: { color: '#ffffff', round: true },
  dust: { color: '#fde68a', round: true },
};

function sprite(params: Json): Style {
  const kind = own(SPRITE, wordOf(params, 'sprite')) ?? PETALS;
  const size = num(params, 'sizePx', kind.round ? 5 : 7, 2, 40);
  const paint = color(params, 'color', kind.color);
  const drawing = image(params, 'spriteSvg');
  if (drawing) {
    const fitted = `${drawing} center / contain no-repeat`;
    const look = on(params, 'tintSvg') ? { background: paint, mask: fitted } : { background: fitted };
    return { width: size, height: size, opacity: 0.9, ...look };
  }
  return {
    width: size,
    height: kind.round ? size : Math.max(2, Math.round(size / 2)),
    opacity: 0.85,
    borderRadius: kind.round ? '50%' : '60% 20%',
    background: paint,
  };
}

export function Falling({ params }: { params: Json }) {
  const shape = sprite(params);
  return (
    <Bits
      count={Math.min(40, num(params, 'density', 0.4) * 60)}
      within={areaOf(own(params, 'spawn'), { x: 0, y: 0, w: 1, h: 0.05 })}
      delay={6}
      spread={[2, 6]}
      look={({ spread }) => ({
        ...shape,
        ...way(num(params, 'angle', 180), num(params, 'distance', 1.1), num(params, 'wind', 0.2) * 0.3),
        ...falls('bgTumble, bgFallFade', (7 + 2 * spread) / num(params, 'speed', 1), 25),
      })}
    />
  );
}
