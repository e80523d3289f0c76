import type { Json } from '../read';

/** A playful card that the user has answered. */
export interface FunReaction {
  id: string;
  ts: number;
  statement: string;
  face: string;
  /** As they were offered: from declining to liking. */
  options: readonly string[];
  chosen: string;
}

/** The facts that decide the next card. */
export interface FunContext {
  /** The lines that were said lately, the latest last. */
  recent: readonly string[];
  /** A note on what the user likes; empty while there is too little to tell. */
  taste: string;
}

/** A card that was shown and has no answer yet; `bubble` is as the page made it. */
export interface PendingFun {
  bubble: Json;
  shownAt: number;
}

export interface FunReport {
  statement: string;
  /** In the user's words. */
  reason: string;
  locale: string;
}

/** A task that the AI has broken into steps, by titles and names. */
export interface BrokenDown {
  title: string;
  /** The steps that it had before. */
  existing: readonly string[];
  tags: readonly string[];
  steps: readonly string[];
}

/** Without titles and names where the service has not made the steps: it never saw them. */
export interface AiRating extends Partial<BrokenDown> {
  id: string;
  ts: number;
  feature: 'chunk';
  rating: number;
  comment?: string;
}
