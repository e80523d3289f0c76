/*
 * Draws a year as twelve small months of coloured squares, with one card that tells about the day
 * under the pointer or the focus. The wrapper listens for all squares and finds the day by its
 * data-day attribute, so the months need no handlers of their own. Pointer and focus set the
 * hovered date and a place, from which YearHover is drawn; leaving or losing focus clears it. The
 * months are memoised, since the hovered state changes with every pointer move over a day.
 */
import { type FocusEvent, memo, type PointerEvent, useId, useState } from 'react';
import type { Day } from '../../../../../shared/days';
import { monthGrid, monthNames, writeDay } from '../../../../../shared/months';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { DAY_COLORS } from '../../kit/dayColors';
import { Dot } from './Dot';
import type { CalendarDay } from './days';
import { dayLines } from './dayTexts';
import { useDayKeys } from './useDayKeys';
import type { CalendarViewProps } from './views';

/** Rest is one colour, work a pie of tasks and free focus. Nothing for an empty day. */
function colorOf({ done, taskMinutes, freeMinutes, rest, isPlanned }: CalendarDay): string | undefined {
  // A day with work has a null rest, so asking for work first never hides a day off.
  const { free, plan } = DAY_COLORS;
  if (done.length > 0 || freeMinutes > 0) {
    const total = taskMinutes + freeMinutes;
    // 30 task minutes and 10 of free focus give 30 / 40 * 360 = 270 degrees. Done tasks without
    // any minutes leave a total of 0, which would divide by zero, so they count as a full circle.
    // A share that rounds to 0 or 360 degrees becomes a plain colour.
    const angle = total > 0 ? Math.round((taskMinutes / total) * 360) : 360;
    if (angle <= 0) return free;
    return angle >= 360 ? DAY_COLORS.done : `conic-gradient(${DAY_COLORS.done} ${angle}deg, ${free} 0)`;
  }
  if (rest) return DAY_COLORS[rest];
  // isPlanned answers without building the list of the plan, which matters for a whole year of
  // days.
  return isPlanned ? plan : undefined;
}

/**
 * The card is placed before it is drawn, so popPlace reckons with this fixed size instead of
 * measuring. In a view of 600 by 400, the point (500, 80) would need 500 + 14 + 176 = 690, so the
 * card goes left to 310; its top is 68.
 */
const POP_W = 176;
const POP_H = 92;

/** Beside a point of the view, on the side where there is room. */
const popPlace = (x: number, y: number, width: number, height: number) => ({
  left: x + 14 + POP_W > width ? Math.max(0, x - 14 - POP_W) : x + 14,
  top: y - 12 + POP_H > height ? Math.max(0, y - 12 - POP_H) : Math.max(0, y - 12),
});

/**
 * It keeps the date and not the day itself, so the card asks dayOn again at each render. The place
 * is relative to the top left corner of the view.
 */
interface Hovered {
  date: Day;
  place: ReturnType<typeof popPlace>;
}

export function YearView({ cursor, today, firstWeekday, dayOn, leads, onPick }: CalendarViewProps) {
  const lang = useTovrin((state) => state.lang);
  const keys = useDayKeys(cursor);
  const card = useId();
  const [hovered, hover] = useState<Hovered | null>(null);
  const year = Number(cursor.slice(0, 4));

  // Null over a heading or a gap between the squares.
  const dayAt = (target: EventTarget) => (target as Element).closest<HTMLElement>('[data-day]');
  // Without a day it returns early, so the last card stays while the pointer crosses a gap. Focus
  // brings no coordinates, so the card then hangs at the top right corner of the square.
  const show = (view: Element, day: HTMLElement | null, at?: { clientX: number; clientY: number }) => {
    const date = day?.dataset.day;
    if (!day || !date) return;
    const { left, top, width, height } = view.getBoundingClientRect();
    const box = day.getBoundingClientRect();
    const { clientX: x, clientY: y } = at ?? { clientX: box.right, clientY: box.top };
    hover({ date, place: popPlace(x - left, y - top, width, height) });
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it hears for all its days: they are hundreds.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the days are buttons.
    <div
      className="cal-year"
      {...keys}
      onPointerMove={(event: PointerEvent) => show(event.currentTarget, dayAt(event.target), event)}
      onPointerLeave={() => hover(null)}
      onFocus={({ currentTarget, target }: FocusEvent) => show(currentTarget, dayAt(target))}
      onBlur={() => hover(null)}
      onClick={({ target }) => {
        // A day marked aria-disabled gets here too, because that attribute stops no click; onPick
        // has to deal with it.
        const date = dayAt(target)?.dataset.day;
        if (date) onPick(date);
      }}
    >
      {monthNames(lang).map((name, month) => (
        <YearMonth
          key={name}
          name={name}
          year={year}
          month={month}
          firstWeekday={firstWeekday}
          today={today}
          stop={Number(cursor.slice(5, 7)) === month + 1 ? cursor : ''}
          card={card}
          dayOn={dayOn}
          leads={leads}
        />
      ))}
      {hovered && <YearHover id={card} day={dayOn(hovered.date)} place={hovered.place} />}
    </div>
  );
}

interface YearMonthProps extends Pick<CalendarViewProps, 'firstWeekday' | 'today' | 'dayOn' | 'leads'> {
  name: string;
  year: number;
  month: number;
  /** The day that the Tab key stops at, if it lies here. */
  stop: Day;
  /** The text about the day that the keyboard is on. */
  card: string;
}

/**
 * The memo holds only while dayOn and leads stay the same functions. Months without the cursor get
 * an empty stop, so a step within one month leaves the props of the others unchanged.
 */
const YearMonth = memo(function YearMonth(props: YearMonthProps) {
  const { name, year, month, firstWeekday, today, stop, card, dayOn, leads } = props;
  const cells = monthGrid(year, month, firstWeekday).filter(({ inMonth }) => inMonth);
  // The number of cells before the first of the month. March 2026 begins on a Sunday, so in weeks
  // from Monday this is 6, and the first square goes to grid column 7; the others follow by
  // themselves.
  const lead = monthGrid(year, month, firstWeekday).findIndex(({ inMonth }) => inMonth);
  return (
    <section>
      <h2>{name}</h2>
      <div className="cal-squares">
        {cells.map(({ date, day: number }) => {
          const day = dayOn(date);
          return (
            <button
              key={date}
              type="button"
              className={`${day.rest ? 'is-rest' : ''} ${date === today ? 'is-today' : ''}`}
              style={{ background: colorOf(day), gridColumnStart: number === 1 ? lead + 1 : undefined }}
              data-day={date}
              tabIndex={date === stop ? 0 : -1}
              aria-label={date}
              aria-describedby={card}
              aria-disabled={!leads(day) || undefined}
            />
          );
        })}
      </div>
    </section>
  );
});

/**
 * The id must be the one that the squares name in aria-describedby, or the keyboard user hears
 * nothing of the day. No two lines share a meaning, so that serves as the key.
 */
function YearHover({ id, day, place }: { id: string; day: CalendarDay; place: Hovered['place'] }) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const lines = dayLines(t, day);
  return (
    <div id={id} className="cal-pop" role="tooltip" style={place}>
      <b>{writeDay(day.date, lang, { weekday: 'short', day: 'numeric', month: 'short' })}</b>
      {lines.map(({ of, text }) => (
        <span key={of} className={of === day.rest ? `cal-rest is-${of}` : ''}>
          <Dot of={of} />
          {text}
        </span>
      ))}
      {lines.length === 0 && <span>{t('timeoff.cal.empty')}</span>}
    </div>
  );
}
