import type { AiBubble } from './bubbles';

export interface FunReaction {
  id: string;
  ts: number;
  statement: string;
  face: string;
  options: readonly string[];
  chosen: string;
}

/** A task that the AI has broken into steps, by titles and names. */
export interface BrokenDown {
  title: string;
  /** The steps that it had before. */
  existing: readonly string[];
  tags: readonly string[];
  steps: readonly string[];
}

export interface AiRating extends BrokenDown {
  id: string;
  ts: number;
  feature: 'chunk';
  rating: number;
  comment?: string;
}

/**
 * What the pet's cards and questions ask of the core and tell it. Seam: the core has no AI and no surveys yet, so nothing is
 * kept or sent, and each answer says so.
 */
export const petCalls = {
  /** The card that was shown and has no answer yet, also from before a restart. */
  getPending: async (): Promise<{ bubble: AiBubble; shownAt: number } | null> => null,
  clearPending(): void {},
  record(_reaction: FunReaction): void {},
  /** Whether the service took it. */
  report: async (_report: { statement: string; reason: string; locale: string }): Promise<boolean> => false,
  turnFunOff: async (): Promise<void> => {},
  /** The AI is on, and the user lets it ask how it did. */
  mayAskFeedback: async (): Promise<boolean> => false,
  feedback(_rating: AiRating): void {},
  submitSurvey: async (_key: string, _answers: Readonly<Record<string, unknown>>): Promise<boolean> => false,
};
