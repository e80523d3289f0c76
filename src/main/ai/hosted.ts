import type { AiResult, ChunkSuggestion, FallbackReason } from '../../shared/ai/request';
import type { ModerationHit } from '../../shared/moderation/filter';
import { isEmotion } from '../../shared/pet/look';
import { type Json, list, number, own, record, text, texts, word } from '../../shared/read';
import type { CallService, Outcome, ServiceCall } from '../service/contract';
import { bound } from './bounds';

/** The longest that one question to an AI may take. */
export const TIMEOUT_MS = 9_000;

/** The AI of the product's service, which works for who is signed in. */
export interface HostedAi {
  /** Throws only when there was no answer; a refusal is an answer that says why. */
  complete(question: Json, timeoutMs?: number): Promise<AiResult>;
  /** Whether the service has an AI now; throws when it does not say. */
  ping(): Promise<boolean>;
  /** The hit that the service finds in a text that the lists let pass; null also when it cannot be asked. */
  moderate(text: string): Promise<ModerationHit | null>;
}

export function createHostedAi(callService: CallService): HostedAi {
  async function answered(call: Omit<ServiceCall, 'timeoutMs'>, timeoutMs = TIMEOUT_MS) {
    const outcome = await callService({ ...call, timeoutMs, aside: true });
    // Without a word: those of the system say nothing to the user.
    if (outcome.kind === 'no-answer') throw new Error();
    if (outcome.kind !== 'answer') throw new Error('not signed in');
    return outcome;
  }

  return {
    async complete(body, timeoutMs) {
      return bound(readAnswer(await answered({ path: '/api/ai/complete', body }, timeoutMs)));
    },
    async ping() {
      const { ok, status, body } = await answered({ path: '/api/ai/ping' });
      if (!ok) throw new Error(`Hosted ${status}`);
      return record(body).configured === true;
    },
    async moderate(said) {
      const { ok, body } = await answered({ path: '/api/ai/moderate', body: { text: said } });
      const category = ok ? text(record(body).category) : '';
      return category ? { category, term: '' } : null;
    },
  };
}

const REASONS: Readonly<Record<string, FallbackReason>> = {
  rate_limited: 'busy',
  overloaded: 'busy',
  unavailable: 'unavailable',
  refusal: 'refusal',
  quota: 'quota',
};
/** Why there is no note on a sky, or no answer for this device. */
const CONFLICTS: Readonly<Record<string, FallbackReason>> = {
  'already-written': 'note-spent',
  'not-in-gallery': 'note-ineligible',
};

function readAnswer({ ok, status, body }: Extract<Outcome, { kind: 'answer' }>): AiResult {
  const said = record(body);
  const reason = own(REASONS, text(said.reason));
  const fallback = (why: FallbackReason): AiResult => ({ usedFallback: true, reason: why });
  if (status === 429) return fallback(reason ?? 'quota');
  if (status === 409) return fallback(own(CONFLICTS, text(said.reason)) ?? 'inactive');
  if (!ok) return fallback(reason ?? 'unavailable');
  if (said.usedFallback === true) return fallback(reason ?? 'error');
  const { chunks, buttons, face } = said;
  return {
    text: typeof said.text === 'string' ? said.text : undefined,
    chunks: Array.isArray(chunks) ? list(chunks, readStep) : undefined,
    atomic: word(said.atomic),
    face: isEmotion(face) ? face : undefined,
    button: word(said.button),
    buttons: Array.isArray(buttons) ? texts(buttons) : undefined,
    why: word(said.why),
    aiNoteAt: number(said.aiNoteAt),
    usedFallback: false,
  };
}

function readStep(step: unknown): ChunkSuggestion | undefined {
  const { title, minutes, tags } = record(step);
  return text(title)
    ? { title: text(title), minutes: number(minutes), tags: tags ? texts(tags) : undefined }
    : undefined;
}
