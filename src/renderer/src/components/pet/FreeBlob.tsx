/*
 * Joins the free figure to the frame for the user's own pet, giving both the same colour scheme
 * and adding sparkles while it celebrates.
 */
import { type ColorScheme, colorScheme } from '../../../../shared/pet/colors';
import { FreeFigure, type FreeLook } from './FreeFigure';
import { PetFrame, type PetState } from './PetFrame';
import { sparkle } from './shapes';

const TIRED: ColorScheme = { top: '#9aa0c0', bottom: '#6b7099', glow: '#6b7099' };

/**
 * Each path is also its React key, so no two may be equal; the delays make them start one after
 * another.
 */
const SPARKLES = [
  { d: sparkle(52, 74, 14, 4), delay: 0 },
  { d: sparkle(188, 82, 10, 3), delay: 0.3 },
  { d: sparkle(196, 160, 10, 3), delay: 0.6 },
];

interface Props extends PetState, Required<FreeLook> {
  color: string;
}

/** The pet in its free skin. */
export function FreeBlob({ color, eyes, mouth, accessory, ...state }: Props) {
  // The frame gets the whole state, the figure only these; size, stillness, label and the held
  // thing are the frame's business.
  const { mood, expression, gaze, engaged, thinking, blush } = state;
  const scheme = mood === 'tired' ? TIRED : colorScheme(color);
  return (
    <PetFrame
      {...state}
      skin="free"
      glow={scheme.glow}
      coat={`color-mix(in srgb, ${scheme.top} 45%, ${scheme.bottom})`}
    >
      <FreeFigure
        {...{ scheme, eyes, mouth, accessory, mood, expression, gaze, engaged, thinking, blush }}
        className={`blob blob-${mood}`}
      >
        {mood === 'celebrating' &&
          SPARKLES.map(({ d, delay }) => (
            <path key={d} className="blob-sparkle" d={d} fill="#fff8dc" style={{ animationDelay: `${delay}s` }} />
          ))}
      </FreeFigure>
    </PetFrame>
  );
}
