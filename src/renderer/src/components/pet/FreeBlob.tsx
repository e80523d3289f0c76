import { useId } from 'react';
import { type ColorScheme, colorScheme } from '../../../../shared/pet/colors';
import { Accessory } from './Accessory';
import { ExpressionEyes, ExpressionMouth } from './Expression';
import { Eyes, FollowEyes } from './Eyes';
import { gazeOffset, Moved } from './gaze';
import { Mouth } from './Mouth';
import { PetFrame, type PetState } from './PetFrame';
import { sparkle } from './shapes';

/** The outline of every free pet, in its box of 240 units. */
export const BODY_PATH =
  'M120 28C166 28 196 64 196 112C196 168 164 208 120 208C76 208 44 168 44 112C44 64 74 28 120 28Z';

const TIRED: ColorScheme = { top: '#9aa0c0', bottom: '#6b7099', glow: '#6b7099' };

const SPARKLES = [
  { d: sparkle(52, 74, 14, 4), delay: 0 },
  { d: sparkle(188, 82, 10, 3), delay: 0.3 },
  { d: sparkle(196, 160, 10, 3), delay: 0.6 },
];

interface Props extends PetState {
  color: string;
  eyes: string;
  mouth: string;
  accessory: string;
}

/**
 * The pet in its free skin. All that moves is moved by the style sheet, so that it costs no script; all else is drawn by
 * attributes, so that the picture can leave the page, as the tray's does.
 */
export function FreeBlob({ color, eyes, mouth, accessory, ...state }: Props) {
  const { mood, expression, gaze, thinking, blush = 0 } = state;
  const body = `blobBody-${useId().replace(/[^a-z0-9]/gi, '')}`;
  const scheme = mood === 'tired' ? TIRED : colorScheme(color);
  const follows = state.engaged && !thinking && (mood === 'idle' || mood === 'resting');
  const cheek = {
    rx: 13 * (1 + 0.18 * blush),
    ry: 8 * (1 + 0.18 * blush),
    opacity: Math.min(0.95, 0.55 + 0.4 * blush),
  };
  return (
    <PetFrame {...state} skin="free" glow={scheme.glow}>
      <svg
        className={`blob blob-${mood}`}
        viewBox="0 0 240 240"
        width="100%"
        height="100%"
        fill="none"
        aria-hidden="true"
      >
        <defs>
          <radialGradient id={body} cx="50%" cy="35%" r="75%">
            <stop offset="0%" stopColor={scheme.top} />
            <stop offset="100%" stopColor={scheme.bottom} />
          </radialGradient>
        </defs>
        <path d={BODY_PATH} fill={`url(#${body})`} />
        <ellipse cx={98} cy={74} rx={26} ry={15} fill="#fff" opacity={0.16} />
        <ellipse cx={150} cy={64} rx={7} ry={4} fill="#fff" opacity={0.22} />
        <ellipse className="blob-cheek" cx={84} cy={132} fill="#ff9db1" {...cheek} />
        <ellipse className="blob-cheek" cx={156} cy={132} fill="#ff9db1" {...cheek} />
        <g className="blob-eyes">
          {expression ? (
            <ExpressionEyes e={expression} gaze={gaze} />
          ) : (
            <Moved {...gazeOffset(gaze)}>
              {follows ? <FollowEyes /> : <Eyes mood={mood} style={eyes} thinking={thinking} />}
            </Moved>
          )}
        </g>
        {expression ? <ExpressionMouth e={expression} /> : <Mouth mood={mood} style={mouth} thinking={thinking} />}
        <Accessory id={accessory} />
        {mood === 'celebrating' &&
          SPARKLES.map(({ d, delay }) => (
            <path key={d} className="blob-sparkle" d={d} fill="#fff8dc" style={{ animationDelay: `${delay}s` }} />
          ))}
      </svg>
    </PetFrame>
  );
}
