import type { CSSProperties } from 'react';
import { parseHexRgb } from '../../../../../lib/color/rgb';
import type { MomentType } from '../../../../../shared/moments';
import { own } from '../../../../../shared/read';
import { Icon } from '../../kit/Icon';
import type { IconName } from '../../kit/icons';

const MOMENT_ICON: Record<MomentType | 'rescue', IconName> = {
  showUp: 'ai',
  focusTask: 'focus_now',
  focusFree: 'focus_now',
  focusGroup: 'groups',
  coFocus: 'cofocus',
  breakTaken: 'coffee',
  breakLogged: 'coffee',
  activity: 'track_body',
  social: 'heart',
  taskDone: 'check',
  subtaskDone: 'check',
  cheerSent: 'heart',
  cheerReceived: 'heart',
  nudgeWater: 'hydrate',
  nudgePosture: 'fullscreen_exit',
  nudgeEyeRest: 'eye',
  nudgeBreathing: 'breathe',
  nudgeStandUp: 'arrow_up',
  levelUp: 'star',
  aspectMilestone: 'growth',
  achievement: 'hall_glory',
  energyFull: 'battery',
  rescue: 'star',
};

/** Ink that is read on a chip of this colour. */
export function glyphOn(color: string): '#0b1020' | '#f5f8ff' {
  const [red, green, blue] = parseHexRgb(color) ?? [0, 0, 0];
  return (0.2126 * red + 0.7152 * green + 0.0722 * blue) / 255 > 0.6 ? '#0b1020' : '#f5f8ff';
}

interface MomentLightProps {
  type: string;
  color: string;
  size: number;
}

/** The kind of a moment, in its colour. */
export function MomentLight({ type, color, size }: MomentLightProps) {
  return (
    <span className="moment-light" style={{ '--c': color, color: glyphOn(color) } as CSSProperties}>
      <Icon name={own(MOMENT_ICON, type) ?? 'ai'} size={size} />
    </span>
  );
}
