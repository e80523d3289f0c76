import type { ReactNode } from 'react';
import type { OverlayLayout } from '../../../../../shared/stream';

const GROUND = 'rgb(17 20 34 / 0.78)';
const ACCENT = '#5eead4';

interface PillProps {
  /** Left, top, width and height. */
  at: readonly [x: number, y: number, width: number, height: number];
  fill?: string;
}

const Pill = ({ at: [x, y, width, height], fill = '#fff' }: PillProps) => (
  <rect {...{ x, y, width, height, fill }} rx={height / 2} />
);

const Buddy = ({ x, y, size, coat = '#7c83ff' }: { x: number; y: number; size: number; coat?: string }) => (
  <g transform={`translate(${x} ${y}) scale(${size / 240})`}>
    <path
      fill={coat}
      d="M120 28C166 28 196 64 196 112C196 168 164 208 120 208C76 208 44 168 44 112C44 64 74 28 120 28z"
    />
    <ellipse cx="98" cy="70" rx="26" ry="15" fill="#fff" opacity=".3" />
    <g fill="#1e1b3a">
      <ellipse cx="98" cy="112" rx="11" ry="15" />
      <ellipse cx="142" cy="112" rx="11" ry="15" />
    </g>
  </g>
);

const SHOWN: Readonly<Record<OverlayLayout, ReactNode>> = {
  'pet-timer': (
    <>
      <Pill at={[22, 28, 44, 16]} fill={GROUND} />
      <Pill at={[37, 32, 20, 4]} />
      <Pill at={[37, 38, 14, 2.4]} fill={ACCENT} />
      <Buddy x={5} y={18} size={32} />
    </>
  ),
  pet: <Buddy x={24} y={11} size={38} />,
  bar: (
    <>
      <Pill at={[10, 32, 64, 14]} fill={GROUND} />
      <Pill at={[17, 36, 16, 2.4]} fill={ACCENT} />
      <Pill at={[55, 35, 12, 3.6]} />
      <Pill at={[17, 41, 50, 2]} fill="rgb(255 255 255 / 0.25)" />
      <Pill at={[17, 41, 22, 2]} fill={ACCENT} />
    </>
  ),
  group: (
    <>
      <rect x="14" y="26" width="56" height="21" rx="7" fill={GROUND} />
      <Pill at={[33, 37, 18, 3.6]} />
      <Pill at={[36, 42, 12, 2]} fill={ACCENT} />
      <Buddy x={15} y={13} size={21} coat="#2dd4bf" />
      <Buddy x={31.5} y={13} size={21} />
      <Buddy x={48} y={13} size={21} coat="#fb923c" />
    </>
  ),
};

/** A small picture of a layout over a stream. */
export const LayoutPicture = ({ layout }: { layout: OverlayLayout }) => (
  <svg viewBox="0 0 84 52" aria-hidden="true">
    <circle cx="62" cy="16" r="6" fill="#ffe9c4" />
    <path fill="#6d5c9c" d="M0 34C14 24 28 26 42 31S70 24 84 28V52H0z" />
    <path fill="#4b4280" d="M0 44C20 36 46 40 84 38V52H0z" />
    {SHOWN[layout]}
  </svg>
);
