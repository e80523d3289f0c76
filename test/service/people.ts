import { randomBytes } from 'node:crypto';

export interface Person {
  id: number;
  email: string;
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
}

const person = (id: number, firstName: string, lastName: string): Person => ({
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
  const sessions = new Map<string, Session>();
  let ids = 0;
  return {
    ada,
    ben,
    cleo,
    all: [ada, ben, cleo],
    sessions,
    signIn(who: Person, device = 'Desktop'): Session {
      ids += 1;
      const session = { id: ids, token: `${ids}|${randomBytes(20).toString('hex')}`, person: who, device };
      sessions.set(session.token, session);
      return session;
    },
  };
}
