/*
 * Shows one past day as a heading that folds its list of tasks in and out. Whether it is open is
 * decided by the parent: a click on the heading sends the date and the opposite state up, and the
 * new state comes back as a prop. The rows exist only while the day is open or once it was
 * touched, which spares the closed days their rows and leaves something to fold when one is shut.
 */
import { memo } from 'react';
import type { Day } from '../../../../shared/days';
import { useT } from '../../useT';
import { Collapse } from '../kit/Collapse';
import { Icon } from '../kit/Icon';
import { HistoryTaskRow } from './HistoryTaskRow';
import { dayBreakdown, dayTaskMinutes, type PastDay } from './pastDays';
import { prettyDate } from './prettyDate';
import type { PastEdits } from './usePastDays';

interface DaySectionProps {
  day: PastDay;
  open: boolean;
  /** The user has opened or shut it, and is to see it fold. Otherwise a search has opened it. */
  touched: boolean;
  /**
   * Takes the date so that one function can serve all days. If it stays the same between renders,
   * memo can skip the days that did not change.
   */
  onToggle: (date: Day, open: boolean) => void;
  edits: PastEdits;
  /** The place of the task that the user was led to. */
  shown: number | undefined;
  tagId?: string;
}

/** One past day: how it went, and its tasks. */
export const DaySection = memo(function DaySection({ day, open, touched, onToggle, ...rows }: DaySectionProps) {
  const { date, tasks } = day;
  return (
    <section>
      <DayHead day={day} open={open} onToggle={() => onToggle(date, !open)} />
      <Collapse open={open} durationMs={touched ? undefined : 0}>
        {(open || touched) && (
          <ul className="rows past-rows">
            {tasks.map((task) => (
              <HistoryTaskRow
                key={task.index}
                date={date}
                task={task}
                edits={rows.edits}
                shown={task.index === rows.shown}
                tagId={rows.tagId}
              />
            ))}
          </ul>
        )}
      </Collapse>
    </section>
  );
});

interface DayHeadProps {
  day: PastDay;
  open: boolean;
  onToggle: () => void;
}

function DayHead({ day: { date, tasks, freeFocusSeconds }, open, onToggle }: DayHeadProps) {
  const t = useT();
  // Counted from the tasks alone. The free focus belongs to the day and is kept in seconds, so 90
  // of them are told as 2 minutes.
  const { total, full, partial, undone } = dayBreakdown(tasks);
  // The total always stands; a count of 0 leaves false, which React does not draw. Three full,
  // none partial and two undone give three parts.
  const parts = [
    t('history.dayTotal', { n: total }),
    full > 0 && t('history.dayFull', { n: full }),
    partial > 0 && t('history.dayPartial', { n: partial }),
    undone > 0 && t('history.dayUndone', { n: undone }),
  ];
  return (
    <h2>
      <button type="button" className="past-day" aria-expanded={open} onClick={onToggle}>
        <Icon name="chevron_right" size={14} />
        <span className="font-medium">
          {prettyDate(date)}
          <small>{parts.map((part) => part && ` · ${part}`)}</small>
        </span>
        <small>
          {t('history.daySummary', { tasks: dayTaskMinutes(tasks), free: Math.round(freeFocusSeconds / 60) })}
        </small>
      </button>
    </h2>
  );
}
