/*
 * Shows work, days off and plans by day, week, month or year. The view and the cursor are kept in
 * the store, and from them come the title, the steps of the arrows and the days on screen. One
 * memoized lookup turns a date into its day, and every view reads through it. A press on a day
 * without rest opens the day view, and one on a day off is passed up to the page, which leads to
 * where it was declared.
 */
import { useCallback, useMemo } from 'react';
import { addDays, type Day } from '../../../../../shared/days';
import {
  fmtWeek,
  localeWeekStart,
  monthOf,
  monthTitle,
  toYmd,
  writeDay,
  writeYear,
} from '../../../../../shared/months';
import type { TimeOffState } from '../../../../../shared/progression/timeOff';
import { useTovrin } from '../../../store/index';
import { CALENDAR_VIEWS, type CalendarView } from '../../../store/views';
import { useT } from '../../../useT';
import type { PastDay } from '../../history/pastDays';
import { Button } from '../../kit/Button';
import { DAY_COLORS } from '../../kit/dayColors';
import { IconButton } from '../../kit/IconButton';
import { Segment } from '../../kit/Segment';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { DayView } from './DayView';
import { type CalendarDay, calendarDays } from './days';
import { MonthView } from './MonthView';
import { startOfWeek, WeekView } from './WeekView';
import { YearView } from './YearView';

/**
 * The day view is not among them, as it takes one finished day and not the cursor and the lookup.
 */
const VIEWS = { week: WeekView, month: MonthView, year: YearView };

/** The day at which the calendar stands after one step. */
function turned(cursor: Day, view: CalendarView, by: -1 | 1): Day {
  const { year = 0, month = 0 } = monthOf(cursor) ?? {};
  // Goes to the first, as a cursor on the 31st has no match in a shorter month. At the turn of a
  // year the month runs past the range, and toYmd has to carry it into the next or the last year.
  if (view === 'month') return toYmd(year, month + by, 1);
  if (view === 'year') return toYmd(year + by, month, 1);
  // By date and not by calendar unit: a step back is 7 days in the week view and 1 in the day
  // view.
  return addDays(cursor, view === 'week' ? 7 * by : by);
}

function titleOf(cursor: Day, view: CalendarView, lang: string, firstWeekday: number): string {
  const { year = 0, month = 0 } = monthOf(cursor) ?? {};
  if (view === 'year') return writeYear(year, lang);
  if (view === 'month') return monthTitle(year, month, lang);
  if (view === 'day') {
    return writeDay(cursor, lang, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
  }
  // The week is counted from the locale's first weekday, so the title spans that day and the 6
  // after it, wherever in the week the cursor stands.
  const start = startOfWeek(cursor, firstWeekday);
  return fmtWeek(start, addDays(start, 6), lang);
}

interface TimeOffCalendarProps {
  timeOff: TimeOffState;
  past: readonly PastDay[];
  /** Leads to where the rest of a day was declared. */
  onRevealRest: (date: Day) => void;
}

/**
 * The work of the past, the days off, and the plans ahead. It only shows: a day off leads to where it is declared,
 * others open.
 */
export function TimeOffCalendar({ timeOff, past, onRevealRest }: TimeOffCalendarProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const tasks = useTovrin((state) => state.tasks);
  const templates = useTovrin((state) => state.templates);
  const workOverrideDay = useTovrin((state) => state.workOverrideDay);
  const view = useTovrin((state) => state.timeOffCalView);
  const { today, weeks } = timeOff;
  // With no day set in the store the calendar stands on today, and moves along when today changes.
  const cursor = useTovrin((state) => state.timeOffCalCursor) || today;
  const firstWeekday = localeWeekStart(lang);
  // Made anew when one of its sources changes, and not when the user turns the page.
  const dayOn = useMemo(
    () => calendarDays({ timeOff, workOverrideDay, past, tasks, templates }),
    [timeOff, workOverrideDay, past, tasks, templates],
  );
  /** Older days of the weekly rhythm have no place where they could be changed. */
  const oldest = weeks[0]?.weekStart ?? today;
  // True for leaves of any age and for days without rest. A day of the weekly rhythm leads
  // somewhere from the oldest known week on, that first day included.
  const leads = useCallback(({ rest, date }: CalendarDay) => rest !== 'regular' || date >= oldest, [oldest]);
  const turnTo = (date: Day) => useTovrin.setState({ timeOffCalCursor: date });
  // A day off that leads nowhere is left alone. For a day without rest, date and view are set in
  // one update, so that the old view is not drawn with the new date.
  const pick = (date: Day) => {
    const day = dayOn(date);
    if (!day.rest) useTovrin.setState({ timeOffCalCursor: date, timeOffCalView: 'day' });
    else if (leads(day)) onRevealRest(date);
  };
  // Null stands for the day view, which is rendered on its own below.
  const View = view === 'day' ? null : VIEWS[view];
  const shown = dayOn(cursor);
  // A change of view takes the pressed tile away, so the focus needs a new place, such as the
  // heading of the day view.
  const kept = useKeptFocus(view);
  return (
    <>
      <header className="cal-head">
        <Button size="sm" onClick={() => turnTo('')}>
          {t('timeoff.cal.today')}
        </Button>
        <IconButton
          label={t('timeoff.cal.prev')}
          icon="chevron_left"
          onClick={() => turnTo(turned(cursor, view, -1))}
        />
        <b className={`is-${view}`} aria-live="polite">
          {titleOf(cursor, view, lang, firstWeekday)}
        </b>
        <IconButton
          label={t('timeoff.cal.next')}
          icon="chevron_right"
          onClick={() => turnTo(turned(cursor, view, 1))}
        />
        <Segment
          label={t('timeoff.tab.calendar')}
          value={view}
          options={CALENDAR_VIEWS.map((value) => ({ value, label: t(`timeoff.cal.view.${value}`) }))}
          onChange={(timeOffCalView) => useTovrin.setState({ timeOffCalView })}
        />
      </header>
      <div className="contents" {...kept}>
        {View ? (
          <View {...{ cursor, today, firstWeekday, dayOn, leads }} onPick={pick} />
        ) : (
          <DayView day={shown} onRest={leads(shown) ? () => onRevealRest(cursor) : undefined} />
        )}
      </div>
      <Legend />
    </>
  );
}

function Legend() {
  const t = useT();
  // The first of each pair is also the key of its colour. The two kinds of rest have a square, as
  // they fill a tile, and the others a dot like the one beside the counts.
  const marks = [
    ['regular', t('timeoff.tab.regular')],
    ['irregular', t('timeoff.tab.irregular')],
    ['done', t('timeoff.cal.legend.done')],
    ['free', t('timeoff.cal.legend.freeFocus')],
    ['plan', t('timeoff.cal.legend.plan')],
  ] as const;
  return (
    <ul className="legend cal-legend">
      {marks.map(([of, label]) => (
        <li key={of}>
          <i
            className={of === 'regular' || of === 'irregular' ? 'is-square' : 'dot'}
            style={{ color: DAY_COLORS[of] }}
          />
          {label}
        </li>
      ))}
    </ul>
  );
}
