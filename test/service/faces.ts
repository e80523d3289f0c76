import type { Json } from '../../src/shared/read';
import type { Live } from './live';
import type { People, Person } from './people';

const ONLINE_MS = 120_000;

interface Known {
  live: Live;
  people: People;
  /** The look of a person's pet, with its name, as they saved it. */
  look(person: Person): Json | null;
  focusing(person: Person): boolean;
}

/** How people appear to each other. */
export type Faces = ReturnType<typeof createFaces>;

export function createFaces({ live, people, look, focusing }: Known) {
  /** Those who let viewers of a stream read their first name. */
  const onStream = new Set<Person>();
  const isFresh = (at: string) => Date.now() - Date.parse(at) < ONLINE_MS;
  const name = ({ firstName, lastName }: Person) => `${firstName} ${lastName}`.trim();
  const petName = (person: Person) => look(person)?.petName ?? null;
  /** Others see its fields under shorter names. */
  const pet = (person: Person): Json | null => {
    const saved = look(person);
    if (!saved) return null;
    const { blobColor: color, blobSkin: skin, petName: _, ...worn } = saved;
    return { ...worn, color, skin };
  };
  return {
    onStream,
    name,
    pet,
    petName,
    /** They listen to their channel, or have asked for something just now. */
    online: (person: Person) =>
      live.listeners(`private-user.${person.id}`) > 0 ||
      people.devicesOf(person).some(({ lastUsedAt }) => isFresh(lastUsedAt)),
    focusing,
    /** As whom they are seen in a room. */
    member: (person: Person): Json => ({
      id: person.id,
      name: name(person),
      avatar: null,
      petName: petName(person),
      pet: pet(person),
      ...(onStream.has(person) && { streamName: person.firstName }),
    }),
  };
}
