import { useMemo } from 'react';
import type { Day } from '../../../../shared/days';
import type { NudgeDays } from '../../../../shared/progression/document';
import type { NudgeResponse } from '../../../../shared/progression/nudges';
import { CHARTED_NUDGE_DAYS } from '../../../../shared/progression/view';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { StackedBars } from './Bars';
import { ChartCard, Key } from './ChartCard';
import { fmtTrend, lastDays } from './trend';

/** From the bottom up. */
const ANSWERS = [
  { answer: 'done', color: '#10b981', label: 'charts.nudgesDone' },
  { answer: 'no', color: '#f59e0b', label: 'charts.nudgesNo' },
  { answer: 'ignored', color: '#71717a', label: 'charts.nudgesIgnored' },
] as const satisfies { answer: NudgeResponse; color: string; label: string }[];

const LABEL_EVERY = 5;

/** Of all kinds, on all devices. */
const countOf = (nudgeDays: NudgeDays, date: Day, answer: NudgeResponse): number =>
  Object.values(nudgeDays[date] ?? {})
    .flatMap((answers) => Object.values(answers[answer] ?? {}))
    .reduce((sum, count) => sum + count, 0);

/** The user's response to the nudges. */
export function NudgeCard({ nudgeDays }: { nudgeDays: NudgeDays }) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const today = useToday();
  const segments = ANSWERS.map(({ color, label }) => ({ color, label: t(label) }));
  const bars = useMemo(
    () =>
      lastDays(today, CHARTED_NUDGE_DAYS).map((date) => {
        const values = ANSWERS.map(({ answer }) => countOf(nudgeDays, date, answer));
        const tooltips = ANSWERS.map(({ label }, at) => `${date} · ${t(label)}: ${values[at]}`);
        return { label: fmtTrend(t, lang, 'day', date), values, tooltips };
      }),
    [nudgeDays, today, t, lang],
  );
  const title = t('charts.nudgesTitle');
  return (
    <ChartCard title={title} hint={t('charts.nudgesHint')}>
      {bars.some(({ values }) => values.some((value) => value > 0)) ? (
        <>
          <StackedBars bars={bars} segments={segments} label={title} labelEvery={LABEL_EVERY} />
          <Key entries={segments} />
        </>
      ) : (
        <p className="no-nudges">{t('charts.nudgesEmpty')}</p>
      )}
    </ChartCard>
  );
}
