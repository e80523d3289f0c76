/*
 * Turns parsed JSON of a plan into typed values and gathers what is wrong with it along the way. A
 * caller makes one context with `planContext` and hands it to each reader with the path of the
 * value; readers of structures pass it on to those of single fields with a longer path. An
 * undefined result can mean a missing value or a faulty one, so only the context's `errors` tell
 * whether the reading went well. A reading may also end early with `EnoughErrors`, which the
 * caller has to expect.
 */
import type { CatalogKey, Translate, Vars, VarsOf } from '../../i18n/translate';
import { type Day, isDay } from '../days';
import { isColor } from '../pet/colorMath';
import { clamp, cut, isNumber, isRecord, type Json } from '../read';
import { isTime } from '../readTemplates';
import type { Priority } from '../tasks';
import type { Recurrence, TemplatePeriod } from '../templates';
import {
  isPriority,
  isWithin,
  PLAN_EVERY_N,
  PLAN_MINUTES,
  PLAN_MONTH_DAY,
  PLAN_RESERVED_IDS,
  PLAN_WEEKDAY_LIST,
  PLAN_WEEKDAYS,
  periodsOverlap,
} from './format';

/** Something that is wrong with a plan, or worth knowing, told so that a chatbot can mend it. */
export interface PlanIssue {
  /** The place in the document, as `recurring[0].repeat.every`; empty for the whole. */
  path: string;
  /**
   * The key and its variables stay beside the finished message, so an issue can be recognised
   * whatever the language of its text.
   */
  key: CatalogKey;
  vars: Vars;
  message: string;
}

/**
 * Makes the variables optional for a sentence that requires none, and a compile error to forget
 * for one that does.
 */
type Told<Key extends CatalogKey> = object extends VarsOf<Key> ? [vars?: VarsOf<Key>] : [vars: VarsOf<Key>];

/**
 * `vars` becomes an empty object when none are given, so that whoever reads an issue need not
 * check for undefined.
 */
export function issue<Key extends CatalogKey>(t: Translate, path: string, key: Key, ...[vars]: Told<Key>): PlanIssue {
  const say = t as (key: CatalogKey, vars?: Vars) => string;
  return { path, key, vars: vars ?? {}, message: say(key, vars) };
}

/**
 * The place where readers report faults. They go on after a fault, so that one reading tells all of them, unless there
 * is no end to them.
 */
export interface PlanContext {
  t: Translate;
  today: Day;
  errors: PlanIssue[];
  warnings: PlanIssue[];
  /**
   * Throws `EnoughErrors` once the limit is reached, so code after a call may not run.
   */
  err<Key extends CatalogKey>(path: string, key: Key, ...vars: Told<Key>): void;
  warn<Key extends CatalogKey>(path: string, key: Key, ...vars: Told<Key>): void;
}

/** A document with so many faults is no plan, or repeats one: the faults found so far are enough to mend it. */
const MOST_ERRORS = 1000;

/** Ends a reading that has found enough. */
export class EnoughErrors extends Error {}

/**
 * `err` and `warn` close over the two lists and don't use `this`. Readers depend on that, since
 * they take them out of the context by destructuring.
 */
export function planContext(t: Translate, today: Day): PlanContext {
  const errors: PlanIssue[] = [];
  const warnings: PlanIssue[] = [];
  return {
    t,
    today,
    errors,
    warnings,
    err(path, key, ...vars) {
      errors.push(issue(t, path, key, ...vars));
      // The fault is stored before the throw, so the list holds 1000 entries when the reading
      // ends. Warnings don't count towards the limit.
      if (errors.length >= MOST_ERRORS) throw new EnoughErrors();
    },
    warn: (path, key, ...vars) => void warnings.push(issue(t, path, key, ...vars)),
  };
}

/**
 * A text of 60 characters is shown whole; one of 61 is cut and ends in an ellipsis.
 */
const SHOWN = 60;

/** A value as a message shows it between quotes. */
export function showValue(value: unknown): string {
  if (value === undefined) return 'nothing';
  // `JSON.stringify` answers undefined for a function or a symbol, and `String` steps in for
  // those.
  const whole = typeof value === 'string' ? value : (JSON.stringify(value) ?? String(value));
  return whole.length > SHOWN ? `${cut(whole, SHOWN - 3)}…` : whole;
}

/** A value as a message names it without quotes of its own. A text that reads like another value, or is blank, brings them. */
export function foundValue(value: unknown): string {
  // The text "12" gets quotes and the number 12 does not, which tells the two apart in a message.
  // `Number` makes 0 of a blank text, so that one is quoted as well.
  const misleads =
    typeof value === 'string' && (Number.isFinite(Number(value)) || /^\s*(true|false|null)\s*$/i.test(value));
  return misleads ? `"${showValue(value)}"` : showValue(value);
}

/** A new id that means nothing else. */
export function mint(next: () => string): string {
  // Asks `next` at most 17 times, once here and 16 times in the loop. The limit keeps a source
  // that repeats a reserved id from looping for ever; the suffix then makes the id differ from it.
  let id = next();
  for (let left = 16; left > 0 && PLAN_RESERVED_IDS.includes(id); left -= 1) id = next();
  return PLAN_RESERVED_IDS.includes(id) ? `${id}-plan` : id;
}

/**
 * Each reader answers undefined for a value that is missing or null, and for one that it has told about. Those of whole
 * structures take null for a fault: they are called only where the key is there.
 */
type Reader<T> = (value: unknown, path: string, context: PlanContext) => T | undefined;

/**
 * False, 0 and an empty text are values, not missing ones.
 */
const isMissing = (value: unknown): value is undefined | null => value === undefined || value === null;

export const readBool: Reader<boolean> = (value, path, { err }) => {
  // `??` turns null into undefined and leaves false alone.
  if (isMissing(value) || typeof value === 'boolean') return value ?? undefined;
  err(path, 'plan.err.booleanExpected', { field: path, value: foundValue(value) });
  return undefined;
};

/** A text without the white space around it. */
const readText: Reader<string> = (value, path, { err }) => {
  if (isMissing(value) || typeof value === 'string') return value?.trim();
  err(path, 'plan.err.textExpected', { field: path, value: foundValue(value) });
  return undefined;
};

/**
 * A blank text counts as no ref and is not reported.
 */
export const readRef: Reader<string> = (value, path, context) => readText(value, path, context) || undefined;

export const readColor: Reader<string> = (value, path, context) => {
  const color = readText(value, path, context);
  // Undefined leaves here too: the text was missing or `readText` has already told of it, and
  // going on would report one value twice. A good colour is put in lower case, as `#7C83FF` to
  // `#7c83ff`.
  if (color === undefined || isColor(color)) return color?.toLowerCase();
  context.err(path, 'plan.err.color', { value: showValue(value) });
  return undefined;
};

/**
 * Unlike colours and dates, the value is tested as it stands, without trimming.
 */
export const readPriority: Reader<Priority> = (value, path, { err }) => {
  if (isMissing(value) || isPriority(value)) return value ?? undefined;
  err(path, 'plan.err.priority', { value: showValue(value) });
  return undefined;
};

const readDate: Reader<Day> = (value, path, { err }) => {
  if (isMissing(value)) return undefined;
  // Only the test uses the trimmed text; the message below shows the value as it was written.
  const day = typeof value === 'string' ? value.trim() : value;
  if (isDay(day)) return day;
  err(path, 'plan.err.date', { value: showValue(value) });
  return undefined;
};

export const readMinutes: Reader<number> = (value, path, { err, warn }) => {
  if (isMissing(value)) return undefined;
  if (!isNumber(value)) {
    err(path, 'plan.err.numberExpected', { field: path, value: foundValue(value) });
    return undefined;
  }
  const { min, max } = PLAN_MINUTES;
  // Rounds first and clamps after, so the result is a whole number within the limits. With 1 to
  // 90, as the schema text has it, 44.5 becomes 45, 0.4 becomes 1 and 120 becomes 90. A change is
  // only a warning, and the plan goes on with the new number.
  const applied = clamp(Math.round(value), min, max);
  if (applied !== value) warn(path, 'plan.warn.minutes', { value, min, max, applied });
  return applied;
};

export const readList: Reader<unknown[]> = (value, path, { err }) => {
  if (Array.isArray(value)) return value;
  err(path, 'plan.err.listExpected', { field: path, value: foundValue(value) });
  return undefined;
};

const readObject: Reader<Json> = (value, path, { err }) => {
  if (isRecord(value)) return value;
  err(path, 'plan.err.objectExpected', { field: path, value: foundValue(value) });
  return undefined;
};

/** The records of a list with their paths. */
export const rowsIn = (value: unknown, path: string, context: PlanContext): { row: Json; at: string }[] =>
  (readList(value, path, context) ?? []).flatMap((entry, n) => {
    // The index is that of the original list. When entry 1 is no record and drops out, the next
    // one is still reported as `[2]`.
    const at = `${path}[${n}]`;
    const row = readObject(entry, at, context);
    return row ? [{ row, at }] : [];
  });

/**
 * Faulty times are told and left out, and doubles fall together in the set. An empty list ends as
 * undefined, the same as no list.
 */
const readTimes: Reader<string[]> = (value, path, context) => {
  const times = new Set<string>();
  for (const [n, entry] of (isMissing(value) ? [] : (readList(value, path, context) ?? [])).entries()) {
    const time = typeof entry === 'string' ? entry.trim() : entry;
    if (isTime(time)) times.add(time);
    else context.err(`${path}[${n}]`, 'plan.err.time', { value: showValue(entry) });
  }
  // Plain text order is clock order for times like `07:00` and `19:30`.
  return times.size > 0 ? [...times].sort() : undefined;
};

const readWhole: Reader<number> = (value, path, { err }) => {
  // The text "3" is refused, not converted. A missing value is a fault here, because the rules
  // that call this cannot do without their number.
  if (Number.isInteger(value)) return value as number;
  err(path, 'plan.err.wholeNumberExpected', { field: path, value: foundValue(value) });
  return undefined;
};

function readWeekdays(value: unknown, path: string, context: PlanContext): number[] | undefined {
  const entries = readList(value, path, context);
  if (!entries) return undefined;
  // A weekday becomes its position in `PLAN_WEEKDAYS`, and an unknown one -1. Mapping goes on
  // after a fault, so that each bad entry is told with its own path.
  const numbers = entries.map((entry, n) => {
    const weekday = typeof entry === 'string' ? PLAN_WEEKDAYS.indexOf(entry.trim().toLowerCase() as 'sun') : -1;
    if (weekday < 0) {
      context.err(`${path}[${n}]`, 'plan.err.weekday', { value: showValue(entry), list: PLAN_WEEKDAY_LIST });
    }
    return weekday;
  });
  if (numbers.length === 0) context.err(path, 'plan.err.weekdaysEmpty', { list: PLAN_WEEKDAY_LIST });
  // One bad entry rejects the whole list, or the task would quietly repeat on fewer days than were
  // asked for. The default sort compares as text, which is right for single digits: 5, 1, 5
  // becomes 1, 5.
  return numbers.length > 0 && !numbers.includes(-1) ? [...new Set(numbers)].sort() : undefined;
}

function readRule(rule: Json, path: string, context: PlanContext): Recurrence | undefined {
  const { every } = rule;
  const value = showValue(every);
  // A value that is not a text, or is missing, becomes undefined and ends in the default case with
  // its error.
  switch (typeof every === 'string' ? every.trim().toLowerCase() : undefined) {
    case 'day':
      return { type: 'daily' };
    case 'days': {
      const n = readWhole(rule.n, `${path}.n`, context);
      // An undefined `n` returns without a second error, as `readWhole` has reported it. A whole
      // number outside the range, such as 1 where 2 to 60 is allowed, gets its own message.
      if (n === undefined || isWithin(n, PLAN_EVERY_N)) return n === undefined ? n : { type: 'everyNDays', n };
      context.err(`${path}.n`, 'plan.err.everyNDays', { value: n, ...PLAN_EVERY_N });
      return undefined;
    }
    case 'week': {
      const weekdays = readWeekdays(rule.weekdays, `${path}.weekdays`, context);
      return weekdays && { type: 'weekly', weekdays };
    }
    case 'month': {
      const day = readWhole(rule.day, `${path}.day`, context);
      if (day === undefined || isWithin(day, PLAN_MONTH_DAY)) return day === undefined ? day : { type: 'monthly', day };
      context.err(`${path}.day`, 'plan.err.monthDay', { value: day, ...PLAN_MONTH_DAY });
      return undefined;
    }
    default:
      context.err(`${path}.every`, 'plan.err.repeatEvery', { value });
      return undefined;
  }
}

export const readRepeat: Reader<Recurrence> = (value, path, context) => {
  const row = readObject(value, path, context);
  if (!row) return undefined;
  // Read before the rule, so faults in the times are told even when the rule itself is bad.
  // Without usable times the rule stands alone.
  const times = readTimes(row.at, `${path}.at`, context);
  const rule = readRule(row, path, context);
  return rule && times ? { ...rule, times } : rule;
};

/** The fields of a record that have a value. */
export const set = <T extends object>(fields: T): { [Key in keyof T]?: Exclude<T[Key], undefined> } =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as never;

export const readPeriods: Reader<TemplatePeriod[]> = (value, path, context) => {
  const { today, err, warn } = context;
  // `rowsIn` would report the same fault again and give an empty list. Leaving here tells it once
  // and keeps undefined for a value that is no list.
  if (!readList(value, path, context)) return undefined;
  const kept: TemplatePeriod[] = [];
  for (const { row, at } of rowsIn(value, path, context)) {
    const from = readDate(row.from, `${at}.from`, context);
    const to = readDate(row.to, `${at}.to`, context);
    // Days compare as texts, and equal ones pass as a period of one day. A reversed period is
    // dropped at once: its other fields are not read, and later periods are not compared with it.
    if (from && to && from > to) {
      err(at, 'plan.err.periodOrder', { from, to });
      continue;
    }
    // `repeat` is read only where the key exists, because `readRepeat` takes null for a fault. A
    // period without the key simply has no rule of its own.
    const period = set({
      from,
      to,
      recurrence: Object.hasOwn(row, 'repeat') ? readRepeat(row.repeat, `${at}.repeat`, context) : undefined,
      minutes: readMinutes(row.minutes, `${at}.minutes`, context),
      priority: readPriority(row.priority, `${at}.priority`, context),
    });
    // A period that ends today is not past, and one with an open end gets no warning. The period
    // is kept either way.
    if (to && to < today) warn(at, 'plan.warn.periodPast', { from: from ?? to, to });
    // The error falls on the later row and names the dates of the first one it meets. The row is
    // still kept, so that those after it are compared with it too.
    const earlier = kept.find((one) => periodsOverlap(one, period));
    if (earlier) err(at, 'plan.err.periodOverlap', { from: earlier.from ?? '…', to: earlier.to ?? '…' });
    kept.push(period);
  }
  // A period with an open start sorts first, since its missing date counts as an empty text.
  return kept.sort(({ from: one = '' }, { from: other = '' }) => (one < other ? -1 : Number(one > other)));
};
