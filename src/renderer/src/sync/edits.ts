import type { EditKind, EditMark, EditValues } from '../../../shared/pending';
import type { ProgressionView } from '../../../shared/progression/view';
import { sameValue } from '../../../shared/same';
import type { SyncedState, TravellingSetting } from './contract';
import { ORDER_KEY, PUSH_KEY } from './ledger';

interface Named {
  readonly id: string;
}

const idsIn = (list: readonly Named[], others: ReadonlyMap<string, Named>): string[] =>
  list.map(({ id }) => id).filter((id) => others.has(id));

/**
 * The ids that have come, gone or changed, and `@order` when the others changed places. Most entries are the same
 * objects.
 */
export function changedIds(before: readonly Named[], after: readonly Named[], withOrder = false): string[] {
  if (before === after) return [];
  const known = new Map(before.map((entry) => [entry.id, entry]));
  const now = new Map(after.map((entry) => [entry.id, entry]));
  const changed = [...now.values()].filter((entry) => !sameValue(entry, known.get(entry.id))).map(({ id }) => id);
  const gone = [...known.keys()].filter((id) => !now.has(id));
  const moved = withOrder && !sameValue(idsIn(before, now), idsIn(after, known));
  return [...changed, ...gone, ...(moved ? [ORDER_KEY] : [])];
}

/** The order of the tasks is each device's own. */
const LISTS = { tasks: false, templates: true, tags: true, projects: true } as const;

/** Energy returns by itself. */
const counted = ({ progression }: SyncedState) => {
  const { energy, energyAt, ...growth } = progression ?? ({} as Partial<ProgressionView>);
  return growth;
};

/**
 * The records of the account's documents that differ between two states of the store, with the settings' new values.
 */
export function editsBetween<State extends SyncedState>(
  before: State,
  after: State,
  settings: readonly TravellingSetting<State>[],
): { mark: EditMark; values: EditValues } | null {
  const mark: Partial<Record<EditKind, string[]>> = {};
  for (const [list, withOrder] of Object.entries(LISTS) as [keyof typeof LISTS, boolean][]) {
    const changed = changedIds(before[list], after[list], withOrder);
    if (changed.length > 0) mark[list] = changed;
  }
  const edited = settings.filter(({ of, unwatched }) => !unwatched && !sameValue(of(before), of(after)));
  if (edited.length > 0) mark.settings = edited.map(({ name }) => name);
  const hasGrown =
    before.progression && before.progression !== after.progression && !sameValue(counted(before), counted(after));
  if (hasGrown) mark.other = [PUSH_KEY];
  if (Object.keys(mark).length === 0) return null;
  return { mark, values: { settings: Object.fromEntries(edited.map(({ name, of }) => [name, of(after)])) } };
}
