import type { Translate } from '../../i18n/translate';
import { type Day, weekdayOf } from '../days';
import { isRecord, type Json, text, whole } from '../read';
import { normalizedTimes } from '../recurrence';
import { DEFAULT_PROJECT_ID } from '../tags';
import type { Recurrence, Template, TemplatePeriod } from '../templates';
import {
  buildDraft,
  effectiveRow,
  isApplied,
  isEdited,
  ownDraft,
  type PlanDraft,
  type PlanIntent,
  step,
} from './draft';
import {
  collapse,
  docRows,
  fold,
  labelOf,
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

/** The draft with one edit. What follows from it comes with the next `step`. */
export function applyEdit(draft: PlanDraft, edit: PlanEdit): PlanDraft {
  const change = (intent: PlanIntent): PlanIntent => {
    if (intent.key !== edit.key) return intent;
    if (edit.op !== 'patch') return { ...intent, disposition: edit.op === 'drop' ? 'drop' : 'apply' };
    return { ...intent, draft: set({ ...intent.draft, ...edit.value }) as typeof intent.draft };
  };
  return { ...draft, [edit.kind]: draft[edit.kind].map(change) };
}

/** What the names in the document have become. */
interface NameBook {
  /** By the id of a project or tag. */
  project: Map<string, string>;
  tag: Map<string, string>;
  /** New names by folded old ones. */
  renamed: { project: Map<string, string>; tag: Map<string, string> };
  /** Folded names of what is dropped. */
  gone: { project: Set<string>; tag: Set<string> };
  /** Ids by folded names, old and new. */
  tagId: Map<string, string>;
  /** Tags that stay as they are, by id. */
  keptTags: Map<string, string>;
}

function nameBook(draft: PlanDraft, live: PlanLibrary): NameBook {
  const idToName = (rows: readonly { id: string; name: string }[]) => new Map(rows.map(({ id, name }) => [id, name]));
  const book: NameBook = {
    project: idToName(live.projects),
    tag: idToName(live.tags),
    renamed: { project: new Map(), tag: new Map() },
    gone: { project: new Set(), tag: new Set() },
    tagId: new Map(live.tags.map(({ id, name }) => [fold(name), id])),
    keptTags: new Map(),
  };
  const note = (what: 'project' | 'tag', intent: PlanIntent<'projects' | 'tags'>) => {
    const { key, base, seed } = intent;
    const name = collapse(intent.draft.name);
    const before = [base?.name ?? seed.name, seed.name].map(fold);
    if (!isApplied(intent)) {
      book[what].delete(key);
      for (const old of before) book.gone[what].add(old);
      return;
    }
    book[what].set(key, name);
    for (const old of before) if (old !== fold(name)) book.renamed[what].set(old, name);
  };
  for (const intent of draft.projects) note('project', intent);
  for (const intent of draft.tags) {
    const { key, base, seed } = intent;
    note('tag', intent);
    for (const { name } of [base ?? seed, seed, intent.draft]) book.tagId.set(fold(name), key);
    if (!isApplied(intent) && base) book.keptTags.set(key, base.name);
  }
  return book;
}

function refName(book: NameBook, what: 'project' | 'tag', name: unknown): string | undefined {
  if (typeof name !== 'string' || book.gone[what].has(fold(name))) return undefined;
  return book.renamed[what].get(fold(name)) ?? collapse(name);
}

/** A tag that the row has already keeps being named, also where what the document makes of it is dropped. */
function refTags(book: NameBook, names: readonly unknown[], has: readonly string[] = []): string[] {
  return names.flatMap((name) => {
    const id = typeof name === 'string' ? book.tagId.get(fold(name)) : undefined;
    if (id === undefined || !has.includes(id)) return refName(book, 'tag', name) ?? [];
    return book.keptTags.get(id) ?? book.tag.get(id) ?? collapse(text(name));
  });
}

/** Every rule can be written after this. */
export function normRecurrence(recurrence: Recurrence, today: Day): Recurrence {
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

export const emitRepeat = (recurrence: Recurrence, today: Day): PlanRepeat | undefined =>
  toRepeat(normRecurrence(recurrence, today));

export const emitPeriods = (periods: readonly TemplatePeriod[] | undefined, today: Day): PlanPeriod[] =>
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

  function emitEntry(intent: PlanIntent<'projects' | 'tags'>, row: Json | undefined): Json | undefined {
    const { base, seed, draft: now } = intent;
    if (!row && sameRow('projects', now, seed)) return undefined;
    const node: Json = { ...row, name: collapse(now.name) };
    patch(node, { color: [row && seed.color, now.color] }, !base);
    const isArchived = (one: object) => 'archived' in one && one.archived === true;
    if (isArchived(now) !== isArchived(seed) || (!row && isArchived(now))) node.archive = isArchived(now);
    return withRef(node, base);
  }

  const projectName = (id: string | undefined) => book.project.get(id ?? DEFAULT_PROJECT_ID);
  const tagNames = (ids: readonly string[] | undefined) =>
    (ids ?? []).flatMap((id) => book.tag.get(id) ?? book.keptTags.get(id) ?? []);
  const steps = ({ chunks }: Template) =>
    chunks.map(({ title, minutes, tags }) => ({
      title: title.trim(),
      ...set({ minutes, tags: tags?.length ? tagNames(tags) : undefined }),
    }));

  /** The names in a row of the document, as they are now. */
  function renamed(row: Json, now: Template): Json {
    const node = { ...row };
    if (Object.hasOwn(row, 'project')) {
      const project = refName(book, 'project', row.project);
      if (project === undefined) delete node.project;
      else node.project = project;
    }
    if (Array.isArray(row.tags)) node.tags = refTags(book, row.tags, now.tags);
    if (Array.isArray(row.steps)) {
      node.steps = row.steps.map((entry: unknown, at) =>
        isRecord(entry) && Array.isArray(entry.tags)
          ? { ...entry, tags: refTags(book, entry.tags, now.chunks[at]?.tags) }
          : entry,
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
      const name = base && project === normProjectId(base.projectId) ? undefined : projectName(project);
      if (name === undefined) delete node.project;
      else node.project = name;
    }
    if (!same(seed.tags, now.tags)) node.tags = tagNames(now.tags);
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
    const made = new Set(
      intents.filter((one) => isApplied(one) && !one.base).map((one) => fold(labelOf(effectiveRow(one)))),
    );
    const nodes = intents.flatMap((intent) => {
      const { key, base, docIndex } = intent;
      let node: Json | undefined;
      if (isApplied(intent)) node = emit(intent, docIndex === undefined ? undefined : rows[docIndex]);
      else if (base && made.has(fold(labelOf(base)))) {
        // Named, so that the new row of that name does not take it for its own.
        node = { [kind === 'recurring' ? 'title' : 'name']: labelOf(base), ref: base.id };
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
      const now = ownDraft(intent) as unknown as Json;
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
