import { useState } from 'react';
import type { ChunkSuggestion } from '../../../../shared/ai/request';
import { useTovrin } from '../../store/index';
import { resolveAiTagNames } from '../ai/breakDown';

/** In minutes. */
export const DURATIONS = [10, 25, 45, 90] as const;
export const MAX_PLAN_STEPS = 6;
/** Answers of the AI in one welcome. */
const MAX_AI_ATTEMPTS = 2;

/**
 * The first task, while it is made.
 *
 *   idle ─▶ loading ─▶ plan, atomic (a single step already) or error ─▶ idle, when the title changes
 *                   └▶ quota, for the rest of the welcome
 */
interface FirstTaskState {
  task: string;
  /** 0 for none. */
  taskMinutes: number;
  planMode: 'none' | 'manual' | 'ai';
  aiState: 'idle' | 'loading' | 'plan' | 'atomic' | 'quota' | 'error';
  aiSubtasks: readonly ChunkSuggestion[];
  /** Why it was not broken down, in the AI's words; empty without any. */
  aiReason: string;
  stepDraft: string;
  /** How often the AI has answered. */
  aiAttempts: number;
}

const NOTHING: FirstTaskState = {
  task: '',
  taskMinutes: 0,
  planMode: 'none',
  aiState: 'idle',
  aiSubtasks: [],
  aiReason: '',
  stepDraft: '',
  aiAttempts: 0,
};

/** A step carries one tag. */
const withOneTag = ({ tags, ...step }: ChunkSuggestion): ChunkSuggestion => ({
  ...step,
  ...(tags?.length && { tags: tags.slice(0, 1) }),
});

export function useFirstTask() {
  const [state, setState] = useState(NOTHING);
  const change = (changed: Partial<FirstTaskState>) => setState((before) => ({ ...before, ...changed }));
  const { task, aiState, aiSubtasks, stepDraft, aiAttempts } = state;
  /** The AI is there for accounts that are new. */
  const aiEligible = useTovrin(({ account }) => account?.signedIn === true && !account.onboarded);
  const hasSteps = aiEligible && state.planMode === 'ai' && aiState === 'plan' && aiSubtasks.length > 0;

  async function breakDown(): Promise<void> {
    if (aiState === 'loading' || aiAttempts >= MAX_AI_ATTEMPTS) return;
    change({ aiState: 'loading' });
    const { tags, lang: locale } = useTovrin.getState();
    const question = { title: task.trim(), allTags: tags.map(({ name }) => name), locale };
    const answer = await window.api.ai.onboardingPlan(question).catch(() => null);
    if (!answer || answer.usedFallback) return change({ aiState: answer?.reason === 'quota' ? 'quota' : 'error' });
    const aiSubtasks = (answer.chunks ?? []).slice(0, MAX_PLAN_STEPS).map(withOneTag);
    const attempts = { aiAttempts: aiAttempts + 1 };
    if (aiSubtasks.length > 0) change({ ...attempts, aiState: 'plan', aiSubtasks, stepDraft: '' });
    else change({ ...attempts, aiState: 'atomic', aiReason: answer.atomic ?? '' });
  }

  return {
    ...state,
    change,
    aiEligible,
    /** Steps that the task would get now. */
    hasSteps,
    isUsedUp: aiAttempts >= MAX_AI_ATTEMPTS,
    breakDown,
    rename(task: string): void {
      // A plan for another title is none for this one.
      change({ task, ...(['plan', 'atomic', 'error'].includes(aiState) && { aiState: 'idle' }) });
    },
    changeStep: (at: number, changed: Partial<ChunkSuggestion>) =>
      change({ aiSubtasks: aiSubtasks.map((step, nth) => (nth === at ? { ...step, ...changed } : step)) }),
    removeStep: (at: number) => change({ aiSubtasks: aiSubtasks.filter((_, nth) => nth !== at) }),
    addStep(): void {
      const title = stepDraft.trim();
      if (title && aiSubtasks.length < MAX_PLAN_STEPS) change({ aiSubtasks: [...aiSubtasks, { title }] });
      change({ stepDraft: '' });
    },
  };
}
export type FirstTaskFlow = ReturnType<typeof useFirstTask>;

/** The welcome ends: the idea becomes a task, with its steps or with its length. */
export function createFirstTask({ task, taskMinutes, hasSteps, aiSubtasks }: FirstTaskFlow, dropSteps: boolean): void {
  const { addTask, addChunk } = useTovrin.getState();
  if (dropSteps || !hasSteps) {
    addTask(task, { minutes: taskMinutes, makeActive: true });
    return;
  }
  const id = addTask(task);
  if (!id) return;
  for (const { title, minutes, tags } of aiSubtasks)
    addChunk(id, title, { minutes, tags: tags?.length ? resolveAiTagNames(tags) : undefined });
}
