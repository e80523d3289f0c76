/*
 * Renders a friend's figures as a row of small chips, each with an icon, a tip and a short text.
 * The streak and the week's minutes depend on what the friend's growth carries, while the shared
 * focus time has a chip in every case and counts as 0 minutes when it is absent.
 */
import { fmtDur } from '../../../durations';
import type { Friend } from '../../../store/others/friends';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import type { IconName } from '../../kit/icons';
import { Tip } from '../../kit/Tip';

/** The growth that a friend shows, and how long the two have focused together. */
export function GrowthChips({ growth = {}, cofocus_minutes: together = 0 }: Friend) {
  const t = useT();
  // Both are compared with undefined further down, so a streak of 0 still gets its chip. The
  // divider needs at least one of them in front of it.
  const { streak, weekly_minutes: week } = growth;
  return (
    <span className="friend-figures num">
      {streak !== undefined && <Figure icon="streak" tip={t('friends.streakTip')} text={String(streak)} />}
      {week !== undefined && <Figure icon="clock_time" tip={t('friends.weekFocusTip')} text={fmtDur(t, week)} />}
      {(streak !== undefined || week !== undefined) && <i />}
      <Figure icon="cofocus" tip={t('friends.cofocusTip')} text={fmtDur(t, together)} />
    </span>
  );
}

const Figure = ({ icon, tip, text }: { icon: IconName; tip: string; text: string }) => (
  <Tip text={tip}>
    <Icon name={icon} size={14} title={tip} />
    {text}
  </Tip>
);
