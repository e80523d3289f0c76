/*
 * Shows one badge of a group in the shared badge dialog. The facts come from useGroupBadgeDetail,
 * as they do for the card, but the longer wording under dialog is used here. The frame hands its
 * content a close function, which the layout gets in place of onClose.
 */
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { BadgeDetailLayout, BadgeDialogFrame, DETAIL_BADGE_PX } from '../../badges/BadgeDialog';
import { type GroupHallBadge, groupCategoryWords, groupMark, groupPillInk } from '../../badges/groupBadges';
import { GroupBadgeIcon, useGroupBadgeDetail } from './badges';
import type { GroupHallCategory } from './hall';

interface GroupBadgeDialogProps {
  badge: GroupHallBadge;
  /**
   * When it is absent, the category's words are looked up by the badge's own category id, with an
   * empty label and explanation passed along.
   */
  category?: GroupHallCategory;
  z?: number;
  onClose: () => void;
}

/** One badge of a group, large, and what is known of it. */
export function GroupBadgeDialog({ badge, category, z, onClose }: GroupBadgeDialogProps) {
  const t = useT();
  const theme = useTovrin((state) => state.theme);
  const { earned, name, rule, dialog } = useGroupBadgeDetail(badge);
  // The same mark serves the frame and the layout, so both follow the badge's category.
  const mark = groupMark(badge.category);
  return (
    <BadgeDialogFrame mode="page" label={name} mark={mark} z={z} onClose={onClose}>
      {(close) => (
        <BadgeDetailLayout
          art={<GroupBadgeIcon id={badge.id} earned={earned} size={DETAIL_BADGE_PX} />}
          mark={mark}
          category={groupCategoryWords(category ?? { id: badge.category, label: '', how: '' }, t).label}
          pillInk={groupPillInk(badge.category, theme)}
          name={name}
          goal={rule}
          earned={earned}
          status={dialog.text}
          sub={dialog.counts}
          fraction={dialog.fraction}
          progress={dialog.progress}
          onClose={close}
        />
      )}
    </BadgeDialogFrame>
  );
}
