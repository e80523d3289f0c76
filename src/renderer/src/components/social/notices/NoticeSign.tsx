import type { CSSProperties } from 'react';
import type { Notice } from '../../../store/others/notice';
import { GROUP_NOTICE_PX, GroupBadgeIcon } from '../../groups/hall/badges';
import { Icon } from '../../kit/Icon';
import { kindOf } from './kinds';

/** The kind of a notice at a glance; of a badge, its picture. */
export function NoticeSign({ notice: { type, data } }: { notice: Notice }) {
  const { icon, tint, badge } = kindOf(type);
  if (badge) {
    return (
      <span className="notice-badge">
        <GroupBadgeIcon id={badge(data)} earned size={GROUP_NOTICE_PX} twinkle={false} />
      </span>
    );
  }
  return (
    <span className="notice-sign" style={{ '--tint': `var(--tint-${tint})` } as CSSProperties}>
      <Icon name={icon} size={16} />
    </span>
  );
}
