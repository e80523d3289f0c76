import { useEffect } from 'react';
import { fmtInHours } from '../../../durations';
import { useTovrin } from '../../../store/index';
import { isRestingToday } from '../../../store/timeOff';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { centerClickOrigin } from '../../kit/clickOrigin';
import { IconButton } from '../../kit/IconButton';
import { useOpenGroup } from '../detail/openGroup';
import { takeAutoOpen } from '../week';
import { CommitBars } from './CommitBars';

/** The user's promise to themselves for this week, and those of all members. */
export function CommitmentCard() {
  const t = useT();
  const { detail, wayTo, isLed } = useOpenGroup();
  const { id, commitment, commitmentSummary, selfReport } = detail.group;
  const { locked, weeklyMinutes, actualWeeklyMinutes } = commitment;
  const toDialog = wayTo('commitment');
  const toReport = wayTo('selfReport');
  // biome-ignore lint/correctness/useExhaustiveDependencies: the user is asked when they come, not while they are here.
  useEffect(() => {
    // A user who comes for a badge, or to invite others, is asked another time.
    if (isLed) return;
    const state = useTovrin.getState();
    const opens = takeAutoOpen({
      groupId: id,
      asked: commitment.asked,
      tourSeen: state.groupDetailTourSeen,
      // Until the time off is known, today may be a day off.
      restingToday: state.timeOff === null || isRestingToday(state),
      zone: state.tz,
    });
    if (!opens) return;
    centerClickOrigin();
    toDialog(undefined);
  }, []);
  const { committed = 0, weeklyMinutesTotal = 0 } = commitmentSummary ?? {};
  return (
    <section className="promise num" data-grouptour="commitment">
      <h3>
        {t('groups.commitment.title')}
        <IconButton icon="edit" label={t('groups.commitment.edit')} onClick={() => toDialog(undefined)} />
        {locked && weeklyMinutes > 0 && actualWeeklyMinutes >= weeklyMinutes && (
          <span className="promise-kept">{t('groups.commitment.kept')}</span>
        )}
      </h3>
      {locked ? <CommitBars commitment={commitment} /> : <p>{t('groups.commitment.notSet')}</p>}
      {(committed > 0 || selfReport) && (
        <footer>
          <span>
            {committed > 0 &&
              t('groups.commitment.ownerSummary', { n: committed, total: fmtInHours(t, weeklyMinutesTotal) })}
          </span>
          {selfReport && (
            <Button size="sm" look="bare" onClick={() => toReport(undefined)}>
              {t('groups.selfReport.report')}
            </Button>
          )}
        </footer>
      )}
    </section>
  );
}
