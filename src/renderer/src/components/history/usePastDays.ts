import { useEffect, useState } from 'react';
import type { Day } from '../../../../shared/days';
import { pastEdit } from '../../../../shared/pending';
import type { ArchivedChunk, ArchivedTask, HistoryDay } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { useUserKey } from '../../store/reading';
import { settledTicket } from '../../sync/scope';
import { type PastDay, withPlaces } from './pastDays';

/** The changes that can still be made to the past. A task and its steps are named by their places. */
export interface PastEdits {
  setTask(date: Day, task: number, patch: Pick<ArchivedTask, 'projectId' | 'tags'>): void;
  setStepTags(date: Day, task: number, step: number, tags: string[]): void;
}

/** The past days, the newest first, once they are read. The core's answer to an edit takes their place. */
export function usePastDays() {
  const user = useUserKey();
  const today = useTovrin((state) => state.currentDay);
  const changes = useTovrin((state) => state.pastChanges);
  const [days, setDays] = useState<readonly PastDay[]>();
  const [{ take, edits }] = useState(() => {
    let told: readonly HistoryDay[] = [];
    const take = (answer: Promise<readonly HistoryDay[]>) =>
      answer.then((days) => {
        told = days;
        setDays(withPlaces(days));
      });
    const taskAt = (date: Day, task: number) => told.find((day) => day.date === date)?.tasks[task];
    // An edit that fails leaves the days as they are, and that is seen.
    function edit(date: Day, item: ArchivedChunk | undefined, answer: Promise<readonly HistoryDay[]>): void {
      // Known at once: news from another device must not take its place.
      useTovrin.getState().schedulePushSync(pastEdit(date, item?.id));
      take(answer).catch(() => undefined);
    }
    const edits: PastEdits = {
      setTask: (date, task, patch) =>
        edit(date, taskAt(date, task), window.api.history.updateTaskMeta(date, task, patch)),
      setStepTags: (date, task, step, tags) =>
        edit(date, taskAt(date, task)?.chunks[step], window.api.history.updateChunkTags(date, task, step, tags)),
    };
    return { take, edits };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another user has other days.
  useEffect(() => setDays(undefined), [user]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: these are the reasons to read them.
  useEffect(() => {
    let wanted = true;
    settledTicket()
      .then(() => (wanted ? take(window.api.history.list()) : undefined))
      .catch(() => undefined);
    return () => {
      wanted = false;
    };
  }, [user, today, changes, take]);
  return { days, edits };
}
