import { heldCeiling, planEdit, withSorted } from '../../../shared/credit';
import type { Day } from '../../../shared/days';
import {
  bankOf,
  claimFocus,
  drawFor,
  type Labels,
  labelsOf,
  recordTime,
  returnToBank,
  spendBank,
  takeView,
} from './bank';
import type { Slice } from './slice';
import { changeItem, findItem, type Item } from './taskList';

/** A task of the history, or one of its steps, by its place there. */
export interface PastItem extends Labels {
  day: Day;
  taskIndex: number;
  chunkIndex?: number;
}

export interface Credit {
  /** The user types another logged time. It is refused when it would take more from the bank than that holds. */
  editCreditedTime(
    taskId: string,
    chunkId: string | undefined,
    seconds: number,
  ): { ok: boolean; reason?: 'insufficient-bank' };
  /** Sorts unsorted focus onto an item of the list: today's, or that of the day before while it can still be had. */
  allocateUnsorted(seconds: number, taskId: string, chunkId?: string, day?: Day): void;
  /** Finishes a task of yesterday with yesterday's unsorted focus. */
  completeGraceTask(item: PastItem, seconds: number): Promise<void>;
}

export const credit: Slice<Credit> = (set, get, store) => {
  const find = (taskId: string, chunkId?: string): Item | undefined => {
    const item = findItem(get().tasks, chunkId ?? taskId);
    return item?.task.id === taskId ? item : undefined;
  };
  const change = (id: string, by: Parameters<typeof changeItem>[2]) => {
    set(({ tasks }) => ({ tasks: changeItem(tasks, id, by) }));
    get().schedulePersist();
  };

  return {
    editCreditedTime(taskId, chunkId, seconds) {
      const item = find(taskId, chunkId);
      if (!item) return { ok: false };
      const edited = item.chunk ?? item.task;
      const edit = planEdit(edited, seconds, bankOf(get()), heldCeiling(get().progression));
      if (!edit) return { ok: false, reason: 'insufficient-bank' };
      change(edited.id, (open) => ({ ...open, ...edit.credit }));
      returnToBank(store, edit.bankDelta);
      drawFor(store, edited.id, -edit.bankDelta);
      claimFocus(store, edit.focusDelta, edited.id);
      recordTime(labelsOf(item), edit.tagsDelta);
      return { ok: true };
    },
    allocateUnsorted(wanted, taskId, chunkId, day) {
      const item = find(taskId, chunkId);
      const seconds = Math.min(Math.round(wanted), bankOf(get(), day));
      if (!item || !(seconds > 0)) return;
      const { id } = item.chunk ?? item.task;
      const sort = (more: number) => {
        change(id, (open) => withSorted(open, more));
        recordTime(labelsOf(item), more);
      };
      sort(seconds);
      spendBank(store, seconds, day, (missing) => sort(-missing)).catch(() => undefined);
    },
    async completeGraceTask(item, wanted) {
      const { day, taskIndex, chunkIndex } = item;
      const { progression } = get();
      if (day !== progression?.unsortedGrace?.day) return;
      const seconds = Math.min(Math.round(wanted), bankOf({ progression }, day));
      if (!(seconds > 0)) return;
      const mark = (counted: number) => {
        const patch = { done: true, minutes: Math.round(counted / 60) };
        const { history } = window.api;
        const answer =
          chunkIndex === undefined
            ? history.updateTaskMeta(day, taskIndex, patch)
            : history.updateChunkMeta(day, taskIndex, chunkIndex, patch);
        answer.catch(() => undefined);
      };
      recordTime(item, seconds);
      mark(seconds);
      get().schedulePushSync({ other: [day] });
      get().celebrate();
      await spendBank(store, seconds, day, (missing) => {
        recordTime(item, -missing);
        mark(seconds - missing);
      });
      takeView(store, window.api.progression.recordTaskDone(chunkIndex === undefined ? 'task' : 'subtask'));
    },
  };
};
