import { onTestFinished, vi } from 'vitest';
import type { ProgressionView } from '../../../shared/progression/view';
import type { Task } from '../../../shared/tasks';
import { connect } from '../store/connect/index';
import { useTovrin } from '../store/index';
import type { Answers } from './fakeCore';
import { type CoreWithTimer, coreWithTimer } from './fakeTimer';

interface Start {
  activeId?: string;
  view?: ProgressionView;
  answers?: Answers;
}

/** Fills the store from a core with this list, as a page does at its start. */
export async function openPage(
  tasks: Task[] = [],
  { activeId = '', view, answers }: Start = {},
): Promise<CoreWithTimer> {
  const core = coreWithTimer(answers, { list: { tasks, activeId: activeId || null }, view });
  onTestFinished(connect());
  await vi.waitUntil(() => {
    const { hydrated, t } = useTovrin.getState();
    // At first a page has only the texts of its first frame.
    return hydrated && t('stories.next') !== 'stories.next';
  });
  return core;
}
