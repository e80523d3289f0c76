import { createContext, type ReactNode, use, useId } from 'react';

/**
 * Drawings of small things: few full shapes in a box of 100 units, with light from the upper left, one streak of it, and one
 * telling detail.
 */

/** From the light side to the other. */
const TONES = {
  coral: ['#ffb8a6', '#ea6a68'],
  cream: ['#fff6e4', '#e6b98c'],
  lilac: ['#e2d5ff', '#9a7fe2'],
  sky: ['#bfe2ff', '#568fe2'],
  wood: ['#e0a878', '#935538'],
} as const;
export type Tone = keyof typeof TONES;

const Id = createContext('');

/** The id of something that a drawing refers to, its own in each picture. */
export const useDrawnId = (name: string): string => use(Id) + name;

interface DrawnProps {
  size: number;
  /** Tones of parts that are drawn mirrored: their light still has to come from the left. */
  mirrored?: readonly Tone[];
  children: ReactNode;
}

export function Drawn({ size, mirrored = [], children }: DrawnProps) {
  const id = useId().replace(/[^a-z0-9]/gi, '');
  return (
    <svg className="flex-none overflow-visible" width={size} height={size} viewBox="0 0 100 100" aria-hidden="true">
      <defs>
        {Object.entries(TONES).map(([tone, [light, shade]]) => (
          <linearGradient
            key={tone}
            id={`${id}${tone}`}
            {...(mirrored.includes(tone as Tone) ? { x1: 0.88, x2: 0.2 } : { x1: 0.12, x2: 0.8 })}
            y1="0"
            y2="1"
          >
            <stop stopColor={light} />
            <stop offset="1" stopColor={shade} />
          </linearGradient>
        ))}
      </defs>
      <Id value={id}>{children}</Id>
    </svg>
  );
}

export const Full = ({ tone, d }: { tone: Tone; d: string }) => (
  // Cream alone would melt into a bright ground.
  <path
    d={d}
    fill={`url(#${useDrawnId(tone)})`}
    {...(tone === 'cream' && { stroke: '#a8714c', strokeOpacity: 0.55, strokeWidth: 1.2 })}
  />
);

interface BentProps {
  d: string;
  color?: string;
  width?: number;
  opacity?: number;
}
export const Bent = ({ d, color = '#fff', width = 4, opacity }: BentProps) => (
  <path
    d={d}
    fill="none"
    stroke={color}
    strokeWidth={width}
    strokeLinecap="round"
    strokeLinejoin="round"
    opacity={opacity}
  />
);

export const Light = (streak: { d: string; width?: number }) => <Bent opacity={0.5} {...streak} />;

interface OvalProps {
  at: [number, number];
  r: [number, number];
  fill: string;
}
export const Oval = ({ at: [cx, cy], r: [rx, ry], fill }: OvalProps) => (
  <ellipse cx={cx} cy={cy} rx={rx} ry={ry} fill={fill} />
);
