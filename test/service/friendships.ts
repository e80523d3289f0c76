import type { Live } from './live';
import type { Person } from './people';

export interface Friendship {
  id: number;
  /** The person who asked. */
  from: Person;
  to: Person;
  accepted: boolean;
  /** The news that each of the two does not want from the other. */
  mutes: Map<Person, { cheers: boolean; cofocus: boolean }>;
}

/** Friendships and blocks. */
export type Friendships = ReturnType<typeof createFriendships>;

export function createFriendships(live: Live) {
  let all: Friendship[] = [];
  const blocks = new Map<Person, Set<Person>>();
  let ids = 0;

  const includes = ({ from, to }: Friendship, person: Person) => from === person || to === person;
  const other = ({ from, to }: Friendship, person: Person) => (from === person ? to : from);
  const tell = ({ from, to }: Friendship) => {
    live.toPerson(from, 'friends');
    live.toPerson(to, 'friends');
  };
  const between = (one: Person, two: Person) => all.find((each) => includes(each, one) && includes(each, two));

  function end(friendship: Friendship): void {
    all = all.filter((each) => each !== friendship);
    tell(friendship);
  }

  /** Asks to be friends; a person who was asked already says yes by asking too. */
  function ask(from: Person, to: Person): Friendship {
    let friendship = between(from, to);
    if (!friendship) {
      ids += 1;
      friendship = { id: ids, from, to, accepted: false, mutes: new Map() };
      all.push(friendship);
    } else if (friendship.to === from) friendship.accepted = true;
    tell(friendship);
    return friendship;
  }

  return {
    between,
    other,
    befriend(one: Person, two: Person): Friendship {
      const friendship = ask(one, two);
      friendship.accepted = true;
      return friendship;
    },
    /** The friendships and requests of a person. */
    of: (person: Person) => all.filter((each) => includes(each, person)),
    /** The friendship that a person may name by this id, also while it is only asked for. */
    find: (id: unknown, person: Person) => all.find((each) => String(each.id) === String(id) && includes(each, person)),
    /** The friend of a person behind an id. */
    friend(id: unknown, person: Person): Person | null {
      const found = all.find((each) => String(each.id) === String(id) && includes(each, person));
      return found?.accepted ? other(found, person) : null;
    },
    areFriends: (one: Person, two: Person) => between(one, two)?.accepted === true,
    ask,
    accept(friendship: Friendship): void {
      friendship.accepted = true;
      tell(friendship);
    },
    end,
    mutes: (person: Person, what: 'cheers' | 'cofocus', from: Person) =>
      between(person, from)?.mutes.get(person)?.[what] === true,

    blockedBy: (person: Person) => [...(blocks.get(person) ?? [])],
    block(person: Person, whom: Person): void {
      blocks.set(person, new Set([...(blocks.get(person) ?? []), whom]));
      const friendship = between(person, whom);
      if (friendship) end(friendship);
    },
    unblock: (person: Person, whom: Person) => void blocks.get(person)?.delete(whom),
    hasBlocked: (person: Person, whom: Person) => blocks.get(person)?.has(whom) === true,
  };
}
