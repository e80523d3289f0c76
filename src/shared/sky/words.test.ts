/*
 * Checks `skyWords` against a constellation held in memory, which has one day or none. `start()`
 * builds the parts anew for each case, so no state passes between them. What happened is then read
 * from the questions put to the AI, the dates reported as edited, and the day itself.
 */
import { expect, test } from 'vitest';
import type { AiResult } from '../ai/request';
import type { SkyDay } from './sky';
import { skyWords } from './words';

const DAY = '2026-03-04';
const PAYLOAD = { date: DAY, state: 'discovered', completion: 1, dotCount: 3 };

function start({ reply = { usedFallback: true } as AiResult, days = 1, stays = true } = {}) {
  let day: SkyDay | null =
    days > 0 ? { date: DAY, shapeId: '', dots: [], lines: [], discovered: false, perfected: false } : null;
  const change = async (changes: Partial<SkyDay>) => {
    // Without a day nothing changes: null stays null, so `setNote` yields null and
    // `generateArtNote` counts the note as not kept.
    day = day && { ...day, ...changes };
    return day;
  };
  const asked: unknown[] = [];
  const edited: string[] = [];
  const words = skyWords({
    constellation: {
      getDay: async () => day,
      setNote: (_, note) => change({ note }),
      setName: (_, name) => change({ name }),
      setAiNoteAt: (_, aiNoteAt) => change({ aiNoteAt }),
    },
    isClean: (text) => text !== 'Rude',
    complete: async (request) => {
      asked.push(request);
      return reply;
    },
    lang: () => 'fi',
    edited: (date) => void edited.push(date),
    // The inner function is called after the wait for the AI; false there plays a user who has
    // gone meanwhile.
    markUser: () => () => stays,
  });
  return { ...words, asked, edited, day: () => day };
}

test('a name that is not for others stays here; a blank one removes it without a question', async () => {
  const { setConstellationName, edited } = start();
  expect(await setConstellationName(DAY, 'Rude')).toBe('unfit');
  expect(edited).toEqual([]);
  // `trim()` leaves nothing of this name, so the word list is skipped and the blank goes on to
  // `setName` unchanged, which counts as an edit.
  expect(await setConstellationName(DAY, ' ')).toMatchObject({ name: ' ' });
  expect(edited).toEqual([DAY]);
});

test('the AI writes the note in the language of the program', async () => {
  const { generateArtNote, asked, edited } = start({
    reply: { text: ' Hyvä päivä ', usedFallback: false, aiNoteAt: 5 },
  });
  expect(await generateArtNote(DAY, PAYLOAD)).toMatchObject({ ok: true, day: { note: 'Hyvä päivä', aiNoteAt: 5 } });
  expect(asked).toEqual([{ feature: 'art_note', persona: 'cheerful', payload: PAYLOAD, locale: 'fi' }]);
  expect(edited).toEqual([DAY]);
});

test.each<[string, Parameters<typeof start>[0], string]>([
  ['it has none', { reply: { text: 'Canned', usedFallback: true, reason: 'off' } }, 'off'],
  ['it is blank', { reply: { text: ' ', usedFallback: false } }, 'error'],
  ['there is no such day', { reply: { text: 'Good', usedFallback: false }, days: 0 }, 'error'],
  ['the user has left', { reply: { text: 'Good', usedFallback: false }, stays: false }, 'error'],
])('no note is kept when %s', async (_, parts, reason) => {
  const { generateArtNote, edited, day } = start(parts);
  expect(await generateArtNote(DAY, PAYLOAD)).toEqual({ ok: false, reason });
  // A refused note must not report an edit either. Where there is no day, `day()` is null and its
  // note reads as undefined too.
  expect([edited, day()?.note]).toEqual([[], undefined]);
});
