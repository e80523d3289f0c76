import type { Translate } from '../../i18n/translate';
import { collapse, fold } from '../letters';
import { isRecord, type Json } from '../read';
import type { Project } from '../tags';
import type { Template } from '../templates';
import { capIssues, type PlanCounts } from './check';
import {
  byLabel,
  docName,
  docRef,
  docRows,
  docTitle,
  libraryRows,
  normProjectId,
  PLAN_NAME_MAX,
  PLAN_TITLE_MAX,
  type PlanKind,
  type PlanLibrary,
  type PlanRows,
  PREVIEW_TABS,
  same,
  sameRow,
} from './format';
import { issue, type PlanIssue } from './read';

/** One row of an import that the user looks through: the wish of the document, and the edits since. */
export interface PlanIntent<Kind extends PlanKind = PlanKind> {
  /** The id of the row, which a new one has already. */
  readonly key: string;
  /** As it is in the library; a new row has none. */
  readonly base?: PlanRows[Kind];
  readonly seed: PlanRows[Kind];
  readonly draft: PlanRows[Kind];
  /** Its place in the document. A row that only follows from others has none. */
  readonly docIndex?: number;
  /** One that is dropped is not created, or stays exactly as it is. */
  readonly disposition: 'apply' | 'drop';
  readonly problems: readonly PlanIssue[];
  /** A task that is archived only because its project is. */
  readonly archivedByProject?: true;
  /** A task as it will really be, where its project or tags are dropped. */
  readonly rehomed?: PlanRows[Kind];
  /** How many tasks go elsewhere, or lose the tag, because this project or tag is dropped. */
  readonly dropConsequences?: number;
}

export interface PlanDraft extends Readonly<{ [Kind in PlanKind]: readonly PlanIntent<Kind>[] }> {
  /** A library that would be too large. */
  readonly tabProblems: { readonly projects?: PlanIssue; readonly tags?: PlanIssue };
}

export const isApplied = ({ disposition }: PlanIntent): boolean => disposition === 'apply';

/** The recurring tasks that the user has left out. No document can say that they stay when their project is archived. */
export const sparedTasks = (draft: PlanDraft): ReadonlySet<string> =>
  new Set(draft.recurring.flatMap((intent) => (isApplied(intent) ? [] : intent.key)));

/** The row that is shown and written. */
export const effectiveRow = <Kind extends PlanKind>({ rehomed, draft }: PlanIntent<Kind>): PlanRows[Kind] =>
  rehomed ?? draft;

/** The intent itself while nothing in it changes, so that only changed rows are drawn again. */
function revise<Kind extends PlanKind>(intent: PlanIntent<Kind>, changes: Partial<PlanIntent<Kind>>) {
  const isSame = Object.entries(changes).every(([field, value]) => intent[field as keyof typeof intent] === value);
  return isSame ? intent : { ...intent, ...changes };
}

/** Finds the row behind each row of the document in the way in which the check has found it. */
function buildIntents<Kind extends PlanKind>(
  kind: Kind,
  live: readonly PlanRows[Kind][],
  after: readonly PlanRows[Kind][],
  listed: readonly Json[],
): PlanIntent<Kind>[] {
  const liveById = new Map(live.map((row) => [row.id, row]));
  const afterById = new Map(after.map((row) => [row.id, row]));
  const liveNames = byLabel(live);
  const newNames = byLabel(after.filter(({ id }) => !liveById.has(id)));
  // A name that is given away belongs to a new row; titles are free to repeat, and are taken in turn.
  const claimed = new Set(kind === 'recurring' ? [] : listed.flatMap((row) => docRef(row) ?? []));
  const intent = (seed: PlanRows[Kind], docIndex?: number): PlanIntent<Kind> => {
    const base = liveById.get(seed.id);
    return { key: seed.id, base, seed, draft: seed, docIndex, disposition: 'apply', problems: [] };
  };
  const intents = listed.flatMap((row, at) => {
    const label = kind === 'recurring' ? docTitle(row) : docName(row);
    const ref = docRef(row);
    const known = ref !== undefined && liveById.has(ref) ? ref : liveNames.next(label, claimed);
    const seed = afterById.get(known ?? newNames.next(label, claimed) ?? '');
    if (!seed) return [];
    claimed.add(seed.id);
    return [intent(seed, at)];
  });
  // Rows that the document leaves alone are not shown.
  const others = after.filter((row) => !claimed.has(row.id) && liveById.get(row.id) !== row);
  return [...intents, ...others.map((row) => intent(row))];
}

export const isArchiving = ({ draft, base }: PlanIntent<'projects'>): boolean =>
  Boolean(draft.archived && !base?.archived);

const withoutArchived = ({ archived: _, ...row }: Template): Template => row;

/**
 * The projects whose tasks the import archives: those that are archived with it and, for new tasks, those that were before.
 */
function archivingProjects(projects: readonly PlanIntent<'projects'>[], live: PlanLibrary) {
  const applied = projects.filter(isApplied);
  const archived = new Set(live.projects.flatMap((row) => (row.archived ? row.id : [])));
  for (const { key, draft } of applied) archived[draft.archived ? 'add' : 'delete'](key);
  const archiving = keysOf(applied.filter(isArchiving));
  return (base: Template | undefined, project = '') => (base ? archiving : archived).has(project);
}

/** Takes back what the check has archived only with its project: `reconcile` does that anew after every edit. */
function uncascade(
  recurring: readonly PlanIntent<'recurring'>[],
  archives: ReturnType<typeof archivingProjects>,
  listed: readonly Json[],
): PlanIntent<'recurring'>[] {
  return recurring.map((intent) => {
    const { seed, base, docIndex } = intent;
    const isOwn = base?.archived || listed[docIndex ?? -1]?.archive === true;
    if (isOwn || !seed.archived || !archives(base, seed.projectId)) return intent;
    const active = withoutArchived(seed);
    return { ...intent, seed: active, draft: active };
  });
}

export function buildDraft(live: PlanLibrary, plan: PlanLibrary, doc: unknown): PlanDraft {
  const document = isRecord(doc) ? doc : {};
  const of = <Kind extends PlanKind>(kind: Kind) =>
    buildIntents(kind, libraryRows(live, kind), libraryRows(plan, kind), docRows(document[kind]));
  const projects = of('projects');
  const recurring = uncascade(of('recurring'), archivingProjects(projects, live), docRows(document.recurring));
  return { projects, tags: of('tags'), recurring, tabProblems: {} };
}

const keysOf = (intents: readonly PlanIntent[]): Set<string> => new Set(intents.map(({ key }) => key));

/** The dropped project that the import would have put the task into. */
function declinedProject(row: Template, base: Template | undefined, dropped: ReadonlySet<string>) {
  const project = normProjectId(row.projectId);
  return project !== undefined && dropped.has(project) && project !== normProjectId(base?.projectId)
    ? project
    : undefined;
}

interface Declined {
  row: Template;
  /** The project that it would have had, where it goes to the default one. */
  toDefault?: string;
  /** Those that it does not get. */
  tags: ReadonlySet<string>;
}

/** The task without the dropped projects and tags that it would have gained. It keeps those that it has already. */
function decline(
  row: Template,
  base: Template | undefined,
  droppedProjects: ReadonlySet<string>,
  droppedTags: ReadonlySet<string>,
): Declined | undefined {
  const lost = new Set<string>();
  const keep = (tags: string[] | undefined, had: string[] | undefined) => {
    const gone = (tags ?? []).filter((id) => droppedTags.has(id) && !had?.includes(id));
    for (const id of gone) lost.add(id);
    return gone.length > 0 ? tags?.filter((id) => !gone.includes(id)) : tags;
  };
  const declined = declinedProject(row, base, droppedProjects);
  const tags = keep(row.tags, base?.tags);
  const chunks = row.chunks.map((step, at) => {
    const kept = keep(step.tags, base?.chunks[at]?.tags);
    if (kept === step.tags) return step;
    const { tags: _, ...bare } = step;
    return kept?.length ? { ...bare, tags: kept } : bare;
  });
  if (declined === undefined && lost.size === 0) return undefined;
  const { projectId, ...rest } = row;
  const home = declined === undefined ? projectId : base?.projectId;
  return {
    row: { ...rest, chunks, ...(tags && { tags }), ...(home !== undefined && { projectId: home }) },
    toDefault: normProjectId(home) === undefined ? declined : undefined,
    tags: lost,
  };
}

/** Brings the tasks in line with the projects and tags that are archived or dropped. */
function reconcile(draft: PlanDraft, live: PlanLibrary): PlanDraft {
  const droppedProjects = keysOf(draft.projects.filter((intent) => !isApplied(intent)));
  const droppedTags = keysOf(draft.tags.filter((intent) => !isApplied(intent)));
  const archives = archivingProjects(draft.projects, live);
  const consequences = new Map<string, number>();
  const count = (key: string) => consequences.set(key, (consequences.get(key) ?? 0) + 1);

  const recurring = draft.recurring.map((intent) => {
    const { base, seed } = intent;
    let row = intent.draft;
    const isDeclined = declinedProject(row, base, droppedProjects) !== undefined;
    const isWithProject = isApplied(intent) && archives(base, (isDeclined ? base : row)?.projectId);
    if (isWithProject && !row.archived) row = { ...row, archived: true };
    if (!isWithProject && intent.archivedByProject && row.archived) row = withoutArchived(row);
    const declined = decline(row, base, droppedProjects, droppedTags);
    if (declined && isApplied(intent)) {
      if (declined.toDefault !== undefined) count(declined.toDefault);
      for (const tag of declined.tags) count(tag);
    }
    const { rehomed } = intent;
    return revise(intent, {
      draft: row,
      archivedByProject: isWithProject && !seed.archived ? true : undefined,
      rehomed: declined && rehomed && sameRow('recurring', declined.row, rehomed) ? rehomed : declined?.row,
    });
  });
  const stamped = <Kind extends PlanKind>(intents: readonly PlanIntent<Kind>[]) =>
    intents.map((intent) =>
      revise(intent, { dropConsequences: isApplied(intent) ? undefined : consequences.get(intent.key) } as Partial<
        PlanIntent<Kind>
      >),
    );
  return { ...draft, projects: stamped(draft.projects), tags: stamped(draft.tags), recurring };
}

const ENTRY_KEYS = {
  projects: {
    missing: 'plan.err.projectNameMissing',
    long: 'plan.err.projectNameLong',
    duplicate: 'plan.err.projectNameDuplicate',
    taken: 'plan.row.nameTaken',
  },
  tags: {
    missing: 'plan.err.tagNameMissing',
    long: 'plan.err.tagNameLong',
    duplicate: 'plan.err.tagNameDuplicate',
    taken: 'plan.row.tagTaken',
  },
} as const;

const withProblems = <Kind extends PlanKind>(intent: PlanIntent<Kind>, problems: PlanIssue[]): PlanIntent<Kind> =>
  same(intent.problems, problems) ? intent : { ...intent, problems };

/** Says what has to be mended before the import, against the library as it is. */
function checkDraft(draft: PlanDraft, live: PlanLibrary, t: Translate): PlanDraft {
  function checkEntries<Kind extends 'projects' | 'tags'>(kind: Kind): PlanIntent<Kind>[] {
    const intents = draft[kind] as readonly PlanIntent<Kind>[];
    const keys = ENTRY_KEYS[kind];
    const applied = intents.filter(isApplied);
    const names = new Map<string, number>();
    for (const { draft: row } of applied) names.set(fold(row.name), (names.get(fold(row.name)) ?? 0) + 1);
    const spokenFor = new Set(applied.flatMap(({ base }) => base?.id ?? []));
    const taken = new Set(libraryRows(live, kind).flatMap(({ id, name }) => (spokenFor.has(id) ? [] : fold(name))));
    return intents.map((intent) => {
      if (!isApplied(intent)) return withProblems(intent, []);
      const at = `${kind}[${intent.docIndex ?? 0}].name`;
      const value = collapse(intent.draft.name);
      const key = fold(value);
      const isOwn = intent.base && fold(intent.base.name) === key;
      if (!value) return withProblems(intent, [issue(t, at, keys.missing)]);
      if (value.length > PLAN_NAME_MAX) {
        return withProblems(intent, [issue(t, at, keys.long, { value, n: value.length, limit: PLAN_NAME_MAX })]);
      }
      if ((names.get(key) ?? 0) > 1) return withProblems(intent, [issue(t, at, keys.duplicate, { value })]);
      return withProblems(intent, taken.has(key) && !isOwn ? [issue(t, at, keys.taken, { value })] : []);
    });
  }

  const merging = mergingRows(draft.recurring, live);
  const recurring = draft.recurring.map((intent) => {
    if (!isApplied(intent)) return withProblems(intent, []);
    const at = `recurring[${intent.docIndex ?? 0}]`;
    const value = intent.draft.title.trim();
    const limit = PLAN_TITLE_MAX;
    const problems: PlanIssue[] = [];
    if (!value) problems.push(issue(t, `${at}.title`, 'plan.err.titleMissing'));
    else if (value.length > limit) {
      problems.push(issue(t, `${at}.title`, 'plan.err.titleLong', { value, n: value.length, limit }));
    } else if (merging.has(intent.key)) problems.push(issue(t, `${at}.title`, 'plan.row.titleTaken', { value }));
    for (const [n, { title }] of intent.draft.chunks.entries()) {
      const step = title.trim();
      const path = `${at}.steps[${n}].title`;
      if (!step) problems.push(issue(t, path, 'plan.err.stepTitleMissing'));
      else if (step.length > limit) {
        problems.push(issue(t, path, 'plan.err.stepTitleLong', { value: step, n: step.length, limit }));
      }
    }
    return withProblems(intent, problems);
  });

  const total = (kind: 'projects' | 'tags') =>
    live[kind].length + draft[kind].filter((intent) => isApplied(intent) && !intent.base).length;
  const caps = capIssues(t, { projects: total('projects'), tags: total('tags') });
  const tabProblems = Object.fromEntries(caps.map((problem) => [problem.path, problem]));
  return { projects: checkEntries('projects'), tags: checkEntries('tags'), recurring, tabProblems };
}

/**
 * New tasks with the title of one that is there, as they were given it, or as another device has made that one meanwhile: the
 * import would write over it. Those that the draft knows are safe from what follows them, also where they are left out.
 */
function mergingRows(recurring: readonly PlanIntent<'recurring'>[], live: PlanLibrary): Set<string> {
  const titled = byLabel(live.templates);
  const there = new Set(live.templates.map(({ id }) => id));
  const claimed = new Set<string>();
  const merging = new Set<string>();
  const place = ({ docIndex = Number.MAX_SAFE_INTEGER }: PlanIntent) => docIndex;
  for (const intent of recurring.toSorted((one, other) => place(one) - place(other))) {
    const { key, draft } = intent;
    // A row that another device has deleted would be new again.
    const isKnown = there.has(key);
    const taken = isKnown ? key : isApplied(intent) ? titled.next(draft.title, claimed) : undefined;
    if (taken === undefined) continue;
    claimed.add(taken);
    if (!isKnown) merging.add(key);
  }
  return merging;
}

/** Runs once a draft is built and after every edit. */
export const step = (draft: PlanDraft, live: PlanLibrary, t: Translate): PlanDraft =>
  checkDraft(reconcile(draft, live), live, t);

export type PlanBadge = 'leftAlone' | 'notAdded' | 'needsFix' | 'new' | 'archived' | 'active' | 'unchanged' | 'updated';

const isArchived = (row: object | undefined): boolean => (row as Partial<Project> | undefined)?.archived === true;

export function badgeOf<Kind extends PlanKind>(kind: Kind, intent: PlanIntent<Kind>): PlanBadge {
  const { base, problems } = intent;
  const row = effectiveRow(intent);
  if (!isApplied(intent)) return base ? 'leftAlone' : 'notAdded';
  if (problems.length > 0) return 'needsFix';
  if (!base) return 'new';
  if (isArchived(row) !== isArchived(base)) return isArchived(row) ? 'archived' : 'active';
  return sameRow(kind, row, base) ? 'unchanged' : 'updated';
}

const COUNTED: Partial<Record<PlanBadge, keyof PlanCounts>> = {
  new: 'create',
  archived: 'archive',
  updated: 'update',
  active: 'update',
  needsFix: 'update',
};

function countsFor<Kind extends PlanKind>(draft: PlanDraft, kind: Kind): PlanCounts {
  const counts: PlanCounts = { create: 0, update: 0, archive: 0 };
  for (const intent of draft[kind] as readonly PlanIntent<Kind>[]) {
    const counted = COUNTED[badgeOf(kind, intent)];
    if (counted) counts[counted] += 1;
  }
  return counts;
}

/** How many rows the import would change. */
export const draftTouches = (draft: PlanDraft): number =>
  PREVIEW_TABS.reduce((sum, kind) => {
    const { create, update, archive } = countsFor(draft, kind);
    return sum + create + update + archive;
  }, 0);

export const draftProblems = (draft: PlanDraft): PlanIssue[] =>
  PREVIEW_TABS.flatMap((kind) => {
    const ofTab = kind === 'recurring' ? undefined : draft.tabProblems[kind];
    return [...(ofTab ? [ofTab] : []), ...draft[kind].flatMap(({ problems }) => problems)];
  });

/** The user has emptied a field of a row that is there already. A document cannot say that, so the field keeps what it has. */
export function unclearableFields(intent: PlanIntent): boolean {
  const { base, seed, draft } = intent;
  const isEmptied = (field: string) => (seed as unknown as Json)[field] && !(draft as unknown as Json)[field];
  return isApplied(intent) && base !== undefined && ['color', 'minutes', 'priority'].some(isEmptied);
}

/** Whether the user has changed the row since it was read. */
export function isEdited<Kind extends PlanKind>(kind: Kind, intent: PlanIntent<Kind>): boolean {
  return !isApplied(intent) || !sameRow(kind, draftWithoutProject(intent), intent.seed);
}

/** The draft without what only its project did to it. */
export const draftWithoutProject = <Kind extends PlanKind>({
  draft,
  archivedByProject,
}: PlanIntent<Kind>): PlanRows[Kind] =>
  archivedByProject ? (withoutArchived(draft as Template) as PlanRows[Kind]) : draft;

/** Whether there is anything to lose. */
export const isDirty = (draft: PlanDraft): boolean =>
  PREVIEW_TABS.some((kind) => (draft[kind] as readonly PlanIntent[]).some((intent) => isEdited(kind, intent)));
