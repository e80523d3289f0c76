import { isComplete, NO_CREDIT, undoCredit } from '../../../shared/credit';
import type { Chunk, Task } from '../../../shared/tasks';
import { countClosed, countDone, isOfEarlierDay, takeBack } from './bank';
import { doneMomentId } from './settlement';
import type { Slice } from './slice';
import { changeOne, findItem, type Item } from './taskList';

/** Deletes tasks and steps, and takes back what they gave. Time that was really spent stays, as unsorted focus. */
export interface Removal {
  deleteTask(taskId: string): void;
  /** A done step that was the only one leaves its task done, with the step's time. */
  deleteChunk(taskId: string, chunkId: string): void;
}

/** The task in place of its only step: done as that was, with its time, and what that was counted for. */
const inPlaceOf = ({ id: _, title: __, ...step }: Chunk, task: Task): Task => ({
  ...task,
  ...NO_CREDIT,
  ...step,
  minutes: step.minutes ?? task.minutes,
  tags: step.tags ?? task.tags,
  chunks: [],
});

export const removal: Slice<Removal> = (set, get, store) => {
  /** A deleted item gets no more focus, and comes back from no other device. */
  function forget(tasks: readonly string[], chunks: readonly string[]): void {
    if ([...tasks, ...chunks].includes(get().activeId ?? '')) set({ activeId: null });
    get().rememberDeleted({ tasks, chunks });
  }
  const isOfToday = (item: Item) => !isOfEarlierDay(store, item);
  const removeMoment = (item: Item) => window.api.moments.remove(doneMomentId(item), get().tz);

  /** A done step is no completion any more, unless an earlier day has counted it. */
  function uncount(task: Task, chunk: Chunk): void {
    if (!chunk.done) return;
    if (isOfToday({ task, chunk })) countDone(store, 'subtask', false);
    removeMoment({ task, chunk });
  }

  return {
    deleteTask(taskId) {
      const task = get().tasks.find(({ id }) => id === taskId);
      const chunks = task?.chunks ?? [];
      forget(
        [taskId],
        chunks.map(({ id }) => id),
      );
      if (!task) return;
      get().editTasks((tasks) => tasks.filter((one) => one !== task));
      const isClosed = chunks.length > 0 && isComplete(task);
      // Its own tick and that of its last step have each counted it.
      if (task.done && isOfToday({ task })) countDone(store, 'task', false);
      if (isClosed) countClosed(store, task, false);
      if (task.done || isClosed) removeMoment({ task });
      takeBack(store, { task }, undoCredit(task));
      for (const chunk of chunks) {
        uncount(task, chunk);
        takeBack(store, { task, chunk }, undoCredit(chunk));
      }
    },
    deleteChunk(taskId, chunkId) {
      const { task, chunk } = findItem(get().tasks, chunkId) ?? {};
      if (!chunk || task?.id !== taskId) return;
      const isLast = chunk.done && task.chunks.length === 1;
      const left = isLast ? inPlaceOf(chunk, task) : { ...task, chunks: task.chunks.filter((one) => one !== chunk) };
      forget([], [chunkId]);
      get().editTasks((tasks) => changeOne(tasks, taskId, () => left));
      uncount(task, chunk);
      if (isLast) {
        // Takes back the task's own credit, from before it had steps, and its own tick.
        takeBack(store, { task }, undoCredit(task));
        if (task.done) countDone(store, 'task', false);
        return;
      }
      if (left.chunks.length > 0 && isComplete(left) && !isComplete(task)) countClosed(store, left, true);
      takeBack(store, { task, chunk }, undoCredit(chunk));
    },
  };
};
