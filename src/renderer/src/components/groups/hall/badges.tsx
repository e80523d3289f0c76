import { today } from '../../../../../shared/days';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { AchievementIcon } from '../../badges/AchievementIcon';
import { type GroupBadgeView, type GroupHallBadge, groupBadgeArt, groupBadgeDetail } from '../../badges/groupBadges';

/** How large the badges of a group are: on a card of the hall, beside a notice, in the summary of a week. */
export const GROUP_CARD_PX = 72;
export const GROUP_NOTICE_PX = 40;
export const GROUP_SUMMARY_PX = 32;

interface GroupBadgeIconProps {
  id: string;
  earned: boolean;
  size: number;
  twinkle?: boolean;
}

export const GroupBadgeIcon = ({ earned, ...badge }: GroupBadgeIconProps) => (
  <AchievementIcon {...badge} unlocked={earned} art={groupBadgeArt} fallback />
);

/** All that is said of a badge, today and in the user's language. */
export function useGroupBadgeDetail(badge: GroupHallBadge): GroupBadgeView {
  const t = useT();
  const locale = useTovrin((state) => state.lang);
  const zone = useTovrin((state) => state.tz);
  return groupBadgeDetail(badge, { t, locale, today: today(zone) });
}
