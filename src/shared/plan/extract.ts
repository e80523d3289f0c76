/*
 * Takes raw text to a checked plan or to something that can be shown to the user. `readPlanText`
 * has `extractPlanJson` cut out one candidate string, parses it and passes the value to
 * `validatePlan`; the result is a single note, lists of errors and warnings, or the parsed
 * document with its validation. Extraction is textual and does not promise valid JSON, so a bad
 * candidate shows up only at the parse. The other helpers measure text and word the messages.
 */
import type { Translate } from '../../i18n/translate';
import type { Day } from '../days';
import { isRecord, type Json } from '../read';
import { type PlanValidation, validatePlan } from './check';
import { PLAN_FILE_MAX_BYTES, type PlanLibrary } from './format';
import { type PlanIssue, planContext } from './read';

/** Finds the one plan in what a chatbot has written: mostly a code block with words around it. */

const FENCE_OPEN = /^ {0,3}(?:```|~~~)[A-Za-z0-9_-]*\s*$/;
/**
 * A fence with a language name does not match here, so inside an open block it counts as body.
 */
const FENCE_CLOSE = /^ {0,3}(?:```|~~~)\s*$/;

type Extracted = { ok: true; json: string } | { ok: false; reason: 'noJson' | 'manyBlocks' };

/** The blocks that may hold a plan. One that is never closed is none. */
function blocksOf(text: string): string[] {
  const blocks: string[] = [];
  let body: string[] | undefined;
  for (const line of text.split('\n')) {
    if (!body) {
      if (FENCE_OPEN.test(line)) body = [];
    } else if (FENCE_CLOSE.test(line)) {
      const block = body.join('\n').trim();
      // Blocks that do not begin with a brace, such as a list or a command, are not counted and
      // cannot lead to `manyBlocks`.
      if (block.startsWith('{')) blocks.push(block);
      body = undefined;
    } else body.push(line);
  }
  return blocks;
}

function classify(json: string): 'plan' | 'other' | 'broken' {
  try {
    const value: unknown = JSON.parse(json);
    const marker = isRecord(value) ? value.tovrin : undefined;
    // `typeof null` is 'object' too, hence the second test.
    return typeof marker === 'object' && marker !== null ? 'plan' : 'other';
  } catch {
    return 'broken';
  }
}

export function extractPlanJson(raw: string): Extracted {
  const text = raw
    .replace(/^\uFEFF/, '')
    .replace(/\r\n?/g, '\n')
    .trim();
  if (text.startsWith('{') && text.endsWith('}')) return { ok: true, json: text };
  const blocks = blocksOf(text);
  const [only] = blocks;
  if (blocks.length === 1 && only) return { ok: true, json: only };
  if (blocks.length > 1) {
    // A plan beside another valid object is taken; a plan beside a block that does not parse gives
    // `manyBlocks`.
    const kinds = blocks.map(classify);
    const plans = blocks.filter((_, at) => kinds[at] === 'plan');
    const [plan] = plans;
    // Which of two plans is meant, and what a broken block was to be, nobody can tell.
    return plan && plans.length === 1 && !kinds.includes('broken')
      ? { ok: true, json: plan }
      : { ok: false, reason: 'manyBlocks' };
  }
  // With no usable block, the span from the first brace to the last is tried: `Here: {"a":1} ok`
  // yields `{"a":1}`.
  const start = text.indexOf('{');
  const end = text.lastIndexOf('}');
  return start >= 0 && end > start ? { ok: true, json: text.slice(start, end + 1) } : { ok: false, reason: 'noJson' };
}

/**
 * Counts UTF-8 bytes, not characters: 'é' has length 1 but gives 2.
 */
export const planTextBytes = (text: string): number => new TextEncoder().encode(text).length;

export const mb = (bytes: number): string => (bytes / 1_048_576).toFixed(1);

export const pasteTooLargeText = (t: Translate, size: number): string =>
  t('plan.paste.tooLarge', { size: mb(size), limit: mb(PLAN_FILE_MAX_BYTES) });

/** The report that can be pasted back to the chatbot that wrote the plan. */
export function buildPlanReport(errors: readonly PlanIssue[], warnings: readonly PlanIssue[], t: Translate): string {
  const block = (head: string, issues: readonly PlanIssue[]) =>
    [head, '', ...issues.map(({ path, message }) => `- ${path ? `${path}: ` : ''}${message}`)].join('\n');
  return [
    ...(errors.length > 0 ? [block(t('plan.report.errors'), errors)] : []),
    ...(warnings.length > 0 ? [block(t('plan.report.warnings'), warnings)] : []),
  ].join('\n\n');
}

export type PlanReadResult =
  /** One thing to say in place of a list. */
  | { kind: 'note'; text: string }
  | { kind: 'errors'; errors: PlanIssue[]; warnings: PlanIssue[] }
  | { kind: 'ok'; parsed: Json; result: PlanValidation & { ok: true } };

/** Only the prompts say it so. */
const OF_THE_PROMPT = 'THE SCHEMA';

export function readPlanText(
  raw: string,
  source: 'paste' | 'file',
  { live, today, t }: { live: PlanLibrary; today: Day; t: Translate },
): PlanReadResult {
  const isPrompt = source === 'paste' && raw.includes(OF_THE_PROMPT);
  const extracted = extractPlanJson(raw);
  // A file without a candidate goes on to be parsed whole, so it ends in a list of errors, not in
  // a note.
  if (!extracted.ok && source === 'paste') {
    const { reason } = extracted;
    // `manyBlocks` wins even when the prompt was pasted; only `noJson` turns into `promptEcho`.
    const key = reason === 'manyBlocks' ? reason : isPrompt ? 'promptEcho' : reason;
    return { kind: 'note', text: t(`plan.paste.${key}`) };
  }
  let parsed: unknown;
  try {
    parsed = JSON.parse(extracted.ok ? extracted.json : raw);
  } catch {
    // A pasted prompt may hold braces, so extraction can succeed and only the parse fails.
    if (isPrompt) return { kind: 'note', text: t('plan.paste.promptEcho') };
    const { errors, err } = planContext(t, today);
    err('', 'plan.err.json');
    return { kind: 'errors', errors, warnings: [] };
  }
  const result = validatePlan(parsed, live, today, { t });
  if (!result.ok) return { kind: 'errors', errors: result.errors, warnings: result.warnings };
  return { kind: 'ok', parsed: parsed as Json, result };
}
