import type { Persona } from '../../../shared/ai/settings';
import { EMOTIONS } from '../../../shared/pet/look';

/** The faces that an answer may name. */
export const FACE_LIST = EMOTIONS.join(', ');

/** How much of a sky its user has lit. */
export type SkyState = 'perfected' | 'discovered' | 'almost' | 'half' | 'few';

/**
 * The parts of a prompt in one language. The forms of the answers are those that `parse.ts` reads: markers such as NONE
 * and REASON, and the keys of the JSON.
 */
export interface PromptTexts {
  /** Introduces the pet, and the tasks it helps with. */
  scope: string;
  tones: Readonly<Record<Exclude<Persona, 'custom'>, string>>;
  /** A tone in the user's own words. */
  ownTone(description: string): string;
  interests(interests: string): string;

  /** Steps for a task that has none, or for one that has these. `task` ends with the task's own title and notes. */
  firstSteps(task: string): string;
  moreSteps(existing: string, task: string): string;
  /** The markers with which each step ends: none, one or both. */
  markers(wanted: readonly string[]): string;
  minutes: string;
  /** Without known tags, `language` is that of the new ones. */
  tags(known: string, language: string): string;

  encourage(context: string): string;
  fun(picks: string, isFused: boolean): string;
  funInvite: string;
  reflect(isWeek: boolean, numbers: string): string;
  artNote(state: SkyState, name: string, stars: number, deeds: string): string;
}
