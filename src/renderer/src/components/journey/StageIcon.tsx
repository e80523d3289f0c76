import type { ComponentProps } from 'react';
import { sparkle as sparkleAt } from '../pet/shapes';

type Point = readonly [x: number, y: number];
const path = (points: readonly Point[]) => `M${points.map(([x, y]) => `${+x.toFixed(2)} ${+y.toFixed(2)}`).join('L')}z`;

/** In the middle of the icon; `waist` is how far its sides come out between the tips. */
const sparkle = (tip: number, waist: number): string => sparkleAt(12, 12, tip, waist);

const star = path(
  Array.from({ length: 10 }, (_, index): Point => {
    const [reach, angle] = [index % 2 ? 2.5 : 6.5, (index / 10) * 2 * Math.PI];
    return [12 + reach * Math.sin(angle), 12 - reach * Math.cos(angle)];
  }),
);

/** Filled, as a stroke around so small a circle leaves a hole in it. */
const dot = (x: number, y: number, r = 0.7) =>
  `<circle cx="${x}" cy="${y}" r="${r + 0.55}" fill="currentColor" stroke="none"/>`;
const dots = (points: readonly Point[], r?: number) => points.map(([x, y]) => dot(x, y, r)).join('');
const line = (d: string) => `<path d="${d}"/>`;
const ring = (r: number, more = '') => `<circle cx="12" cy="12" r="${r}" ${more}/>`;

const ASTERISM: readonly Point[] = [
  [3.8, 9.3],
  [8, 14.8],
  [12, 8.5],
  [16, 15.3],
  [20.2, 8.8],
];
const CLUSTER: readonly Point[] = [
  [12, 4.6],
  [8.3, 8.4],
  [15.5, 8.1],
  [4.8, 12.2],
  [19.2, 11.8],
  [8.6, 15.9],
  [15.7, 15.6],
  [12.2, 19.4],
];
const ARM = line('M14.4 11c.7.8 1.1 2.3.3 3.8-.7 1.5-2.7 2.9-5.2 2.6-2.5-.2-5.5-2.2-6.6-5.9');

/** From the smallest light to all there is, tier by tier, on the grid of the icons. */
const STAGE_ICONS: readonly string[] = [
  line(sparkle(3.5, 0.9)),
  line(sparkle(4, 1)) + dot(17.4, 6.6) + dot(6.6, 17.4),
  line(star),
  line(`${sparkle(7, 1.5)}M16 8l1.6-1.6M16 16l1.6 1.6M8 16l-1.6 1.6M8 8L6.4 6.4`),
  line(`M${ASTERISM.map((point) => point.join(' ')).join('L')}`) + dots(ASTERISM, 1),
  dots(CLUSTER) + dot(12, 12, 1.3),
  line(
    'M7 17.5a3.9 3.9 0 0 1-1.2-7.6 3.8 3.8 0 0 1 5.4-2.7 4.6 4.6 0 0 1 7.5 3 3.8 3.8 0 0 1-1.4 7.3 5 5 0 0 1-5.1.6A5.3 5.3 0 0 1 7 17.5z',
  ) +
    dot(9, 13.3, 0.6) +
    dot(12.6, 11.2, 0.6) +
    dot(15.3, 14, 0.6),
  `${dot(12, 12, 1.3)}${ARM}<g transform="rotate(180 12 12)">${ARM}</g>`,
  dot(12, 12, 1.4) +
    ring(4.7) +
    line('M12 10V2.7M12 14v7.3M10 12H2.7M14 12h7.3M13.4 10.6l5-5M13.4 13.4l5 5M10.6 13.4l-5 5M10.6 10.6l-5-5'),
  dot(12, 12, 1.4) +
    [25, -25, 90]
      .map((turn) => `<ellipse cx="12" cy="12" rx="9" ry="3.4" transform="rotate(${turn} 12 12)"/>`)
      .join('') +
    dot(18.4, 4.6, 0.6) +
    dot(5.6, 19.4, 0.6),
  ring(9.6, 'stroke-dasharray="1.8 2.4"') +
    ring(5.3) +
    line('M12 8c.4 2.6 1.4 3.6 4 4-2.6.4-3.6 1.4-4 4-.4-2.6-1.4-3.6-4-4 2.6-.4 3.6-1.4 4-4z') +
    dot(12, 4.6, 0.5) +
    dot(19.4, 12, 0.5) +
    dot(12, 19.4, 0.5) +
    dot(4.6, 12, 0.5),
];

interface StageIconProps extends Pick<ComponentProps<'svg'>, 'className'> {
  /** The tier; for one that has no drawing, the first. */
  stage: number;
  size?: number;
}

export const StageIcon = ({ stage, size = 20, className = '' }: StageIconProps) => (
  <svg
    className={className}
    width={size}
    height={size}
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth={1.8}
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
    // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings are our own constants.
    dangerouslySetInnerHTML={{ __html: STAGE_ICONS[stage - 1] ?? STAGE_ICONS[0] ?? '' }}
  />
);
