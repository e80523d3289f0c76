import type { AiPayloads, AiRequest, AiResult } from '../ai/request';
import type { Day } from '../days';
import type { SkyDay } from './sky';

/** The tools with which the user of a page names a sky and writes about it. */
export interface WordsParts {
  /** The skies of the core. */
  constellation: {
    getDay(date: Day): Promise<SkyDay | null>;
    setNote(date: Day, text: string): Promise<SkyDay | null>;
    setName(date: Day, name: string): Promise<SkyDay | null>;
    setAiNoteAt(date: Day, at: number): Promise<SkyDay | null>;
  };
  /** Whether the word list has nothing against a text that others may see. */
  isClean(text: string): boolean;
  complete(request: AiRequest<'art_note'>): Promise<AiResult>;
  /** The language that is chosen in the program, never that of the system. */
  lang(): string;
  /** The day was edited: it goes to the other devices with the next push. */
  edited(date: Day): void;
  /** Call before a wait: tells after it whether the same user is still there. */
  markUser(): () => boolean;
}

type ArtNote = { ok: true; day: SkyDay } | { ok: false; reason: string };

export function skyWords({ constellation, isClean, complete, lang, edited, markUser }: WordsParts) {
  async function change(date: Day, changing: Promise<SkyDay | null>): Promise<SkyDay | null> {
    const day = await changing;
    edited(date);
    return day;
  }

  return {
    setConstellationNote: (date: Day, text: string) => change(date, constellation.setNote(date, text)),
    /** A blank name removes it. */
    setConstellationName: async (date: Day, name: string): Promise<SkyDay | null | 'unfit'> =>
      name.trim() && !isClean(name) ? 'unfit' : change(date, constellation.setName(date, name)),

    /** Lets the AI write the note of a day. */
    async generateArtNote(date: Day, payload: AiPayloads['art_note']): Promise<ArtNote> {
      const sameUser = markUser();
      const reply = await complete({ feature: 'art_note', persona: 'cheerful', payload, locale: lang() });
      const note = (reply.text ?? '').trim();
      const kept = !reply.usedFallback && note && sameUser() && (await constellation.setNote(date, note));
      if (!kept) return { ok: false, reason: reply.reason ?? 'error' };
      await change(date, constellation.setAiNoteAt(date, reply.aiNoteAt ?? Date.now()));
      return { ok: true, day: (await constellation.getDay(date)) ?? kept };
    },
  };
}
