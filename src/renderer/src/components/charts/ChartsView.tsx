/*
 * Shows the charts page and decides whether it has anything to draw. The outer component holds the
 * frame and the footer; the inner one asks for the charted progression and the days off, then
 * shows a waiting state, a failure with a retry, an empty state or the cards. The cards that need
 * figures from the progression share that one answer, so they are drawn from the same reading.
 */
import { useMemo } from 'react';
import type { Day } from '../../../../shared/days';
import type { ChartedProgression } from '../../../../shared/progression/view';
import { useTovrin } from '../../store/index';
import { useUserKey } from '../../store/reading';
import { isSyncing } from '../../store/sync';
import { useT } from '../../useT';
import { FullPage } from '../kit/ModalShell';
import { NotRead } from '../kit/NotRead';
import { useModalGuard } from '../kit/useModalGuard';
import type { PageProps } from '../panel/ways';
import { BreakdownCard } from './BreakdownCard';
import { ChartsEmpty } from './ChartsEmpty';
import { ChartsWaiting } from './ChartsWaiting';
import { DailyRead } from './DailyRead';
import { FocusCalendarCard } from './FocusCalendarCard';
import { EnergyCard, FocusTrendCard, FocusVsRestCard, WhenFocusCard } from './FocusCards';
import { NudgeCard } from './NudgeCard';
import { useAnswer } from './useAnswer';

/** The page of what the user's days look like. It follows them while it is open. */
export function ChartsView({ onClose }: PageProps) {
  useModalGuard();
  const t = useT();
  // Serves as the React key of the charts below: another user mounts them anew, so no state of the
  // previous one stays on the page.
  const user = useUserKey();
  const syncs = useTovrin(isSyncing);
  return (
    <FullPage onBack={onClose}>
      <header className="page-head">
        <h1>{t('charts.title')}</h1>
      </header>
      <Charts key={user} />
      <p className="page-foot">{t(syncs ? 'charts.footer' : 'charts.footerLocal')}</p>
    </FullPage>
  );
}

/** Nothing to draw. Time off that the user has declared is something; a weekly schedule alone is not. */
const chartsHaveNoData = (raw: ChartedProgression): boolean =>
  Object.keys(raw.restDays).length === 0 &&
  raw.leaves.length === 0 &&
  raw.totalFocusSeconds === 0 &&
  raw.activityMinutes === 0 &&
  raw.socialMinutes === 0 &&
  Object.values(raw.days).every(({ focusSeconds, breakSeconds }) => focusSeconds === 0 && breakSeconds === 0);

function Charts() {
  const t = useT();
  const progression = useTovrin((state) => state.progression);
  const tasks = useTovrin((state) => state.tasks);
  // A change of progression or tasks is a reason to ask again, which keeps the open page current.
  const { value: raw, failed, read } = useAnswer(() => window.api.progression.getCharted(), [progression, tasks]);
  // Only the value is taken, so the page neither waits for the days off nor reports their failure.
  // Until they arrive the set below is empty, and the cards are drawn without them.
  const { value: off } = useAnswer(() => window.api.timeOff.get(), [progression]);
  // The set is kept while the answer is the same, so the cards get the same object on each render.
  const timeOff: ReadonlySet<Day> = useMemo(() => new Set(off?.timeOffDays), [off]);
  // The failure matters only while there is no value; with one at hand, the charts are drawn even
  // if failed is set. All hooks stand above this line, because the returns from here on would
  // otherwise change how many run.
  if (!raw) return failed ? <NotRead onRetry={read} /> : <ChartsWaiting />;
  if (chartsHaveNoData(raw)) return <ChartsEmpty label={t('charts.emptyAll')} />;
  const { days } = raw;
  return (
    <div className="charts">
      <DailyRead />
      <FocusCalendarCard days={days} timeOff={timeOff} />
      <FocusTrendCard days={days} timeOff={timeOff} />
      <WhenFocusCard hourly={raw.hourly} days={days} />
      <BreakdownCard />
      <EnergyCard days={days} />
      <FocusVsRestCard days={days} physicalMin={raw.activityMinutes} socialMin={raw.socialMinutes} />
      <NudgeCard nudgeDays={raw.nudgeDays} />
    </div>
  );
}
