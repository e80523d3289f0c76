import { type KeyboardEvent, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { addDays, type Day } from '../../../../shared/days';
import {
  daysInMonth,
  fmtUntilDate,
  localeWeekStart,
  type Month,
  monthGrid,
  monthNames,
  monthOf,
  monthTitle,
  shiftMonth,
  toYmd,
  weekdayNames,
  writeYear,
} from '../../../../shared/months';
import { clamp } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { CalendarCell, type CellProps } from './CalendarCell';
import { IconButton } from './IconButton';

interface CalendarProps {
  /** Names the purpose of the day that is chosen. */
  label: string;
  month: Month;
  /** `browsing`: only to look for a month among those of its year. */
  onMonth: (month: Month, browsing: boolean) => void;
  /** Where the keyboard begins. */
  start: Day;
  /** The days that are chosen now. */
  chosen?: readonly Day[];
  /** Lightly filled, with its ends. */
  span?: readonly [from: Day, to: Day];
  /** First and last of those that are offered; that of the month shown always is. */
  years: readonly [first: number, last: number];
  canPick: (day: Day) => boolean;
  canOpenMonth: (month: Month) => boolean;
  canOpenYear: (year: number) => boolean;
  /** Stands beside another: it shows only months that can be opened, and offers no days of those around. */
  bounded?: boolean;
  /** Why a day is taken, if it is. */
  taken?: (day: Day) => string | undefined;
  /** Colours of the dots below a day. */
  dots?: (day: Day) => readonly string[];
  onPick: (day: Day) => void;
  /** Hears which day the pointer or the keyboard is on, of those that can be chosen. */
  onAim?: (day: Day | null) => void;
  /** Escape, where no level lies behind. Without it, the key is for what lies around. */
  onClose?: () => void;
  /** Below the days. */
  children?: ReactNode;
}

type Level = 'day' | 'month' | 'year';

const COLUMNS = { day: 7, month: 3, year: 4 };
const NEXT = { day: 'month', month: 'year', year: 'day' } as const;
const BACK = { month: 'day', year: 'month' } as const;

/** Chooses a day: among the days of a month, whose title leads to the months of a year, and that to the years. */
export function Calendar({
  label,
  month: view,
  onMonth,
  start,
  chosen = [],
  span,
  years: [first, last],
  canPick,
  canOpenMonth,
  canOpenYear,
  bounded = false,
  taken,
  dots,
  onPick,
  onAim,
  onClose,
  children,
}: CalendarProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const today = useToday();
  const [level, setLevel] = useState<Level>('day');
  const [walked, setDay] = useState(start);
  const [month, setMonth] = useState(view.month);
  const [year, setYear] = useState(view.year);
  /** Once the keyboard is used, the focus goes with it. */
  const [roving, setRoving] = useState(false);
  const cells = useRef<HTMLDivElement>(null);

  const firstWeekday = localeWeekStart(lang);
  const grid = useMemo(() => monthGrid(view.year, view.month, firstWeekday), [view.year, view.month, firstWeekday]);
  // After a turn to another month, the keyboard begins there.
  const monthStart = toYmd(view.year, view.month, 1);
  const day = grid.some(({ date, inMonth }) => date === walked && (inMonth || !bounded)) ? walked : monthStart;
  const isOff = (date: Day) => !canPick(date) || (bounded && date.slice(0, 7) !== monthStart.slice(0, 7));
  const names = useMemo(
    () => ({ days: weekdayNames(lang, firstWeekday), months: monthNames(lang) }),
    [lang, firstWeekday],
  );
  const years = Array.from(
    { length: Math.max(last, view.year) - Math.min(first, view.year) + 1 },
    (_, at) => Math.min(first, view.year) + at,
  );
  const title = {
    day: monthTitle(view.year, view.month, lang),
    month: writeYear(view.year, lang),
    year: `${writeYear(years[0] ?? first, lang)} – ${writeYear(years.at(-1) ?? last, lang)}`,
  }[level];

  // biome-ignore lint/correctness/useExhaustiveDependencies: it follows every move.
  useEffect(() => {
    const cell = cells.current?.querySelector<HTMLElement>('[tabindex="0"]');
    if (roving) cell?.focus({ preventScroll: true });
    if (level === 'year') cell?.scrollIntoView({ block: 'center' });
  }, [roving, level, day, month, year]);

  const moveTo = (next: Day) => {
    const shown = monthOf(next);
    if (shown && (shown.month !== view.month || shown.year !== view.year)) {
      if (bounded && !canOpenMonth(shown)) return;
      onMonth(shown, false);
    }
    setDay(next);
  };
  const canTurn = (by: -1 | 1): boolean => {
    if (!bounded) return true;
    if (level === 'day') return canOpenMonth(shiftMonth(view.year, view.month, by));
    return view.year + by >= first && view.year + by <= last;
  };
  const turn = (by: -1 | 1) => {
    if (!canTurn(by)) return;
    if (level === 'day') {
      const next = shiftMonth(view.year, view.month, by);
      moveTo(toYmd(next.year, next.month, 1));
    } else {
      onMonth({ ...view, year: view.year + by }, true);
      setYear(view.year + by);
    }
  };
  const goTo = (next: Level) => {
    if (next === 'day') onMonth(view, false);
    setLevel(next);
  };
  const openMonth = (chosen: number) => {
    const next = { year: view.year, month: chosen };
    if (!canOpenMonth(next)) return;
    const days = Array.from({ length: daysInMonth(next.year, chosen) }, (_, at) => toYmd(next.year, chosen, at + 1));
    onMonth(next, false);
    setDay(days.find(canPick) ?? toYmd(next.year, chosen, 1));
    setMonth(chosen);
    setLevel('day');
  };
  const openYear = (chosen: number) => {
    if (!canOpenYear(chosen)) return;
    onMonth({ ...view, year: chosen }, true);
    setYear(chosen);
    setMonth(view.month);
    setLevel('month');
  };
  const goUp = () => {
    setRoving(true);
    setMonth(view.month);
    setYear(view.year);
    goTo(NEXT[level]);
  };

  const walk = (by: number) => {
    setRoving(true);
    if (level === 'day') moveTo(addDays(day, by));
    else if (level === 'month') setMonth(clamp(month + by, 0, 11));
    else setYear(clamp(year + by, years[0] ?? year, years.at(-1) ?? year));
  };
  const choose = () => {
    if (level === 'month') openMonth(month);
    else if (level === 'year') openYear(year);
    else if (!isOff(day)) onPick(day);
  };
  const press = (event: KeyboardEvent) => {
    const row = COLUMNS[level];
    const steps = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -row, ArrowDown: row }[event.key];
    const page = { PageUp: -1, PageDown: 1 }[event.key] as -1 | 1 | undefined;
    const onCell = cells.current?.contains(event.target as Node);
    if (steps) walk(steps);
    else if (page && level !== 'year') {
      if (level === 'month') setRoving(true);
      turn(page);
    } else if ((event.key === 'Enter' || event.key === ' ') && onCell) choose();
    else if (event.key === 'Escape' && level !== 'day') goTo(BACK[level]);
    else if (event.key === 'Escape' && onClose) onClose();
    else return;
    // It is for nobody else: the layer behind stays open, and does not scroll.
    event.preventDefault();
    event.stopPropagation();
  };

  /** The day of the cell that something happens to. */
  const dayOf = (target: EventTarget): Day | undefined =>
    level === 'day'
      ? grid[[...(cells.current?.children ?? [])].findIndex((cell) => cell.contains(target as Node))]?.date
      : undefined;
  const aim = (date: Day | undefined) => date && !isOff(date) && onAim?.(date);

  const cellsOf: Record<Level, () => CellProps[]> = {
    day: () =>
      grid.map(({ date, day: number, inMonth }) => ({
        id: date,
        text: number,
        label: fmtUntilDate(date, lang),
        chosen: chosen.includes(date),
        within: span !== undefined && date >= span[0] && date <= span[1] && !isOff(date),
        outside: !inMonth,
        off: isOff(date),
        taken: inMonth ? taken?.(date) : undefined,
        today: inMonth && date === today,
        cursor: date === day,
        dots: inMonth ? dots?.(date) : undefined,
        onChoose: () => onPick(date),
      })),
    month: () =>
      names.months.map((text, at) => {
        const off = !canOpenMonth({ year: view.year, month: at });
        return {
          id: text,
          text,
          chosen: !off && at === view.month,
          off,
          cursor: at === month,
          onChoose: () => openMonth(at),
        };
      }),
    year: () =>
      years.map((one) => {
        const off = !canOpenYear(one);
        return {
          id: String(one),
          text: writeYear(one, lang),
          chosen: !off && one === view.year,
          off,
          cursor: one === year,
          onChoose: () => openYear(one),
        };
      }),
  };
  const arrow = (by: -1 | 1) =>
    level !== 'year' && (
      <IconButton
        label={t(by < 0 ? 'datePicker.prevMonth' : 'datePicker.nextMonth')}
        className="small"
        icon={by < 0 ? 'chevron_left' : 'chevron_right'}
        disabled={!canTurn(by)}
        onClick={() => turn(by)}
      />
    );
  return (
    <div className="calendar" role="dialog" aria-label={label} onKeyDown={press}>
      <header>
        {arrow(-1)}
        <button
          type="button"
          className="calendar-title"
          aria-label={t('datePicker.jumpTo', { label: title })}
          onClick={goUp}
        >
          <span aria-live="polite">{title}</span>
        </button>
        {arrow(1)}
      </header>
      {level === 'day' && (
        <div className="calendar-week" aria-hidden>
          {names.days.map((name) => (
            <span key={name}>{name}</span>
          ))}
        </div>
      )}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it hears which of its days is meant. */}
      <div
        ref={cells}
        className={`calendar-${level}s`}
        onFocus={({ target }) => {
          const date = dayOf(target);
          if (date) setDay(date);
          aim(date);
        }}
        onBlur={() => onAim?.(null)}
        onPointerOver={({ target }) => aim(dayOf(target))}
        onPointerLeave={() => onAim?.(null)}
      >
        {cellsOf[level]().map((cell) => (
          <CalendarCell key={cell.id} {...cell} />
        ))}
      </div>
      {children}
    </div>
  );
}
