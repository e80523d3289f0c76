import { MAX_FOCUS_MINUTES, MIN_MINUTES } from '../../store/preferences';

/** The typed values of the first task, and the tints of its steps. */

/** The whole number that the text begins with, as a length; 0 for none. */
export function readDuration(text: string): number {
  const minutes = Number.parseInt(text, 10);
  return minutes > 0 ? Math.min(MAX_FOCUS_MINUTES, minutes) : 0;
}

/** Reads the typed minutes of a step: undefined for none, null for a text that is no number. */
export function readStepMinutes(text: string): number | undefined | null {
  if (text.trim() === '') return undefined;
  const minutes = Math.round(Number(text));
  return Number.isNaN(minutes) ? null : Math.min(MAX_FOCUS_MINUTES, Math.max(MIN_MINUTES, minutes));
}

/** Violet, cyan, amber, teal, fuchsia, sky, rose, emerald. */
const TAG_PALETTE = ['#a78bfa', '#22d3ee', '#fbbf24', '#2dd4bf', '#e879f9', '#38bdf8', '#fb7185', '#34d399'] as const;

/** The same name always has the same tint. */
export function tagColor(name: string): string {
  let hash = 0;
  for (let at = 0; at < name.length; at++) hash = (hash * 31 + name.charCodeAt(at)) % 2 ** 32;
  return TAG_PALETTE[hash % TAG_PALETTE.length] as string;
}
