import { type Day, today } from '../../../shared/days';
import { readTaskDocument } from '../../../shared/readTasks';
import type { Chunk, Task } from '../../../shared/tasks';
import type { Slice } from './slice';

export interface Tasks {
  /** Today's tasks and those planned for later, in the user's order. */
  tasks: readonly Task[];
  /** The task or step that a focus is credited to. */
  activeId: string | null;
  /** The day that the list belongs to; null while the list could not be read. */
  currentDay: Day | null;
  /** By task, whether its card is folded; without an entry it is. */
  taskCollapse: Readonly<Record<string, boolean>>;
  setActive(id: string | null): void;
  setTaskMinutes(taskId: string, minutes: number | undefined): void;
  setChunkMinutes(taskId: string, chunkId: string, minutes: number | undefined): void;
  /** Takes over the list of today from the core, unless the page has it. */
  checkDayRollover(): Promise<void>;
}

/** A task; or one of its steps, with the task that it belongs to. */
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

/** The list with one of its tasks or steps changed. */
export const changeItem = (
  tasks: readonly Task[],
  id: string,
  change: <Of extends Task | Chunk>(item: Of) => Of,
): readonly Task[] =>
  tasks.map((task) => {
    if (task.id === id) return change(task);
    if (!task.chunks.some((chunk) => chunk.id === id)) return task;
    return { ...task, chunks: task.chunks.map((chunk) => (chunk.id === id ? change(chunk) : chunk)) };
  });

export const tasks: Slice<Tasks> = (set, get) => {
  const setMinutes = (id: string, minutes: number | undefined) => {
    set(({ tasks }) => ({ tasks: changeItem(tasks, id, (item) => ({ ...item, minutes })) }));
    get().schedulePersist();
  };
  return {
    tasks: [],
    activeId: null,
    currentDay: null,
    taskCollapse: {},
    setActive(activeId) {
      set({ activeId });
      get().schedulePersist();
    },
    setTaskMinutes: setMinutes,
    setChunkMinutes: (_taskId, chunkId, minutes) => setMinutes(chunkId, minutes),
    async checkDayRollover() {
      const { currentDay, tz, tasks: before } = get();
      if (currentDay !== null && currentDay >= today(tz)) return;
      // The answer takes the list's place: it has to know of what is not saved yet.
      get().flushPendingPersist();
      const answer = readTaskDocument(await get().readList('tasks', () => window.api.tasks.rollover()));
      if (get().tasks !== before) return get().checkDayRollover();
      set(({ activeId, timer }) => {
        // A focus that runs over midnight stays with its item, if that goes on too.
        const goesOn = timer?.kind === 'focus' && findItem(answer.tasks, activeId) !== undefined;
        return { ...answer, currentDay: answer.currentDay ?? null, activeId: goesOn ? activeId : answer.activeId };
      });
    },
  };
};
