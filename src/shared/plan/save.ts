/*
 * Turns the stored library into a plan document and writes that as JSON. `buildPlan` handles
 * projects and tags first, because their maps from id to written name are what templates and
 * history are then put into words with. The helpers check stored values against the limits of the
 * format and answer undefined for what does not fit, and `given` makes an absent key of that.
 * Lists such as periods, steps and tag names are written whole or not at all, so the document does
 * not show half of one as if it were complete.
 */
import { type Day, isDay } from '../days';
import { collapse, fold } from '../letters';
import { isColor } from '../pet/colorMath';
import { isTime } from '../readTemplates';
import { DEFAULT_PROJECT_ID, type Project, type Tag } from '../tags';
import type { Recurrence, Template } from '../templates';
import {
  isPriority,
  isWithin,
  PLAN_EVERY_N,
  PLAN_MINUTES,
  PLAN_MONTH_DAY,
  PLAN_NAME_MAX,
  PLAN_TITLE_MAX,
  PLAN_VERSION,
  PLAN_WEEKDAYS,
  type PlanDocument,
  type PlanEntry,
  type PlanLibrary,
  type PlanPeriod,
  type PlanRepeat,
  type PlanStep,
  type PlanTask,
  periodsOverlap,
} from './format';
import { type PlanHistorySource, summarisePlanHistory } from './history';

/**
 * Writes the document of a library. Odd rows don't stop it: a value that the document cannot express is left off its
 * row, and a row without a usable name is left out. Keys stand in the order in which people read them.
 */

/** A field that has a value. */
const given = <Key extends string, Value>(key: Key, value: Value | undefined) =>
  (value === undefined ? {} : { [key]: value }) as { [K in Key]?: Value };

/**
 * The trimmed text is both tested and written, so white space around a stored colour does no harm.
 */
const colorOf = ({ color }: { color?: string }) => given('color', isColor(color?.trim()) ? color?.trim() : undefined);

const minutesOf = (minutes: unknown) => given('minutes', isWithin(minutes, PLAN_MINUTES) ? minutes : undefined);

/**
 * Strict: equal neighbours fail, so a list that passes has no doubles. 1, 3, 5 passes, while 1, 1
 * and 3, 1 do not. An empty list and a single value pass.
 */
const rises = (values: readonly (string | number)[]): boolean =>
  values.every((value, at) => at === 0 || (values[at - 1] as typeof value) < value);

function ruleOf(rule: Recurrence): PlanRepeat | undefined {
  switch (rule.type) {
    case 'daily':
      return { every: 'day' };
    case 'everyNDays':
      return isWithin(rule.n, PLAN_EVERY_N) ? { every: 'days', n: rule.n } : undefined;
    case 'weekly': {
      const weekdays = rule.weekdays.map((weekday) => PLAN_WEEKDAYS[weekday]);
      // A number that is no position in `PLAN_WEEKDAYS` has become undefined by now. That, an
      // empty list, or days out of order or doubled leave the whole rule off.
      const isSound = weekdays.length > 0 && rises(rule.weekdays) && !weekdays.includes(undefined as never);
      return isSound ? { every: 'week', weekdays: weekdays as string[] } : undefined;
    }
    case 'monthly':
      return isWithin(rule.day, PLAN_MONTH_DAY) ? { every: 'month', day: rule.day } : undefined;
    default:
      // Of another version.
      return undefined;
  }
}

export function toRepeat(recurrence: Recurrence | undefined): PlanRepeat | undefined {
  if (!recurrence) return undefined;
  const { times = [] } = recurrence;
  const rule = ruleOf(recurrence);
  // A bad time, or times out of order, drop the rule as well: written without them, it would
  // describe another schedule. No times at all is fine, and `at` is then left out.
  if (!rule || !times.every(isTime) || !rises(times)) return undefined;
  return times.length > 0 ? { ...rule, at: [...times] } : rule;
}

/**
 * One period that cannot be written leaves off the whole list. No periods give undefined, so the
 * key is absent and not an empty list.
 */
function toPeriods({ periods = [] }: Pick<Template, 'periods'>): PlanPeriod[] | undefined {
  const written: PlanPeriod[] = [];
  for (const [at, { from, to, recurrence, minutes, priority }] of periods.entries()) {
    const repeat = toRepeat(recurrence);
    // A rule that `toRepeat` cannot express counts against the period, which would otherwise seem
    // to follow the task's own. Starts may not go backwards, with an open start as the earliest,
    // and no period may overlap one before it.
    const isSound =
      [from, to].every((day) => day === undefined || isDay(day)) &&
      (!recurrence || repeat) &&
      (minutes === undefined || isWithin(minutes, PLAN_MINUTES)) &&
      (priority === undefined || isPriority(priority)) &&
      (periods[at - 1]?.from ?? '') <= (from ?? '') &&
      !periods.slice(0, at).some((earlier) => periodsOverlap(earlier, { from, to }));
    if (!isSound) return undefined;
    written.push({
      ...given('from', from),
      ...given('to', to),
      ...given('repeat', repeat),
      ...given('minutes', minutes),
      ...given('priority', priority),
    });
  }
  return written.length > 0 ? written : undefined;
}

/** The names of tags by their ids; undefined when not all of them can be named. */
type TagNames = (ids: readonly string[] | undefined) => string[] | undefined;

function toSteps({ chunks }: Pick<Template, 'chunks'>, namesOf: TagNames): PlanStep[] | undefined {
  const written: PlanStep[] = [];
  for (const { title, minutes, tags } of chunks) {
    const named = namesOf(tags);
    const name = title.trim();
    // A step whose tags cannot all be named is not sound, while a step without tags is. As with
    // periods, one bad step leaves off all of them.
    const isSound =
      name.length > 0 &&
      name.length <= PLAN_TITLE_MAX &&
      (minutes === undefined || isWithin(minutes, PLAN_MINUTES)) &&
      (!tags?.length || named);
    if (!isSound) return undefined;
    written.push({ title: name, ...given('minutes', minutes), ...given('tags', named) });
  }
  return written.length > 0 ? written : undefined;
}

/** Of those that share a name only the first can be named, so only that one is written. */
function entries<Row extends Project | Tag>(rows: readonly Row[], isArchived: (row: Row) => boolean) {
  // Holds only rows that are written. The id of a row that was skipped finds no name here, so no
  // task can refer to an entry that the document lacks.
  const names = new Map<string, string>();
  const taken = new Set<string>();
  const written: PlanEntry[] = [];
  for (const row of rows) {
    const name = collapse(row.name);
    const key = fold(name);
    // Names are compared in their folded form but written as collapsed. A name that is too long is
    // skipped before it is taken, so it blocks no other.
    if (!name || name.length > PLAN_NAME_MAX || taken.has(key)) continue;
    taken.add(key);
    names.set(row.id, name);
    written.push({ name, ...colorOf(row), ...(isArchived(row) && { archive: true }), ref: row.id });
  }
  return { names, written };
}

export function buildPlan(library: PlanLibrary, generatedAt: Day, history?: PlanHistorySource): PlanDocument {
  // The default project is not marked as archived, even when its row says so.
  const projects = entries(library.projects, ({ id, archived }) => archived === true && id !== DEFAULT_PROJECT_ID);
  const tags = entries(library.tags, () => false);
  const namesOf: TagNames = (ids) => {
    // A doubled id makes the set smaller than the list: two equal ids give a size of 1 against a
    // length of 2, and no names are given.
    if (!ids?.length || new Set(ids).size < ids.length) return undefined;
    const names = ids.map((id) => tags.names.get(id));
    // One id without a written name gives up all of them, so a task has its full tags or none.
    return names.includes(undefined) ? undefined : (names as string[]);
  };
  const recurring = library.templates.flatMap((template): PlanTask[] => {
    const title = template.title.trim();
    // The flat map drops an empty list, which leaves out a task whose trimmed title is blank or
    // too long.
    if (!title || title.length > PLAN_TITLE_MAX) return [];
    return [
      {
        title,
        ...given('project', projects.names.get(template.projectId ?? '')),
        ...given('tags', namesOf(template.tags)),
        ...colorOf(template),
        ...minutesOf(template.minutes),
        ...given('priority', isPriority(template.priority) ? template.priority : undefined),
        ...given('repeat', toRepeat(template.recurrence)),
        ...given('periods', toPeriods(template)),
        ...given('steps', toSteps(template, namesOf)),
        ...(template.archived && { archive: true }),
        ref: template.id,
      },
    ];
  });
  // Uses the names and titles just written, so the summary speaks of things by the words that the
  // rest of the document has. Without a history source the key is absent.
  const past =
    history &&
    summarisePlanHistory(
      history,
      { projects: projects.names, tags: tags.names, recurring: recurring.map(({ title }) => title) },
      generatedAt,
    );
  return {
    tovrin: { plan: PLAN_VERSION },
    generatedAt,
    projects: projects.written,
    tags: tags.written,
    recurring,
    ...(past && { history: past }),
  };
}

/** As people read it. */
export const planText = (document: PlanDocument): string => JSON.stringify(document, null, 2);
