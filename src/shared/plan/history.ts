/*
 * Condenses past days into the figures of a plan summary, for a window of days that ends at `to`.
 * Project time, the timer's count, tag time and task lists are read one after the other; each
 * keeps its own sums, and each adds the days it used to `covered`. The timer has to come after the
 * project time, because it replaces that day's sum. Seconds are rounded to minutes only at the
 * end, so short stretches still add up.
 */
import { addDays, type Day, isDay } from '../days';
import { fold } from '../letters';
import { isNumber, isRecord } from '../read';
import { NON_TAG_ID, type TimeTable, timeLeft } from '../tags';
import type { HistoryDay } from '../tasks';
import type { PlanHistorySummary } from './format';

/** The program's knowledge of past days. */
export interface PlanHistorySource {
  days: readonly HistoryDay[];
  /** In seconds. */
  focusByDay: Readonly<Record<Day, number>>;
  projectTime: TimeTable;
  tagTime: TimeTable;
}

/** The document's words for things: names by id, and the titles of its recurring tasks. */
export interface PlanNames {
  projects: ReadonlyMap<string, string>;
  tags: ReadonlyMap<string, string>;
  recurring: readonly string[];
}

/**
 * Both ends count: with `to` 2026-03-01 the first day is 89 days earlier, 2025-12-02.
 */
const SPAN = 90;

/** A sum for each key. */
class Sums extends Map<string, number> {
  add(key: string, more: number): void {
    this.set(key, (this.get(key) ?? 0) + more);
  }
}

/**
 * A number or a missing table gives an empty list, so the nested loops can descend without checks
 * of their own.
 */
const branches = (table: TimeTable | number | undefined): [string, TimeTable | number][] =>
  isRecord(table) ? Object.entries(table as TimeTable) : [];

const secondsIn = (table: TimeTable | number | undefined): number =>
  branches(table).reduce((sum, [, seconds]) => sum + (isNumber(seconds) && seconds > 0 ? seconds : 0), 0);

/**
 * 29 seconds become 0 and 30 become 1; rows that come to 0 are filtered out later.
 */
const minutes = (seconds: number): number => Math.round(seconds / 60);

/** With most minutes first. */
const ranked = (sums: Sums) =>
  [...sums]
    .map(([name, seconds]) => ({ name, minutes: minutes(seconds) }))
    .filter((row) => row.minutes > 0)
    .sort((one, other) => other.minutes - one.minutes || one.name.localeCompare(other.name));

/** The days up to `to` in figures, as far as there are any. */
export function summarisePlanHistory(
  { days, focusByDay, projectTime, tagTime }: PlanHistorySource,
  names: PlanNames,
  to: Day,
): PlanHistorySummary | undefined {
  if (!isDay(to)) return undefined;
  const first = addDays(to, 1 - SPAN);
  // Comparing as text follows the calendar because year, month and day stand in that order.
  const isWithinSpan = (day: Day) => isDay(day) && day >= first && day <= to;
  const covered = new Set<Day>();

  const byProject = new Sums();
  const focus = new Sums();
  for (const [day, projects] of branches(timeLeft(projectTime))) {
    for (const [id, buckets] of isWithinSpan(day) ? branches(projects) : []) {
      const seconds = isRecord(buckets) ? secondsIn((buckets as TimeTable)._total) : 0;
      if (seconds === 0) continue;
      covered.add(day);
      // Added before the name is looked up, so time of an unknown project counts for the day but
      // appears under no project.
      focus.add(day, seconds);
      const name = names.projects.get(id);
      if (name !== undefined) byProject.add(name, seconds);
    }
  }
  // The timer's own count comes first.
  for (const [day, seconds] of Object.entries(focusByDay)) {
    if (!isWithinSpan(day) || !(seconds > 0)) continue;
    covered.add(day);
    // Replaces the sum from the projects instead of adding to it, or the same time would count
    // twice.
    focus.set(day, seconds);
  }

  const byTag = new Sums();
  for (const [day, tags] of branches(timeLeft(tagTime))) {
    for (const [id, devices] of isWithinSpan(day) ? branches(tags) : []) {
      const seconds = secondsIn(devices);
      if (id === NON_TAG_ID || seconds === 0) continue;
      covered.add(day);
      const name = names.tags.get(id);
      if (name !== undefined) byTag.add(name, seconds);
    }
  }

  const counters = new Map<string, { title: string; scheduled: number; done: number }>();
  for (const title of names.recurring) {
    // Titles that fold alike share one counter, under the first spelling.
    if (!counters.has(fold(title))) counters.set(fold(title), { title, scheduled: 0, done: 0 });
  }
  const done = new Sums();
  for (const { date, tasks } of days) {
    for (const task of isWithinSpan(date) ? tasks : []) {
      const counter = counters.get(fold(task.title));
      if (counter) counter.scheduled += 1;
      if (counter && task.done) counter.done += 1;
      if (task.done) done.add(date, 1);
      // An unfinished task covers its day only if it is a recurring one.
      if (counter || task.done) covered.add(date);
    }
  }

  // Days with nothing but tag time get no row, though they can still set `from`.
  const rows = [...new Set([...focus.keys(), ...done.keys()])]
    .sort()
    .map((date) => ({ date, focusMinutes: minutes(focus.get(date) ?? 0), done: done.get(date) ?? 0 }))
    .filter((row) => row.focusMinutes > 0 || row.done > 0);
  const lists = Object.entries({
    days: rows,
    projects: ranked(byProject),
    tags: ranked(byTag),
    recurring: [...counters.values()].filter(({ scheduled }) => scheduled > 0),
  }).filter(([, list]) => list.length > 0);
  if (lists.length === 0) return undefined;
  return { from: [...covered].sort()[0] ?? first, to, ...Object.fromEntries(lists) };
}
