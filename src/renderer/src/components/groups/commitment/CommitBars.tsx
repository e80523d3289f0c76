import { fmtInHours } from '../../../durations';
import type { GroupCommitment } from '../../../store/others/groupDetail';
import { useT } from '../../../useT';
import { Measure } from '../Measure';

/** How far the user is with what they have promised themselves, for today and for the week. */
export function CommitBars({ commitment }: { commitment: GroupCommitment }) {
  const t = useT();
  const bar = (label: string, target: number, actual: number) =>
    target > 0 && (
      <Measure label={label} fill={actual / target} kept={actual >= target}>
        {fmtInHours(t, actual, target)} / {fmtInHours(t, target)}
      </Measure>
    );
  return (
    <div className="commit-bars num">
      {bar(t('groups.commitment.dailyBar'), commitment.dailyMinutes, commitment.actualDailyMinutes)}
      {bar(t('groups.commitment.weeklyBar'), commitment.weeklyMinutes, commitment.actualWeeklyMinutes)}
    </div>
  );
}
