import { isDay } from './days';
import { isNumber, isRecord, type Json, list, record, text, texts } from './read';
import type { Chunk, Credit, Task, TaskDocument } from './tasks';

/** Reads a list as it was stored: what is in the right place has the right kind, and what nobody here knows is kept. */

const number = (value: unknown): number | undefined => (isNumber(value) ? value : undefined);
const word = (value: unknown): string | undefined => text(value) || undefined;
const flag = (value: unknown): boolean | undefined => (typeof value === 'boolean' ? value : undefined);
const day = (value: unknown): string | undefined => (isDay(value) ? value : undefined);

const CREDIT = [
  'manualSeconds',
  'unsortedSeconds',
  'focusedSeconds',
  'bankedSeconds',
  'askedSeconds',
  'creditedSeconds',
];

const readCredit = (stored: Json): Credit => ({
  ...Object.fromEntries(CREDIT.map((field) => [field, number(stored[field])])),
  creditedDay: day(stored.creditedDay),
});

function readChunk(value: unknown): Chunk | undefined {
  if (!isRecord(value) || !word(value.id)) return undefined;
  return {
    ...value,
    ...readCredit(value),
    id: text(value.id),
    title: text(value.title),
    done: value.done === true,
    minutes: number(value.minutes),
    tags: Array.isArray(value.tags) ? texts(value.tags) : undefined,
  };
}

function readTask(value: unknown): Task | undefined {
  const common = readChunk(value);
  if (!common) return undefined;
  const stored = value as Json;
  const { priority } = stored;
  return {
    ...common,
    createdAt: text(stored.createdAt),
    chunks: list(stored.chunks, readChunk),
    projectId: word(stored.projectId),
    priority: priority === 'low' || priority === 'medium' || priority === 'high' ? priority : undefined,
    color: word(stored.color),
    plannedFor: day(stored.plannedFor),
    templateId: word(stored.templateId),
    scheduledAt: word(stored.scheduledAt),
    preAlarm: flag(stored.preAlarm),
    alarmDuringFocus: flag(stored.alarmDuringFocus),
    isExample: flag(stored.isExample),
  };
}

export function readTaskDocument(value: unknown): TaskDocument {
  const { tasks, activeId, currentDay } = record(value);
  return { tasks: list(tasks, readTask), activeId: word(activeId) ?? null, currentDay: day(currentDay) };
}
