import { useMemo, useState } from 'react';
import { addDays, type Day, weekdayOf } from '../../../../shared/days';
import { fmtDur } from '../../durations';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { ChartCard, Views } from './ChartCard';
import { Heat, HeatKey } from './Heat';
import { HEAT_CFG, HEAT_RANGES, type HeatRange, heatLevel, useHeat } from './heat';
import { point } from './Points';
import { type FocusDays, focusMinutes } from './trend';

/** From a Sunday on, so that each row is a weekday. */
function datesOf(range: HeatRange, today: Day): Day[] {
  const start = addDays(today, -7 * HEAT_CFG[range].weeks);
  const dates: Day[] = [];
  for (let date = addDays(start, -weekdayOf(start)); date <= today; date = addDays(date, 1)) dates.push(date);
  return dates;
}

interface FocusCalendarCardProps {
  days: FocusDays;
  timeOff?: ReadonlySet<Day>;
}

const NONE: ReadonlySet<Day> = new Set();

export function FocusCalendarCard({ days, timeOff = NONE }: FocusCalendarCardProps) {
  const t = useT();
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

  return (
    <ChartCard
      title={title}
      views={
        <Views
          label={title}
          value={range}
          options={HEAT_RANGES}
          onChange={setRange}
          name={(one) => t(`charts.${one}`)}
        />
      }
    >
      <Heat range={range} label={title} dates={dates}>
        {cells}
      </Heat>
      <HeatKey less={t('charts.less')} more={t('charts.more')} colors={ramp}>
        <b>{t('charts.totalFocus', { v: fmtDur(t, total) })}</b>
      </HeatKey>
    </ChartCard>
  );
}
