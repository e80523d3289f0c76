import { archived } from '../../../shared/archive';
import { finite, isRecord, type Json, list, text } from '../../../shared/read';
import type { Dated, Named, SyncSnapshot } from '../../../shared/snapshot';
import type { Task } from '../../../shared/tasks';
import type { Unsent } from './ledger';

type Past = Pick<SyncSnapshot, 'history' | 'tasks' | 'deletedTaskIds' | 'deletedChunkIds'>;

/** Whether this device has a change of the row that the service lacks: of the task, or of its day since that was over. */
type IsEdited = (row: Json) => boolean;

const rowsOf = (value: unknown): Json[] => list(value, (row) => (isRecord(row) ? row : undefined));

/**
 * Past days, the newest first, with each task once. Devices put a day away by themselves, some of them late, and with what
 * they knew of it:
 *
 * - A task lies in the day in which the service has it.
 * - What the other side still has on its list has been changed there since: it goes into the history as it is there.
 * - Only one side has put it away, and the other says that it was deleted: then its user has deleted it.
 * - A step that was deleted is in none.
 */
export function mergeHistory(local: Past, server: Past, unsent: Pick<Unsent, 'has'>): Dated[] {
  const places = new Map<unknown, string>();
  for (const { date, tasks } of server.history) for (const { id } of rowsOf(tasks)) if (id) places.set(id, date);
  /** The rows of this device, by the day in which they belong. */
  const mine = new Map<string, Json[]>();
  for (const { date, tasks } of local.history) {
    for (const row of rowsOf(tasks)) {
      const day = places.get(row.id) ?? date;
      mine.set(day, [...(mine.get(day) ?? []), row]);
    }
  }
  const deleted = { here: new Set<unknown>(local.deletedTaskIds), there: new Set<unknown>(server.deletedTaskIds) };
  const deletedSteps = new Set<unknown>([...local.deletedChunkIds, ...server.deletedChunkIds]);
  const onList = {
    here: new Map(local.tasks.map((task) => [task.id, task])),
    there: new Map(server.tasks.map((task) => [task.id, task])),
  };

  function mergeDay(date: string): Dated {
    const [ours, theirs] = [local, server].map(({ history }) => history.find((day) => day.date === date));
    const isEdited: IsEdited = ({ id }) => unsent.has('other', date) || unsent.has('tasks', text(id));
    const asLast = (row: Json): Json => {
      const task = onList[isEdited(row) ? 'here' : 'there'].get(text(row.id));
      return task ? mergeRow(archivedRow(task), row, true) : row;
    };
    const tasks = mergeRows(
      { rows: mine.get(date) ?? [], gone: deleted.there },
      { rows: rowsOf(theirs?.tasks), gone: deleted.here },
      isEdited,
    );
    // As when a device puts a day away.
    const freeFocusSeconds = Math.max(finite(ours?.freeFocusSeconds, 0), finite(theirs?.freeFocusSeconds, 0));
    return {
      ...(theirs ?? ours),
      date,
      tasks: tasks.map((row) => withoutSteps(asLast(row), deletedSteps)),
      freeFocusSeconds,
    };
  }

  const dates = new Set([...local.history, ...server.history].map(({ date }) => date));
  return [...dates].sort().reverse().map(mergeDay).filter(saysSomething);
}

/** No device keeps other days. */
export const saysSomething = ({ tasks, freeFocusSeconds }: Dated): boolean =>
  rowsOf(tasks).length > 0 || Boolean(freeFocusSeconds);

const archivedRow = (task: Named): Json =>
  archived({ ...task, chunks: rowsOf(task.chunks) } as unknown as Task) as unknown as Json;

function withoutSteps(row: Json, gone: ReadonlySet<unknown>): Json {
  const steps = rowsOf(row.chunks);
  return steps.some(({ id }) => gone.has(id)) ? { ...row, chunks: steps.filter(({ id }) => !gone.has(id)) } : row;
}

interface Side {
  rows: readonly Json[];
  /** What the other side has deleted. */
  gone?: ReadonlySet<unknown>;
}

/** In the service's order, with what only this device has at the end. */
function mergeRows(local: Side, server: Side, isEdited: IsEdited): Json[] {
  const partners = pairRows(local.rows, server.rows);
  const paired = new Set(partners.values());
  return [
    ...server.rows.flatMap((theirs) => {
      const mine = partners.get(theirs);
      if (mine) return [mergeRow(mine, theirs, isEdited(mine))];
      return server.gone?.has(theirs.id) ? [] : [theirs];
    }),
    ...local.rows.filter((mine) => !paired.has(mine) && !local.gone?.has(mine.id)),
  ];
}

/** What was done stays done, and the longer time counts. The rest is the service's, unless it was edited here. */
function mergeRow(mine: Json, theirs: Json, edited: boolean): Json {
  const minutes = Math.max(finite(mine.minutes, 0), finite(theirs.minutes, 0));
  const merged: Json = {
    ...(edited ? mine : theirs),
    id: theirs.id || mine.id || undefined,
    done: mine.done === true || theirs.done === true,
    minutes: minutes || undefined,
  };
  const steps = (row: Json): Side => ({ rows: rowsOf(row.chunks) });
  if (mine.chunks || theirs.chunks) merged.chunks = mergeRows(steps(mine), steps(theirs), () => edited);
  return merged;
}

/** By the service's rows, those of this device that are the same: by id, or by title where one has no id. */
function pairRows(local: readonly Json[], server: readonly Json[]): Map<Json, Json> {
  const partners = new Map<Json, Json>();
  if (![...local, ...server].some(({ id }) => id)) {
    for (const [at, theirs] of server.entries()) if (local[at]) partners.set(theirs, local[at]);
    return partners;
  }
  const free = new Set(local);
  const pair = (fits: (mine: Json, theirs: Json) => boolean) => {
    for (const theirs of server) {
      const mine = partners.has(theirs) ? undefined : [...free].find((row) => fits(row, theirs));
      if (!mine) continue;
      partners.set(theirs, mine);
      free.delete(mine);
    }
  };
  pair((mine, theirs) => Boolean(theirs.id) && mine.id === theirs.id);
  pair((mine, theirs) => !(mine.id && theirs.id) && mine.title === theirs.title);
  return partners;
}
