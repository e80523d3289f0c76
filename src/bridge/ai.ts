import type { AiProvider, AiSettings, AiStatus, AiUsageSummary, UsagePeriod } from '../shared/ai/settings';
import { request } from './operation';

/** None of these requests fails: whatever goes wrong is part of the answer. */
export const ai = {
  getSettings: request<() => AiSettings>('ai:get-settings'),
  /** Answers the settings as they are then: what is not fit for others was left out. */
  setSettings: request<(patch: Partial<AiSettings>) => AiSettings>('ai:set-settings'),
  getStatus: request<() => AiStatus>('ai:get-status'),
  usageSummary: request<(period: UsagePeriod) => AiUsageSummary>('ai:usage-summary'),
  /** `saved` tells whether this key is kept now. No page ever sees it again. */
  setKey: request<(provider: AiProvider, key: string) => AiStatus & { saved: boolean }>('ai:set-key'),
  clearKey: request<(provider: AiProvider) => AiStatus>('ai:clear-key'),
};
