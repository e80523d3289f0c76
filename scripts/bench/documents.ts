/*
 * Times changes to a long list of tasks and the reading of a year of documents, on storage in a
 * temporary folder. measureDocuments writes each document before it times anything on it, and
 * reads through storage that is started anew. Its data comes from the small builders here, of
 * which `many`, `median` and `task` serve other measurements too.
 */
import { randomUUID } from 'node:crypto';
import { addDays } from '../../src/shared/days';
import { type Json, record } from '../../src/shared/read';
import { startStorage, temporaryFolder } from '../../test/support/storage';

/** Milliseconds that the documents of a busy user take, encrypted, on this machine's disk; each the median. */
export function measureDocuments(): { changeTasks: number; readYear: number } {
  const { dataFolder, remove } = temporaryFolder();
  // Each call starts another storage on the same folder, so a reader has to find what an earlier
  // one wrote.
  const start = () => {
    const { open } = startStorage({ dataFolder });
    return (file: string) => open<Json>({ file, scoped: true, empty: () => ({}), clean: record });
  };
  try {
    const document = start()('tovrin-tasks.json');
    const tasks = many(1000, () => task(5));
    document.write({ tasks });
    const changeTasks = median(60, (n) => {
      // Run n starts from the first list again and marks task n alone. From the second run on, a
      // write thus differs from the one before in two tasks: run 7 marks task 7 and leaves task 6
      // open again.
      const changed = tasks.map((task, at) => (at === n ? { ...task, done: true } : task));
      if (!document.write({ tasks: changed, activeId: null })) throw new Error('The tasks could not be written');
    });

    const year = yearOfDays();
    const open = start();
    for (const [file, value] of Object.entries(year)) open(file).write(value);
    const readYear = median(20, () => {
      const open = start();
      for (const file of Object.keys(year)) {
        // An empty object is what `empty` gives, so a document without keys counts as not read.
        if (Object.keys(open(file).read()).length === 0) throw new Error(`${file} could not be read`);
      }
    });
    return { changeTasks, readYear };
  } finally {
    remove();
  }
}

export function median(times: number, run: (n: number) => void): number {
  const taken = many(times, (n) => {
    const before = performance.now();
    run(n);
    return performance.now() - before;
  });
  // The default order would compare the numbers as text. With 60 runs this takes index 30, the
  // upper of the two in the middle; with none, 0.
  return taken.sort((a, b) => a - b)[Math.floor(times / 2)] ?? 0;
}

export const many = <T>(count: number, make: (n: number) => T): T[] => Array.from({ length: count }, (_, n) => make(n));

const item = () => ({ id: randomUUID(), title: 'Write the second chapter of the essay', done: false, minutes: 25 });

export const task = (steps: number) => ({
  ...item(),
  tags: [randomUUID()],
  projectId: 'default',
  priority: 'high',
  color: '#7c83ff',
  chunks: many(steps, item),
});

/** The documents of a daily user after a year: growth, past tasks and skies. */
function yearOfDays(): Record<string, Json> {
  // `make` runs anew for each of the 365 days, so tasks and dots get ids of their own, while
  // `growth` is one object for all days.
  const eachDay = (make: () => unknown): Json =>
    Object.fromEntries(many(365, (n) => [addDays('2025-01-01', n), make()]));
  const growth = { focusSeconds: 7200, sessions: 5, breakSeconds: 1500, freeFocusSeconds: 600, completions: 9 };
  const dot = () => ({ id: randomUUID(), ts: Date.now(), x: 0.25, y: 0.75, color: '#7c83ff', type: 'focusTask' });
  return {
    'tovrin-progression.json': { days: eachDay(() => growth) },
    'tovrin-history.json': eachDay(() => ({ tasks: many(8, () => task(3)), freeFocusSeconds: 600 })),
    'tovrin-constellations.json': { days: eachDay(() => ({ dots: many(20, dot) })) },
  };
}
