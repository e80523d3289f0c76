import { useMemo, useState } from 'react';
import { addDays, type Day, weekdayOf } from '../../../../shared/days';
import { writeDay } from '../../../../shared/months';
import { fmtDur } from '../../durations';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { ChartCard, Views } from './ChartCard';
import { HEAT_CFG, type HeatRange, heatLevel, useHeat } from './heat';
import { Points, point } from './Points';
import { type FocusDays, focusMinutes } from './trend';

/** From a Sunday on, so that each row is a weekday. */
function datesOf(range: HeatRange, today: Day): Day[] {
  const start = addDays(today, -7 * HEAT_CFG[range].weeks);
  const dates: Day[] = [];
  for (let date = addDays(start, -weekdayOf(start)); date <= today; date = addDays(date, 1)) dates.push(date);
  return dates;
}

/** A month's name is about so many columns wide. */
const NAME_COLUMNS = { month: 2, year: 3 } as const;

/** The months that begin in these weeks, each over its first column. */
function monthsOf(range: HeatRange, dates: readonly Day[], lang: string): { column: number; name: string }[] {
  const starts = dates.flatMap((date, at) =>
    at === 0 || date.endsWith('-01') ? { date, column: Math.floor(at / 7) } : [],
  );
  const columns = Math.ceil(dates.length / 7);
  return starts
    .filter(({ column }, at) => (starts[at + 1]?.column ?? columns) - column >= NAME_COLUMNS[range])
    .map(({ date, column }) => ({ column, name: writeDay(date, lang, { month: 'short' }) }));
}

interface FocusCalendarCardProps {
  days: FocusDays;
  timeOff?: ReadonlySet<Day>;
}

const NONE: ReadonlySet<Day> = new Set();
const RANGES = ['month', 'year'] as const satisfies HeatRange[];

export function FocusCalendarCard({ days, timeOff = NONE }: FocusCalendarCardProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const today = useToday();
  const { ramp, rest } = useHeat();
  const [range, setRange] = useState<HeatRange>('year');
  const title = t('charts.heatmap');

  const dates = useMemo(() => datesOf(range, today), [range, today]);
  const cells = useMemo(() => {
    const minutes = dates.map((date) => focusMinutes(days, date));
    const most = Math.max(0, ...minutes);
    return dates.map((date, at) => {
      const focused = minutes[at] ?? 0;
      const isOff = focused === 0 && timeOff.has(date);
      const text = `${date}: ${isOff ? t('timeoff.chart.rest') : fmtDur(t, focused)}`;
      return <i key={date} style={{ background: isOff ? rest : heatLevel(focused, most, ramp) }} {...point(text)} />;
    });
  }, [dates, days, timeOff, ramp, rest, t]);
  const total = useMemo(
    () => Math.round(Object.values(days).reduce((sum, { focusSeconds = 0 }) => sum + focusSeconds, 0) / 60),
    [days],
  );

  const columns = Math.ceil(dates.length / 7);
  return (
    <ChartCard
      title={title}
      views={
        <Views label={title} value={range} options={RANGES} onChange={setRange} name={(one) => t(`charts.${one}`)} />
      }
    >
      <div
        className={`heat is-${range}`}
        style={{ '--columns': columns, maxWidth: columns * HEAT_CFG[range].column } as React.CSSProperties}
      >
        <Points key={range} className="heat-days" label={title} rows={7}>
          {cells}
        </Points>
        <div className="heat-months" aria-hidden="true">
          {monthsOf(range, dates, lang).map(({ column, name }) => (
            <span key={column} style={{ gridColumnStart: column + 1 }}>
              {name}
            </span>
          ))}
        </div>
      </div>
      <div className="heat-key num">
        <span>{t('charts.less')}</span>
        <span className="heat-ramp" aria-hidden="true">
          {ramp.map((color) => (
            <i key={color} style={{ background: color }} />
          ))}
        </span>
        <span>{t('charts.more')}</span>
        <b>{t('charts.totalFocus', { v: fmtDur(t, total) })}</b>
      </div>
    </ChartCard>
  );
}
