import { randomBytes } from 'node:crypto';

export interface Person {
  id: number;
  email: string;
  /** Empty for who has never set one. */
  password: string;
  firstName: string;
  lastName: string;
  /** Their language, where the service knows it from the start. */
  locale?: string;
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

/** Friends from everywhere, named in their own scripts: in lists and tiles, names are not all short and Latin. */
const ABROAD = [
  ['kavita', 'कविता', 'श्रीवास्तव', 'hi'],
  ['somying', 'สมหญิง', 'ผู้มีน้ำใจ', 'th'],
  ['ipek', 'ipek', 'Işıklı', 'tr'],
  ['olena', 'Олена', 'Щербаківська', 'uk'],
  ['sakura', 'さくら', '東海林', 'ja'],
  ['anh', 'Ánh', 'Nguyễn Thị Ngọc', 'vi'],
] as const;

/** The accounts, and their sign-ins on devices. */
export type People = ReturnType<typeof createPeople>;

export function createPeople() {
  const ada = person(1, 'Ada', 'Winter');
  const ben = person(2, 'Ben', 'Okafor');
  const cleo = person(3, 'Cleo', 'Marsh');
  /** A founding tester, who is asked what nobody else is. */
  const fay = person(4, 'Fay', 'Lindqvist');
  const abroad = ABROAD.map(([login, firstName, lastName, locale], nth): Person => {
    const { email, password } = person(0, login, '');
    return { id: 9001 + nth, email, password, firstName, lastName, locale };
  });
  const all: Person[] = [ada, ben, cleo, fay, ...abroad];
  const sessions = new Map<string, Session>();
  let accounts = all.length - abroad.length;
  let signIns = 0;
  return {
    ada,
    ben,
    cleo,
    fay,
    abroad,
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
