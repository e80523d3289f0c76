/*
 * Reads an import document against the library, gathers errors and warnings, and works out the
 * whole library as it would be afterwards, with counts of what changes. `validatePlan` opens a
 * context into which the readers report, and `checkPlan` does the work. Projects and tags come
 * first, since tasks refer to them by name and may add missing ones; then the recurring tasks, the
 * archiving that follows from projects, the counts and the size limit. Rows start as the library's
 * own objects, and one that does not change has to stay the same object, because changes are found
 * by identity. A plan is handed out only when there are no errors.
 */
import type { Translate } from '../../i18n/translate';
import type { Day } from '../days';
import { collapse, fold } from '../letters';
import { isRecord, type Json } from '../read';
import { DEFAULT_PROJECT_ID, type Project, TAG_COLORS, type Tag } from '../tags';
import type { Template } from '../templates';
import {
  byLabel,
  docName,
  docRef,
  labelOf,
  libraryRows,
  PLAN_LIBRARY_CAP,
  PLAN_NAME_MAX,
  PLAN_TITLE_MAX,
  PLAN_VERSION,
  type PlanKind,
  type PlanLibrary,
  type PlanRows,
  PREVIEW_TABS,
  sameRow,
} from './format';
import {
  EnoughErrors,
  foundValue,
  mint,
  type PlanContext,
  type PlanIssue,
  planContext,
  readBool,
  readColor,
  readList,
  readMinutes,
  readPeriods,
  readPriority,
  readRef,
  readRepeat,
  rowsIn,
  set,
  showValue,
} from './read';

/** The changes that an import makes. */
export interface PlanPreview {
  /**
   * Includes projects that are made only because a task names them.
   */
  projects: PlanCounts;
  /** They cannot be archived. */
  tags: Omit<PlanCounts, 'archive'>;
  /**
   * Includes tasks that are archived only because their project is.
   */
  recurring: PlanCounts;
  /** Remarks to read before the import. */
  notes: string[];
}
/**
 * A changed row counts in one of these only, and archiving goes before updating: a project that is
 * renamed and archived at once adds 1 to `archive` and nothing to `update`.
 */
export interface PlanCounts {
  create: number;
  update: number;
  archive: number;
}

/** `plan` is the whole library as it will be: rows that are there keep their place, new ones follow. */
export type PlanValidation =
  | { ok: true; errors: PlanIssue[]; warnings: PlanIssue[]; preview: PlanPreview; plan: PlanLibrary }
  | { ok: false; errors: PlanIssue[]; warnings: PlanIssue[]; preview: PlanPreview };

/**
 * A function and not a constant, since `countChanges` and `checkPlan` write into the object they
 * get.
 */
const emptyPreview = (): PlanPreview => ({
  projects: { create: 0, update: 0, archive: 0 },
  tags: { create: 0, update: 0 },
  recurring: { create: 0, update: 0, archive: 0 },
  notes: [],
});

const FORBIDDEN = { timeOff: 'plan.err.timeOff', tasks: 'plan.err.tasks' } as const;
/**
 * Arrays count as levels too: the document is level 0, its `projects` list 1, a row in it 2. Keys
 * of an object at level 12 are still looked at, but nothing below them.
 */
const DEEPEST = 12;

function findForbidden(value: unknown, path: string, level: number, context: PlanContext): void {
  if (level > DEEPEST || typeof value !== 'object' || value === null) return;
  if (Array.isArray(value)) {
    for (const [n, entry] of value.entries()) findForbidden(entry, `${path}[${n}]`, level + 1, context);
    return;
  }
  for (const [key, entry] of Object.entries(value)) {
    // The root has an empty path, so its keys stand without a leading dot: `tasks`, but
    // `projects[0].tasks`.
    const at = path ? `${path}.${key}` : key;
    if (key === 'timeOff' || key === 'tasks') context.err(at, FORBIDDEN[key]);
    findForbidden(entry, at, level + 1, context);
  }
}

/** Projects or tags as they are while the document is read. */
interface Shelf<Row> {
  /**
   * By id, in the order of the library. Setting an id that is there keeps its place in the map,
   * and a new one goes to the end; the order of the finished plan rests on this.
   */
  rows: Map<string, Row>;
  /** Ids. A name that a row had before leads to it too, unless another has it now: tasks of the document may still use it. */
  named: Map<string, string>;
  /** A row of the document has spoken of it. */
  claimed: Set<string>;
}

/** Of those that share a name the first has it. */
function idsByName(rows: readonly (Project | Tag)[]): Map<string, string> {
  // Later entries of a map overwrite earlier ones, hence the reversal: with ids a and b both
  // called Home, b is set first and a replaces it.
  return new Map(rows.toReversed().map(({ id, name }) => [fold(name), id]));
}

/**
 * The maps are new, but the rows in them are the library's own objects. Replace a row, do not
 * alter it.
 */
const shelf = <Row extends Project | Tag>(live: readonly Row[]): Shelf<Row> => ({
  rows: new Map(live.map((row) => [row.id, row])),
  named: idsByName(live),
  claimed: new Set(),
});

/** The colour of the next new tag: one that is still free, while there is one. */
function palette(tags: ReadonlyMap<string, Tag>) {
  // How many tags have each colour, by its lower-case form. The palette is looked up as it stands,
  // so its entries must be lower case to match.
  const used = new Map<string, number>();
  const count = (color: string, by: number) => used.set(color.toLowerCase(), (used.get(color.toLowerCase()) ?? 0) + by);
  for (const { color } of tags.values()) count(color, 1);
  return {
    count,
    // Takes the first palette colour with no tag. When all are in use it goes round by the number
    // of tags: with 10 colours and 12 tags, the one at index 2. `tags` is the living map, so the
    // tags added meanwhile count.
    next: (): string =>
      TAG_COLORS.find((color) => !used.get(color)) ?? (TAG_COLORS[tags.size % TAG_COLORS.length] as string),
  };
}

const NAMES = {
  projects: {
    missing: 'plan.err.projectNameMissing',
    long: 'plan.err.projectNameLong',
    duplicate: 'plan.err.projectNameDuplicate',
  },
  tags: {
    missing: 'plan.err.tagNameMissing',
    long: 'plan.err.tagNameLong',
    duplicate: 'plan.err.tagNameDuplicate',
  },
} as const;
export type NamedKind = keyof typeof NAMES;

/**
 * Gives the name with its white space collapsed, or reports the fault and gives undefined. The
 * length is measured after collapsing, and a name of exactly the limit passes.
 */
function readName(kind: NamedKind, value: unknown, path: string, { err }: PlanContext): string | undefined {
  const name = typeof value === 'string' ? collapse(value) : '';
  if (!name) err(path, NAMES[kind].missing);
  else if (name.length > PLAN_NAME_MAX) {
    err(path, NAMES[kind].long, { value: showValue(name), n: name.length, limit: PLAN_NAME_MAX });
  } else return name;
  return undefined;
}

interface CheckOptions {
  t: Translate;
  newId?: () => string;
  /** Recurring tasks that stay when their project is archived. */
  spared?: ReadonlySet<string>;
}

/**
 * Checks a document against the library and works out what the library would be with it. It tells every fault at once, and
 * changes nothing that it is given.
 */
export function validatePlan(document: unknown, live: PlanLibrary, today: Day, options: CheckOptions): PlanValidation {
  // Made outside the `try`, so that the `catch` can still hand out what was reported before the
  // reading broke off.
  const context = planContext(options.t, today);
  try {
    return checkPlan(document, live, context, options);
  } catch (error) {
    // Ends the reading early, yet is an ordinary refusal for the caller. Other exceptions are
    // passed on.
    if (error instanceof EnoughErrors) return refusal(context);
    throw error;
  }
}

/**
 * The preview is all zeros even if many rows were read: counts of a plan that is not handed out
 * would mislead.
 */
const refusal = ({ errors, warnings }: PlanContext): PlanValidation => ({
  ok: false,
  errors,
  warnings,
  preview: emptyPreview(),
});

function checkPlan(
  document: unknown,
  live: PlanLibrary,
  context: PlanContext,
  { t, newId = () => crypto.randomUUID(), spared }: CheckOptions,
): PlanValidation {
  const { err, warn, errors, warnings, today } = context;
  const refused = () => refusal(context);

  // Up to the version check a fault ends the reading at once, as the rest could not be understood.
  // After it faults are collected, and the refusal comes at the end.
  if (!isRecord(document)) {
    err('', 'plan.err.notObject', { value: foundValue(document) });
    return refused();
  }
  const { tovrin: marker } = document;
  if (!isRecord(marker) || !Object.hasOwn(marker, 'plan')) {
    err('tovrin.plan', 'plan.err.versionMissing', { version: PLAN_VERSION });
    return refused();
  }
  if (marker.plan !== PLAN_VERSION) {
    err('tovrin.plan', 'plan.err.version', { value: foundValue(marker.plan), version: PLAN_VERSION });
    return refused();
  }
  findForbidden(document, '', 0, context);

  const projects = shelf(live.projects);
  const tags = shelf(live.tags);
  const colors = palette(tags.rows);
  const id = () => mint(newId);
  // A section that is absent or null counts as an empty list.
  const listed = (kind: PlanKind) => rowsIn(document[kind] ?? [], kind, context);

  // Keeps the colour counts in step with the rows: the old colour is given back before the new one
  // is counted. Writing to `tags.rows` directly would make `colors.next` choose from stale counts.
  function putTag(row: Tag): void {
    const before = tags.rows.get(row.id);
    if (before) colors.count(before.color, -1);
    colors.count(row.color, 1);
    tags.rows.set(row.id, row);
  }
  const putProject = (row: Project) => void projects.rows.set(row.id, row);

  /** Both kinds are read alike: each row with a usable name goes to `put`. */
  function readEntries<Row extends Project | Tag>(
    kind: NamedKind,
    shelved: Shelf<Row>,
    put: (entry: { row: Json; at: string; name: string; color?: string; archive?: boolean; found?: Row }) => Row,
  ): void {
    const { rows, named, claimed } = shelved;
    const entries = listed(kind);
    /**
     * A row that the document renames gives its name away, wherever it stands: rows may swap their names, or pass them
     * on.
     */
    const renamed = new Set(
      entries.flatMap(({ row }) => {
        // Only a row whose `ref` is known can rename; one found by its name has that name already.
        const found = rows.get(docRef(row) ?? '');
        return found && docName(row) && fold(docName(row)) !== fold(found.name) ? found.id : [];
      }),
    );
    // Names of the rows that keep theirs. If a goes from Work to Home and b from Home to Work,
    // both are left out here, so neither name is held and both rows pass.
    const holders = idsByName([...rows.values()].filter((row) => !renamed.has(row.id)));
    const seen = new Set<string>();
    for (const { row, at } of entries) {
      const name = readName(kind, row.name, `${at}.name`, context);
      const isRepeated = name !== undefined && seen.has(fold(name));
      if (isRepeated) err(`${at}.name`, NAMES[kind].duplicate, { value: name });
      if (name !== undefined) seen.add(fold(name));
      const color = readColor(row.color, `${at}.color`, context);
      if (kind === 'tags' && Object.hasOwn(row, 'archive')) warn(`${at}.archive`, 'plan.warn.tagArchive');
      const archive = kind === 'projects' ? readBool(row.archive, `${at}.archive`, context) : undefined;
      const ref = readRef(row.ref, `${at}.ref`, context);
      // Comes after the colour, the archive flag and the ref are read, so that their faults are
      // told even for a row that is not used.
      if (name === undefined || isRepeated) continue;
      const holder = rows.get(holders.get(fold(name)) ?? '');
      // The ref goes before the name. One that leads to no row falls back on the row that holds
      // the name, and failing that a new row is made.
      const found = rows.get(ref ?? '') ?? holder;
      const isSameName = found && fold(found.name) === fold(name);
      // Refused if an earlier row has spoken of the same one, or if the name belongs to another
      // row that keeps it: a, called Work, cannot become Home while b stays Home. Where the
      // library itself has two rows called Home, a ref to the second with that name still passes.
      if (found && (claimed.has(found.id) || (holder && !isSameName))) {
        claimed.add(found.id);
        err(`${at}.name`, NAMES[kind].duplicate, { value: name });
        continue;
      }
      // A name that differs only in case or white space stays as the user has written it.
      const made = put({ row, at, name: isSameName ? found.name : name, color, archive, found });
      claimed.add(made.id);
      // The old name is not removed from `named`. After Work becomes Home, a task that says Work
      // still reaches the project, unless another row of the document takes that name.
      if (!isSameName) named.set(fold(name), made.id);
    }
  }

  readEntries('projects', projects, ({ at, name, color, archive, found }) => {
    if (archive && found?.id === DEFAULT_PROJECT_ID) err(`${at}.archive`, 'plan.err.archiveDefault');
    // `archived` is taken out, so that a project brought back has no such key at all.
    const { archived, ...rest } = found ?? { id: id() };
    // Without `archive` in the document the state stays as it was; an explicit false brings an
    // archived project back.
    const row: Project = { ...rest, name, ...set({ color }), ...((archive ?? archived) && { archived: true }) };
    // Hands back the library's own object when nothing differs. A mere copy would be counted as an
    // update.
    const kept = found && sameRow('projects', row, found) ? found : row;
    putProject(kept);
    return kept;
  });
  readEntries('tags', tags, ({ name, color, found }) => {
    // The document's colour goes first, then the one the tag has, then a free one. Each tag is put
    // before the next is read, so the free colour is chosen from up-to-date counts.
    const row: Tag = { id: found?.id ?? id(), name, color: color ?? found?.color ?? colors.next() };
    const kept = found && sameRow('tags', row, found) ? found : row;
    putTag(kept);
    return kept;
  });

  /** The id behind a name that a task uses. One that nobody has yet is made. */
  function ensure(kind: NamedKind, value: unknown, path: string): string | undefined {
    if (typeof value !== 'string') {
      err(path, 'plan.err.textExpected', { field: path, value: foundValue(value) });
      return undefined;
    }
    const name = readName(kind, value, path, context);
    if (name === undefined) return undefined;
    const { named } = kind === 'projects' ? projects : tags;
    // Also finds former names and names that an earlier task has added.
    const known = named.get(fold(name));
    if (known !== undefined) return known;
    const made = { id: id(), name };
    if (kind === 'projects') putProject(made);
    else putTag({ ...made, color: colors.next() });
    // Without this a second task with the same new name would make a second row.
    named.set(fold(name), made.id);
    return made.id;
  }
  // Gives undefined for what is not a list, else the ids without repeats: Home and home give one
  // id. Names that cannot be used are left out, their faults being reported.
  const ensureTags = (value: unknown, path: string): string[] | undefined =>
    readList(value, path, context) && [
      ...new Set((value as unknown[]).flatMap((name, n) => ensure('tags', name, `${path}[${n}]`) ?? [])),
    ];

  // Undefined leaves a task's steps as they are, while an empty list removes them.
  function readSteps(value: unknown, path: string): Template['chunks'] | undefined {
    if (!readList(value, path, context)) return undefined;
    return rowsIn(value, path, context).flatMap(({ row, at }) => {
      const title = readTitle(row.title, `${at}.title`, 'step');
      if (title === undefined) return [];
      const minutes = readMinutes(row.minutes, `${at}.minutes`, context);
      const named = Object.hasOwn(row, 'tags') ? ensureTags(row.tags, `${at}.tags`) : undefined;
      return [{ title, ...set({ minutes, tags: named?.length ? named : undefined }) }];
    });
  }
  // Titles are only trimmed, where names also have their inner white space collapsed.
  function readTitle(value: unknown, path: string, of: 'task' | 'step'): string | undefined {
    const title = typeof value === 'string' ? value.trim() : '';
    if (!title) err(path, of === 'task' ? 'plan.err.titleMissing' : 'plan.err.stepTitleMissing');
    else if (title.length > PLAN_TITLE_MAX) {
      const key = of === 'task' ? 'plan.err.titleLong' : 'plan.err.stepTitleLong';
      err(path, key, { value: showValue(title), n: title.length, limit: PLAN_TITLE_MAX });
    } else return title;
    return undefined;
  }

  const templates = new Map(live.templates.map((template) => [template.id, template]));
  // Ids of the tasks that rows of the document have already taken, so that no two rows change the
  // same one.
  const spokenOf = new Set<string>();
  // Made from the titles in the library. A task that this document adds is not in it, so a later
  // row with the same title does not write over that task.
  const titled = byLabel(live.templates);

  for (const { row, at } of listed('recurring')) {
    const has = (key: string) => Object.hasOwn(row, key);
    // Calls the reader only if the key is there. A null is therefore passed to the reader, while
    // an absent key gives undefined without a report.
    const read = <T>(key: string, reader: (value: unknown, path: string, context: PlanContext) => T | undefined) =>
      has(key) ? reader(row[key], `${at}.${key}`, context) : undefined;

    const title = readTitle(row.title, `${at}.title`, 'task');
    const minutes = read('minutes', readMinutes);
    const stepsCarryMinutes =
      Array.isArray(row.steps) && row.steps.some((step) => isRecord(step) && typeof step.minutes === 'number');
    // Only a remark: both the minutes of the task and those of its steps are kept.
    if (minutes !== undefined && stepsCarryMinutes) warn(`${at}.minutes`, 'plan.warn.stepMinutes', { value: minutes });
    const priority = read('priority', readPriority);
    const color = read('color', readColor);
    const archive = read('archive', readBool);
    const ref = read('ref', readRef);
    const recurrence = read('repeat', readRepeat);
    const periods = read('periods', readPeriods);
    const projectId = read('project', (value, path) => ensure('projects', value, path));
    const tagIds = read('tags', ensureTags);
    const steps = read('steps', readSteps);
    // Stands after the reads, so that a row without a title still has its other faults told.
    if (title === undefined) continue;

    const referred = templates.get(ref ?? '');
    // An error only for a ref. Rows that are matched by title pass over the tasks already taken.
    if (referred && spokenOf.has(referred.id)) {
      err(`${at}.ref`, 'plan.err.titleDuplicate', { value: title });
      continue;
    }
    const found = referred ?? templates.get(titled.next(title, spokenOf) ?? '');
    const single = set({ minutes, color, priority, projectId });
    if (!found) {
      // Only a new task needs `repeat`; one that is found keeps what it has.
      if (!has('repeat')) err(`${at}.repeat`, 'plan.err.repeatMissing', { title });
      if (!recurrence) continue;
      // As if it had made today's already: it begins tomorrow.
      const made = { id: id(), title, chunks: steps ?? [], recurrence, lastSpawned: today, ...single };
      // A new task in an archived project is archived too, even if its own `archive` is false.
      const isArchived = archive || projects.rows.get(projectId ?? '')?.archived;
      templates.set(made.id, {
        ...made,
        ...(tagIds?.length && { tags: tagIds }),
        ...(periods?.length && { periods }),
        ...(isArchived && { archived: true }),
      });
      spokenOf.add(made.id);
      continue;
    }
    spokenOf.add(found.id);
    // Taken out, so that the keys can be left off below when they end up empty or false. The rest,
    // such as `lastSpawned`, is carried over.
    const { tags: oldTags, periods: oldPeriods, archived, ...rest } = found;
    // An absent list keeps the old tags, an empty one removes them: `[]` is not undefined, so it
    // wins here, and its length of 0 then leaves the key off.
    const newTags = tagIds ?? oldTags;
    const newPeriods = periods ?? oldPeriods;
    const next: Template = {
      ...rest,
      ...single,
      title: fold(found.title) === fold(title) ? found.title : title,
      recurrence: recurrence ?? found.recurrence,
      chunks: steps ?? found.chunks,
      ...(newTags?.length && { tags: newTags }),
      ...(newPeriods?.length && { periods: newPeriods }),
      ...((archive ?? archived) && { archived: true }),
    };
    // The library's object stays in the map if nothing differs, so the task does not count as
    // changed.
    if (!sameRow('recurring', next, found)) templates.set(found.id, next);
  }

  const wasArchived = new Set(live.projects.filter(({ archived }) => archived).map((project) => project.id));
  // Only projects that this import archives, among them new ones that arrive archived. Those
  // archived before do not touch the tasks they have.
  const archiving = new Set(
    [...projects.rows.values()].filter((row) => row.archived && !wasArchived.has(row.id)).map((row) => row.id),
  );
  // Runs after all tasks are read, so it also reaches those just moved into such a project. It
  // overrules `archive: false` on a task; only `spared` holds one back.
  for (const template of archiving.size > 0 ? [...templates.values()] : []) {
    if (template.archived || spared?.has(template.id) || !archiving.has(template.projectId ?? '')) continue;
    templates.set(template.id, { ...template, archived: true });
  }

  const plan: PlanLibrary = {
    projects: [...projects.rows.values()],
    tags: [...tags.rows.values()],
    templates: [...templates.values()],
  };
  // Has to follow the archiving above, or the tasks archived with their project would be missing
  // from the counts.
  const { preview, renamed } = countChanges(live, plan);
  const total = (counts: object): number => Object.values(counts).reduce((sum, n) => sum + n, 0);
  const { notes } = preview;
  if (archiving.size > 0) notes.push(t('plan.note.archiveCascade'));
  if (preview.recurring.create > 0) notes.push(t('plan.note.recurringStartsTomorrow'));
  if (renamed > 0) notes.push(t('plan.note.renamed', { n: renamed }));
  if (isPresent(document.history)) notes.push(t('plan.note.historyIgnored'));
  // Checked on the finished plan, as tasks may have added projects and tags. These go into the
  // context's own list, so the refusal below carries them.
  errors.push(...capIssues(t, { projects: plan.projects.length, tags: plan.tags.length }));
  if (PREVIEW_TABS.every((kind) => total(preview[kind]) === 0)) notes.push(t('plan.note.nothingToDo'));
  // Warnings alone do not refuse a document.
  return errors.length > 0 ? refused() : { ok: true, errors, warnings, preview, plan };
}

const isPresent = (value: unknown): boolean => value !== undefined && value !== null;

function countChanges(live: PlanLibrary, plan: PlanLibrary): { preview: PlanPreview; renamed: number } {
  const preview = emptyPreview();
  let renamed = 0;
  for (const kind of PREVIEW_TABS) {
    const counts: Partial<PlanCounts> = preview[kind];
    const before = new Map(libraryRows(live, kind).map((row) => [row.id, row as PlanRows[PlanKind]]));
    for (const row of libraryRows(plan, kind) as readonly PlanRows[PlanKind][]) {
      const was = before.get(row.id);
      // The same object means no change. This holds only while unchanged rows are passed through
      // without being copied.
      if (was === row) continue;
      const isArchived = (one: object) => 'archived' in one && one.archived === true;
      // Bringing a row back counts as an update, and so does a change to one that was archived
      // already.
      const what = !was ? 'create' : isArchived(row) && !isArchived(was) ? 'archive' : 'update';
      counts[what] = (counts[what] ?? 0) + 1;
      // Counted beside the kind of change, and not for new rows. A change of case alone is no
      // renaming.
      if (was && fold(labelOf(was)) !== fold(labelOf(row))) renamed += 1;
    }
  }
  return { preview, renamed };
}

/** Of a library that would be too large. */
export function capIssues(t: Translate, totals: Record<NamedKind, number>): PlanIssue[] {
  const { errors, err } = planContext(t, '');
  const limit = PLAN_LIBRARY_CAP;
  for (const kind of ['projects', 'tags'] as const) {
    const n = totals[kind];
    // Exactly the limit is allowed; three rows above it give an `over` of 3.
    const over = n - limit;
    const key = kind === 'projects' ? 'plan.err.capProjects' : 'plan.err.capTags';
    // The path is the bare kind, without an index. `checkDraft` uses it as the key of
    // `tabProblems`.
    if (over > 0) err(kind, key, { n, limit, over, count: over });
  }
  return errors;
}

/** An import adds, changes and archives. One that would lose a row is not written. */
export const dropsLibraryRows = (live: PlanLibrary, plan: PlanLibrary): boolean =>
  PREVIEW_TABS.some((kind) => {
    // Compares ids only: a row that is changed or archived is still there.
    const left = new Set(libraryRows(plan, kind).map(({ id }) => id));
    return libraryRows(live, kind).some(({ id }) => !left.has(id));
  });
