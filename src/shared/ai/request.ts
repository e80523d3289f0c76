import type { Emotion } from '../pet/look';

/** The questions of pages to the AI, with the facts that each needs. */
export interface AiPayloads {
  /** Steps for a task. */
  chunk: {
    title: string;
    note?: string;
    /** Names of the task's own tags, and of all that there are. */
    tags?: readonly string[];
    allTags?: readonly string[];
    /** Titles of the steps that it has. */
    existing?: readonly string[];
  };
  /** A kind word. */
  encourage: {
    moment: string;
    timeOfDay: string;
    sessionNumber?: number;
    sessionsTotal?: number;
    streak?: number;
    energyBand?: string;
  };
  /** A playful word about something that the user likes. */
  fun: {
    categories?: readonly string[];
    freeText?: string;
    taste?: string;
    recent?: readonly string[];
    /** Whether two interests meet in it; left out, chance decides. */
    combine?: boolean;
  };
  /** A look back. */
  reflect: {
    period: 'day' | 'week';
    focusMinutes: number;
    sessions: number;
    breaks: number;
    nudges: number;
    streak: number;
  };
  /** A note on the sky of a day. */
  art_note: {
    date: string;
    name?: string;
    state: string;
    completion: number;
    dotCount: number;
    counts?: Readonly<Record<string, number>>;
  };
}

export type AiFeature = keyof AiPayloads;

export interface AiRequest<F extends AiFeature = AiFeature> {
  feature: F;
  /** The core puts the user's own choice in its place. */
  persona: string;
  payload: AiPayloads[F];
  /** The language of the program. */
  locale: string;
}

/** The first task's steps, for somebody who has just arrived. */
export interface OnboardingPlanRequest {
  title: string;
  allTags: readonly string[];
  locale: string;
}

export interface ChunkSuggestion {
  title: string;
  minutes?: number;
  /** Names, also of tags that there are not yet. */
  tags?: readonly string[];
}

/** Why no AI has answered. */
export type FallbackReason =
  | 'off'
  | 'feature-off'
  /** Another device of the account is the active one. */
  | 'inactive'
  /** The day's calls are used up. */
  | 'quota'
  | 'no-key'
  | 'not-signed-in'
  /** The user's own provider did not answer, or not with anything to use. */
  | 'byo-error'
  /** The same of the product's service. */
  | 'error'
  | 'busy'
  | 'unavailable'
  /** The AI does not want to help with this. */
  | 'refusal'
  /** The service writes one note for each sky. */
  | 'note-spent'
  | 'note-ineligible';

/** Everybody who asks gets one. */
export interface AiResult {
  text?: string;
  chunks?: readonly ChunkSuggestion[];
  /** Why there is nothing to break down. */
  atomic?: string;
  face?: Emotion;
  /** The button that closes a kind word. */
  button?: string;
  /** Reactions to a playful one: the unhappy first, the happy last. */
  buttons?: readonly string[];
  /** Why the user sees it. */
  why?: string;
  /** A further effect of the happy reaction. */
  action?: 'set-interests';
  /** When the service noted that the sky has its note. */
  aiNoteAt?: number;
  /** No AI wrote this; `reason` says why. */
  usedFallback: boolean;
  reason?: FallbackReason;
}

/** A word on the user's day. `ai`: whether an AI wrote what all devices show; null for what this device made itself. */
export interface DailySummaryCard {
  text: string;
  ai: boolean | null;
}

/** The user's opinion of the summary of one day. */
export interface SummaryFeedback {
  rating: number;
  liked: string | null;
  improve: string | null;
}
