/*
 * Hands out a hidden star figure for a person's day and remembers which ones they have found. The
 * figures are built once on loading, from short outlines that are turned into points and edges. A
 * day must be asked for through the today route before it can be marked as discovered, and its
 * quote opens after that. These routes share one list of skies, whereas free-today needs no
 * session and relies on the count it is sent.
 */
import { record } from '../../../src/shared/read';
import type { Difficulty, SkyEdge, SkyPoint, SkyShape } from '../../../src/shared/sky/sky';
import type { Person } from '../people';
import { memberRoute, reply, route } from '../router';

interface Hidden {
  name: string;
  shape: SkyShape;
}

type Place = readonly [x: number, y: number];

/** Written in hundredths of the square. */
const places = (written: string): Place[] =>
  written.split(' ').map((place) => place.split(',').map((part) => Number(part) / 100) as unknown as Place);

/** A figure drawn in one line around: its corners are the key points, and between two of them lies another. */
function figure(name: string, difficulty: Difficulty, outline: string, eyes = ''): Hidden {
  const corners = places(outline);
  // The remainder wraps the last corner round to the first and so closes the outline. For the
  // kite, the point between (0.50, 0.08) and (0.78, 0.38) is (0.64, 0.23).
  const between = corners.map(([x, y], at): Place => {
    const [nextX, nextY] = corners[(at + 1) % corners.length] as Place;
    return [(x + nextX) / 2, (y + nextY) / 2];
  });
  // The sequence corners, middles, eyes is what the indices rest on. The fish has 8 corners, so 0
  // to 7 are key points, 8 to 15 lie between them, and its eye at 16 is detached: no line touches
  // it.
  const points = [...corners, ...between, ...(eyes ? places(eyes) : [])].map(
    ([x, y], order): SkyPoint => ({
      x,
      y,
      role: order < corners.length ? 'key' : 'fill',
      order,
      detached: order >= corners.length * 2,
    }),
  );
  // A side gives one direct edge and two halves through its middle. The kite's last corner gives
  // [3, 0], [3, 7] and [7, 0].
  const lines = corners.flatMap((_, at): SkyEdge[] => {
    const next = (at + 1) % corners.length;
    const middle = corners.length + at;
    return [
      [at, next],
      [at, middle],
      [middle, next],
    ];
  });
  return { name, shape: { shapeId: name, viewBox: [0, 0, 1, 1], points, colourCount: 5, difficulty, lines } };
}

/**
 * The order counts: figures are offered from first to last, and free-today uses the position as an
 * index.
 */
const FIGURES: readonly Hidden[] = [
  figure('kite', 'gentle', '50,8 78,38 50,92 22,38'),
  figure('boat', 'good', '10,62 46,62 50,12 80,60 92,62 76,84 26,84'),
  figure('fish', 'good', '10,50 32,28 62,34 90,24 80,50 90,76 62,66 32,72', '28,44'),
  figure('house', 'great', '50,10 88,44 78,44 78,88 58,88 58,62 42,62 42,88 22,88 22,44 12,44'),
];

const QUOTE = { quoteId: 7, text: 'Small steps light the way.', author: '' };

interface Sky {
  person: Person;
  date: string;
  hidden: Hidden;
  found: boolean;
}

/** The shapes hidden in the sky of each day, and who has found which. */
export function skyPaths() {
  const skies: Sky[] = [];
  const skyOn = (person: Person, date: unknown) => skies.find((sky) => sky.person === person && sky.date === date);
  const foundBy = (person: Person) => skies.filter((sky) => sky.person === person && sky.found);
  const exhausted = () => reply(404, { reason: 'exhausted' });

  return {
    routes: [
      memberRoute('GET /api/constellation/today', ({ session: { person }, query }) => {
        const date = query.get('date') ?? '';
        const known = skyOn(person, date);
        if (known) return reply(200, known.hidden.shape);
        // Takes the first figure this person has not found. A kite left unfound comes back on the
        // next new date; once it is found, the boat follows.
        const hidden = FIGURES.find((figure) => !foundBy(person).some((sky) => sky.hidden === figure));
        if (!hidden) return exhausted();
        // Stored so that asking again for this date gives the same shape, even after it was found.
        skies.push({ person, date, hidden, found: false });
        return reply(200, hidden.shape);
      }),
      route('GET /api/constellation/free-today', ({ query }) => {
        // The number already discovered serves as the index: 2 gives the fish, 4 is past the end
        // and counts as exhausted.
        const hidden = FIGURES[Number(query.get('discovered'))];
        return hidden ? reply(200, hidden.shape) : exhausted();
      }),
      memberRoute('POST /api/constellation/discovered', ({ session: { person }, body }) => {
        const sky = skyOn(person, record(body).date);
        if (!sky) return reply(404, { message: 'There was no sky on that day.' });
        sky.found = true;
        return reply(200, { ok: true });
      }),
      memberRoute('GET /api/constellation/catalogue', ({ session: { person } }) => {
        const total = FIGURES.length;
        return reply(200, { unlocked: total, total, discovered: foundBy(person).length, endless: false });
      }),
      memberRoute('GET /api/constellation/quote', ({ session: { person }, query }) => {
        // The name goes out with the quote, so both wait until the shape is found.
        const sky = skyOn(person, query.get('date'));
        return sky?.found ? reply(200, { name: sky.hidden.name, ...QUOTE }) : reply(404, { message: 'Not found yet.' });
      }),
    ],
    /** The days whose shapes a person has found, as far as the service was told. */
    daysFoundBy: (person: Person) => foundBy(person).map(({ date }) => date),
  };
}
