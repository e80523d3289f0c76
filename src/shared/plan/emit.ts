import type { Translate } from '../../i18n/translate';
import { type Day, weekdayOf } from '../days';
import { collapse, fold } from '../letters';
import { isRecord, type Json, whole } from '../read';
import { normalizedTimes } from '../recurrence';
import { DEFAULT_PROJECT_ID } from '../tags';
import type { Recurrence, Template, TemplatePeriod } from '../templates';
import {
  buildDraft,
  draftWithoutProject,
  effectiveRow,
  isApplied,
  isEdited,
  type PlanDraft,
  type PlanIntent,
  step,
} from './draft';
import {
  docRows,
  labelOf,
  libraryRows,
  normProjectId,
  PLAN_EVERY_N,
  PLAN_MONTH_DAY,
  type PlanKind,
  type PlanLibrary,
  type PlanPeriod,
  type PlanRepeat,
  type PlanRows,
  PREVIEW_TABS,
  same,
  sameRow,
} from './format';
import { set } from './read';
import { toRepeat } from './save';

/**
 * Edits what an import will do, and writes it as a document again: whatever the user has changed passes the same check as
 * what a chatbot has written.
 */

export type PlanEdit = {
  [Kind in PlanKind]: { kind: Kind; key: string } & (
    | { op: 'drop' | 'restore' }
    /** Fields without a value are emptied. */
    | { op: 'patch'; value: Partial<PlanRows[Kind]> }
  );
}[PlanKind];

/** The draft with one edit. Its consequences come with the next `step`. */
export function applyEdit(draft: PlanDraft, edit: PlanEdit): PlanDraft {
  const change = (intent: PlanIntent): PlanIntent => {
    if (intent.key !== edit.key) return intent;
    if (edit.op !== 'patch') return { ...intent, disposition: edit.op === 'drop' ? 'drop' : 'apply' };
    return { ...intent, draft: set({ ...intent.draft, ...edit.value }) as typeof intent.draft };
  };
  return { ...draft, [edit.kind]: draft[edit.kind].map(change) };
}

/** The names of projects and tags as they will be, by their ids. A project that is dropped has none: no task goes there. */
function nameBook(draft: PlanDraft, live: PlanLibrary) {
  const projects = new Map(live.projects.map(({ id, name }) => [id, name]));
  const tags = new Map(live.tags.map(({ id, name }) => [id, name]));
  for (const intent of draft.projects) {
    if (isApplied(intent)) projects.set(intent.key, collapse(intent.draft.name));
    else projects.delete(intent.key);
  }
  // A tag that is dropped stays with those that have it.
  for (const intent of draft.tags) if (isApplied(intent)) tags.set(intent.key, collapse(intent.draft.name));
  return {
    project: (id = DEFAULT_PROJECT_ID) => projects.get(id),
    tags: (ids: readonly string[] = []) => ids.flatMap((id) => tags.get(id) ?? []),
  };
}

/** Every rule can be written after this. */
function normRecurrence(recurrence: Recurrence, today: Day): Recurrence {
  const times = normalizedTimes(recurrence);
  const rule = ((): Recurrence => {
    switch (recurrence.type) {
      case 'weekly': {
        const weekdays = [...new Set(recurrence.weekdays.filter((day) => day >= 0 && day <= 6))].sort();
        return { type: 'weekly', weekdays: weekdays.length > 0 ? weekdays : [weekdayOf(today)] };
      }
      case 'everyNDays':
        return { type: 'everyNDays', n: whole(recurrence.n, PLAN_EVERY_N.min, PLAN_EVERY_N.max, PLAN_EVERY_N.min) };
      case 'monthly':
        return { type: 'monthly', day: whole(recurrence.day, PLAN_MONTH_DAY.min, PLAN_MONTH_DAY.max, 1) };
      default:
        return { type: 'daily' };
    }
  })();
  return times.length > 0 ? { ...rule, times } : rule;
}

const emitRepeat = (recurrence: Recurrence, today: Day): PlanRepeat | undefined =>
  toRepeat(normRecurrence(recurrence, today));

const emitPeriods = (periods: readonly TemplatePeriod[] | undefined, today: Day): PlanPeriod[] =>
  (periods ?? []).map(({ from, to, recurrence, minutes, priority }) =>
    set({ from, to, repeat: recurrence && emitRepeat(recurrence, today), minutes, priority }),
  );

/** Writes the fields that the user has changed. Only a new row can lose one. */
function patch(node: Json, fields: Record<string, [before: unknown, after: unknown]>, clearable: boolean): void {
  for (const [key, [before, after]] of Object.entries(fields)) {
    if (same(before, after)) continue;
    if (after !== undefined) node[key] = after;
    else if (clearable) delete node[key];
  }
}

/** A row that exists is named by its id, a new one has none. */
const withRef = (node: Json, base: { id: string } | undefined): Json => {
  const { ref: _, ...rest } = node;
  return base ? { ...rest, ref: base.id } : rest;
};

/** Which rows of a document came from which intents. It goes with the document. */
const EMITTED_KEYS = new WeakMap<object, Record<PlanKind, string[]>>();

export const emittedKeys = (doc: object): Record<PlanKind, string[]> =>
  EMITTED_KEYS.get(doc) ?? { projects: [], tags: [], recurring: [] };

export function emitDocument(draft: PlanDraft, doc: unknown, live: PlanLibrary, today: Day): Json {
  const document = isRecord(doc) ? doc : {};
  const book = nameBook(draft, live);

  function emitEntry(intent: PlanIntent<'projects' | 'tags'>, row: Json | undefined): Json {
    const { base, seed, draft: now } = intent;
    const node: Json = { ...row, name: collapse(now.name) };
    // A new tag gets the colour that it was shown with.
    patch(node, { color: [base ? seed.color : row?.color, now.color] }, !base);
    const isArchived = (one: object) => 'archived' in one && one.archived === true;
    if (isArchived(now) !== isArchived(seed) || (!row && isArchived(now))) node.archive = isArchived(now);
    return withRef(node, base);
  }

  const steps = ({ chunks }: Template) =>
    chunks.map(({ title, minutes, tags }) => ({
      title: title.trim(),
      ...set({ minutes, tags: tags?.length ? book.tags(tags) : undefined }),
    }));

  /** A row of the document with the names as they are now. */
  function renamed(row: Json, now: Template): Json {
    const { project, ...node } = row;
    if (project !== undefined) Object.assign(node, set({ project: book.project(now.projectId) }));
    if (Array.isArray(row.tags)) node.tags = book.tags(now.tags);
    if (Array.isArray(row.steps)) {
      node.steps = row.steps.map((entry: unknown, at) =>
        isRecord(entry) && Array.isArray(entry.tags) ? { ...entry, tags: book.tags(now.chunks[at]?.tags) } : entry,
      );
    }
    return node;
  }

  function emitTask(intent: PlanIntent<'recurring'>, row: Json | undefined): Json | undefined {
    const { base, seed, archivedByProject } = intent;
    const now = effectiveRow(intent);
    const own = archivedByProject ? { ...now, archived: seed.archived } : now;
    if (!row && sameRow('recurring', own, seed)) return undefined;
    const node: Json = { ...(row && renamed(row, now)), title: now.title.trim() };

    const repeat = emitRepeat(now.recurrence, today);
    if (repeat && !same(seed.recurrence, now.recurrence)) node.repeat = repeat;
    const project = normProjectId(now.projectId);
    if (project !== normProjectId(seed.projectId)) {
      // Back in its own project, the row that exists has only to stay there.
      const name = base && project === normProjectId(base.projectId) ? undefined : book.project(project);
      if (name === undefined) delete node.project;
      else node.project = name;
    }
    if (!same(seed.tags, now.tags)) node.tags = book.tags(now.tags);
    patch(
      node,
      {
        minutes: [seed.minutes, now.minutes],
        priority: [seed.priority, now.priority],
        color: [seed.color, now.color],
      },
      !base,
    );
    if (!same(steps(seed), steps(now))) node.steps = steps(now);
    if (!same(seed.periods, now.periods)) node.periods = emitPeriods(now.periods, today);
    if (Boolean(own.archived) !== Boolean(seed.archived)) node.archive = own.archived === true;
    return withRef(node, base);
  }

  const emitters = { projects: emitEntry, tags: emitEntry, recurring: emitTask };
  const keys: Record<PlanKind, string[]> = { projects: [], tags: [], recurring: [] };
  const emitted = PREVIEW_TABS.map((kind) => {
    const rows = docRows(document[kind]);
    const intents: readonly PlanIntent[] = draft[kind];
    const emit = emitters[kind] as (intent: PlanIntent, row: Json | undefined) => Json | undefined;
    const there = new Map(libraryRows(live, kind).map((row) => [row.id, row as PlanRows[PlanKind]]));
    const made = new Set(
      intents.filter((one) => isApplied(one) && !there.has(one.key)).map((one) => fold(labelOf(effectiveRow(one)))),
    );
    const nodes = intents.flatMap((intent) => {
      const { key, docIndex } = intent;
      const kept = there.get(key);
      let node: Json | undefined;
      if (isApplied(intent)) node = emit(intent, docIndex === undefined ? undefined : rows[docIndex]);
      else if (kept && made.has(fold(labelOf(kept)))) {
        // Named, so that the new row of that name does not take it for its own.
        node = { [kind === 'recurring' ? 'title' : 'name']: labelOf(kept), ref: key };
      }
      if (!node) return [];
      keys[kind].push(key);
      return [node];
    });
    return [kind, nodes] as const;
  });
  const made = { ...document, ...Object.fromEntries(emitted) };
  EMITTED_KEYS.set(made, keys);
  return made;
}

/** A new draft of the same document for a library that has changed, with the edits of the one before. `dropped` counts those that are lost. */
export function rebuildDraft(
  previous: PlanDraft,
  { live, plan, doc, t }: { live: PlanLibrary; plan: PlanLibrary; doc: unknown; t: Translate },
): { draft: PlanDraft; dropped: number } {
  let draft = buildDraft(live, plan, doc);
  let dropped = 0;
  for (const kind of PREVIEW_TABS) {
    const kept = new Set(draft[kind].map(({ key }) => key));
    const edited = (draft: PlanDraft, edit: object) => applyEdit(draft, { kind, ...edit } as PlanEdit);
    for (const intent of previous[kind] as readonly PlanIntent[]) {
      const { key, seed, disposition } = intent;
      if (!isEdited(kind, intent)) continue;
      if (!kept.has(key)) {
        dropped += 1;
        continue;
      }
      draft = edited(draft, { key, op: disposition === 'drop' ? 'drop' : 'restore' });
      const before = seed as unknown as Json;
      const now = draftWithoutProject(intent) as unknown as Json;
      const changed = Object.keys({ ...before, ...now }).filter((field) => !same(before[field], now[field]));
      if (changed.length === 0) continue;
      draft = edited(draft, {
        key,
        op: 'patch',
        value: Object.fromEntries(changed.map((field) => [field, now[field]])),
      });
    }
  }
  return { draft: step(draft, live, t), dropped };
}
