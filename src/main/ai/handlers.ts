import type { account as accountArea } from '../../bridge/account';
import type { ai as area } from '../../bridge/ai';
import { AI_PROVIDERS, type AiProvider, USAGE_PERIODS } from '../../shared/ai/settings';
import { classify } from '../../shared/moderation/filter';
import { finite, record, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { CallService } from '../service/contract';
import type { Completion } from './complete';
import type { Connection } from './connection';
import type { HostedAi } from './hosted';
import { opinionHandlers } from './opinions';
import type { AiSettingsStore } from './settings';
import type { DailySummary } from './summary';

interface Parts extends Completion {
  aiSettings: AiSettingsStore;
  connection: Connection;
  hosted: HostedAi;
  summary: DailySummary;
  callService: CallService;
  account: Pick<HandlersOf<typeof accountArea>, 'signIn' | 'signOut'>;
}

/** An unknown provider is one that has no key. */
const providerOf = (value: unknown): AiProvider => AI_PROVIDERS.find((known) => known === value) ?? 'ollama';

/** Answers pages about the AI. */
export function aiHandlers(parts: Parts): HandlersOf<typeof area> {
  const { aiSettings, connection, hosted, summary, callService, account } = parts;
  return {
    getSettings: aiSettings.getSettings,
    setSettings([patch]) {
      const changed = record(patch);
      const settings = aiSettings.setSettings(changed);
      if ('mode' in changed || 'provider' in changed) connection.keepMode();
      return settings;
    },
    getStatus: connection.getStatus,
    usageSummary: ([period]) => aiSettings.usageSummary(USAGE_PERIODS.find((known) => known === period) ?? 'total'),
    setKey: ([provider, key]) => connection.setKey(providerOf(provider), text(key)),
    clearKey: ([provider]) => connection.clearKey(providerOf(provider)),

    test: parts.test,
    listModels: parts.listModels,
    complete: ([request]) => parts.complete(request),
    onboardingPlan: ([request]) => parts.onboardingPlan(request),
    dailySummary: ([locale, shared]) => summary.dailyRead(text(locale) || 'en', shared !== false),
    getSummaryFeedback: ([date]) => summary.getFeedback(text(date)),
    submitSummaryFeedback: ([date, rating, liked, improve]) =>
      summary.submitFeedback(text(date), { rating: finite(rating, 0), liked: text(liked), improve: text(improve) }),
    async moderate([said]) {
      const hit = classify(text(said));
      const isAsked = !hit && text(said).trim() && aiSettings.getSettings().mode === 'hosted';
      return isAsked ? hosted.moderate(text(said)).catch(() => null) : hit;
    },
    ...opinionHandlers(callService),

    // The account's way: its documents come along, and nobody's token lies under those of another.
    async signIn([email, password], from) {
      const { ok, message } = await account.signIn([email, password], from);
      if (!ok) return { ok, message: message || 'Sign-in failed.' };
      aiSettings.setSettings({ mode: 'hosted', hostedAccountEmail: text(email).trim() });
      connection.keepMode();
      return { ok, message: 'Signed in to Tovrin.' };
    },
    async signOut(args, from) {
      await account.signOut(args, from);
      return connection.getStatus();
    },
  };
}
