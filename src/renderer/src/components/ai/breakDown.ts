import type { CatalogKey } from '../../../../i18n/translate';
import type { AiRequest, AiResult, ChunkSuggestion } from '../../../../shared/ai/request';
import { fold } from '../../../../shared/letters';
import { own } from '../../../../shared/read';
import { LIBRARY_CAP, TAG_COLORS } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { randomRgb } from '../kit/labels';
import type { ToastType } from '../kit/toasts';

/** A task is broken into steps by the AI. Prompts, providers and limits are the core's. */

export type AskAi = (question: AiRequest<'chunk'>) => Promise<AiResult>;

interface BreakDownRequest {
  title: string;
  /** Titles of the steps that it has already. */
  existing: readonly string[];
  /** Names of its own tags. */
  tagNames: readonly string[];
  allTagNames: readonly string[];
  locale: string;
  /** Gets every new step, one by one. */
  apply: (step: ChunkSuggestion) => void;
}

type Refusal = {
  messageKey: Extract<CatalogKey, 'tasks.ai.unavailable' | `tasks.ai.reason.${string}`>;
  tone: ToastType;
};

export type BreakDownOutcome =
  | { kind: 'added'; steps: readonly ChunkSuggestion[]; tagNames: readonly string[] }
  /** `reason` is the AI's own, or empty. */
  | { kind: 'nothing'; reason: string }
  | ({ kind: 'refused'; reason: string | undefined } & Refusal)
  | { kind: 'failed' };

const REFUSALS: Readonly<Record<string, Refusal>> = {
  off: { messageKey: 'tasks.ai.reason.off', tone: 'info' },
  'feature-off': { messageKey: 'tasks.ai.reason.featureOff', tone: 'info' },
  'no-key': { messageKey: 'tasks.ai.reason.noKey', tone: 'warning' },
  'not-signed-in': { messageKey: 'tasks.ai.reason.notSignedIn', tone: 'warning' },
  quota: { messageKey: 'tasks.ai.reason.quota', tone: 'warning' },
  inactive: { messageKey: 'tasks.ai.reason.inactive', tone: 'info' },
  busy: { messageKey: 'tasks.ai.reason.busy', tone: 'info' },
  unavailable: { messageKey: 'tasks.ai.reason.unavailable', tone: 'error' },
  refusal: { messageKey: 'tasks.ai.reason.refusal', tone: 'info' },
  'byo-error': { messageKey: 'tasks.ai.reason.byoError', tone: 'warning' },
  error: { messageKey: 'tasks.ai.reason.error', tone: 'error' },
};

const refusalFor = (reason = ''): Refusal =>
  own(REFUSALS, reason) ?? { messageKey: 'tasks.ai.unavailable', tone: 'info' };

/** Never fails: that is an outcome too. */
export async function breakDownTask(
  { title, existing, tagNames, allTagNames, locale, apply }: BreakDownRequest,
  ask: AskAi,
): Promise<BreakDownOutcome> {
  try {
    const payload = { title, existing, tags: tagNames, allTags: allTagNames };
    const {
      usedFallback,
      reason,
      chunks = [],
      atomic = '',
    } = await ask({
      feature: 'chunk',
      persona: 'cheerful',
      payload,
      locale,
    });
    if (usedFallback) return { kind: 'refused', reason, ...refusalFor(reason) };
    const known = new Set(['', ...existing.map(fold)]);
    const steps: ChunkSuggestion[] = [];
    for (const { title, minutes, tags } of chunks) {
      if (known.has(fold(title))) continue;
      known.add(fold(title));
      const step = { title, minutes, tags };
      apply(step);
      steps.push(step);
    }
    if (steps.length === 0) return { kind: 'nothing', reason: atomic.trim() };
    return { kind: 'added', steps, tagNames: steps.flatMap(({ tags = [] }) => tags) };
  } catch {
    return { kind: 'failed' };
  }
}

/** The ids of the tags. Those that are missing are made, in colours that no other has, while there is room for more. */
export function resolveAiTagNames(names: readonly string[]): string[] {
  return names
    .filter((name) => fold(name))
    .flatMap((name) => {
      // Read anew for each: the one before may have been made just now.
      const { tags, createTag } = useTovrin.getState();
      if (tags.some((tag) => fold(tag.name) === fold(name))) return createTag(name);
      const free = TAG_COLORS.find((color) => tags.every((tag) => tag.color !== color));
      return tags.length < LIBRARY_CAP ? createTag(name, free ?? randomRgb()) : [];
    });
}

/** How many of the tags were there before, and how many are new. */
export function tallyAiTags(names: readonly string[], existingNames: ReadonlySet<string>) {
  const distinct = [...new Set(names.map(fold))].filter(Boolean);
  const reused = distinct.filter((name) => existingNames.has(name)).length;
  return { reused, created: distinct.length - reused };
}
