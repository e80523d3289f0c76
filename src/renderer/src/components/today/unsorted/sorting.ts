import type { Day } from '../../../../../shared/days';
import { DEFAULT_PROJECT_ID } from '../../../../../shared/tags';
import type { ArchivedChunk, ArchivedTask, Task } from '../../../../../shared/tasks';
import type { PastItem } from '../../../store/credit';
import { useTovrin } from '../../../store/index';

/** An item that unsorted focus can go to: an open step, or an open task that has none. */
export interface AllocationTarget {
  /** Its own among those of its day. */
  value: string;
  /** That of its task, which all the steps of the task have in common. */
  task: string;
  parentTitle: string;
  /** None for a task without steps. */
  childTitle?: string;
  /** Its planned minutes. */
  mins?: number;
  /** Its place in the history, for what is yesterday's. */
  past?: PastItem;
}

type Listed = Pick<ArchivedTask, 'title' | 'done' | 'minutes'> & { chunks: readonly ArchivedChunk[] };

/** The open items of a list, named by their places in it or by their ids. */
function openItems<Of extends Listed>(tasks: readonly Of[], name: (task: Of, at: number, step?: number) => string) {
  return tasks.flatMap((task, at) => {
    const { title: parentTitle, chunks } = task;
    const item = (open: Listed | ArchivedChunk, step?: number) => {
      const target: AllocationTarget = {
        value: name(task, at, step),
        task: name(task, at),
        parentTitle,
        childTitle: step === undefined ? undefined : open.title,
        mins: open.minutes || undefined,
      };
      return open.done ? [] : { target, task, at, step };
    };
    return chunks.length > 0 ? chunks.flatMap(item) : item(task);
  });
}

export const targetsOfToday = (tasks: readonly Task[]): AllocationTarget[] =>
  openItems(tasks, ({ id, chunks }, _, step = -1) => chunks[step]?.id ?? id).map(({ target }) => target);

export const targetsOfYesterday = (day: Day, tasks: readonly ArchivedTask[]): AllocationTarget[] =>
  openItems(tasks, (_, at, step) => (step === undefined ? `${at}` : `${at}.${step}`)).map(
    ({ target, task, at, step }) => ({
      ...target,
      past: {
        day,
        taskIndex: at,
        chunkIndex: step,
        id: (task.chunks[step ?? -1] ?? task).id,
        tags: task.chunks[step ?? -1]?.tags ?? task.tags ?? [],
        projectId: task.projectId ?? DEFAULT_PROJECT_ID,
      },
    }),
  );

/** How many minutes an item gets: those typed, else those planned, and never more than there are. The plan of a past day holds. */
export function amountFor({ mins, past }: AllocationTarget, typed: number | undefined, balance: number): number {
  if (past && mins !== undefined) return mins;
  return Math.min(typed ?? mins ?? balance, balance);
}

/** Gives an item its minutes, and ticks it off. False when there was no such time any more. */
export async function sortOnto({ value, task, childTitle, past }: AllocationTarget, minutes: number): Promise<boolean> {
  const { completeGraceTask, setTaskMinutes, setChunkMinutes, allocateUnsorted, toggleTask, toggleChunk } =
    useTovrin.getState();
  if (past) return completeGraceTask(past, minutes * 60);
  // With its credit there already, the tick claims no time of its own.
  if (childTitle === undefined) {
    setTaskMinutes(task, minutes);
    allocateUnsorted(minutes * 60, task);
    toggleTask(task);
  } else {
    setChunkMinutes(task, value, minutes);
    allocateUnsorted(minutes * 60, task, value);
    toggleChunk(task, value);
  }
  return true;
}

/** The same for a task that is only made now. */
export function sortOntoNew(title: string, minutes: number): void {
  const id = useTovrin.getState().addTask(title, { minutes });
  if (id) void sortOnto({ value: id, task: id, parentTitle: title }, minutes);
}
