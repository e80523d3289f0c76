import type { AiRating, FunContext, FunReaction, FunReport, PendingFun } from '../shared/ai/cards';
import type {
  AiRequest,
  AiResult,
  DailySummaryCard,
  OnboardingPlanRequest,
  SummaryFeedback,
} from '../shared/ai/request';
import type { AiProvider, AiSettings, AiStatus, AiUsageSummary, UsagePeriod } from '../shared/ai/settings';
import type { ModerationHit } from '../shared/moderation/filter';
import { notice, request } from './operation';

/** How a question about the connection ended; without a text of its own, `messageKey` names one. */
export interface AiOutcome {
  ok: boolean;
  message: string;
  messageKey?: `ai.test.${AiTest}` | 'ai.models.needKey' | 'ai.models.loadFailed';
}

export interface AiModels extends AiOutcome {
  models: readonly string[];
}

type AiTest = 'off' | 'signInFirst' | 'unavailable' | 'connected' | 'noResponse' | 'failed';

/** None of these requests fails: whatever goes wrong is part of the answer. */
export const ai = {
  getSettings: request<() => AiSettings>('ai:get-settings'),
  /** Answers the settings as they are then: words that are not fit for others were left out. */
  setSettings: request<(patch: Partial<AiSettings>) => AiSettings>('ai:set-settings'),
  getStatus: request<() => AiStatus>('ai:get-status'),
  usageSummary: request<(period: UsagePeriod) => AiUsageSummary>('ai:usage-summary'),
  /** `saved` tells whether this key is kept now. No page ever sees it again. */
  setKey: request<(provider: AiProvider, key: string) => AiStatus & { saved: boolean }>('ai:set-key'),
  clearKey: request<(provider: AiProvider) => AiStatus>('ai:clear-key'),
  test: request<() => AiOutcome>('ai:test'),
  listModels: request<() => AiModels>('ai:list-models'),

  /** Answers within 18 seconds, with fixed texts where no AI does. */
  complete: request<(question: AiRequest) => AiResult>('ai:complete'),
  onboardingPlan: request<(question: OnboardingPlanRequest) => AiResult>('ai:onboarding-plan'),
  /** `shared`: this device syncs, so that the account's summary is the one to show. */
  dailySummary: request<(locale: string, shared?: boolean) => DailySummaryCard | null>('ai:daily-summary'),
  getSummaryFeedback: request<(date: string) => SummaryFeedback | null>('ai:summary-feedback-get'),
  submitSummaryFeedback:
    request<(date: string, rating: number, liked: string, improve: string) => boolean>('ai:summary-feedback-submit'),
  /** The fault of a text; null when it is fit for others. */
  moderate: request<(text: string) => ModerationHit | null>('ai:moderate'),

  feedback: notice<(rating: AiRating) => void>('ai:feedback'),
  submitNps: request<(score: number, comment: string | null) => boolean>('nps:submit'),
  submitSurvey: request<(key: string, answers: Readonly<Record<string, unknown>>) => boolean>('survey:submit'),

  signIn: request<(email: string, password: string) => { ok: boolean; message: string }>('ai:sign-in'),
  signOut: request<() => AiStatus>('ai:sign-out'),
};

/** The pet's playful cards. */
export const fun = {
  record: notice<(reaction: FunReaction) => void>('fun:record'),
  /** Whether the service took it. */
  report: request<(report: FunReport) => boolean>('fun:report'),
  getContext: request<() => FunContext>('fun:get-context'),
  /** Every card that was answered, the latest first. */
  all: request<() => FunReaction[]>('fun:all'),
  getPending: request<() => PendingFun | null>('fun:get-pending'),
  setPending: notice<(pending: PendingFun) => void>('fun:set-pending'),
  clearPending: notice<() => void>('fun:clear-pending'),
};
