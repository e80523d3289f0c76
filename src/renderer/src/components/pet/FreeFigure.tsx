import { type ReactNode, useId } from 'react';
import type { ColorScheme } from '../../../../shared/pet/colors';
import { Accessory } from './Accessory';
import { ExpressionEyes, ExpressionMouth } from './Expression';
import { Eyes, FollowEyes } from './Eyes';
import { gazeOffset, Moved } from './gaze';
import { Mouth } from './Mouth';
import type { PetState } from './PetFrame';

/** The outline of every free pet, in its box of 240 units. */
export const BODY = 'M120 28C166 28 196 64 196 112C196 168 164 208 120 208C76 208 44 168 44 112C44 64 74 28 120 28Z';

export interface FreeLook {
  eyes?: string;
  mouth?: string;
  accessory?: string;
}

interface FreeFigureProps
  extends FreeLook,
    Partial<Pick<PetState, 'mood' | 'expression' | 'gaze' | 'engaged' | 'thinking' | 'blush'>> {
  scheme: ColorScheme;
  /** The part of its box that is shown. */
  view?: string;
  className?: string;
  /** For a picture as small as a button: without the light on its coat. */
  plain?: boolean;
  /** Over everything. */
  children?: ReactNode;
}

/**
 * The one drawing of a pet in its free skin, whoever it belongs to. All that moves is moved by the style sheet, so that it
 * costs no script; all else is drawn by attributes, so that the picture can leave the page, as the tray's does.
 */
export function FreeFigure({
  scheme,
  eyes = 'default',
  mouth = 'default',
  accessory = 'none',
  mood = 'idle',
  expression,
  gaze,
  engaged,
  thinking,
  blush = 0,
  view = '0 0 240 240',
  className,
  plain = false,
  children,
}: FreeFigureProps) {
  const body = `blobBody-${useId().replace(/[^a-z0-9]/gi, '')}`;
  const follows = engaged && !thinking && (mood === 'idle' || mood === 'resting');
  const cheek = {
    rx: 13 * (1 + 0.18 * blush),
    ry: 8 * (1 + 0.18 * blush),
    opacity: plain ? 0.5 : Math.min(0.95, 0.55 + 0.4 * blush),
  };
  return (
    <svg className={className} viewBox={view} width="100%" height="100%" fill="none" aria-hidden="true">
      <defs>
        <radialGradient id={body} cx="50%" cy="35%" r="75%">
          <stop offset="0%" stopColor={scheme.top} />
          <stop offset="100%" stopColor={scheme.bottom} />
        </radialGradient>
      </defs>
      <path d={BODY} fill={`url(#${body})`} />
      {!plain && (
        <>
          <ellipse cx={98} cy={74} rx={26} ry={15} fill="#fff" opacity={0.16} />
          <ellipse cx={150} cy={64} rx={7} ry={4} fill="#fff" opacity={0.22} />
        </>
      )}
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
      {children}
    </svg>
  );
}
