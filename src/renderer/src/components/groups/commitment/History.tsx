/*
 * Draws a button that unfolds two charts, one of days and one of weeks, where each pair of bars
 * sets the promised minutes beside the actual ones. Days and weeks name their date differently, so
 * both are first brought to the shape of Kept, and one local function then draws either. A key
 * below explains the two colours for both charts.
 */
import { useState } from 'react';
import { fmtInHours } from '../../../durations';
import type { CommitmentHistory } from '../../../store/others/groupDetail';
import { useT } from '../../../useT';
import { Key } from '../../charts/ChartCard';
import { PAIR_COLORS, PairBars } from '../../charts/PairBars';
import { Collapse } from '../../kit/Collapse';
import { Icon } from '../../kit/Icon';

/** The outcome of earlier promises. */
export function History({ history }: { history: CommitmentHistory }) {
  const t = useT();
  // Goes with the component: in the dialog, a switch to the other tab and back folds it again.
  const [open, setOpen] = useState(false);
  const { daysReached, weeksReached, daily, weekly } = history;
  const meant = t('weekly.legendCommitment');
  const done = t('weekly.legendStudied');
  // The promise comes first in each pair, as PAIR_COLORS[0] stands for it in the key; swapping the
  // values alone would make the key wrong.
  const bars = (name: string, reached: string, rows: readonly Kept[]) => (
    <section>
      <header className="commit-past">
        <b>{name}</b>
        <span>{reached}</span>
      </header>
      <PairBars
        label={name}
        height={40}
        pairs={rows.map(({ on, commitment, actual }) => ({
          values: [commitment, actual],
          text: `${on}: ${meant} ${fmtInHours(t, commitment)} · ${done} ${fmtInHours(t, actual, commitment)}`,
        }))}
      />
    </section>
  );
  return (
    <div className="commit-history num">
      <button type="button" aria-expanded={open} onClick={() => setOpen(!open)}>
        {t('weekly.historyTitle')}
        <Icon name="chevron_down" size={16} className="hall-fold" />
      </button>
      <Collapse open={open}>
        {bars(
          t('weekly.historyDaily'),
          t('weekly.daysReached', { n: daysReached }),
          daily.map(({ date, ...day }) => ({ on: date, ...day })),
        )}
        {bars(
          t('weekly.historyWeekly'),
          t('weekly.weeksReached', { n: weeksReached }),
          weekly.map(({ weekStart, ...week }) => ({ on: weekStart, ...week })),
        )}
        <Key
          entries={[
            { color: PAIR_COLORS[0], label: meant },
            { color: PAIR_COLORS[1], label: done },
          ]}
        />
      </Collapse>
    </div>
  );
}

/**
 * A day or a week in one shape, with both amounts in minutes.
 */
interface Kept {
  /**
   * The date of the day, or the start of the week.
   */
  on: string;
  commitment: number;
  actual: number;
}
