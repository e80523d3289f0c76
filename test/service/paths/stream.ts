/*
 * Keeps a chat profile and the last status sent for each person, and builds from the two the line
 * that a chat bot posts. The member routes write both maps in the closure, and statusOf and
 * answerOf read them. A status is taken only while the stored profile is enabled, so the profile
 * has to be put first. A request that fails a check is answered before either map changes.
 */
import { isNumber, isRecord, type Json, record, text } from '../../../src/shared/read';
import type { Person } from '../people';
import { invalid, memberRoute, refuse, reply } from '../router';

interface Profile {
  enabled: boolean;
  handle: string | null;
  groupId: number | null;
}

const COMMANDS = ['focus', 'streak', 'group', 'join', 'constellation', 'tovrin'];

/** The answers of streamers' bots to their chats, and the program's news for them. */
export function streamPaths(groupsOf: (person: Person) => readonly { id: number; name: string }[]) {
  const profiles = new Map<Person, Profile>();
  /** Only of those who share it. */
  const statuses = new Map<Person, Json>();
  // Falls back to a fresh, disabled profile without storing it, so a person enters the map only
  // with an accepted PUT.
  const profileOf = (person: Person) => profiles.get(person) ?? { enabled: false, handle: null, groupId: null };

  function describe(person: Person): Json {
    const profile = profileOf(person);
    const lines = (write: (name: string, address: string) => string) =>
      Object.fromEntries(
        COMMANDS.map((name) => [name, write(name, `https://tovrin.example/chat/${name}/${profile.handle}`)]),
      );
    // Stays null without a handle, so no address is built around a missing name.
    const commands = profile.handle && {
      nightbot: lines((name, address) => `!addcom !${name} $(urlfetch ${address})`),
      streamelements: lines((name, address) => `!command add !${name} $(customapi ${address})`),
      fossabot: lines((_, address) => `$(customapi ${address})`),
    };
    return { ...profile, groups: groupsOf(person).map(({ id, name }) => ({ id, name })), commands: commands ?? {} };
  }

  return {
    routes: [
      memberRoute('GET /api/stream/profile', ({ session: { person } }) => reply(200, describe(person))),
      memberRoute('PUT /api/stream/profile', ({ session: { person }, body }) => {
        const { lang, ...update } = record(body);
        // Fields left out of the request keep their stored value: a body with only lang and
        // enabled changes neither handle nor groupId.
        const next = { ...profileOf(person), ...update } as Profile;
        // Compared by person, so keeping one's own name is no clash; null handles are skipped, or
        // everybody without a name would block the rest.
        const isTaken = [...profiles].some(
          ([other, { handle }]) => other !== person && handle && handle === next.handle,
        );
        if (!text(lang)) return invalid({ lang: 'The lang field is required.' });
        if (next.handle !== null && !/^[a-z0-9_]{3,25}$/.test(next.handle)) return invalid({ handle: 'Not a name.' });
        if (isTaken) return invalid({ handle: 'Somebody else has that name.' });
        if (next.enabled && !next.handle) return invalid({ enabled: 'Chat needs a name for you first.' });
        if (next.groupId !== null && !groupsOf(person).some(({ id }) => id === next.groupId)) {
          return invalid({ groupId: 'You are not in that group.' });
        }
        profiles.set(person, next);
        // Without this, statusOf would go on handing out the last status of somebody who has
        // stopped sharing.
        if (!next.enabled) statuses.delete(person);
        return reply(200, describe(person));
      }),
      memberRoute('PUT /api/stream/status', ({ session: { person }, body }) => {
        const { kind, endsAt, paused, remaining, plan } = record(body);
        if (!profileOf(person).enabled) return refuse(403, 'You do not share your status.');
        const isSound = kind === 'focus' || kind === 'break' || kind === null;
        const isTimed = (endsAt === null || isNumber(endsAt)) && typeof paused === 'boolean' && isNumber(remaining);
        if (!isSound || !isTimed || !(plan === null || isRecord(plan))) return invalid({ kind: 'Of what?' });
        statuses.set(person, record(body));
        return reply(204);
      }),
    ],
    statusOf: (person: Person) => statuses.get(person),
    /** The answer of a streamer's bot to `!focus`. */
    answerOf(person: Person): string {
      const { handle } = profileOf(person);
      const status = statuses.get(person);
      if (!handle || !status) return 'Nobody shares that.';
      const { kind, endsAt, paused, remaining, plan } = status;
      if (!kind) return `${handle} does not focus right now.`;
      // endsAt counts in milliseconds since the epoch, remaining in seconds and only where endsAt
      // is null. An endsAt 90 000 ms ahead gives 90 seconds, rounded up below to 2 minutes.
      const seconds = isNumber(endsAt) ? (endsAt - Date.now()) / 1000 : Number(remaining);
      const what = `${kind === 'focus' ? 'focuses' : 'takes a break'}${paused ? ' (paused)' : ''}`;
      const block = isRecord(plan) ? `, block ${plan.n} of ${plan.total}` : '';
      return `${handle} ${what}, ${Math.ceil(seconds / 60)} minutes to go${block}.`;
    },
  };
}
