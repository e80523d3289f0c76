import type { Day } from '../../../shared/days';
import type { Chunk, Task } from '../../../shared/tasks';
import type { Slice } from './slice';

export interface Tasks {
  /** Today's tasks and those planned for later, in the user's order. */
  tasks: Task[];
  /** The task or step that a focus is credited to. */
  activeId: string | null;
  /** The day that the list belongs to. */
  currentDay: Day | null;
  /** By task, whether its card is folded; without an entry it is. */
  taskCollapse: Readonly<Record<string, boolean>>;
  setActive(id: string | null): void;
  setTaskMinutes(taskId: string, minutes: number | undefined): void;
  setChunkMinutes(taskId: string, chunkId: string, minutes: number | undefined): void;
}

/** A task, or one of its steps with the task that it belongs to. */
export interface Item {
  task: Task;
  chunk?: Chunk;
}

export function findItem(tasks: readonly Task[], id: string | null): Item | undefined {
  if (id === null) return undefined;
  for (const task of tasks) {
    if (task.id === id) return { task };
    const chunk = task.chunks.find((step) => step.id === id);
    if (chunk) return { task, chunk };
  }
  return undefined;
}

export const tasks: Slice<Tasks> = (set) => ({
  tasks: [],
  activeId: null,
  currentDay: null,
  taskCollapse: {},
  setActive: (activeId) => set({ activeId }),
  setTaskMinutes: (taskId, minutes) =>
    set(({ tasks }) => ({ tasks: tasks.map((task) => (task.id === taskId ? { ...task, minutes } : task)) })),
  setChunkMinutes: (taskId, chunkId, minutes) =>
    set(({ tasks }) => ({
      tasks: tasks.map((task) =>
        task.id === taskId
          ? { ...task, chunks: task.chunks.map((chunk) => (chunk.id === chunkId ? { ...chunk, minutes } : chunk)) }
          : task,
      ),
    })),
});
