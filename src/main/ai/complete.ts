import type { AiModels, AiOutcome } from '../../bridge/ai';
import { messageOf } from '../../lib/errors';
import type { AiResult, FallbackReason } from '../../shared/ai/request';
import type { AiSettings } from '../../shared/ai/settings';
import { isClean } from '../../shared/moderation/filter';
import { type Json, own, record, text, texts } from '../../shared/read';
import type { Account } from '../account/account';
import type { Language } from '../language';
import type { MarkSession } from '../service/since';
import { cannedAnswer } from './canned';
import { type HostedAi, TIMEOUT_MS } from './hosted';
import { parseResult } from './parse';
import { maxTokensFor, type PromptRequest, systemPrompt, userPrompt } from './prompts/prompts';
import type { AiProviders } from './providers';
import type { AiSettingsStore } from './settings';

/**
 * Every question of a page to an AI goes this way, and every one is answered: by the AI that the user has chosen, asked twice
 * at most, or with a fixed text and the reason for it.
 */
export interface Completion {
  /** An `AiRequest`, as a page sent it. */
  complete(request: unknown): Promise<AiResult>;
  /** Steps for the first task, from the product's service whatever the user has chosen. Without them there is no text. */
  onboardingPlan(request: unknown): Promise<AiResult>;
  /** Asks the AI for a word, outside the day's calls. */
  test(): Promise<AiOutcome>;
  listModels(): Promise<AiModels>;
}

interface Parts {
  aiSettings: AiSettingsStore;
  hosted: HostedAi;
  providers: AiProviders;
  account: Pick<Account, 'activeDevice'>;
  markSession: MarkSession;
  language: Pick<Language, 'textsIn'>;
}

/** How long no playful word is asked for after one that could not be had: each try may cost the user money. */
const FUN_PAUSE_MS = 30 * 60 * 1000;

/** They are the user's own wish each time, so that no switch turns them off. */
const ALWAYS_ON = ['fun', 'art_note'];
/** They are asked for by hand, whichever device is the active one. */
const ON_EVERY_DEVICE = ['chunk', 'art_note'];

export function createCompletion({ aiSettings, hosted, providers, account, markSession, language }: Parts): Completion {
  /** On the clock that nobody can set back. */
  let funPause: { until: number; reason: FallbackReason } = { until: 0, reason: 'error' };

  function isActiveDevice(): boolean {
    const { currentTokenId, activeTokenId } = account.activeDevice();
    return currentTokenId === null || activeTokenId === null || currentTokenId === activeTokenId;
  }

  const isUsedUp = (): boolean => aiSettings.callsToday() >= aiSettings.effectiveDailyCap();

  /** Why no AI is asked, if so. */
  function refusal(settings: AiSettings, feature: string, isSignedIn: boolean): FallbackReason | null {
    const { mode, features, provider } = settings;
    if (mode === 'off') return 'off';
    if (!ALWAYS_ON.includes(feature) && !own<boolean>(features, feature)) return 'feature-off';
    if (!ON_EVERY_DEVICE.includes(feature) && !isActiveDevice()) return 'inactive';
    // The service counts the notes of skies by itself.
    const isCounted = mode !== 'hosted' || feature !== 'art_note';
    if (isCounted && isUsedUp()) return 'quota';
    if (mode === 'byo' && !providers.hasKey(provider)) return 'no-key';
    if (mode === 'hosted' && !isSignedIn) return 'not-signed-in';
    return feature === 'fun' && performance.now() < funPause.until ? funPause.reason : null;
  }

  /** `onAnswer` is called for whatever the provider has written: the user pays for it, of use or not. */
  async function askOwn(settings: AiSettings, request: PromptRequest, onAnswer?: () => void): Promise<AiResult> {
    const { feature, interests } = request;
    const options = { suggestTime: settings.chunkSuggestTime, suggestTags: settings.chunkSuggestTags };
    const nod = feature === 'encourage' && interests ? 50 : 0;
    const markers = feature === 'chunk' && (options.suggestTime || options.suggestTags) ? 120 : 0;
    const question = {
      system: systemPrompt(request),
      user: userPrompt(request, options),
      maxTokens: maxTokensFor(feature) + nod + markers,
    };
    const written = await providers.ask(settings, question, TIMEOUT_MS);
    onAnswer?.();
    return parseResult(feature, written);
  }

  function askHosted(settings: AiSettings, request: PromptRequest, timeoutMs: number): Promise<AiResult> {
    const { chunkSuggestTime: suggestTime, chunkSuggestTags: suggestTags } = settings;
    const payload = request.feature === 'chunk' ? { ...request.payload, suggestTime, suggestTags } : request.payload;
    return hosted.complete({ ...request, payload }, timeoutMs);
  }

  /**
   * Null when it failed twice, or once with the day's last call, or the user is another by now: their successor must not
   * speak for them.
   */
  async function ask(
    settings: AiSettings,
    request: PromptRequest,
    isSameUser: () => boolean,
  ): Promise<AiResult | null> {
    const isHosted = settings.mode === 'hosted';
    // The service writes one note for each sky: a second try would find it spent, and nobody has read it.
    const isOnce = isHosted && request.feature === 'art_note';
    const count = () => aiSettings.incrementCalls(request.feature, 'byo');
    const run = () =>
      isHosted ? askHosted(settings, request, isOnce ? 2 * TIMEOUT_MS : TIMEOUT_MS) : askOwn(settings, request, count);
    return run().catch(() => (isOnce || isUsedUp() || !isSameUser() ? null : run().catch(() => null)));
  }

  return {
    async complete(asked) {
      const { feature, payload, locale } = readRequest(asked);
      const canned = (reason: FallbackReason) => ({
        ...cannedAnswer(feature, payload, language.textsIn(locale)),
        reason,
      });
      const settings = aiSettings.getSettings();
      const since = markSession();
      const why = refusal(settings, feature, since.token !== null);
      if (why) return canned(why);

      const isSameUser = () => since.sameUser() && since.sameToken();
      const { persona } = settings;
      const request = { feature, persona, ...wordsOf(settings), payload, locale };
      const answer = await ask(settings, request, isSameUser);
      const isHosted = settings.mode === 'hosted';
      const reason = answer?.reason ?? (isHosted ? 'error' : 'byo-error');
      if (feature === 'fun' && !(answer?.text && answer.buttons?.length)) {
        funPause = { until: performance.now() + FUN_PAUSE_MS, reason };
      }
      if (answer?.text === undefined && answer?.chunks === undefined) return canned(reason);
      if (isHosted) aiSettings.incrementCalls(feature, 'hosted');
      return isSameUser() ? answer : canned(reason);
    },

    async onboardingPlan(asked) {
      const { title, allTags, locale } = record(asked);
      const since = markSession();
      if (!since.token) return { usedFallback: true, reason: 'not-signed-in' };
      const payload = { title: text(title), allTags: texts(allTags), suggestTime: true, suggestTags: true };
      const request = { feature: 'onboarding_plan', persona: 'cheerful', locale: text(locale), payload };
      const answer = await hosted.complete(request).catch(() => null);
      if (!answer || !since.sameToken()) return { usedFallback: true, reason: 'unavailable' };
      if (answer.chunks && !answer.usedFallback) aiSettings.incrementCalls('chunk', 'hosted');
      return answer;
    },

    async test() {
      const settings = aiSettings.getSettings();
      if (settings.mode === 'off') return failed('ai.test.off');
      if (settings.mode === 'hosted' && !markSession().token) return failed('ai.test.signInFirst');
      try {
        if (settings.mode === 'hosted') return (await hosted.ping()) ? CONNECTED : failed('ai.test.unavailable');
        const payload = { moment: 'session-start', timeOfDay: 'morning' };
        const { persona, customPersona } = settings;
        const answer = await askOwn(settings, { feature: 'encourage', persona, customPersona, payload, locale: 'en' });
        return answer.text ? CONNECTED : failed('ai.test.noResponse');
      } catch (error) {
        return failed('ai.test.failed', error);
      }
    },

    async listModels() {
      const settings = aiSettings.getSettings();
      if (!providers.hasKey(settings.provider)) return { ...failed('ai.models.needKey'), models: [] };
      try {
        return { ok: true, models: await providers.listModels(settings, TIMEOUT_MS), message: '' };
      } catch (error) {
        return { ...failed('ai.models.loadFailed', error), models: [] };
      }
    },
  };
}

const CONNECTED: AiOutcome = { ok: true, message: '', messageKey: 'ai.test.connected' };

/** A failure in its own words, if it has any. */
function failed(messageKey: AiOutcome['messageKey'], error?: unknown): AiOutcome {
  const message = error === undefined ? '' : messageOf(error);
  return message ? { ok: false, message } : { ok: false, message: '', messageKey };
}

function readRequest(asked: unknown): { feature: string; payload: Json; locale: string } {
  const { feature, payload, locale } = record(asked);
  return { feature: text(feature), payload: record(payload), locale: text(locale) };
}

/** The user's own words that go along, as far as they are fit for others. */
function wordsOf({ customPersona, funContent, interests }: AiSettings) {
  const liked = funContent && isClean(interests) ? interests.trim() : '';
  return { customPersona: isClean(customPersona) ? customPersona : '', ...(liked && { interests: liked }) };
}
