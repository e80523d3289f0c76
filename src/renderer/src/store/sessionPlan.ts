import { isComplete, uncovered } from '../../../shared/credit';
import { bankOf } from './bank';
import { LEAST_SECONDS, satOf } from './settlement';
import type { Slice } from './slice';
import { findItem, type Item } from './taskList';
import { isInFocus } from './tick';

/** The items that the user wants to get done in a room. Ticking one off there pays its minutes from unsorted focus. */
export interface SessionPlan {
  /** Adds a new task to today's list, and to the end of the plan. */
  addSessionTask(title: string): void;
  addSessionSubtask(taskId: string, title: string): void;
  /** Puts a task or step at the end of the plan, or takes it out. */
  toggleSessionPick(id: string): void;
  /** Up (-1) or down (1) by one place. */
  moveSessionTask(id: string, by: -1 | 1): void;
  /** A task goes with all its open steps, or not at all. */
  completeSessionTask(taskId: string, chunkId?: string): { ok: boolean; reason?: 'insufficient-bank' };
}

export const sessionPlan: Slice<SessionPlan> = (set, get) => {
  const pick = (id: string) => set(({ sessionTasks }) => ({ sessionTasks: [...sessionTasks, id] }));
  /** In seconds. What was sat for an item is not paid for once more, as with a tick in Today. */
  function priceOf(item: Item): number {
    const { timer, progression } = get();
    const isWorkedOn = isInFocus(get(), item) && satOf(timer, progression) >= LEAST_SECONDS;
    return isWorkedOn ? 0 : uncovered(item.chunk ?? item.task);
  }

  return {
    addSessionTask(title) {
      const id = get().addTask(title);
      if (id) pick(id);
    },
    addSessionSubtask(taskId, title) {
      const stepsOf = () => findItem(get().tasks, taskId)?.task.chunks ?? [];
      const before = stepsOf();
      get().addChunk(taskId, title);
      const added = stepsOf().find((step) => !before.some(({ id }) => id === step.id));
      if (added) pick(added.id);
    },
    toggleSessionPick(id) {
      const { sessionTasks } = get();
      if (sessionTasks.includes(id)) set({ sessionTasks: sessionTasks.filter((other) => other !== id) });
      else pick(id);
    },
    moveSessionTask(id, by) {
      const { sessionTasks } = get();
      const from = sessionTasks.indexOf(id);
      const other = sessionTasks[from + by];
      if (from < 0 || other === undefined) return;
      set({ sessionTasks: sessionTasks.with(from, other).with(from + by, id) });
    },
    completeSessionTask(taskId, chunkId) {
      const item = findItem(get().tasks, chunkId ?? taskId);
      if (!item || item.task.id !== taskId) return { ok: false };
      const { task, chunk } = item;
      if (chunk ? chunk.done : isComplete(task)) return { ok: true };
      const open = chunk || task.chunks.length === 0 ? [] : task.chunks.filter(({ done }) => !done);
      const price = open.length > 0 ? open.reduce((sum, chunk) => sum + priceOf({ task, chunk }), 0) : priceOf(item);
      if (price > 0 && bankOf(get()) < price) return { ok: false, reason: 'insufficient-bank' };
      if (open.length > 0) {
        for (const { id } of open) get().completeSessionTask(taskId, id);
        return { ok: true };
      }
      if (price > 0) get().allocateUnsorted(price, taskId, chunkId);
      if (chunk) get().toggleChunk(taskId, chunk.id);
      else get().toggleTask(taskId);
      return { ok: true };
    },
  };
};
