import type { CSSProperties } from 'react';
import { AchievementIcon } from '../../badges/AchievementIcon';
import { groupBadgeArt } from '../../badges/groupBadges';
import { Icon } from '../../kit/Icon';
import { kindOf } from './kinds';
import type { Notice } from './notice';

const BADGE_PX = 40;

/** The kind of a notice at a glance; of a badge, its picture. */
export function NoticeSign({ notice: { type, data } }: { notice: Notice }) {
  const { icon, tint, badge } = kindOf(type);
  if (badge) {
    return (
      <span className="notice-badge">
        <AchievementIcon id={badge(data)} unlocked size={BADGE_PX} twinkle={false} art={groupBadgeArt} fallback />
      </span>
    );
  }
  return (
    <span className="notice-sign" style={{ '--tint': `var(--tint-${tint})` } as CSSProperties}>
      <Icon name={icon} size={16} />
    </span>
  );
}
