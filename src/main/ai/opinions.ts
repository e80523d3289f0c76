import type { ai } from '../../bridge/ai';
import { isNumber, record, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import { segmentOf } from '../service/address';
import type { CallService, ServiceCall } from '../service/contract';
import { TIMEOUT_MS } from './hosted';

type Opinions = Pick<HandlersOf<typeof ai>, 'feedback' | 'submitNps' | 'submitSurvey'>;

const DESKTOP = { platform: 'desktop' };

/**
 * Sends the user's opinion of the program when it has asked for one: that of the AI's steps also without an account.
 */
export function opinionHandlers(callService: CallService): Opinions {
  const send = async (call: Omit<ServiceCall, 'timeoutMs'>): Promise<boolean> => {
    const outcome = await callService({ ...call, timeoutMs: TIMEOUT_MS });
    return outcome.kind === 'answer' && outcome.ok;
  };
  const headers = { 'x-tovrin-platform': 'desktop' };
  return {
    async feedback([rating]) {
      const call = { path: '/api/ai/feedback', body: record(rating), timeoutMs: TIMEOUT_MS, aside: true };
      const { kind } = await callService(call);
      if (kind !== 'signed-out') return;
      await callService({ ...call, path: `${call.path}/anon`, body: { ...call.body, ...DESKTOP }, as: 'nobody' });
    },
    submitNps: async ([score, comment]) =>
      isNumber(score) &&
      send({ path: '/api/nps', body: { score, comment: text(comment) || null, ...DESKTOP }, headers }),
    async submitSurvey([key, answers]) {
      const survey = segmentOf(key);
      return (
        survey !== null &&
        send({ path: `/api/surveys/${survey}`, body: { answers: record(answers), ...DESKTOP }, headers })
      );
    },
  };
}
