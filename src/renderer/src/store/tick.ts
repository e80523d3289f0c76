import { heldCeiling, isComplete, tickOff, untick } from '../../../shared/credit';
import type { Task } from '../../../shared/tasks';
import { bankOf, claimFocus, drawFor, labelsOf, recordTime, returnToBank, takeView } from './bank';
import { doneMoment } from './settlement';
import type { Slice } from './slice';
import { changeItem, findItem, type Item } from './tasks';

export interface Tick {
  /** Ticks an open task off, or opens a done one again. */
  toggleTask(taskId: string): void;
  toggleChunk(taskId: string, chunkId: string): void;
}

/** A task and a step are ticked alike; with its last step a task is done too, and open again with the first. */
export const tick: Slice<Tick> = (set, get, store) => {
  /** The task is a completion of its own beside its step's, and counted after it. */
  function count(how: 'recordTaskDone' | 'recordTaskUndone', { chunk }: Item, taskToo: boolean): void {
    if (chunk) takeView(store, window.api.progression[how]('subtask'));
    if (taskToo) takeView(store, window.api.progression[how]('task'));
  }

  function finish(item: Item): void {
    const { task, chunk } = item;
    const { id, minutes } = chunk ?? task;
    const { fields, reclaim, claimed, logged } = tickOff(chunk ?? task, bankOf(get()), heldCeiling(get().progression));
    const tasks = changeItem(get().tasks, id, (open) => ({ ...open, ...fields }));
    const closesTask = !chunk || isComplete(tasks.find((one) => one.id === task.id) as Task);
    set(({ taskCollapse }) => ({
      tasks,
      taskCollapse: closesTask ? { ...taskCollapse, [task.id]: true } : taskCollapse,
    }));
    get().celebrate();
    const credited = fields.manualSeconds;
    const moment = doneMoment(item, credited ? Math.round(credited / 60) : minutes);
    if (moment) window.api.moments.append(moment);
    count('recordTaskDone', item, closesTask);
    drawFor(store, id, reclaim);
    claimFocus(store, claimed, id);
    recordTime(labelsOf(item), logged);
    get().schedulePersist();
  }

  function reopen(item: Item): void {
    const { task, chunk } = item;
    const { id } = chunk ?? task;
    const { fields, refundToBank, focusDebit, tagsDebit } = untick(chunk ?? task);
    set(({ tasks }) => ({ tasks: changeItem(tasks, id, (done) => ({ ...done, ...fields })) }));
    const opensTask = !chunk || isComplete(task);
    if (chunk) window.api.moments.remove(`subtaskDone:${id}`, get().tz);
    if (opensTask) window.api.moments.remove(`taskDone:${task.id}`, get().tz);
    count('recordTaskUndone', item, opensTask);
    returnToBank(store, refundToBank);
    claimFocus(store, -focusDebit, id);
    recordTime(labelsOf(item), -tagsDebit);
    get().schedulePersist();
  }

  function toggle(taskId: string, id: string): void {
    const item = findItem(get().tasks, id);
    if (item?.task.id !== taskId) return;
    if ((item.chunk ?? item.task).done) reopen(item);
    else finish(item);
  }

  return { toggleTask: (taskId) => toggle(taskId, taskId), toggleChunk: toggle };
};
