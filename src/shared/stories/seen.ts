import { isRecord, map, text, texts } from '../read';
import type { StoryDoc } from './document';

/** A story as lists know it. */
export interface StoryHead {
  id: string;
  /** `whatsNew`, `return`, or another. */
  kind: string;
  /** The key of a text, or the title itself. */
  title: string;
  /** Where it plays; without them anywhere, unless it tells of a new version of one program. */
  platforms?: readonly string[];
}

/** The platforms of a story that was kept are as some version wrote them. */
export const headOf = ({ id, kind, title, platforms }: StoryDoc): StoryHead => ({
  id,
  kind,
  title: 'k' in title ? title.k : title.text,
  ...(Array.isArray(platforms) && { platforms: texts(platforms) }),
});

export const forThisPlatform = ({ kind, platforms }: StoryHead): boolean =>
  platforms ? platforms.includes('desktop') : kind !== 'whatsNew';

export type StoryOutcome = 'completed' | 'skipped';

/** When each story was last opened on this computer, and whether it was ever seen to its end; by their ids. */
export type StoriesSeen = Readonly<Record<string, { at: string; outcome: StoryOutcome }>>;

export const readStoriesSeen = (stored: unknown): StoriesSeen =>
  map(stored, (entry) =>
    isRecord(entry)
      ? { at: text(entry.at), outcome: entry.outcome === 'completed' ? 'completed' : 'skipped' }
      : undefined,
  );

/** A story that was watched once stays watched, even if the user leaves early the next time. */
export const withStorySeen = (seen: StoriesSeen, id: string, outcome: StoryOutcome): StoriesSeen => ({
  ...seen,
  [id]: { at: new Date().toISOString(), outcome: seen[id]?.outcome === 'completed' ? 'completed' : outcome },
});
