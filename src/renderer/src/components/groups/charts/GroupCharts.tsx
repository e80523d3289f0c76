/*
 * Draws the work of one group as a column of figures and charts. The id and mode of the open group
 * lead to a shared reading of its figures, and until that holds a value, a waiting or error view
 * stands in for the whole column. Each card then derives its own cells, bars or rows from those
 * same figures and asks for nothing itself. The calendar and the trend each keep their chosen
 * range, so switching one leaves the other alone. The mode decides whether the runs of everybody
 * and the members' shares are shown.
 */
import { useMemo, useState } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import type { Id } from '../../../../../shared/read';
import { fmtFocus } from '../../../durations';
import { useTovrin } from '../../../store/index';
import { type GroupMode, modeView } from '../../../store/others/group';
import type { GroupDetail } from '../../../store/others/groupDetail';
import { useFresh } from '../../../store/reading';
import { usePalette } from '../../../usePalette';
import { useT } from '../../../useT';
import { useToday } from '../../../useToday';
import { Bars } from '../../charts/Bars';
import { ChartCard, Views } from '../../charts/ChartCard';
import { ChartsWaiting } from '../../charts/ChartsWaiting';
import { Heat, HeatKey } from '../../charts/Heat';
import { HEAT_RANGES, type HeatRange } from '../../charts/heat';
import { Points, point } from '../../charts/Points';
import { HBars } from '../../charts/Shares';
import { Stat } from '../../charts/Stat';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import type { IconName } from '../../kit/icons';
import { useMask } from '../../kit/mask';
import { PetAvatar } from '../../pet/PetAvatar';
import { useOpenGroup } from '../detail/openGroup';
import { byHour, figuresOf, type GroupFigures, heatDays, OVER_TIME, type OverTime, overTime } from './figures';

interface GroupChartsProps {
  id: Id;
  mode: GroupMode;
  /** Whose pets stand beside their names. */
  members?: GroupDetail['members'];
}

/**
 * Takes no props: the group comes from `useOpenGroup`, and its `id` and `mode` reach the charts
 * through the spread.
 */
export function ChartsTab() {
  const { group, members } = useOpenGroup().detail;
  return <GroupCharts {...group} members={members} />;
}

/** The work of a group: its runs of days, when it focuses, and in one that measures its members, the share of each. */
export function GroupCharts({ id, mode, members = [] }: GroupChartsProps) {
  const reading = figuresOf(id);
  const { refresh } = reading;
  // This has to stay above the early return below, as hooks must run in the same order on each
  // render. Subscribing to the pulse also renders the charts anew when it changes.
  useFresh(
    { refresh },
    useTovrin((state) => state.roomsPulse),
    0,
  );
  const { value: figures, failed, error } = reading.use();
  // Figures that are there win over a failure: when a later reading fails but a value is still
  // held, the charts stay. The error, with its retry, shows only while there is nothing to draw.
  if (!figures) return failed ? <ApiErrorNotice error={error} onRetry={refresh} /> : <ChartsWaiting />;
  const { contributions, allHandsStreak } = modeView(mode);
  return (
    <div className="group-charts">
      <Runs figures={figures} withAll={allHandsStreak} />
      <Calendar daily={figures.daily} />
      <Trend daily={figures.daily} />
      <Hours figures={figures} />
      {contributions && <Contributions {...{ figures, members }} />}
    </div>
  );
}

function Runs({ figures, withAll }: { figures: GroupFigures; withAll: boolean }) {
  const t = useT();
  const { totalStreak, allStreak, totalTodayMinutes, totalTargetToday } = figures;
  // The tips go by other keys than the labels: `totalStreak` is explained by `tip.total` and
  // `teamStreak` by `tip.team`, while the two longest runs keep their names. The cast further down
  // only satisfies the typed keys; at run time any of the four may come.
  const run = (icon: IconName, name: 'totalStreak' | 'totalLongest' | 'teamStreak' | 'teamLongest', days: number) => {
    const tip = { totalStreak: 'total', teamStreak: 'team', totalLongest: 'totalLongest', teamLongest: 'teamLongest' };
    const label = t(`groups.charts.${name}`);
    const said = t(`groups.charts.tip.${tip[name] as 'total'}`);
    return <Stat icon={icon} label={label} value={days} {...point(`${label}: ${days}. ${said}`, said)} />;
  };
  const today = t('groups.charts.todayTarget');
  const target = t('groups.charts.tip.totalToday');
  return (
    <Points label={t('groups.tab.charts')} className="figures num">
      {run('track_discipline', 'totalStreak', totalStreak.current)}
      {run('best_streak', 'totalLongest', totalStreak.longest)}
      <Stat
        icon="clock_time"
        label={today}
        value={
          <>
            {totalTodayMinutes}
            <span className="of-target">/{totalTargetToday}</span>
          </>
        }
        {...point(`${totalTodayMinutes}/${totalTargetToday} ${today}. ${target}`, target)}
      />
      {withAll && run('cheer', 'teamStreak', allStreak.current)}
      {withAll && run('cofocus', 'teamLongest', allStreak.longest)}
    </Points>
  );
}

const RANGE_NAMES = { month: 'groups.charts.calMonth', year: 'groups.charts.calYear' } as const;

/** The part of the accent in a day that has so much of the busiest one; a day without focus is a trace of it. */
const shade = (part: number): string => {
  // A day with any focus starts at 20 percent, so that even a minute stands out from an empty day
  // at 6. Half of the busiest day gives 0.2 + 0.4, which is 60 percent, and the busiest itself
  // 100.
  const percent = Math.round(100 * (part > 0 ? 0.2 + 0.8 * part : 0.06));
  return `color-mix(in srgb, var(--color-teal-400) ${percent}%, transparent)`;
};
/**
 * Parts of the busiest day, not percentages: `shade` turns them into 6, 35, 55, 75 and 100
 * percent, so the key follows the same scale as the cells.
 */
const KEY = [0, 0.1875, 0.4375, 0.6875, 1];

/** A single month is all that there is to see. */
const COLUMN = { month: 28, year: undefined };

function Calendar({ daily }: Pick<GroupFigures, 'daily'>) {
  const t = useT();
  const today = useToday();
  const [range, setRange] = useState<HeatRange>('month');
  // Kept between renders because the cells below depend on the identity of `dates`. A month holds
  // all its days, so those still to come appear as empty ones.
  const { dates, skips } = useMemo(() => heatDays(range, today), [range, today]);
  const cells = useMemo(() => {
    // The busiest day is sought only among the days shown, so the same day may change its shade
    // with the range. The floor of 1 avoids dividing by zero when none has focus. With 120 minutes
    // at most, a day of 30 has a part of 0.25 and gets 40 percent.
    const most = Math.max(1, ...dates.map((date) => daily[date] ?? 0));
    return dates.map((date) => {
      const minutes = daily[date] ?? 0;
      return (
        <i key={date} style={{ background: shade(minutes / most) }} {...point(`${date} · ${fmtFocus(t, minutes)}`)} />
      );
    });
  }, [daily, dates, t]);
  const title = t('groups.charts.calendar');
  return (
    <ChartCard
      title={title}
      views={
        <Views
          label={title}
          value={range}
          options={HEAT_RANGES}
          onChange={setRange}
          name={(one) => t(RANGE_NAMES[one])}
        />
      }
    >
      <Heat {...{ range, dates, skips }} label={title} column={COLUMN[range]}>
        {cells}
      </Heat>
      <HeatKey less={t('groups.charts.less')} more={t('groups.charts.more')} colors={KEY.map(shade)} />
    </ChartCard>
  );
}

const SPAN_NAMES = {
  week: 'groups.charts.overWeek',
  month: 'groups.charts.overMonth',
  year: 'groups.charts.overYear',
} as const;

function Trend({ daily }: Pick<GroupFigures, 'daily'>) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const today = useToday();
  const { accent2 } = usePalette();
  const [span, setSpan] = useState<OverTime>('week');
  // Weeks give eight bars, the first starting 49 days before this week's Monday, and months give
  // twelve. Years give one for each year found in `daily`, so that list may be empty.
  const bars = useMemo(() => overTime(daily, span, today, lang), [daily, span, today, lang]);
  const title = t('groups.charts.overTime');
  return (
    <ChartCard
      title={title}
      views={
        <Views label={title} value={span} options={OVER_TIME} onChange={setSpan} name={(one) => t(SPAN_NAMES[one])} />
      }
    >
      <Bars key={span} bars={bars} label={title} accent={accent2} current />
    </ChartCard>
  );
}

function Hours({ figures }: { figures: GroupFigures }) {
  const t = useT();
  const { accent } = usePalette();
  // Each hour's total is shared among the days that have focus: 300 minutes over 20 such days make
  // a bar of 15.
  const bars = useMemo(() => byHour(figures), [figures]);
  const title = t('groups.charts.whenFocusAvg');
  return (
    <ChartCard title={title}>
      <Bars bars={bars} label={title} accent={accent} />
    </ChartCard>
  );
}

function Contributions({ figures, members }: { figures: GroupFigures; members: GroupDetail['members'] }) {
  const t = useT();
  const mask = useMask();
  // Members without minutes get no row, and if nobody is left the whole card is dropped.
  const given = figures.contributions.filter(({ minutes }) => minutes > 0);
  if (given.length === 0) return null;
  return (
    <ChartCard title={t('groups.charts.contributions')}>
      <HBars
        rows={given.map(({ name, minutes }) => {
          // Only names are told: of two who share one, nobody knows which this is.
          const [member, other] = members.filter((each) => each.name === name);
          // The mask applies only to what is shown; the search for the member above needs the name
          // as it came.
          return {
            label: mask(name),
            value: minutes,
            color: 'var(--color-teal-400)',
            mark: member && !other && <PetAvatar pet={othersPetLook(member.pet)} name="" size={22} />,
          };
        })}
      />
    </ChartCard>
  );
}
