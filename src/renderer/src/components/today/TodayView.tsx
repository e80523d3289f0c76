import { Suspense, useEffect, useMemo, useState } from 'react';
import { isComplete } from '../../../../shared/credit';
import type { Day } from '../../../../shared/days';
import type { Task } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { isRestingOnDate, isRestingToday } from '../../store/timeOff';
import { useT } from '../../useT';
import { SignedOutNotice } from '../account/SignedOutNotice';
import { Button } from '../kit/Button';
import { NotRead } from '../kit/NotRead';
import { onDemand } from '../onDemand';
import { type TabProps, useWays } from '../panel/ways';
import { AddTask } from './AddTask';
import { DayFrame } from './DayFrame';
import { emptyTexts, promptOf } from './dayTexts';
import { applyTaskView } from './filter/applyTaskView';
import { TaskFilterSortBar } from './filter/TaskFilterSortBar';
import { Loading } from './Loading';
import { type ListMode, previewsOf, tasksOn } from './lists';
import { RestPanel } from './RestPanel';
import { RolloverNotice } from './RolloverNotice';
import { TaskList } from './TaskList';
import { TodayHeader } from './TodayHeader';
import { TourErrorBoundary } from './TourErrorBoundary';
import { minutesOfToday, minutesOfYesterday } from './unsorted/banks';
import { UnsortedFocusCard } from './unsorted/UnsortedFocusCard';
import { useSlide } from './useSlide';

const Tour = onDemand(async () => (await import('./TodayTour')).TodayTour);
const endTour = () => useTovrin.getState().setPreferences({ todayTourSeen: true });

const readAgain = () =>
  useTovrin
    .getState()
    .checkDayRollover()
    .catch(() => undefined);

/** The panel's second tab: the day, to be planned and worked through. */
export function TodayView({ collapseResetKey, overlayOpen }: TabProps) {
  const toured = useTovrin((state) => state.todayTourSeen || !state.tourSeen || state.todayLoading);
  return <DayView mode="today" resetKey={collapseResetKey} touring={!toured && !overlayOpen} />;
}

/** The third: the days ahead. */
export const TomorrowView = ({ collapseResetKey }: TabProps) => <DayView mode="tomorrow" resetKey={collapseResetKey} />;

interface DayViewProps {
  mode: ListMode;
  resetKey: string;
  /** The user sees it for the first time, and is led through it. */
  touring?: boolean;
}

function DayView({ mode, resetKey, touring = false }: DayViewProps) {
  const t = useT();
  const tomorrow = useTomorrow();
  const tasks = useTasks(mode, tomorrow);
  const restsToday = useTovrin(isRestingToday);
  const restsTomorrow = useTovrin((state) => isRestingOnDate(state, tomorrow));
  const hasNotice = useTovrin((state) => state.rolloverNoticeDay !== null);
  const failed = useTovrin((state) => state.readFailed.includes('tasks'));
  const loading = useTovrin((state) => state.todayLoading) && mode === 'today' && !failed;
  const view = useTovrin((state) => state.taskView[mode]);
  const shown = useMemo(() => applyTaskView(tasks, view, t.lang), [tasks, view, t]);
  const [revealed, reveal] = useState(false);
  if (revealed && !restsTomorrow) reveal(false);
  const canSort = useTovrin((state) => mode === 'today' && minutesOfToday(state) + minutesOfYesterday(state) > 0);
  const [sorting, sort] = useState(false);
  if (sorting && !canSort) sort(false);
  const below = useSlide(sorting);

  const rests = mode === 'today' ? restsToday : restsTomorrow;
  const dayOff = mode === 'tomorrow' && rests;
  if (dayOff && !revealed) return <RestPanel planned={tasks.length > 0} onReveal={() => reveal(true)} />;

  const head = (
    <>
      <TodayHeader
        mode={mode}
        prompt={t(promptOf(mode, rests, tasks))}
        dayOff={dayOff}
        sorting={sorting}
        onSort={sort}
      />
      {mode === 'today' && hasNotice && !restsToday && <RolloverNotice />}
      <AddTask mode={mode} tomorrow={tomorrow} />
      {tasks.length > 0 ? (
        <TaskFilterSortBar value={view} onChange={(next) => useTovrin.getState().setTaskView(mode, next)} />
      ) : (
        <div className="h-2.5" />
      )}
    </>
  );
  return (
    <DayFrame resetKey={resetKey} head={head} gone={[shown.length === 0, sorting].join()}>
      {touring && (
        <TourErrorBoundary onError={endTour}>
          <Suspense>
            <Tour task={shown[0]} onDone={endTour} />
          </Suspense>
        </TourErrorBoundary>
      )}
      {sorting && <UnsortedFocusCard tasks={shown} />}
      <div ref={below}>
        {loading && <Loading empty={shown.length === 0} />}
        {failed && <NotRead onRetry={readAgain} />}
        {shown.length > 0 ? (
          <TaskList
            mode={mode}
            tasks={shown}
            manual={view.sort === 'manual'}
            moveBlocked={mode === 'today' ? restsTomorrow : restsToday}
          />
        ) : (
          !loading &&
          !failed && (
            <>
              <SignedOut />
              <div className="px-6 py-14 text-center text-muted">
                {emptyTexts(mode, rests, tasks).map((key) => (
                  <p key={key}>{t(key)}</p>
                ))}
              </div>
            </>
          )
        )}
      </div>
    </DayFrame>
  );
}

/** Why somebody who had a list finds none, and the way back to it. */
function SignedOut() {
  const t = useT();
  const hasNone = useTovrin((state) => state.tasks.length === 0);
  const toSettings = useWays().wayTo('settings');
  const signIn = (
    <Button size="sm" onClick={() => toSettings({ tab: 'account' })}>
      {t('account.signIn')}
    </Button>
  );
  return hasNone && <SignedOutNotice action={signIn} />;
}

/** Tomorrow's date, empty until the core has told it. A night may pass while the list is open. */
function useTomorrow(): Day {
  const today = useTovrin((state) => state.currentDay);
  const [tomorrow, setTomorrow] = useState('');
  // biome-ignore lint/correctness/useExhaustiveDependencies: with the day, its tomorrow is another.
  useEffect(() => {
    window.api.tasks.tomorrowDate().then(setTomorrow, () => undefined);
  }, [today]);
  return tomorrow;
}

/** The tasks of the tab before they are filtered. */
function useTasks(mode: ListMode, tomorrow: Day): readonly Task[] {
  const tasks = useTovrin((state) => state.tasks);
  const today = useTovrin((state) => state.currentDay);
  const templates = useTovrin((state) => state.templates);
  const paused = useTovrin((state) => state.timeOff?.templatesPausedTomorrow);
  const hidesDone = useTovrin((state) => state.hideCompletedToday);
  return useMemo(() => {
    const listed = tasksOn(mode, tasks, today);
    if (mode === 'today') return hidesDone ? listed.filter((task) => !isComplete(task)) : listed;
    return tomorrow && !paused ? [...listed, ...previewsOf(templates, tasks, today, tomorrow)] : listed;
  }, [mode, tasks, today, templates, paused, hidesDone, tomorrow]);
}
