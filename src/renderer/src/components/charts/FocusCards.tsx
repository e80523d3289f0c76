import { useMemo, useState } from 'react';
import type { Day } from '../../../../shared/days';
import { energyFromTotals } from '../../../../shared/progression/energy';
import { fmtDur } from '../../durations';
import { useTovrin } from '../../store/index';
import { usePalette } from '../../usePalette';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { Bars } from './Bars';
import { ChartCard, Key, Views } from './ChartCard';
import { useHeat } from './heat';
import { PercentLine } from './Line';
import { Donut, type Share } from './Shares';
import { buildTrendBars, type FocusDays, fmtTrend, type Granularity, lastDays } from './trend';

/** Charts of one person's focus, the user's or somebody else's: they know only what they are given. */

interface OfSomebody {
  /** Somebody else's, not the user's own. */
  their?: boolean;
}
const hint = <Key extends string>(key: Key, their: boolean) => (their ? `${key}.their` : key) as Key | `${Key}.their`;

const ALL: readonly Granularity[] = ['day', 'week', 'month', 'year'];
const NONE: ReadonlySet<Day> = new Set();

interface FocusTrendCardProps {
  days: FocusDays;
  timeOff?: ReadonlySet<Day>;
  title?: string;
  /** The first is shown first. */
  grans?: readonly Granularity[];
}

export function FocusTrendCard({ days, timeOff = NONE, title, grans = ALL }: FocusTrendCardProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const today = useToday();
  const { accent2 } = usePalette();
  const { rest } = useHeat();
  const [gran, setGran] = useState<Granularity>(grans[0] ?? 'day');
  const bars = useMemo(
    () => buildTrendBars(days, timeOff, gran, today, t, lang),
    [days, timeOff, gran, today, t, lang],
  );
  const name = title ?? t('charts.trend');
  const off = t('timeoff.chart.rest');
  return (
    <ChartCard
      title={name}
      views={<Views label={name} value={gran} options={grans} onChange={setGran} name={(one) => t(`charts.${one}`)} />}
    >
      <Bars bars={bars} label={name} accent={accent2} restColor={rest} restLabel={off} current />
      {bars.some((bar) => bar.rest) && (
        <Key
          entries={[
            { color: accent2, label: t('charts.balanceFocus') },
            { color: rest, label: off, rest: true },
          ]}
        />
      )}
    </ChartCard>
  );
}

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);
const MODES = ['avg', 'total'] as const;

interface WhenFocusCardProps extends OfSomebody {
  /** Seconds of focus by the hour of the clock, "0" to "23". */
  hourly: Readonly<Record<string, number>>;
  /** Only counts the days that an average is made of. */
  days?: FocusDays;
  title?: string;
}

export function WhenFocusCard({ hourly, days, title, their = false }: WhenFocusCardProps) {
  const t = useT();
  const { accent } = usePalette();
  const [mode, setMode] = useState<(typeof MODES)[number]>('avg');
  const active = useMemo(
    () => Object.values(days ?? {}).filter(({ focusSeconds = 0 }) => focusSeconds > 0).length,
    [days],
  );
  const name = title ?? t('charts.timeOfDay');
  const over = mode === 'avg' && active > 0 ? active : 1;
  return (
    <ChartCard
      title={name}
      hint={t(hint('charts.timeOfDayHint', their))}
      views={
        <Views
          label={name}
          value={mode}
          options={MODES}
          onChange={setMode}
          name={(one) => t(`charts.hourMode.${one}`)}
        />
      }
    >
      <Bars
        bars={HOURS.map((hour) => {
          const value = (hourly[hour] ?? 0) / 60 / over;
          return { label: hour % 6 ? '' : String(hour), name: String(hour), value, tip: fmtDur(t, value) };
        })}
        label={name}
        accent={accent}
      />
    </ChartCard>
  );
}

interface EnergyCardProps extends OfSomebody {
  days: FocusDays;
}

export function EnergyCard({ days, their = false }: EnergyCardProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const today = useToday();
  const { accent2 } = usePalette();
  const points = useMemo(
    () =>
      lastDays(today, 14).map((date) => {
        const { focusSeconds = 0, breakSeconds = 0 } = days[date] ?? {};
        return {
          label: fmtTrend(t, lang, 'day', date),
          value: Math.round(energyFromTotals({ focusSeconds, breakSeconds })),
        };
      }),
    [days, today, t, lang],
  );
  const title = t('charts.energyTitle');
  return (
    <ChartCard title={title} hint={t(hint('charts.energyHint', their))}>
      <PercentLine points={points} label={title} accent={accent2} />
    </ChartCard>
  );
}

interface FocusVsRestCardProps extends OfSomebody {
  days: FocusDays;
  physicalMin?: number;
  socialMin?: number;
}

export function FocusVsRestCard({ days, physicalMin, socialMin, their = false }: FocusVsRestCardProps) {
  const t = useT();
  const { accent2, light } = usePalette();
  const minutes = useMemo(() => {
    const of = (field: 'focusSeconds' | 'breakSeconds') =>
      Math.round(Object.values(days).reduce((sum, day) => sum + (day[field] ?? 0), 0) / 60);
    return { focus: of('focusSeconds'), rest: of('breakSeconds') };
  }, [days]);
  const slices: Share[] = [
    { label: t('charts.balanceFocus'), value: minutes.focus, color: accent2 },
    { label: t('charts.balanceRest'), value: minutes.rest, color: light ? '#0d9488' : '#2dd4bf' },
  ];
  if (physicalMin !== undefined)
    slices.push({ label: t('charts.balancePhysical'), value: Math.round(physicalMin), color: '#fb923c' });
  if (socialMin !== undefined)
    slices.push({ label: t('charts.balanceSocial'), value: Math.round(socialMin), color: '#f472b6' });
  return (
    <ChartCard title={t('charts.balanceTitle')} hint={t(hint('charts.balanceHint', their))}>
      <Donut slices={slices} />
    </ChartCard>
  );
}
