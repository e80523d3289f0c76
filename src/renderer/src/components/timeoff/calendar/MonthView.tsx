/*
 * Draws the month around the cursor as a grid of day buttons, with counts of what was done and
 * planned and the free focus time. The days come from the lookup that the calendar passes in, and
 * a press goes back to it by date, so nothing is stored here. Neighbouring cells are compared to
 * join the days of a leave into one band.
 */
import { monthGrid, monthOf, weekdayNames } from '../../../../../shared/months';
import { fmtMinutes } from '../../../durations';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Dot } from './Dot';
import { type CalendarDay, doneCount } from './days';
import { saidOfDay } from './dayTexts';
import { useDayKeys } from './useDayKeys';
import { type CalendarViewProps, tileClass } from './views';

/** Days of one leave are one band. */
const isOneLeave = (one: CalendarDay | undefined, other: CalendarDay | undefined): boolean =>
  one?.rest === 'irregular' && other?.rest === 'irregular' && one.leave === other.leave;

/**
 * Just the cursor's day is in the tab order, so the cursor must lie in the grid. A day that leads
 * nowhere is marked for assistive technology but not disabled: it keeps its focus, and the press
 * is still passed on for the calendar to turn down.
 */
export function MonthView({ cursor, today, firstWeekday, dayOn, leads, onPick }: CalendarViewProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const keys = useDayKeys(cursor);
  const { year = 0, month = 0 } = monthOf(cursor) ?? {};
  const cells = monthGrid(year, month, firstWeekday);
  // Looked up once for all cells and in their order, so that each can see its neighbours by index.
  const days = cells.map(({ date }) => dayOn(date));
  return (
    <div className="cal-month" {...keys}>
      {weekdayNames(lang, firstWeekday).map((name) => (
        <span key={name} className="cal-weekday" aria-hidden>
          {name}
        </span>
      ))}
      {cells.map(({ date, day: number, inMonth }, at) => {
        const day = days[at] as CalendarDay;
        const { done, freeMinutes, plan } = day;
        // Bands break at the edges of a row. Cell 6 ends the first week and never goes on, and
        // cell 7 starts the next and never came on, even if one leave covers both.
        const bands = {
          'is-out': !inMonth,
          'goes-on': at % 7 < 6 && isOneLeave(day, days[at + 1]),
          'came-on': at % 7 > 0 && isOneLeave(day, days[at - 1]),
        };
        // Keeps the names of those that hold, to be used as classes as they are.
        const names = Object.entries(bands).flatMap(([name, on]) => (on ? name : []));
        return (
          <button
            key={date}
            type="button"
            className={[tileClass(day, today, leads(day)), ...names].join(' ')}
            data-day={date}
            tabIndex={date === cursor ? 0 : -1}
            aria-label={saidOfDay(t, lang, day)}
            aria-current={date === today ? 'date' : undefined}
            aria-disabled={!leads(day) || undefined}
            onClick={() => onPick(date)}
          >
            <b>{number}</b>
            {done.length > 0 && (
              <span>
                <Dot of="done" />
                {doneCount(done)}
              </span>
            )}
            {freeMinutes > 0 && (
              <span>
                <Dot of="free" />
                {fmtMinutes(t, freeMinutes)}
              </span>
            )}
            {plan.length > 0 && (
              <span>
                <Dot of="plan" />
                {plan.length}
              </span>
            )}
          </button>
        );
      })}
    </div>
  );
}
