import type { ReactNode } from 'react';
import { own } from '../../../../shared/read';
import { INK } from './shapes';

/**
 * Puts a drawing onto the body: it grows about the pivot and then moves down. So a drawing can be made at the size at
 * which it is easy to draw.
 */
const worn = ([x, y]: [x: number, y: number], scale: number, down: number, drawing: ReactNode) => (
  <g transform={`translate(${x} ${y + down}) scale(${scale}) translate(${-x} ${-y})`}>{drawing}</g>
);

const line = (d: string, stroke: string, strokeWidth: number, round = false) => (
  <path d={d} fill="none" stroke={stroke} strokeWidth={strokeWidth} strokeLinecap={round ? 'round' : undefined} />
);
const disc = (cx: number, cy: number, r: number, fill: string) => <circle cx={cx} cy={cy} r={r} fill={fill} />;
const leaf = (cx: number, cy: number, rx: number, ry: number, turn: number) => (
  <ellipse cx={cx} cy={cy} rx={rx} ry={ry} transform={`rotate(${turn} ${cx} ${cy})`} />
);

const GOLD = '#fcd34d';

const ITEMS: Record<string, ReactNode> = {
  hat: worn(
    [120, 20],
    1.3,
    10,
    <>
      <path d="M120 2L138 36H102Z" fill="#f59e0b" />
      <path d="M112 24L128 22L126 32L112 33Z" fill={GOLD} />
      {disc(120, 3, 5, '#ffffff')}
    </>,
  ),
  bow: worn(
    [120, 24],
    1.2,
    15,
    <>
      <path d="M120 20L98 10V30ZM120 20L142 10V30Z" fill="#fb7185" />
      {disc(120, 20, 6, '#f43f5e')}
    </>,
  ),
  glasses: worn(
    [120, 110],
    1.1,
    0,
    <g fill="rgba(255,255,255,0.12)" stroke={INK} strokeWidth={4}>
      <circle cx={100} cy={110} r={15} />
      <circle cx={140} cy={110} r={15} />
      <path d="M115 110H125M85 108L75 104M155 108L165 104" />
    </g>,
  ),
  crown: worn(
    [120, 24],
    1.3,
    0,
    <>
      <path
        d="M96 36V16L110 28L120 12L130 28L144 16V36Z"
        fill="#fbbf24"
        stroke="#d97706"
        strokeWidth={2}
        strokeLinejoin="round"
      />
      {disc(120, 24, 3, '#ef4444')}
    </>,
  ),
  tiara: worn(
    [120, 30],
    1.5,
    -2,
    <>
      {line('M99 38Q120 16 141 38', GOLD, 4)}
      <circle cx={120} cy={22} r={4} fill="#60a5fa" stroke={GOLD} strokeWidth={1.5} />
      {disc(106, 33, 2.5, '#f472b6')}
      {disc(134, 33, 2.5, '#f472b6')}
    </>,
  ),
  necklace: worn(
    [120, 182],
    2.7,
    10,
    <>
      {line('M96 170Q120 192 144 170', GOLD, 3)}
      <path d="M120 186L125 195H115Z" fill="#60a5fa" stroke={GOLD} strokeWidth={1} />
    </>,
  ),
  monocle: worn(
    [140, 115],
    1.2,
    0,
    <>
      <circle cx={140} cy={110} r={17} fill="rgba(255,255,255,0.10)" stroke={GOLD} strokeWidth={3} />
      {line('M140 127Q143 151 132 167', GOLD, 1.5)}
    </>,
  ),
  flower: worn(
    [170, 42],
    1.2,
    0,
    <>
      <g fill="#f472b6">
        <circle cx={170} cy={35} r={6} />
        <circle cx={179} cy={41} r={6} />
        <circle cx={176} cy={52} r={6} />
        <circle cx={164} cy={52} r={6} />
        <circle cx={161} cy={41} r={6} />
      </g>
      {disc(170, 44, 5, '#fde047')}
    </>,
  ),
  headphones: worn(
    [120, 78],
    1.7,
    20,
    <>
      {line('M78 78A42 42 0 0 1 162 78', '#334155', 7, true)}
      <rect x={70} y={74} width={15} height={24} rx={6} fill="#1e293b" />
      <rect x={155} y={74} width={15} height={24} rx={6} fill="#1e293b" />
    </>,
  ),
  partyhat: worn(
    [120, 20],
    1.3,
    15,
    <>
      <path d="M120 0L136 38H104Z" fill="#38bdf8" stroke="#0284c7" strokeWidth={1.5} strokeLinejoin="round" />
      {line('M111 26H129', '#fde047', 3, true)}
      {line('M114 14H126', '#f472b6', 3, true)}
      {disc(120, 1, 5, '#fde047')}
    </>,
  ),
  beanie: worn(
    [120, 24],
    1.1,
    5,
    <>
      <path d="M94 34Q94 8 120 8Q146 8 146 34Z" fill="#6366f1" />
      <rect x={90} y={31} width={60} height={9} rx={4.5} fill="#4f46e5" />
      {disc(120, 6, 6, '#c7d2fe')}
    </>,
  ),
  halo: worn(
    [120, 8],
    1.1,
    5,
    <>
      <ellipse cx={120} cy={8} rx={27} ry={7.5} fill="none" stroke="#fde047" strokeWidth={4.5} />
      <ellipse cx={120} cy={8} rx={27} ry={7.5} fill="none" stroke="#fef08a" strokeWidth={9} opacity={0.3} />
    </>,
  ),
  bowtie: worn(
    [120, 176],
    1.2,
    10,
    <>
      <path d="M120 176L100 165V187ZM120 176L140 165V187Z" fill="#60a5fa" />
      <rect x={115.5} y={169} width={9} height={14} rx={2.5} fill="#3b82f6" />
    </>,
  ),
  star: worn(
    [120, 24],
    1.1,
    50,
    <path
      d="M120 6L125.3 17.6L138 19L128.6 27.7L131 41L120 34L109 41L111.4 27.7L102 19L114.7 17.6Z"
      fill="#302e2b"
      stroke="#d97706"
      strokeWidth={1.5}
      strokeLinejoin="round"
    />,
  ),
  eyepatch: (
    <>
      {line('M156 98Q120 70 84 82', '#0f172a', 4, true)}
      <ellipse cx={140} cy={110} rx={16} ry={18} fill={INK} />
    </>
  ),
  founder: worn(
    [120, 26],
    1.3,
    0,
    <>
      {line('M120 42Q94 36 98 14M120 42Q146 36 142 14', '#ca8a04', 2.5, true)}
      <g fill="#facc15">
        {leaf(100, 34, 5, 2.6, -40)}
        {leaf(97, 25, 5, 2.6, -20)}
        {leaf(99, 17, 4.5, 2.4, 10)}
        {leaf(140, 34, 5, 2.6, 40)}
        {leaf(143, 25, 5, 2.6, 20)}
        {leaf(141, 17, 4.5, 2.4, -10)}
      </g>
      <path
        d="M120 7.5L122.7 13.2L129 14L124.4 18.4L125.6 24.7L120 21.6L114.4 24.7L115.6 18.4L111 14L117.3 13.2Z"
        fill="#fde047"
        stroke="#b45309"
        strokeWidth={0.8}
        strokeLinejoin="round"
      />
    </>,
  ),
};

/** A thing that the free skin wears; nothing for an id that has no drawing. */
export const Accessory = ({ id }: { id: string }) => own(ITEMS, id) ?? null;
