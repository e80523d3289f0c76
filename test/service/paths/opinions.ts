import { type Json, record, text } from '../../../src/shared/read';
import type { Person } from '../people';
import { invalid, memberRoute, type Reply, reply, route } from '../router';

/** People's opinions of the AI, its playful cards and the program. */
export function opinionPaths() {
  /** Of each person, the cards that they have answered, the latest last. */
  const cards = new Map<Person, Json[]>();
  const summaries = new Map<Person, Map<string, Json>>();
  const taken = (): Reply => reply(201, { ok: true });
  const cardsOf = (person: Person) => cards.get(person) ?? [];

  return {
    routes: [
      memberRoute('POST /api/ai/fun/record', ({ session: { person }, body }) => {
        if (!text(record(body).statement)) return invalid({ statement: 'The statement field is required.' });
        cards.set(person, [...cardsOf(person), record(body)]);
        return taken();
      }),
      route('POST /api/ai/fun/report', taken),
      memberRoute('GET /api/ai/fun/context', ({ session: { person } }) =>
        reply(200, {
          recent: cardsOf(person)
            .slice(-30)
            .map(({ statement }) => statement),
          taste: cardsOf(person).length > 0 ? 'likes owls' : '',
        }),
      ),
      memberRoute('GET /api/ai/fun/all', ({ session: { person } }) =>
        reply(200, { reactions: cardsOf(person).toReversed() }),
      ),
      memberRoute('GET /api/ai/summary-feedback', ({ session: { person }, query }) =>
        reply(200, summaries.get(person)?.get(query.get('date') ?? '') ?? null),
      ),
      memberRoute('POST /api/ai/summary-feedback', ({ session: { person }, body }) => {
        const { date, rating, liked, improve } = record(body);
        if (!text(date)) return invalid({ date: 'The date field is required.' });
        const known = summaries.get(person) ?? new Map<string, Json>();
        summaries.set(person, known.set(text(date), { rating, liked, improve }));
        return taken();
      }),
      memberRoute('POST /api/ai/feedback', taken),
      route('POST /api/ai/feedback/anon', ({ body }) =>
        record(body).platform === 'desktop' ? taken() : invalid({ platform: 'The platform field is required.' }),
      ),
      memberRoute('POST /api/nps', taken),
      memberRoute('POST /api/surveys/:key', taken),
    ],
  };
}
