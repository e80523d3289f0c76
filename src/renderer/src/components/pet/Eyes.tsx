/*
 * Chooses the pet's eyes while no expression is set: thinking wins over mood, and mood over the
 * user's style. The drawings are constants built at load, so a render only picks one.
 */
import type { ReactNode } from 'react';
import type { PetMood } from '../../../../shared/pet/look';
import { own } from '../../../../shared/read';
import { both, closed, INK, Line, open, sparkle, white } from './shapes';

const DEFAULT = both((x) => open(x, 110, 9, 12, [3, -4, 3]));

const STYLES: Record<string, ReactNode> = {
  round: both((x) => open(x, 110, 13, 13, [4, -5, 4.5])),
  oval: both((x) => open(x, 110, 7, 14, [2, -6, 2.5])),
  dot: both((x) => open(x, 110, 6, 6)),
  sleepy: <Line d="M90 108Q100 115 110 109M130 108Q140 115 150 109" />,
  star: both((x) => <path d={sparkle(x, 110, 11, 3)} fill="#fbbf24" />),
  wide: both((x) => (
    <>
      {white(x, 110, 14, 14, 2)}
      <circle cx={x + 1} cy={111} r={6} fill="#5b3a1a" />
    </>
  )),
  angry: <path d="M88 104L114 111L112 118L90 113ZM152 104L126 111L128 118L150 113Z" fill={INK} />,
};

/**
 * A style without an entry, `default` among them, gets the plain open eyes.
 */
export const OpenEyes = ({ style }: { style: string }) => own(STYLES, style) ?? DEFAULT;

/**
 * A mood left out, as `idle` is, leaves the eyes to the user's style; an entry added here takes
 * that choice away for its mood.
 */
const MOODS: Partial<Record<PetMood, ReactNode>> = {
  resting: closed(112, 122),
  dayOff: closed(114, 105),
  tired: closed(114, 121),
  celebrating: closed(116, 104),
  focused: DEFAULT,
};

/**
 * The pupils sit off the middle of the whites, 6 to the right and 5 up, so the pet looks aside.
 */
const THINKING = both((x) => (
  <>
    {white(x, 109, 12, 12, 2)}
    {open(x + 6, 104, 5.5, 5.5, [2, -2, 1.6])}
  </>
));

export interface FaceProps {
  mood: PetMood;
  style: string;
  thinking?: boolean;
}

/** The eyes that the user chose show only while the pet has nothing on its mind. */
export const Eyes = ({ mood, style, thinking = false }: FaceProps) =>
  thinking ? THINKING : (MOODS[mood] ?? <OpenEyes style={style} />);

const WHITES = both((x) => white(x, 110, 11, 12.5, 1.5));
/**
 * Kept apart from the whites, because only the group around these is moved.
 */
const PUPILS = both((x) => open(x, 111, 5.5, 5.5, [-2, -3, 2]));

/** Eyes whose pupils follow the pointer, as far as their whites go. The style sheet moves them. */
export const FollowEyes = () => (
  <>
    {WHITES}
    <g className="blob-pupils">{PUPILS}</g>
  </>
);
