import { useEffect, useReducer, useState } from 'react';
import type { Day } from '../../../../../shared/days';
import type { ArchivedTask } from '../../../../../shared/tasks';
import type { PastItem } from '../../../store/credit';
import { useTovrin } from '../../../store/index';

const withDone = (tasks: readonly ArchivedTask[], { taskIndex, chunkIndex }: PastItem): ArchivedTask[] =>
  tasks.map((task, at) => {
    if (at !== taskIndex) return task;
    if (chunkIndex === undefined) return { ...task, done: true };
    return { ...task, chunks: task.chunks.map((step, nth) => (nth === chunkIndex ? { ...step, done: true } : step)) };
  });

/**
 * The tasks of a past day, as they were last read; nothing before that. `again` reads them anew; `finish` does so for one
 * that is done now, and until they have come nobody can do it twice.
 */
export function useYesterday(day: Day | undefined) {
  const [read, setRead] = useState<{ day: Day; tasks: readonly ArchivedTask[] }>();
  const [failed, setFailed] = useState(false);
  const [times, again] = useReducer((times: number) => times + 1, 0);
  const changes = useTovrin((state) => state.pastChanges);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each time it is read anew.
  useEffect(() => {
    if (!day) return;
    let gone = false;
    const take = (change: () => void) => !gone && change();
    window.api.history.list().then(
      (days) =>
        take(() => {
          setRead({ day, tasks: days.find(({ date }) => date === day)?.tasks ?? [] });
          setFailed(false);
        }),
      () => take(() => setFailed(true)),
    );
    return () => {
      gone = true;
    };
  }, [day, times, changes]);
  const tasks = read?.day === day ? read?.tasks : undefined;
  const finish = (item: PastItem) => {
    setRead((read) => read && { ...read, tasks: withDone(read.tasks, item) });
    again();
  };
  return { tasks, failed: failed && !tasks, again, finish };
}
