/*
 * Puts a group's badge on the tile that the badge pages share, with its wording and progress taken
 * from useGroupBadgeDetail.
 */
import { BadgeTile } from '../../badges/BadgeTile';
import type { GroupHallBadge } from '../../badges/groupBadges';
import { GROUP_CARD_PX, GroupBadgeIcon, useGroupBadgeDetail } from './badges';

interface GroupBadgeCardProps {
  badge: GroupHallBadge;
  /** The next one on its ladder. */
  next: boolean;
  /** The user is led to it. */
  shown: boolean;
  onOpen?: (id: string) => void;
}

/**
 * Whatever is not the badge itself (next, shown, onOpen) goes to BadgeTile unchanged. Without
 * onOpen, the tile gets no handler.
 */
export function GroupBadgeCard({ badge, ...tile }: GroupBadgeCardProps) {
  const { earned, name, card } = useGroupBadgeDetail(badge);
  return (
    <BadgeTile
      id={badge.id}
      name={name}
      art={<GroupBadgeIcon id={badge.id} earned={earned} size={GROUP_CARD_PX} />}
      earned={earned}
      said={card.text}
      fraction={card.fraction}
      {...tile}
    />
  );
}
