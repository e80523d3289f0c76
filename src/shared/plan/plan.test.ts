/*
 * Follows a plan document round its whole circuit: a library is written as text, read back,
 * checked into a new library, shown as a draft, edited, and emitted as a document that passes
 * through the same check again. Two tests do this with random libraries and compare the outcome
 * with what the preview promised; the others pin down single rules with worked cases. The helpers
 * at the top share a fixed day and predictable ids, so whole results can be compared literally.
 * Draft edits go through `applyEdit` and then `step`, which brings the rest of the draft into line
 * with the library.
 */
import { expect, test } from 'vitest';
import { type Random, randomFrom, seeds } from '../../../test/support/random';
import { catalog } from '../../i18n/en/index';
import { translator } from '../../i18n/translate';
import type { Project, Tag } from '../tags';
import type { Recurrence, Template } from '../templates';
import { anchorIssues, arrivedKeys } from './anchor';
import { dropsLibraryRows, validatePlan } from './check';
import { commitPlanDocument } from './commit';
import {
  badgeOf,
  buildDraft,
  draftProblems,
  draftTouches,
  effectiveRow,
  isApplied,
  isDirty,
  type PlanDraft,
  type PlanIntent,
  sparedTasks,
  step,
  unclearableFields,
} from './draft';
import { applyEdit, emitDocument, emittedKeys, type PlanEdit, rebuildDraft } from './emit';
import { buildPlanReport, extractPlanJson, readPlanText } from './extract';
import { type PlanLibrary, PREVIEW_TABS, rowsMoved } from './format';
import { buildPlanPrompt } from './prompts';
import { buildPlan, planText } from './save';

const t = translator('en', catalog);
/**
 * A fixed day keeps the results literal: it ends up in `lastSpawned` of new tasks and closes the
 * window of the history.
 */
const TODAY = '2026-03-01';

const project = (id: string, more: Partial<Project> = {}): Project => ({ id, name: id, ...more });
const tag = (id: string, more: Partial<Tag> = {}): Tag => ({ id, name: id, color: '#7c83ff', ...more });
const task = (id: string, more: Partial<Template> = {}): Template => ({
  id,
  title: id,
  chunks: [],
  recurrence: { type: 'daily' },
  ...more,
});
/**
 * `library` puts this project in unless a test passes its own list, so such a list has to name it
 * again.
 */
const DEFAULT = project('default', { name: 'Default' });
const library = (more: Partial<PlanLibrary> = {}): PlanLibrary => ({
  projects: [DEFAULT],
  tags: [],
  templates: [],
  ...more,
});

const plan = (more: object) => ({ tovrin: { plan: 1 }, ...more });
/**
 * Counts from 1 for each check, so the numbers show the order in which rows are made: in the test
 * of additions the project is `new-1`, the tag `new-2` and the task `new-3`.
 */
const ids = () => {
  let n = 0;
  return () => `new-${++n}`;
};
const check = (document: unknown, live = library(), spared?: ReadonlySet<string>) =>
  validatePlan(document, live, TODAY, { t, newId: ids(), spared });
/**
 * Throws with the list of errors, so a refused document explains itself, and callers get the
 * accepted kind of result without testing `ok`.
 */
function accepted(document: unknown, live?: PlanLibrary, spared?: ReadonlySet<string>) {
  const result = check(document, live, spared);
  if (!result.ok) throw new Error(JSON.stringify(result.errors));
  return result;
}
/**
 * One string per error, path first. A fault of the whole document has an empty path, which is why
 * its string starts with a space.
 */
const faults = (document: unknown, live?: PlanLibrary) =>
  check(document, live).errors.map(({ path, key }) => `${path} ${key}`);

/** A library with names that clash, odd values and rows that refer to each other. */
function anyLibrary(random: Random): PlanLibrary {
  const { below, pick, chance } = random;
  // Names that differ only in case or spacing test the matching, and `__proto__` and `constructor`
  // would upset a lookup in a plain object. The one of 41 characters is too long for an imported
  // document, yet a library that already has it must survive its own round trip.
  const NAMES = [
    'Thesis',
    'thesis',
    ' Home  work ',
    '__proto__',
    'constructor',
    'x'.repeat(41),
    '',
    'Sport',
    'ß',
    '🌱',
  ];
  const some = <T>(most: number, make: (at: number) => T): T[] =>
    Array.from({ length: below(most + 1) }, (_, at) => make(at));
  // Leaves the key out altogether in the other half of the cases, instead of setting it to
  // undefined.
  const maybe = <Key extends string, T>(key: Key, make: () => T) =>
    chance(0.5) ? ({ [key]: make() } as Record<Key, T>) : {};
  const color = () => pick(['#7C83FF', '#38bdf8', 'red']);
  const projects = [
    DEFAULT,
    ...some(6, (at) =>
      project(`p${at}`, { name: pick(NAMES), ...maybe('color', color), ...maybe('archived', () => true as const) }),
    ),
  ];
  const tags = some(6, (at) => tag(`t${at}`, { name: pick(NAMES), color: color() }));
  // `gone` is the id of no tag, so some tasks refer to a row that does not exist.
  const tagIds = () => some(3, () => pick([...tags.map(({ id }) => id), 'gone']));
  const rule = (): Recurrence => {
    const times = maybe('times', () => pick([['07:00'], ['07:00', '19:30'], []]));
    return pick<Recurrence>([
      { type: 'daily', ...times },
      { type: 'everyNDays', n: 2 + below(59), ...times },
      { type: 'weekly', weekdays: pick([[0, 1], [3], [1, 2, 3, 4, 5]]), ...times },
      { type: 'monthly', day: 1 + below(31) },
    ]);
  };
  const more = () => ({
    ...maybe('minutes', () => 1 + below(120)),
    ...maybe('priority', () => pick(['low', 'medium', 'high'] as const)),
  });
  // The two periods leave April after the 1st free and so never overlap; the second has no end.
  // TODAY falls into the first.
  const templates = some(8, (at) =>
    task(`r${at}`, {
      title: pick(['Run', 'run', 'Write', ' Read ', 'constructor', 'y'.repeat(201)]),
      recurrence: rule(),
      chunks: some(3, () => ({
        title: pick(['One', 'Two ']),
        ...maybe('minutes', () => 1 + below(90)),
        ...maybe('tags', tagIds),
      })),
      ...more(),
      ...maybe('projectId', () => pick(projects).id),
      ...maybe('tags', tagIds),
      ...maybe('color', color),
      ...maybe('archived', () => true),
      ...maybe('lastSpawned', () => TODAY),
      ...maybe('periods', () => [
        { from: '2026-01-01', to: '2026-04-01', ...more() },
        { from: '2026-05-01', recurrence: rule() },
      ]),
    }),
  );
  return { projects, tags, templates };
}

test('a saved plan that is read back changes nothing, and whatever is imported loses no row', () => {
  for (const seed of seeds(200)) {
    const random = randomFrom(seed);
    const live = anyLibrary(random);
    const saved = buildPlan(live, TODAY);
    // Prose and a fence around the JSON make the search for the plan part of the round trip.
    const back = readPlanText(`Here it is:\n\n\`\`\`json\n${planText(saved)}\n\`\`\`\nEnjoy!`, 'paste', {
      live,
      today: TODAY,
      t,
    });
    if (back.kind !== 'ok') {
      // A task whose rule cannot be written may need one; nothing else is refused.
      throw new Error(`seed ${seed}: ${JSON.stringify(back)}`);
    }
    const { plan: after, preview } = back.result;
    // Ids, odd names and dangling references have to come back exactly as they were, not merely
    // something that looks alike.
    expect(after, `seed ${seed}`).toEqual(live);
    expect(preview.notes, `seed ${seed}`).toEqual([t('plan.note.nothingToDo')]);

    // The plan of somebody else, with rows that have the same names, and some that name what is not there.
    const other = buildPlan(anyLibrary(random), TODAY);
    // The replacement is chosen once per seed, so either all refs are overwritten, which leaves
    // the names to match by, or `$&` puts each one back as it was.
    const foreign = JSON.parse(planText(other).replace(/"ref": "[^"]*"/g, random.chance(0.5) ? '"ref": ""' : '$&'));
    const result = check(foreign, live);
    // Somebody else's plan may rightly be refused, for instance for names that clash. The promise
    // that no row is lost is made for accepted plans only.
    if (!result.ok) continue;
    expect(dropsLibraryRows(live, result.plan), `seed ${seed}`).toBe(false);

    // The document of an untouched preview does the same.
    const draft = step(buildDraft(live, result.plan, foreign), live, t);
    // A draft with open problems is not ready to be imported, so nothing is claimed about the
    // document it would give.
    if (draftProblems(draft).length > 0) continue;
    const again = accepted(emitDocument(draft, foreign, live, TODAY), live);
    // Adds up the counts of all kinds of row. The filter is needed because the preview also holds
    // values that are no counts, such as the text of its notes.
    const total = Object.values(again.preview)
      .flatMap((counts) => Object.values(counts))
      .filter((n) => typeof n === 'number');
    expect(
      total.reduce((sum, n) => sum + n, 0),
      `seed ${seed}`,
    ).toBe(draftTouches(draft));
  }
});

test('what cannot be read is told, all at once and where it is', () => {
  // Only the weekdays vary, so any fault in these rows comes from them.
  const weekly = (weekdays: unknown) => ({ title: 'Run', repeat: { every: 'week', weekdays } });
  // The order is part of what is expected. Some cases sit on an edge: ` a ` clashes with `A` and
  // the later row gets the blame; a period that starts on 2026-09-30 overlaps one that ends that
  // day, since the end belongs to the period; and 2026-02-30 has the right shape but is no date.
  expect(
    faults(
      plan({
        timeOff: [],
        projects: [{ name: 'A' }, { name: ' a ' }, { name: 3 }, { name: 'x'.repeat(41), color: 'red' }, 7],
        tags: 'none',
        recurring: [
          { title: 'No rule' },
          weekly(['monday']),
          weekly([]),
          { title: 'S', repeat: { every: 'days', n: 1 }, steps: [{ title: '', tasks: 1 }] },
          { title: 'P', repeat: null, project: null, tags: null, minutes: null, priority: 'High' },
          {
            title: 'Q',
            repeat: { every: 'day', at: ['7:00'] },
            periods: [{ from: '2026-09-01', to: '2026-09-30' }, { from: '2026-09-30' }, { from: '2026-02-30' }],
          },
        ],
      }),
    ),
  ).toEqual([
    'timeOff plan.err.timeOff',
    'recurring[3].steps[0].tasks plan.err.tasks',
    'projects[4] plan.err.objectExpected',
    'projects[1].name plan.err.projectNameDuplicate',
    'projects[2].name plan.err.projectNameMissing',
    'projects[3].name plan.err.projectNameLong',
    'projects[3].color plan.err.color',
    'tags plan.err.listExpected',
    'recurring[0].repeat plan.err.repeatMissing',
    'recurring[1].repeat.weekdays[0] plan.err.weekday',
    'recurring[2].repeat.weekdays plan.err.weekdaysEmpty',
    'recurring[3].repeat.n plan.err.everyNDays',
    'recurring[3].steps[0].title plan.err.stepTitleMissing',
    'recurring[4].priority plan.err.priority',
    'recurring[4].repeat plan.err.objectExpected',
    'recurring[4].project plan.err.textExpected',
    'recurring[4].tags plan.err.listExpected',
    'recurring[5].repeat.at[0] plan.err.time',
    'recurring[5].periods[1] plan.err.periodOverlap',
    'recurring[5].periods[2].from plan.err.date',
    'recurring[5].periods[2] plan.err.periodOverlap',
  ]);
  // 5000 faulty rows give 1000 errors, so the list is cut off there.
  expect(faults(plan({ tags: Array(5000).fill(0) }))).toHaveLength(1000);
  expect(faults([])).toEqual([' plan.err.notObject']);
  // A `tovrin` that is no object counts as a missing version, whereas a version given as text is
  // present but wrong.
  expect(faults({ tovrin: true })).toEqual(['tovrin.plan plan.err.versionMissing']);
  expect(faults({ tovrin: { plan: '1' } })).toEqual(['tovrin.plan plan.err.version']);
  // The row has no title either, so the message about `minutes` is the second one. The pattern
  // cuts out the value that the message quotes.
  const found = ['25', '', 'True', 'soon', true, [25]].map(
    (minutes) => /has (.*)\.$/.exec(check(plan({ recurring: [{ minutes }] })).errors[1]?.message ?? '')?.[1],
  );
  // Text is quoted where it could be taken for something else: `"25"` against the number, `"True"`
  // against the boolean, and empty text, which would otherwise not be seen. Plain words like
  // `soon` stay bare.
  expect(found).toEqual(['"25"', '""', '"True"', 'soon', 'true', '[25]']);
  const { errors, warnings } = check(plan({ recurring: [{ title: 'Run', repeat: { every: 'hour' } }] }));
  expect(buildPlanReport(errors, warnings, t)).toBe(
    `${t('plan.report.errors')}\n\n- recurring[0].repeat.every: ${t('plan.err.repeatEvery', { value: 'hour' })}`,
  );
});

test('a document adds, changes, archives and brings back, and leaves alone what it does not say', () => {
  // `run` and `twin` have titles that differ only in case, so the two rows for them in the
  // document must be told apart by their order.
  const live = library({
    projects: [DEFAULT, project('old', { name: 'Old' }), project('rest', { archived: true })],
    tags: [tag('a', { name: 'Deep work', color: '#7C83FF' })],
    templates: [
      task('run', { title: 'Run', minutes: 30, priority: 'high', tags: ['a'], projectId: 'old' }),
      task('twin', { title: 'run' }),
      task('read', { projectId: 'old' }),
    ],
  });
  const { plan: after, preview } = accepted(
    plan({
      projects: [
        { name: 'OLD', archive: true },
        { ref: 'rest', name: 'Rest well', archive: false },
      ],
      tags: [{ name: 'deep  WORK', archive: false }],
      recurring: [
        { title: 'RUN', minutes: 120, tags: [] },
        { title: 'Run', color: '#ABCDEF' },
        { title: 'New', project: 'Garden', tags: ['soil'], repeat: { every: 'week', weekdays: ['MON', 'sun'] } },
      ],
      history: {},
    }),
    live,
  );
  // `OLD` finds the project `Old`, which is archived but keeps its own spelling. Garden is in no
  // list of projects; it is made because a task names it.
  expect(after.projects).toEqual([
    DEFAULT,
    { id: 'old', name: 'Old', archived: true },
    { id: 'rest', name: 'Rest well' },
    { id: 'new-1', name: 'Garden' },
  ]);
  expect(after.tags).toEqual([live.tags[0], { id: 'new-2', name: 'soil', color: '#38bdf8' }]);
  // The first row took `run` and the second `twin`. In `run` the empty list clears the tags, while
  // the priority, which the document does not mention, stays; the 120 minutes arrive as 90. `run`
  // and `read` are archived along with their project. The weekdays come out as sorted numbers with
  // Sunday as 0, so `MON` and `sun` give 0 and 1.
  expect(after.templates).toEqual([
    task('run', { title: 'Run', minutes: 90, priority: 'high', projectId: 'old', archived: true }),
    task('twin', { title: 'run', color: '#abcdef' }),
    task('read', { projectId: 'old', archived: true }),
    {
      ...task('new-3', { title: 'New', projectId: 'new-1', tags: ['new-2'], lastSpawned: TODAY }),
      recurrence: { type: 'weekly', weekdays: [0, 1] },
    },
  ]);
  // `run` was both changed and archived, but counts only as archived, together with `read`; `twin`
  // is the one update. The tag differs from its row only in case and spacing, so it is no update.
  expect(preview).toMatchObject({
    projects: { create: 1, update: 1, archive: 1 },
    tags: { create: 1, update: 0 },
    recurring: { create: 1, update: 1, archive: 2 },
  });
  // 200 tags are already there and one more makes 201, so the message has to ask for the removal
  // of exactly one.
  const many = library({ tags: Array.from({ length: 200 }, (_, n) => tag(`t${n}`)) });
  expect(check(plan({ tags: [{ name: 'one more' }] }), many).errors[0]?.message).toContain('Remove 1 tag and');
});

/** A preview in which the user has changed things, and what importing it makes of the library. */
function imported(document: object, live: PlanLibrary, ...edits: (PlanEdit | ((draft: PlanDraft) => PlanEdit))[]) {
  const { plan: after } = accepted(document, live);
  let draft = step(buildDraft(live, after, document), live, t);
  // An edit may be a function of the draft, because keys of new rows are known only once the draft
  // exists. Each edit is followed by `step`, so the next one sees its consequences.
  for (const edit of edits) {
    draft = step(applyEdit(draft, typeof edit === 'function' ? edit(draft) : edit), live, t);
  }
  const written = emitDocument(draft, document, live, TODAY);
  // The keys are matched to the written rows by position, so both lists need the same length, or a
  // later fault would be shown at the wrong row.
  for (const kind of PREVIEW_TABS) expect(emittedKeys(written)[kind]).toHaveLength((written[kind] as []).length);
  // The tasks that the user left out are passed along as spared; otherwise a project that the
  // document archives would take them with it.
  return { draft, after: accepted(written, live, sparedTasks(draft)).plan };
}

/** A library as the user reads it: what is named by an id is named by its name. */
function spelled({ projects, tags, templates }: PlanLibrary) {
  // New rows may get other ids when the emitted document is checked again, so references are
  // compared by name. An id that leads nowhere becomes undefined.
  const named = (rows: readonly { id: string; name: string }[], id?: string) => rows.find((row) => row.id === id)?.name;
  const tagged = (ids: readonly string[] = []) => ids.map((id) => named(tags, id));
  // Sorting makes the order of rows irrelevant. JSON leaves out keys that are undefined, so those
  // equal missing ones, but the order of keys within a project or tag still has to match.
  const rows = (list: readonly object[]) => list.map((row) => JSON.stringify(row)).sort();
  return {
    projects: rows(projects.map(({ id: _, ...row }) => row)),
    tags: rows(tags.map(({ id: _, ...row }) => row)),
    templates: rows(
      templates.map(({ title, projectId = 'default', archived = false, tags: own, chunks }) => {
        // Only title, project, archived state, tags and steps of a task are compared. A change to
        // its minutes or its rule would go unnoticed here.
        const steps = chunks.map((step) => [step.title, tagged(step.tags)]);
        return { title, project: named(projects, projectId), archived, tags: tagged(own), steps };
      }),
    ),
  };
}

test('whatever is edited, the import does what the preview shows', () => {
  const NAMES = ['Home', 'Thesis', 'Garden', 'Sport', '__proto__'];
  for (const seed of seeds(300)) {
    const random = randomFrom(seed);
    const { pick, chance, below, shuffled } = random;
    // Shuffles a copy and keeps its first few entries, possibly none, so no entry is picked twice.
    const some = <T>(from: readonly T[]) => shuffled([...from]).slice(0, below(from.length + 1));
    // The tasks draw their project from all the names, so some point to a project that was not
    // made.
    const live = library({
      projects: [
        DEFAULT,
        ...some(NAMES).map((name) => project(`p-${name}`, { name, ...(chance(0.3) && { archived: true }) })),
      ],
      tags: some(NAMES).map((name) => tag(`t-${name}`, { name })),
      templates: some(['Run', 'Read']).map((title) => task(title, { projectId: `p-${pick(NAMES)}`, tags: [] })),
    });
    // Some get the name of another.
    const listed = (rows: readonly { id: string }[]) => {
      // The names handed out within one list differ from each other. With the default project
      // there can be six rows for five names, and the last then falls back to its id. A name may
      // still belong to a row that is not listed.
      const names = shuffled(NAMES);
      return some(rows).map(({ id }, at) => ({ ref: id, name: names[at] ?? id }));
    };
    // The default project is never marked for archiving. `Run` can occur twice, so a second row of
    // that title has to find another task or make one.
    const document = plan({
      projects: listed(live.projects).map((row) =>
        chance(0.3) && row.ref !== 'default' ? { ...row, archive: true } : row,
      ),
      tags: listed(live.tags),
      recurring: some(['Run', 'Run', 'Read', 'Sow', 'Reap']).map((title) => ({
        title,
        project: pick(NAMES),
        tags: some(NAMES),
        steps: [{ title: 'One', tags: some(NAMES) }],
        repeat: { every: 'day' },
      })),
    });
    const checked = check(document, live);
    // A name that another keeps.
    if (!checked.ok) continue;
    let draft = step(buildDraft(live, checked.plan, document), live, t);
    for (let left = below(8); left > 0; left -= 1) {
      const kind = pick(PREVIEW_TABS);
      // An empty tab gives an empty object, so `key` is undefined and the turn is skipped. The
      // default project is left alone too.
      const { key, disposition } = draft[kind].length > 0 ? pick<PlanDraft[typeof kind][number]>(draft[kind]) : {};
      if (!key || key === 'default') continue;
      const value =
        kind === 'recurring'
          ? pick([
              { title: 'Mow' },
              { projectId: pick(live.projects).id },
              { tags: some(live.tags).map(({ id }) => id) },
            ])
          : { name: pick([...NAMES, 'Other']) };
      // A row that is left out can only be restored. The value goes along with every kind of edit,
      // even where it has no use, hence the cast below.
      const op = disposition === 'drop' ? 'restore' : pick(['drop', 'patch'] as const);
      draft = step(applyEdit(draft, { kind, key, op, value } as PlanEdit), live, t);
    }
    // Another device has made recurring tasks meanwhile.
    const far = some(['Run', 'Read', 'Sow', 'Mow']).map((title) => task(`far-${title}`, { title }));
    // The added tasks stand before or after the old ones and may have the same titles. If the
    // emitted document found its tasks by title and order alone, it could hit the wrong one.
    const now = { ...live, templates: chance(0.5) ? [...live.templates, ...far] : [...far, ...live.templates] };
    // Without this step the draft would still be settled against the library from before the other
    // tasks came.
    draft = step(draft, now, t);
    if (draftProblems(draft).length > 0) continue;
    // Works out the expected library from the preview alone, without the emitted document. Intents
    // of existing rows have the id of the row as their key and replace it; those of new rows are
    // added at the end. What is not applied leaves the row as it was.
    const shown = <Row extends { id: string }>(rows: readonly Row[], intents: readonly PlanIntent[]): Row[] => {
      const after = new Map(rows.map((row) => [row.id, row]));
      for (const one of intents) if (isApplied(one)) after.set(one.key, effectiveRow(one) as unknown as Row);
      return [...after.values()];
    };
    const result = check(emitDocument(draft, document, now, TODAY), now, sparedTasks(draft));
    // A draft without problems has to give a document that is accepted, so a refusal fails the
    // test here instead of skipping the seed.
    if (!result.ok) throw new Error(`seed ${seed}: ${JSON.stringify(result.errors)}`);
    expect(spelled(result.plan), `seed ${seed}`).toEqual(
      spelled({
        projects: shown(live.projects, draft.projects),
        tags: shown(live.tags, draft.tags),
        templates: shown(now.templates, draft.recurring),
      }),
    );
  }
});

test('what is left out of an import stays as it is, and so do the tasks that would have followed it', () => {
  const live = library({
    projects: [DEFAULT, project('home', { name: 'Home' })],
    tags: [tag('a', { name: 'calm' })],
    templates: [task('run', { title: 'Run', projectId: 'home', tags: ['a'] }), task('read', { title: 'Read' })],
  });
  // `run` is meant to move to the new project and to the renamed tag, both of which the user then
  // leaves out. `Water` needs the same two but has no older state to return to.
  const document = plan({
    projects: [{ name: 'Garden' }, { ref: 'home', name: 'House', archive: true }],
    tags: [{ ref: 'a', name: 'quiet' }],
    recurring: [
      { ref: 'run', title: 'Run', project: 'Garden', tags: ['quiet'] },
      { title: 'Read', ref: 'read', minutes: 20 },
      { title: 'Water', project: 'Garden', tags: ['quiet'], repeat: { every: 'day' } },
    ],
  });
  // Garden is new, so its key is not known beforehand and is taken from the first row of the
  // draft.
  const garden = (draft: PlanDraft) => draft.projects[0]?.key as string;
  const { draft, after } = imported(
    document,
    live,
    (now) => ({ kind: 'projects', key: garden(now), op: 'drop' }),
    { kind: 'projects', key: 'home', op: 'drop' },
    { kind: 'tags', key: 'a', op: 'drop' },
    { kind: 'recurring', key: 'read', op: 'drop' },
    // A new task takes the name of the one that is left alone.
    (now) => ({
      kind: 'recurring',
      key: now.recurring[2]?.key as string,
      op: 'patch',
      value: { title: 'Water the roses' },
    }),
  );
  expect(after.projects).toEqual(live.projects);
  expect(after.tags).toEqual(live.tags);
  expect(after.templates.slice(0, 2)).toEqual(live.templates);
  // A new task whose project is left out goes to the default project, and the tag that came with
  // the plan is gone from it.
  expect(after.templates[2]).toMatchObject({ title: 'Water the roses', projectId: 'default' });
  expect(after.templates[2]?.tags).toBeUndefined();
  expect(draft.projects[0]?.dropConsequences).toBe(1);
  expect(draft.tags[0]?.dropConsequences).toBe(1);
  // `run` loses both of its changes together with the rows they depended on, so it reads as
  // unchanged. `read` was left out by the user, which has a badge of its own.
  expect(draft.recurring.map((intent) => badgeOf('recurring', intent))).toEqual(['unchanged', 'leftAlone', 'new']);
});

test('a project that is archived takes its tasks along until the user keeps it', () => {
  const live = library({
    projects: [DEFAULT, project('home', { name: 'Home' })],
    templates: [task('run', { projectId: 'home' }), task('swim', { projectId: 'home' })],
  });
  const document = plan({
    projects: [{ name: 'Home', archive: true }],
    recurring: [{ title: 'swim', archive: true }],
  });
  const all = imported(document, live);
  expect(all.after.templates.map(({ archived }) => archived)).toEqual([true, true]);
  // `swim` comes first because the document names it and archives it by itself. `run` is added by
  // the project's archiving, and only such rows carry the mark.
  expect(all.draft.recurring.map(({ key, archivedByProject }) => [key, archivedByProject])).toEqual([
    ['swim', undefined],
    ['run', true],
  ]);
  // Keeping the project also keeps `run`, which was to follow it, but `swim` stays archived
  // because the document says so in its own row.
  const kept = imported(document, live, {
    kind: 'projects',
    key: 'home',
    op: 'patch',
    value: { archived: undefined },
  });
  expect(kept.after).toEqual({ ...live, templates: [live.templates[0], { ...live.templates[1], archived: true }] });
  // The other way round: the project is still archived, and only `run` is held back from it.
  const spared = imported(document, live, { kind: 'recurring', key: 'run', op: 'drop' });
  expect(spared.after.templates.map(({ archived }) => archived)).toEqual([undefined, true]);
  expect(spared.draft.recurring[1]).toMatchObject({ draft: live.templates[0] });
});

test('names are checked against the library while they are edited, and edits outlive a change of it', () => {
  const live = library({ projects: [DEFAULT, project('home', { name: 'Home' })], templates: [task('run')] });
  const document = plan({
    projects: [{ name: 'Garden' }, { name: 'home', color: '#38bdf8' }],
    recurring: [{ title: 'Sow', project: 'Garden', repeat: { every: 'day' } }],
  });
  const { plan: after } = accepted(document, live);
  const edit = (draft: PlanDraft, change: PlanEdit) => step(applyEdit(draft, change), live, t);
  const first = step(buildDraft(live, after, document), live, t);
  const [garden] = first.projects;
  const [sow] = first.recurring;
  // Gives only the first problem of the edited draft. Each call starts from `first`, so the cases
  // do not influence each other.
  const problemOf = (change: PlanEdit) => draftProblems(edit(first, change))[0]?.key;
  const rename = (name: string): PlanEdit => ({
    kind: 'projects',
    key: garden?.key ?? '',
    op: 'patch',
    value: { name },
  });
  const retitle = (title: string): PlanEdit => ({
    kind: 'recurring',
    key: sow?.key ?? '',
    op: 'patch',
    value: { title },
  });
  // `HOME` clashes with another row of the document, `default` with a project that is only in the
  // library; the two have different messages.
  expect(problemOf(rename('HOME'))).toBe('plan.err.projectNameDuplicate');
  expect(problemOf(rename('default'))).toBe('plan.row.nameTaken');
  expect(problemOf(rename(' '))).toBe('plan.err.projectNameMissing');
  expect(problemOf(retitle('RUN'))).toBe('plan.row.titleTaken');
  expect(problemOf(retitle('Sow more'))).toBeUndefined();
  // Another device has made one meanwhile.
  const elsewhere = { ...live, templates: [...live.templates, task('far', { title: 'sow' })] };
  // Nothing in the draft was edited: the new task elsewhere takes the title, and a fresh `step` is
  // what finds it.
  expect(draftProblems(step(first, elsewhere, t)).map(({ key }) => key)).toEqual(['plan.row.titleTaken']);

  const named = imported(document, live, rename('Garden plot')).after;
  // The task named the project as Garden, so the emitted document must follow the new name, or the
  // task would lose its project or make a second one.
  expect(named.templates[1]?.projectId).toBe(named.projects.find(({ name }) => name === 'Garden plot')?.id);

  const edited = edit(edit(first, rename('Plot')), { kind: 'projects', key: 'home', op: 'drop' });
  const grown = { ...live, tags: [tag('new')] };
  // The document is checked anew because the library has grown; `rebuildDraft` then carries the
  // earlier edits over to the new plan.
  const again = validatePlan(document, grown, TODAY, { t });
  if (!again.ok) throw new Error('refused');
  const { draft, dropped } = rebuildDraft(edited, { live: grown, plan: again.plan, doc: document, t });
  // One of the two edits cannot be carried over and is reported. Leaving out `home` survives, as
  // that key is an id of the library.
  expect(dropped).toBe(1);
  expect(draft.projects.map(({ disposition }) => disposition)).toEqual(['apply', 'drop']);
});

test('the plan is found in what a chatbot writes', () => {
  const fenced = (...blocks: string[]) => blocks.map((block) => `\`\`\`json\n${block}\n\`\`\``).join('\nor\n');
  const one = '{"tovrin":{"plan":1}}';
  // Windows line ends and a fence that opens with tildes but closes with backticks are both
  // tolerated, and the JSON comes out bare.
  expect(extractPlanJson(`Sure!\r\n~~~\r\n${one}\r\n\`\`\`\r\nBye`)).toEqual({ ok: true, json: one });
  // A block of JSON that is no plan does not compete with the one that is.
  expect(extractPlanJson(fenced('{"a":1}', one))).toEqual({ ok: true, json: one });
  // Two plans are refused even when they are identical, and so is a plan next to a block that
  // breaks off; neither is picked on a guess.
  expect(extractPlanJson(fenced(one, one))).toEqual({ ok: false, reason: 'manyBlocks' });
  expect(extractPlanJson(fenced(one, '{"a":'))).toEqual({ ok: false, reason: 'manyBlocks' });
  // The fence is never closed, so the end has to be found from the JSON itself and the words after
  // it cut off.
  expect(extractPlanJson(`\`\`\`json\n${one} and so on`)).toEqual({ ok: true, json: one });
  expect(extractPlanJson('nothing here')).toEqual({ ok: false, reason: 'noJson' });
});

test('the example in the prompts is itself a plan without a fault, and a prompt that is pasted back is known', () => {
  for (const kind of ['import', 'review'] as const) {
    const prompt = buildPlanPrompt(kind, t);
    // A placeholder in braces or a bare key would mean that a text was not filled in or is missing
    // from the catalog.
    expect(prompt).not.toMatch(/\{\w+\}|plan\.prompt/);
    expect(prompt.split('\n\n').length).toBeGreaterThan(10);
    expect(readPlanText(prompt, 'paste', { live: library(), today: TODAY, t })).toEqual({
      kind: 'note',
      text: t('plan.paste.promptEcho'),
    });
    // The example is found by its indentation of two spaces, so the prompt has to keep it. The 4
    // takes in the line break, both spaces and the closing brace, but not the line break after it.
    const example = prompt.slice(prompt.indexOf('\n  {\n'), prompt.indexOf('\n  }\n') + 4);
    expect(accepted(JSON.parse(example)).warnings).toEqual([]);
  }
});

test('the past is summed up by day, project, tag and task', () => {
  const live = library({
    projects: [DEFAULT, project('p', { name: 'Thesis' })],
    tags: [tag('a')],
    templates: [task('Run')],
  });
  // `RUN ` has to match the task `Run` despite its case and the space at the end.
  const done = { title: 'RUN ', done: true, chunks: [] };
  // The values sit at the limits: 29 seconds round to nothing and 30 to a minute, and 2025-12-01
  // lies one day before the window of 90 days.
  const { history } = buildPlan(live, TODAY, {
    days: [
      { date: '2026-02-28', tasks: [done, { ...done, done: false }, { ...done, title: 'Once' }], freeFocusSeconds: 0 },
    ],
    focusByDay: { '2026-02-27': 29, '2026-02-26': 30, '2025-12-01': 9000 },
    projectTime: {
      '2026-02-25': { p: { _total: { here: 600, there: 60 }, a: { here: 600 } }, gone: { _total: { here: 60 } } },
    },
    tagTime: { '2026-02-24': { a: { here: 180 }, '_taken:a': { here: 60 }, _none: { here: 60 } } },
  });
  // On 2026-02-25 the day has 600 + 60 + 60 seconds, so 12 minutes, but Thesis only 11, because
  // the last 60 belong to a project without a name. The tag has 180 seconds less the 60 taken, so
  // 2 minutes, and its day sets `from` without getting a row. Two tasks were done on 2026-02-28,
  // but one of them is not recurring, so `Run` counts 1 of 2.
  expect(history).toEqual({
    from: '2026-02-24',
    to: TODAY,
    days: [
      { date: '2026-02-25', focusMinutes: 12, done: 0 },
      { date: '2026-02-26', focusMinutes: 1, done: 0 },
      { date: '2026-02-28', focusMinutes: 0, done: 2 },
    ],
    projects: [{ name: 'Thesis', minutes: 11 }],
    tags: [{ name: 'a', minutes: 2 }],
    recurring: [{ title: 'Run', scheduled: 2, done: 1 }],
  });
});

test('what a later check finds goes to its rows, once each, and the rest is told apart', () => {
  const live = library({ projects: [DEFAULT, project('Home')] });
  const [home, thesis] = [{ name: 'Home' }, { name: 'Thesis' }];
  const after = accepted(plan({ projects: [home, thesis] }), live).plan;
  // The 5 is no row and gets no intent, so the third entry of the document is the second row of
  // the draft. Counting intents alone would put its fault at the wrong place.
  const draft = step(buildDraft(live, after, { projects: [home, 5, thesis] }), live, t);
  const fault = (path: string) => ({ path, key: 'plan.err.color' as const, vars: {}, message: `at ${path}` });
  const issues = ['projects[2].color', 'projects[1]', 'tags[0].name', ''].map(fault);
  const { draft: marked, loose } = anchorIssues(draft, issues, arrivedKeys(draft));
  // The entry that is no row, a list the draft has no row in, and the document as a whole have
  // nowhere to show a fault, so these three come back as loose.
  expect(loose).toEqual(issues.slice(1));
  expect(marked.projects.map(({ problems }) => problems.length)).toEqual([0, 1]);
  // A row without a fault stays the same object, which is stricter than being equal.
  expect(marked.projects[0]).toBe(draft.projects[0]);
  // Marking the same faults a second time must not list them twice.
  expect(anchorIssues(marked, issues, arrivedKeys(marked)).draft.projects).toEqual(marked.projects);
});

test('only what the user does can be lost, and only other rows are a change', () => {
  const live = library({
    projects: [DEFAULT, project('Home')],
    templates: [task('Sow', { projectId: 'Home' }), task('Run', { color: '#7C83FF' })],
  });
  const doc = plan({ projects: [{ name: 'Home', archive: true }], recurring: [{ title: 'Sow', minutes: 5 }] });
  const draft = step(buildDraft(live, accepted(doc, live).plan, doc), live, t);
  const edit = (edit: PlanEdit) => isDirty(step(applyEdit(draft, edit), live, t));
  // An untouched draft has nothing to lose, and a title that differs only in case and spacing is
  // no change. Leaving out a row or giving it a really new title is.
  expect([
    isDirty(draft),
    edit({ kind: 'projects', key: 'Home', op: 'drop' }),
    edit({ kind: 'recurring', key: 'Sow', op: 'patch', value: { title: 'sow ' } }),
    edit({ kind: 'recurring', key: 'Sow', op: 'patch', value: { title: 'Reap' } }),
  ]).toEqual([false, true, false, true]);

  // A row that was made since the start names fields that it has not.
  const made = { ...draft.recurring[0], seed: { ...task('Sow'), minutes: 5, color: undefined } } as PlanIntent;
  const isCleared = (row: object) => unclearableFields({ ...made, draft: { ...task('Sow'), ...row } });
  // Minutes that change from 5 to 10 can be written. Minutes that were there and are now gone
  // count as cleared.
  expect([isCleared({ minutes: 10 }), isCleared({})]).toEqual([false, true]);

  const [sow, run] = live.templates;
  // Order, copied objects and the case of a color are no change; another color and a missing row
  // are.
  expect([
    rowsMoved(live.templates, [{ ...run, color: '#7c83ff' } as Template, { ...sow } as Template]),
    rowsMoved(live.templates, [sow as Template, { ...run, color: '#ffffff' } as Template]),
    rowsMoved(live.templates, live.templates.slice(1)),
  ]).toEqual([false, true, true]);
});

test('a document is checked against the library as it is when it is written', async () => {
  // Replaced on each write, so a later commit meets the library that the earlier one left behind.
  let live = library();
  const write = async (plan: PlanLibrary) => {
    live = plan;
    return { projects: { written: 2, dropped: 1 } };
  };
  // The library is passed as a function, so it is read when the commit needs it and not when the
  // call is set up. `spawn` always rejects, and the first commit is expected to be done all the
  // same. Entries in `parts` replace those before them.
  const commit = (doc: unknown, parts = {}) =>
    commitPlanDocument(doc, { library: () => live, today: TODAY, t, write, spawn: () => Promise.reject(), ...parts });
  const doc = plan({ projects: [{ name: 'Home' }] });
  // The one dropped project is what `write` reports. It says nothing about tags, which counts as
  // 0.
  expect(await commit(doc)).toMatchObject({ kind: 'done', droppedProjects: 1, droppedTags: 0 });
  // The first commit made Home, so the same document now finds it by name and has nothing left to
  // create.
  expect(await commit(doc)).toMatchObject({ preview: { projects: { create: 0, update: 0, archive: 0 } } });
  expect(await commit(plan({ projects: [{}] }))).toMatchObject({ kind: 'errors' });
  // The library already matches the document, yet the failure of `write` shows, so it is called
  // even when nothing would change.
  expect(await commit(doc, { write: () => Promise.reject() })).toEqual({ kind: 'failed', refused: false });
});
