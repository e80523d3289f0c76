import { expect, onTestFinished, test, vi } from 'vitest';
import { type Random, randomFrom } from '../../../../test/support/random';
import { stopTime } from '../../../../test/support/time';
import { coreWithTimer } from '../testing/fakeTimer';
import { aStep, aTask, aView } from '../testing/fixtures';
import { useTovrin } from './index';

const state = useTovrin.getState;

/** A core that adds up what it is told, with an hour of unsorted focus. */
function book() {
  const day = { bank: 3600, claimed: 0, task: 0, subtask: 0, tags: {} as Record<string, number>, projects: 0 };
  const view = () => aView({ unsortedFocusSeconds: day.bank, focusMaxBlockKnown: true, focusMaxBlockMinutes: 60 });
  const change = (by: Partial<typeof day>) => {
    Object.assign(day, by);
    return view();
  };
  return {
    day,
    view: view(),
    answers: {
      progression: {
        get: view,
        adjustFocus: (seconds: number) => change({ claimed: day.claimed + seconds }),
        refundUnsorted: (seconds: number) => change({ bank: day.bank + seconds }),
        allocateUnsorted(seconds: number) {
          const moved = Math.min(seconds, day.bank);
          return { view: change({ bank: day.bank - moved }), moved };
        },
        recordTaskDone: (of: 'task' | 'subtask' = 'task') => change({ [of]: day[of] + 1 }),
        recordTaskUndone: (of: 'task' | 'subtask' = 'task') => change({ [of]: day[of] - 1 }),
      },
      tags: {
        recordTime(ids: readonly string[], seconds: number) {
          for (const id of ids) day.tags[id] = (day.tags[id] ?? 0) + seconds;
        },
      },
      projects: {
        recordTime: (_: unknown, __: unknown, seconds: number) => void change({ projects: day.projects + seconds }),
      },
    },
  };
}

/** Something that a user does to the list. */
function act({ pick, below, chance }: Random): void {
  const { tasks, addTask, addChunk, duplicateTask, deleteTask } = state();
  const task = pick(tasks);
  if (!task || chance(0.1)) return void addTask('New', { minutes: below(90) });
  const chunk = pick(task.chunks);
  const minutes = pick([undefined, 5, 25, 90]);
  const actions = [
    () => addChunk(task.id, 'Step', { minutes, tags: pick([undefined, ['home']]) }),
    () => duplicateTask(task.id),
    () => deleteTask(task.id),
    () => (chunk ? state().setAllChunksDone(task.id, chance(0.5)) : state().toggleTaskAndReorder(task.id)),
    () => (chunk ? state().toggleChunk(task.id, chunk.id) : state().toggleTask(task.id)),
    () => (chunk ? state().setChunkMinutes(task.id, chunk.id, minutes) : state().setTaskMinutes(task.id, minutes)),
    () => (chunk?.done || task.done ? state().editCreditedTime(task.id, chunk?.id, below(9000)) : undefined),
    () => state().allocateUnsorted(below(3000), task.id, chunk?.id),
    () => chunk && state().deleteChunk(task.id, chunk.id),
    () => chunk && state().duplicateChunk(task.id, chunk.id),
  ];
  pick(actions)();
}

/** The core has answered. */
async function answered(): Promise<void> {
  for (let step = 0; step < 20; step++) await null;
}

test('whatever is done to a list, nothing is left of it when all is deleted', async () => {
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
  const first = Math.floor(Math.random() * 1e9);
  for (let seed = first; seed < first + 100; seed++) {
    const { day, view, answers } = book();
    coreWithTimer(answers);
    const house = aTask('House', { chunks: [aStep('Sweep', { minutes: 10 })] });
    useTovrin.setState({ tasks: [aTask('Essay', { minutes: 25, tags: ['school'] }), house], progression: view });
    const random = randomFrom(seed);
    for (let turn = 0; turn < 60; turn++) {
      act(random);
      if (random.chance(0.5)) await answered();
    }
    await answered();
    for (const { id } of state().tasks) state().deleteTask(id);
    await answered();
    const tags = Object.fromEntries(Object.keys(day.tags).map((id) => [id, 0]));
    expect(day, `seed ${seed}`).toEqual({ bank: 3600, claimed: 0, task: 0, subtask: 0, tags, projects: 0 });
  }
});
