import { createHash } from 'node:crypto';
import type { MusicTrack } from '../../../src/shared/media/music';
import { cover } from '../drawn/covers';
import { tone } from '../drawn/tones';
import type { Live } from '../live';
import type { Person } from '../people';
import { gone, memberRoute, refuse, reply, route } from '../router';

interface Recording {
  hertz: number;
  seconds: number;
}

type Entry = Omit<MusicTrack, 'liked'> & { recording?: Recording };

const CATEGORIES = [
  { id: 1, name: 'Rain and water', description: 'Steady and soft, without thunder.' },
  { id: 2, name: 'Noise', description: 'Made on this computer, without an end.' },
  { id: 3, name: 'Places', description: 'Somewhere else for an hour.' },
];

function streamed(id: number, category: number, art: string, title: string, tags: string[], recording: Recording) {
  const entry: Entry = {
    id,
    title,
    categoryId: category,
    kind: 'streamed',
    audioVersion: 'a1',
    durationSeconds: recording.seconds,
    iconUrl: cover(art),
    tags,
    playable: true,
    recording,
  };
  return entry;
}

const generated = (
  id: number,
  art: string,
  title: string,
  tags: string[],
  generatorType: string,
  generatorParams = {},
): Entry => ({
  id,
  title,
  categoryId: 2,
  kind: 'generative',
  generatorType,
  generatorParams,
  iconUrl: cover(art),
  tags,
  playable: true,
});

const newTracks = (): Entry[] => [
  streamed(1, 1, 'tent', 'Rain on the tent', ['rain', 'night'], { hertz: 220, seconds: 60 }),
  streamed(2, 1, 'creek', 'The creek behind the house', ['water', 'forest'], { hertz: 247, seconds: 45 }),
  streamed(3, 1, 'pane', 'Drizzle on the window', ['rain', 'indoors'], { hertz: 262, seconds: 30 }),
  streamed(4, 1, 'sea', 'Waves, far out', ['sea'], { hertz: 175, seconds: 60 }),
  generated(5, 'brown', 'Brown noise', ['deep'], 'brown_noise'),
  generated(6, 'pink', 'Pink noise', ['soft'], 'pink_noise'),
  generated(7, 'white', 'White noise', ['bright'], 'white_noise', { gain: 0.1 }),
  generated(8, 'ears', 'Two tones for focus', ['headphones'], 'binaural', { carrier: 220, beat: 14, bed: 0.3 }),
  streamed(9, 3, 'cafe', 'Café on a Tuesday', ['voices'], { hertz: 294, seconds: 40 }),
  streamed(10, 3, 'train', 'Night train to the coast', ['train', 'night'], { hertz: 147, seconds: 50 }),
  streamed(11, 3, 'fire', 'The last embers', ['fire'], { hertz: 196, seconds: 8 }),
  { ...streamed(12, 3, 'piano', 'A piano next door', ['piano'], { hertz: 330, seconds: 40 }), playable: false },
];

/** Soundscapes: recordings that really sound, recipes for others, and who likes which. */
export function musicPaths(live: Live) {
  let tracks = newTracks();
  const likes = new Map<Person, Set<number>>();
  const likedBy = (person: Person): Set<number> => {
    const liked = likes.get(person) ?? new Set();
    likes.set(person, liked);
    return liked;
  };
  const find = (id: string | number) => tracks.find((track) => track.id === Number(id));

  function change(id: number, changed: Partial<Entry>): void {
    tracks = tracks.map((track) => (track.id === id ? { ...track, ...changed } : track));
    live.musicChanged(id);
  }

  return {
    routes: [
      route('GET /api/music/catalog', ({ session }) => {
        const liked = session ? likedBy(session.person) : new Set();
        const listed = tracks.map(({ recording, ...track }) => ({ ...track, liked: liked.has(track.id) }));
        return reply(200, { categories: CATEGORIES, tracks: listed });
      }),
      route('GET /api/music/tracks/:id/stream', ({ params }) => {
        const track = find(params.id);
        if (!track?.recording) return gone();
        if (!track.playable) return refuse(403, 'This soundscape is not yours to play.');
        const { hertz, seconds } = track.recording;
        return reply(200, tone(hertz, seconds), { 'content-type': 'audio/wav' });
      }),
      memberRoute('POST /api/music/tracks/:id/like', ({ session: { person }, params }) => {
        const track = find(params.id);
        if (!track) return gone();
        const liked = likedBy(person);
        if (!liked.delete(track.id)) liked.add(track.id);
        return reply(200, { liked: liked.has(track.id) });
      }),
    ],
    likedBy: (person: Person) => [...likedBy(person)],
    /** The catalogue names it no more. */
    withdraw(id: number): void {
      tracks = tracks.filter((track) => track.id !== id);
      live.musicChanged(id);
    },
    change,
    /** Another recording takes the place of this one. */
    record(id: number, recording: Recording): void {
      const audioVersion = createHash('sha1').update(JSON.stringify(recording)).digest('hex').slice(0, 8);
      change(id, { recording, audioVersion, durationSeconds: recording.seconds });
    },
    /** All is as it was. */
    restore(): void {
      tracks = newTracks();
      live.musicChanged();
    },
  };
}
