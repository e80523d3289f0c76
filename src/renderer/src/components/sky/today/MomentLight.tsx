import type { ComponentType, CSSProperties } from 'react';
import { parseHexRgb } from '../../../../../lib/color/rgb';
import type { MomentType } from '../../../../../shared/moments';
import { own } from '../../../../../shared/read';
import {
  ArrowsPointingIn,
  ArrowUp,
  Battery,
  Check,
  CoFocus,
  Coffee,
  Droplet,
  Dumbbell,
  Eye,
  Heart,
  Leaf,
  Play,
  Sparkles,
  Star,
  Trophy,
  UserGroup,
  Wind,
} from '../../kit/namedIcons';

const MOMENT_ICON: Record<MomentType | 'rescue', ComponentType<{ size?: number }>> = {
  showUp: Sparkles,
  focusTask: Play,
  focusFree: Play,
  focusGroup: UserGroup,
  coFocus: CoFocus,
  breakTaken: Coffee,
  breakLogged: Coffee,
  activity: Dumbbell,
  social: Heart,
  taskDone: Check,
  subtaskDone: Check,
  cheerSent: Heart,
  cheerReceived: Heart,
  nudgeWater: Droplet,
  nudgePosture: ArrowsPointingIn,
  nudgeEyeRest: Eye,
  nudgeBreathing: Wind,
  nudgeStandUp: ArrowUp,
  levelUp: Star,
  aspectMilestone: Leaf,
  achievement: Trophy,
  energyFull: Battery,
  rescue: Star,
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
  const Glyph = own(MOMENT_ICON, type) ?? Sparkles;
  return (
    <span className="moment-light" style={{ '--c': color, color: glyphOn(color) } as CSSProperties}>
      <Glyph size={size} />
    </span>
  );
}
