import { Fragment, memo } from 'react';
import type { Task } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useLeaving } from '../kit/useLeaving';
import { useOrder } from '../kit/useOrder';
import { useReveal } from '../kit/useReveal';
import { groupByCompletion, type ListMode } from './lists';
import { TaskRow } from './TaskRow';

/** About what a window shows. */
const FIRST_SCREEN = 30;

interface TaskListProps {
  mode: ListMode;
  tasks: readonly Task[];
  /** The list is in the user's own order, which can be changed. */
  manual: boolean;
  /** The other day is off: nothing moves there. */
  moveBlocked: boolean;
}

/** The open tasks, and below them those that are done. Each changes places with its like. */
export const TaskList = memo(function TaskList({ mode, tasks, manual, moveBlocked }: TaskListProps) {
  const t = useT();
  const { reorderTasks, deleteTask, expandTaskCard } = useTovrin.getState();
  const { open, done } = groupByCompletion(tasks);
  const ids = [...open, ...done].map(({ id }) => id);
  const doneIds = new Set(done.map(({ id }) => id));
  const { row, grip } = useOrder(ids, reorderTasks, (id) => doneIds.has(id));
  const { leaving, leave } = useLeaving(deleteTask);
  // Until another task is asked for, it is shown whenever the list is.
  const asked = useTovrin((state) => state.taskFocus);
  const { list, shown } = useReveal(asked && ids.includes(asked.id) ? asked : null, {
    open: ({ id }) => expandTaskCard(id),
    afterMs: 0,
    untilMs: 1300,
  });
  return (
    <ul ref={list} className="rows relative">
      {[...open, ...done].map((task, index) => (
        <Fragment key={task.id}>
          {task === done[0] && (
            <li className="mt-2.5 mb-0.5 ml-3.25 text-muted text-xs/5">
              {t('tasks.completedGroup')} · {done.length}
            </li>
          )}
          <TaskRow
            ref={row(task.id)}
            task={task}
            mode={mode}
            grip={manual ? grip : undefined}
            first={index === 0}
            early={index < FIRST_SCREEN || index === ids.length - 1}
            leaving={leaving.has(task.id)}
            shown={shown?.id === task.id}
            moveBlocked={moveBlocked}
            onRemove={leave}
          />
        </Fragment>
      ))}
    </ul>
  );
});
