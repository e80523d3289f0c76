import type { BrokenDown } from '../../../shared/ai/cards';
import { pageMode } from '../start/mode';
import type { Tovrin } from './index';
import {
  armFeedbackCooldown,
  awayDays,
  churnDue,
  feedbackCooldownPassed,
  markSurveyed,
  readAndStampLastActive,
  recentlySurveyed,
} from './pacing';
import { minimalistAllows } from './preferences';
import type { Slice } from './slice';
import { isSyncing } from './sync';

/** Questions that the program puts to the user, now and then. */
export interface Surveys {
  /** How good were the steps that the AI made of a task? Holds what the service learns of it with the answer. */
  aiFeedbackPrompt: Partial<BrokenDown> | null;
  /** Call when the AI has added steps. The question comes only sometimes. */
  maybeAskAiFeedback(made: BrokenDown): Promise<void>;
  submitAiFeedback(rating: number, comment: string): void;
  dismissAiFeedback(): void;

  /** Why was the user away so long? */
  churnPrompt: { awayDays: number } | null;
  /** Call at every sign-in, also when a page finds the user signed in, once it is known what they did at other devices. */
  maybeAskChurn(): void;
  /** Whether the service took it. Until then the question stays. */
  submitChurn(reason: string): Promise<boolean>;
  dismissChurn(): void;
}

const FEEDBACK_CHANCE = 0.7;

/** Only the panel asks. A question that nobody sees would silence what heeds it. */
const canAsk = (state: Tovrin): boolean => pageMode() === 'panel' && minimalistAllows('surveys')(state);

export const surveys: Slice<Surveys> = (set, get) => {
  const isBusy = () => Boolean(get().aiFeedbackPrompt || get().aiBubble);
  function endFeedback(): void {
    armFeedbackCooldown(Date.now());
    set({ aiFeedbackPrompt: null });
  }

  return {
    aiFeedbackPrompt: null,
    async maybeAskAiFeedback(made) {
      if (isBusy() || !canAsk(get()) || !feedbackCooldownPassed(Date.now()) || Math.random() > FEEDBACK_CHANCE) return;
      const settings = await window.api.ai.getSettings().catch(() => null);
      if (!settings?.aiFeedback || settings.mode === 'off' || isBusy()) return;
      // What goes to the user's own AI is not for the service.
      set({ aiFeedbackPrompt: settings.mode === 'hosted' ? made : {} });
    },
    submitAiFeedback(rating, comment) {
      const { aiFeedbackPrompt } = get();
      if (!aiFeedbackPrompt) return;
      const ts = Date.now();
      const said = { rating, comment: comment.trim() || undefined };
      window.api.ai.feedback({ id: `${ts}-fb`, ts, feature: 'chunk', ...aiFeedbackPrompt, ...said });
      endFeedback();
    },
    dismissAiFeedback: endFeedback,

    churnPrompt: null,
    maybeAskChurn() {
      const now = Date.now();
      const here = readAndStampLastActive(now);
      const { churnPrompt, aiBubble, storyOpen, account, timeOff, isJoined } = get();
      const before = here && Math.max(here, timeOff?.lastFocusAt ?? 0);
      if (isSyncing(get()) && !isJoined) return;
      if (churnPrompt || aiBubble || storyOpen || !account?.founder || !canAsk(get())) return;
      if (recentlySurveyed(now) || !churnDue(before, now)) return;
      markSurveyed(now);
      set({ churnPrompt: { awayDays: awayDays(before, now) } });
    },
    async submitChurn(reason) {
      const { churnPrompt } = get();
      if (!churnPrompt) return false;
      const answers = { reason: reason.trim() || null, ...churnPrompt };
      const taken = await window.api.ai.submitSurvey('churn', answers).catch(() => false);
      if (taken && get().churnPrompt === churnPrompt) set({ churnPrompt: null });
      return taken;
    },
    dismissChurn: () => set({ churnPrompt: null }),
  };
};
