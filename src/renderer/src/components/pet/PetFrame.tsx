import type { CSSProperties, ReactNode } from 'react';
import type { Emotion, PetMood } from '../../../../shared/pet/look';
import type { Gaze } from './gaze';
import { inSteps } from './inSteps';
import { SleepyZzz } from './SleepyZzz';

/** The pet's state, whatever its look. */
export interface PetState {
  mood: PetMood;
  /** Pixels, or the whole of its parent. */
  size?: number | 'fill';
  /** A face for a moment, before every other. */
  expression?: Emotion;
  gaze?: Gaze;
  /** Its eyes follow the pointer, to where `--look-x` and `--look-y` say. */
  engaged?: boolean;
  thinking?: boolean;
  /** 0 to 1. */
  blush?: number;
  still?: boolean;
  /** The thing in its hand. */
  held?: ReactNode;
  /** Its name for those who cannot see it. Without one it is decoration. */
  label?: string;
}

interface Props extends Pick<PetState, 'mood' | 'size' | 'still' | 'held' | 'label'> {
  skin: 'free' | 'plus';
  glow: string;
  /** The colour of its hand; without one that of its light. */
  coat?: string;
  children: ReactNode;
}

/** Breathing moves the pet by a few pixels, swaying by many. */
const MOTIONS = { '--calm': inSteps(12), '--sway': inSteps(36) };

/** Shared by both skins: the box that floats, the light behind the pet and the letters of its sleep. */
export function PetFrame({ mood, size = 240, still = false, held, label, skin, glow, coat = glow, children }: Props) {
  const side = size === 'fill' ? '100%' : `calc(${size}px * var(--fit, 1))`;
  return (
    <span
      className={`pet pet-${skin}${still ? '' : ' pet-alive'}`}
      data-size={size}
      style={{ ...MOTIONS, '--coat': coat, width: side, height: side } as CSSProperties}
      {...(label && { role: 'img', 'aria-label': label })}
    >
      <span className="pet-glow" style={{ color: glow }} />
      <span className="pet-body">
        {children}
        {mood === 'tired' && <SleepyZzz size={size} />}
        {held}
      </span>
    </span>
  );
}
