import { rowsOf, saysSomething } from '../../../shared/past';
import { finite, type Json, text } from '../../../shared/read';
import type { Dated } from '../../../shared/snapshot';
import type { Unsent } from './ledger';

/** Whether this device has a change of the task or the step that the service lacks. */
type IsEdited = (row: Json) => boolean;

interface Past {
  history: readonly Dated[];
}

/** Past days, the newest first. The sides have agreed on the day of each task. A step that was deleted is in none. */
export function mergeHistory(
  local: Past,
  server: Past,
  unsent: Pick<Unsent, 'has'>,
  deletedSteps: ReadonlySet<unknown>,
): Dated[] {
  const [mine, theirs] = [local, server].map(({ history }) => new Map(history.map((day) => [day.date, day])));

  function mergeDay(date: string): Dated {
    const [ours, served] = [mine?.get(date), theirs?.get(date)];
    // Earlier versions noted the whole day.
    const isEdited: IsEdited = ({ id }) => unsent.has('other', date) || unsent.has('tasks', text(id));
    const theirRows = rowsOf(served?.tasks);
    const tasks = mergeRows(uncut(rowsOf(ours?.tasks), theirRows, isEdited), theirRows, isEdited);
    return {
      ...(served ?? ours),
      date,
      tasks: tasks.map((row) => withoutSteps(row, deletedSteps)),
      // As when a device puts a day away.
      freeFocusSeconds: Math.max(finite(ours?.freeFocusSeconds, 0), finite(served?.freeFocusSeconds, 0)),
    };
  }

  const dates = new Set([...local.history, ...server.history].map(({ date }) => date));
  return [...dates].sort().reverse().map(mergeDay).filter(saysSomething);
}

/** Who has done a task elsewhere, that the turn of the day has cut in two here in the middle of a focus, finds it whole. */
function uncut(local: readonly Json[], server: readonly Json[], isEdited: IsEdited): Json[] {
  return local.map((mine) => {
    const theirs = server.find(({ id, done }) => id && id === mine.id && done === true);
    if (!theirs || mine.done === true || isEdited(mine)) return mine;
    const known = new Set(rowsOf(theirs.chunks).map(({ id }) => id));
    return { ...mine, chunks: rowsOf(mine.chunks).filter((step) => known.has(step.id) || isEdited(step)) };
  });
}

function withoutSteps(row: Json, gone: ReadonlySet<unknown>): Json {
  const steps = rowsOf(row.chunks);
  return steps.some(({ id }) => gone.has(id)) ? { ...row, chunks: steps.filter(({ id }) => !gone.has(id)) } : row;
}

/** In the service's order, with what only this device has at the end. */
function mergeRows(local: readonly Json[], server: readonly Json[], isEdited: IsEdited): Json[] {
  const partners = pairRows(local, server);
  const paired = new Set(partners.values());
  return [
    ...server.map((theirs) => {
      const mine = partners.get(theirs);
      return mine ? mergeRow(mine, theirs, isEdited) : theirs;
    }),
    ...local.filter((mine) => !paired.has(mine)),
  ];
}

/** A task that was done stays done. The rest is the service's, unless it was edited here. */
export function mergeRow(mine: Json, theirs: Json, isEdited: IsEdited): Json {
  const edited = isEdited(mine);
  const { minutes, sortedSeconds, loggedSeconds } = counted(mine, theirs, edited);
  const merged: Json = {
    ...(edited ? mine : theirs),
    id: theirs.id || mine.id || undefined,
    done: mine.done === true || theirs.done === true,
    minutes: finite(minutes, 0) || undefined,
    sortedSeconds,
    loggedSeconds,
  };
  if (mine.chunks || theirs.chunks)
    merged.chunks = mergeRows(rowsOf(mine.chunks), rowsOf(theirs.chunks), (step) => edited || isEdited(step));
  return merged;
}

/**
 * Focus that was sorted onto it counts, and no plan: the last sorting wins. Where nobody has edited it, the longer time
 * does: what was logged, else what was planned.
 */
function counted(mine: Json, theirs: Json, edited: boolean): Json {
  const [isSorted, isSortedThere] = [mine, theirs].map(({ sortedSeconds }) => finite(sortedSeconds, 0) > 0);
  if (isSorted !== isSortedThere) return isSorted ? mine : theirs;
  if (edited || isSorted) return edited ? mine : theirs;
  const [logged = 0, loggedThere = 0] = [mine, theirs].map(({ loggedSeconds }) => finite(loggedSeconds, 0));
  if (logged !== loggedThere) return logged > loggedThere ? mine : theirs;
  return finite(mine.minutes, 0) > finite(theirs.minutes, 0) ? mine : theirs;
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
