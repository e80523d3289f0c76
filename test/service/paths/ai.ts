/*
 * Plays the AI of the service with texts from the writer module, and keeps a small record for each
 * person in memory. A completion request passes the availability switch, the check of persona and
 * locale and the call limit, in that order, before `write` picks an answer by feature. The daily
 * read uses the same record, and `setThere` flips the switch that several handlers look at.
 */
import { INTEREST_CATEGORIES } from '../../../src/shared/ai/topics';
import { today } from '../../../src/shared/days';
import { type Json, record, text, texts } from '../../../src/shared/read';
import type { Person } from '../people';
import { invalid, memberRoute, type Reply, reply } from '../router';
import { KIND_WORD, NOTE, RECAP, writeCard, writeSteps } from '../writer';

const CALLS_A_DAY = 50;

/** The texts that the service's AI has written for a person. */
interface Written {
  calls: number;
  /** The skies that have their note. */
  notes: Set<string>;
  /** The text of the day that all devices show, once an AI wrote it. */
  read: string | null;
}

/** The AI of the service. */
export function aiPaths() {
  const all = new Map<Person, Written>();
  function of(person: Person): Written {
    // Stores the record on first use, so that changes made to the returned object last until the
    // next request.
    const known = all.get(person) ?? { calls: 0, notes: new Set(), read: null };
    all.set(person, known);
    return known;
  }
  /** Whether there is an AI behind the service now. */
  let isThere = true;
  const away = () => reply(503, { reason: 'unavailable' });

  function write({ notes }: Written, feature: unknown, payload: Json): Reply {
    const { title, existing, allTags, suggestTime, suggestTags, categories, freeText, date } = payload;
    switch (feature) {
      case 'chunk':
      case 'onboarding_plan': {
        if (!text(title)) return invalid({ title: 'The title field is required.' });
        // null says that no tags were asked for; an empty list says that they were, but the person
        // has none.
        const tags = suggestTags === true ? texts(allTags) : null;
        return reply(200, { chunks: writeSteps({ existing: texts(existing), time: suggestTime === true, tags }) });
      }
      case 'encourage':
        return reply(200, KIND_WORD);
      case 'fun': {
        // The order of INTEREST_CATEGORIES decides, not the order in the request. If no category
        // matches, the free text becomes the topic.
        const topic = INTEREST_CATEGORIES.find(({ id }) => texts(categories).includes(id));
        // Takes the three button texts out of the card, since the answer carries them as one list
        // in a fixed order.
        const { decline, neutral, like, ...card } = writeCard(topic?.id ?? text(freeText));
        return reply(200, { ...card, buttons: [decline, neutral, like] });
      }
      case 'reflect':
        return reply(200, { text: RECAP });
      case 'art_note':
        // A date gets one note per person. Asking again gives 409, so the caller can tell this
        // from a failure.
        if (notes.has(text(date))) return reply(409, { reason: 'already-written' });
        notes.add(text(date));
        return reply(200, { text: NOTE, aiNoteAt: Date.now() });
      default:
        return invalid({ feature: 'The selected feature is invalid.' });
    }
  }

  return {
    routes: [
      memberRoute('GET /api/ai/ping', () => reply(200, { ok: true, configured: isThere })),
      memberRoute('POST /api/ai/complete', ({ session: { person }, body }) => {
        if (!isThere) return away();
        const written = of(person);
        const { feature, persona, locale, payload } = record(body);
        if (!text(persona) || !text(locale)) return invalid({ persona: 'The persona field is required.' });
        // With 50 calls counted, the next one gets 429. A note for a sky is let through even then,
        // yet it adds to the count. Counting comes before `write`, so a request with an unknown
        // feature uses up a call too.
        if (feature !== 'art_note' && written.calls >= CALLS_A_DAY) return reply(429, { reason: 'quota' });
        written.calls += 1;
        return write(written, feature, record(payload));
      }),
      memberRoute('POST /api/ai/moderate', ({ body }) =>
        // A word that the lists of the program do not know.
        reply(200, { category: /\brude\b/i.test(text(record(body).text)) ? 'harassment' : null }),
      ),
      memberRoute('GET /api/ai/daily-read', ({ session: { person }, query }) => {
        const { read } = of(person);
        const isOwn = query.get('mode') === 'byo';
        // A stored text wins in either mode. Without one, 'hosted' gives the recap while the AI is
        // there; 'byo' gives the plain sentence with `ai` false and `needsGeneration` true. Once
        // the program posts its own text, the same 'byo' request returns that text and
        // `needsGeneration` is false.
        const isWritten = read !== null || (isThere && query.get('mode') === 'hosted');
        return reply(200, {
          text: read ?? (isWritten ? RECAP : 'You focused for 40 minutes today.'),
          ai: isWritten,
          date: today(),
          needsGeneration: !isWritten && isOwn,
          ...(isOwn && { statsLine: 'current streak=3 days, today=40 min focused in 2 sessions' }),
        });
      }),
      memberRoute('POST /api/ai/daily-read', ({ session: { person }, body }) => {
        const said = text(record(body).text);
        if (!said) return invalid({ text: 'The text field is required.' });
        of(person).read = said;
        return reply(200, { text: said, ai: true, date: today() });
      }),
      memberRoute('GET /api/ai/daily-summary', () => (isThere ? reply(200, { text: RECAP }) : away())),
    ],
    /** The AI behind the service is gone, or there again. */
    setThere(there: boolean) {
      isThere = there;
    },
  };
}
