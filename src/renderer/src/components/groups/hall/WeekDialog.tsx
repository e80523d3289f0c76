/*
 * Shows one week of a group in a dialog: totals, minutes by day, goals, the user's own commitment
 * and the badges earned. A summary that is already known is drawn with the first render; otherwise
 * it is read after mounting, with a waiting state until then. The dialog's state holds either a
 * summary or an error, and each answer replaces it whole. An error which means that the group is
 * gone gets a plain line, while others offer another try. Week then draws everything from the
 * summary alone.
 */
import { useCallback, useEffect, useState } from 'react';
import { sentences } from '../../../../../shared/joined';
import type { Id } from '../../../../../shared/read';
import { fmtFocus } from '../../../durations';
import { useT } from '../../../useT';
import { weeklyBadgeRows } from '../../badges/groupBadges';
import { Key } from '../../charts/ChartCard';
import { PAIR_COLORS, PairBars } from '../../charts/PairBars';
import { CloseButton } from '../../kit/CloseButton';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { NotRead } from '../../kit/NotRead';
import { OriginDialog } from '../../kit/OriginDialog';
import { PrivateLine } from '../../kit/Private';
import { Skeleton } from '../../kit/Skeleton';
import { useLong } from '../../kit/useLong';
import { groupGoneFromError } from '../gone';
import { Measure } from '../Measure';
import { GROUP_SUMMARY_PX, GroupBadgeIcon } from './badges';
import { knownSummary, readSummary, type WeeklySummary } from './summaries';

interface WeekDialogProps {
  groupId: Id;
  /** Its name. */
  group: string;
  /** A day of it, as the service writes it; the last week without one. */
  week?: string;
  onClose: () => void;
  onOpenGroup: (id: Id) => void;
}

/** How a group's week was, and the user's in it. */
export function WeekDialog({ groupId, group, week, onClose, onOpenGroup }: WeekDialogProps) {
  const t = useT();
  // The function form looks for a known summary at the first render only. With neither field set,
  // the dialog is waiting.
  const [{ summary, error }, set] = useState<{ summary?: WeeklySummary; error?: unknown }>(() => ({
    summary: knownSummary(groupId, week),
  }));
  // It never rejects: a failure becomes a value with error in it. The effect and the retry can
  // therefore both pass the result straight to set, and a summary that arrives on a retry clears
  // the earlier error.
  const read = useCallback(
    () =>
      readSummary(groupId, week).then(
        (summary) => ({ summary }),
        (error) => ({ error }),
      ),
    [groupId, week],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: a summary that is known at the start is not asked for.
  useEffect(() => {
    if (summary) return;
    // Each run of the effect has its own flag. An answer that comes after the dialog has closed,
    // or after another group or week was asked for, finds it false and is dropped.
    let open = true;
    void read().then((answer) => open && set(answer));
    return () => {
      open = false;
    };
  }, [read]);
  const title = t('weekly.title', { group });
  return (
    <OriginDialog onClose={onClose} z={80} ariaLabel={title} className="group-week num">
      {(close) => (
        <>
          <header>
            <h2>{title}</h2>
            {summary && <IconButton icon="eye" label={t('weekly.viewGroup')} onClick={() => onOpenGroup(groupId)} />}
            <CloseButton onClick={close} />
          </header>
          {summary ? (
            <Week summary={summary} />
          ) : error === undefined ? (
            <Waiting />
          ) : groupGoneFromError(error) ? (
            <p className="week-gone">{t('weekly.noAccess')}</p>
          ) : (
            <NotRead onRetry={async () => set(await read())} />
          )}
        </>
      )}
    </OriginDialog>
  );
}

/**
 * The box is there from the start and tells screen readers that something is loading; the skeleton
 * is added only once useLong says so.
 */
function Waiting() {
  const t = useT();
  const long = useLong();
  return (
    <div className="week-waiting" role="status" aria-label={t('common.loading')}>
      {long && <Skeleton className="h-full" />}
    </div>
  );
}

/**
 * The days of a summary are counted from 0, but its first day is named by wd.1: place 0 gives
 * wd.1, place 5 gives wd.6, and place 6 wraps round to wd.0. The cast only satisfies the type of
 * t; the key itself varies.
 */
const weekdayOf = (at: number) => `wd.${(at + 1) % 7}` as 'wd.0';

function Week({ summary }: { summary: WeeklySummary }) {
  const t = useT();
  const { weekStart, weekEnd, totalMinutes, myMinutes, daily, myCommitment } = summary;
  // A goal of 0 minutes counts as none, and its part is left out below. That also keeps 0 from
  // becoming the divisor in Aim.
  const { goalWeeklyMinutes, goalWeeklyReached, goalDailyMinutes } = summary;
  const badges = weeklyBadgeRows(summary, t);
  // Besides the legend, these names label the two values in the text of each day, so their order
  // must follow that of the values.
  const [all, own] = [t('weekly.legendGroup'), t('weekly.legendYou')];
  /** Of each day, what was meant or done by all, and what was done. */
  const pairs = (names: readonly [string, string], valuesOf: (day: (typeof daily)[number]) => [number, number]) =>
    daily.map((day, at) => {
      // For a day with 90 minutes, 30 of them the user's, the first chart gets [90, 30]. With a
      // daily goal of 60, the goal chart gets [60, 90]: the aim comes first there, the same on
      // every day.
      const values = valuesOf(day);
      const [first, second] = values.map((value) => fmtFocus(t, value));
      const label = t(weekdayOf(at));
      // A day without a date is called by its weekday instead.
      return { values, label, text: `${day.date || label}: ${names[0]} ${first} · ${names[1]} ${second}` };
    });
  // Used for the group's daily goal and for the user's daily commitment alike.
  const goal = t('weekly.legendGoal');
  return (
    <>
      <p className="week-span">
        {weekStart} – {weekEnd}
      </p>
      {summary.summary.length > 0 && (
        <p className="week-read">
          {/* Members may be named in it. */}
          <PrivateLine render={(hidden) => hidden(sentences(t.lang, ...summary.summary))} />
        </p>
      )}
      <dl>
        <div>
          <dt>{t('weekly.groupTotal')}</dt>
          <dd>{fmtFocus(t, totalMinutes)}</dd>
        </div>
        <div>
          <dt>{t('weekly.yourContribution')}</dt>
          <dd className="text-link">{fmtFocus(t, myMinutes)}</dd>
        </div>
      </dl>
      <section>
        <header>
          <h3>{t('weekly.chartTitle')}</h3>
          <Key
            entries={[
              { color: PAIR_COLORS[0], label: all },
              { color: PAIR_COLORS[1], label: own },
            ]}
          />
        </header>
        <PairBars
          label={t('weekly.chartTitle')}
          height={46}
          traces
          pairs={pairs([all, own], ({ minutes, mine }) => [minutes, mine])}
        />
      </section>
      {(goalWeeklyMinutes > 0 || goalDailyMinutes > 0 || myCommitment) && (
        <div className="week-aims">
          {(goalWeeklyMinutes > 0 || goalDailyMinutes > 0) && (
            <section>
              <h3>{t('weekly.groupGoals')}</h3>
              {goalWeeklyMinutes > 0 && (
                <Aim
                  label={t('weekly.weeklyGoalLabel')}
                  done={totalMinutes}
                  goal={goalWeeklyMinutes}
                  reached={goalWeeklyReached}
                />
              )}
              {goalDailyMinutes > 0 && (
                <div>
                  <h4>{t('weekly.dailyGoalsLabel')}</h4>
                  <PairBars
                    label={t('weekly.dailyGoalsLabel')}
                    height={34}
                    pairs={pairs([goal, all], ({ minutes }) => [goalDailyMinutes, minutes])}
                  />
                </div>
              )}
            </section>
          )}
          {myCommitment && (
            <section>
              <h3>{t('weekly.yourCommitment')}</h3>
              {myCommitment.weeklyMinutes > 0 && (
                <Aim
                  label={t('weekly.weeklyCommitmentLabel')}
                  done={myMinutes}
                  goal={myCommitment.weeklyMinutes}
                  reached={myCommitment.weeklyReached}
                />
              )}
              {myCommitment.dailyMinutes > 0 && (
                <div>
                  <h4>{t('weekly.dailyCommitmentsLabel')}</h4>
                  <PairBars
                    label={t('weekly.dailyCommitmentsLabel')}
                    height={34}
                    pairs={pairs([goal, own], ({ mine }) => [myCommitment.dailyMinutes, mine])}
                  />
                </div>
              )}
            </section>
          )}
        </div>
      )}
      {badges.length > 0 && (
        <section>
          <h3>{t('weekly.achievements')}</h3>
          <ul>
            {badges.map(({ id, name }) => (
              <li key={id}>
                <GroupBadgeIcon id={id} earned size={GROUP_SUMMARY_PX} twinkle={false} />
                {name}
              </li>
            ))}
          </ul>
        </section>
      )}
    </>
  );
}

/**
 * Both amounts are in minutes. The goal must be above 0, which the callers check before they draw
 * an Aim.
 */
interface AimProps {
  label: string;
  done: number;
  goal: number;
  /**
   * Taken from the summary, not worked out from done and goal here.
   */
  reached: boolean;
}

/**
 * The fill is a fraction, not a percentage: 90 of 120 minutes gives 0.75. It is not capped here,
 * so 150 of 120 passes 1.25 on to Measure.
 */
function Aim({ label, done, goal, reached }: AimProps) {
  const t = useT();
  return (
    <Measure label={label} fill={done / goal}>
      {t('weekly.goalOf', { done: fmtFocus(t, done), goal: fmtFocus(t, goal) })}
      {reached && <Icon name="success" size={14} className="text-success" />}
    </Measure>
  );
}
