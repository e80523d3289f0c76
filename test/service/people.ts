import { randomBytes } from 'node:crypto';

export interface Person {
  id: number;
  email: string;
  /** Empty for who has never set one. */
  password: string;
  firstName: string;
  lastName: string;
}

/** One sign-in of one device. */
export interface Session {
  id: number;
  token: string;
  person: Person;
  device: string;
  platform: string | null;
  lastUsedAt: string;
}

const person = (id: number, firstName: string, lastName: string) => ({
  id,
  email: `${firstName.toLowerCase()}@example.org`,
  password: `${firstName.toLowerCase()}-likes-tea`,
  firstName,
  lastName,
});

/** Who has an account, and who is signed in where. */
export type People = ReturnType<typeof createPeople>;

export function createPeople() {
  const ada = person(1, 'Ada', 'Winter');
  const ben = person(2, 'Ben', 'Okafor');
  const cleo = person(3, 'Cleo', 'Marsh');
  /** A founding tester, who is asked what nobody else is. */
  const fay = person(4, 'Fay', 'Lindqvist');
  const all: Person[] = [ada, ben, cleo, fay];
  const sessions = new Map<string, Session>();
  let accounts = all.length;
  let signIns = 0;
  return {
    ada,
    ben,
    cleo,
    fay,
    all,
    sessions,
    join(who: Omit<Person, 'id'>): Person {
      accounts += 1;
      const person = { ...who, id: accounts };
      all.push(person);
      return person;
    },
    byId: (id: unknown) => all.find((person) => String(person.id) === String(id)),
    /** Each sign-in is a device of its own. */
    signIn(who: Person, device = 'Desktop', platform: string | null = null): Session {
      signIns += 1;
      const token = `${signIns}|${randomBytes(20).toString('hex')}`;
      const session = { id: signIns, token, person: who, device, platform, lastUsedAt: new Date().toISOString() };
      sessions.set(token, session);
      return session;
    },
    devicesOf: (who: Person) => [...sessions.values()].filter(({ person }) => person === who),
    /** The token is good for nothing from now on. */
    signOut: ({ token }: Session) => void sessions.delete(token),
  };
}
