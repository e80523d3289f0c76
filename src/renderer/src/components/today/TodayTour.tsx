import { useEffect } from 'react';
import { isComplete } from '../../../../shared/credit';
import { withoutBreaks } from '../../../../shared/letters';
import type { Task } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { SpotlightTour, type TourStep } from '../kit/SpotlightTour';
import { useModalGuard } from '../kit/useModalGuard';

const on = (mark: string) => `[data-todaytour="${mark}"]`;

const ADD: TourStep = { selector: on('add'), title: 'todaytour.addTitle', body: 'todaytour.addBody' };
const TASK: TourStep = { selector: on('task'), title: 'todaytour.taskTitle', body: 'todaytour.taskBody' };
const TIME: TourStep = { selector: on('time'), title: 'todaytour.timeTitle', body: 'todaytour.timeBody' };
const TIME_OF_STEP: TourStep = {
  selector: on('time'),
  title: 'todaytour.timeChunksTitle',
  body: 'todaytour.timeChunksBody',
};
const ACTIONS: TourStep = { selector: on('actions'), title: 'todaytour.actionsTitle', body: 'todaytour.actionsBody' };
const STEPS: TourStep = { selector: on('steps'), title: 'todaytour.stepsTitle', body: 'todaytour.stepsBody' };
const HEADER: TourStep = { selector: on('header'), title: 'todaytour.headerTitle', body: 'todaytour.headerBody' };

/** A done task has no time to be set any more; with steps, each of them has its own. */
function stepsFor(task: Task | undefined): TourStep[] {
  const time = task && task.chunks.length > 0 ? TIME_OF_STEP : TIME;
  return [ADD, TASK, ...(task && isComplete(task) ? [] : [time]), ACTIONS, STEPS, HEADER];
}

const EXAMPLE_MINUTES = 25;

/** Leads through the list of the day, on the task that stands at its top. An empty list gets an example. */
export function TodayTour({ task, onDone }: { task: Task | undefined; onDone: () => void }) {
  useModalGuard();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list is made ready once.
  useEffect(() => {
    const { t, seedExampleTask, expandTaskCard } = useTovrin.getState();
    if (task) expandTaskCard(task.id);
    else seedExampleTask(withoutBreaks(t('todaytour.example.title')), EXAMPLE_MINUTES);
  }, []);
  return <SpotlightTour steps={stepsFor(task)} onDone={onDone} />;
}
