import { AI_PROVIDERS, type AiMode, type AiProvider } from '../../shared/ai/settings';
import { isRecord, map, own, texts } from '../../shared/read';
import { GUEST } from '../storage/scope';

/** The mode in one word with its provider: off, the service's AI, or that of a provider. */
const WAYS = ['off', 'hosted', ...AI_PROVIDERS] as const;
type Way = (typeof WAYS)[number];

/**
 * Whose choice the mode of the AI is, and whose the keys are. Users of one computer find the AI again that they had, and
 * nobody pays for another's questions.
 */
export interface AiUsers {
  /** The names of the user whose mode is in force. */
  here: readonly string[];
  /** The choice of each account, by name. That of a guest is there once they have made it. */
  ways: Readonly<Record<string, Way>>;
  /** By provider, the names of the user who has stored its key; of Ollama, which has none, of all who have chosen it. */
  keys: Readonly<Record<string, readonly string[]>>;
}

export interface ModeInForce {
  mode: AiMode;
  provider: AiProvider;
  /** Earlier versions did not keep them. */
  users?: AiUsers;
  /** Whose preferences the AI has. */
  owner?: string;
}

export const NO_USERS: AiUsers = { here: [], ways: {}, keys: {} };

export const readUsers = (stored: unknown): AiUsers | undefined => {
  if (!isRecord(stored)) return undefined;
  return {
    here: texts(stored.here),
    ways: map(stored.ways, (way) => WAYS.find((known) => known === way)),
    keys: map(stored.keys, (names) => texts(names)),
  };
};

/** Is here while the service has not said who it is. */
const SOMEBODY = 'somebody';

const wayOf = ({ mode, provider }: ModeInForce): Way => (mode === 'byo' ? provider : mode);
const share = (some: readonly string[], others: readonly string[]): boolean => some.some((one) => others.includes(one));
const forAll = <T>(names: readonly string[], value: T): Record<string, T> =>
  Object.fromEntries(names.map((name) => [name, value]));

/** What can be said of the users when none were noted: whose mode it is now, and whose the keys are most likely. */
function firstUsers(now: ModeInForce, names: readonly string[]): AiUsers {
  const { mode, owner = GUEST } = now;
  const keeper = owner === GUEST || names.includes(owner) ? names : [owner];
  // What a sign-out has left is nobody's choice; "off" may be the guest's, or that of who was here last.
  const choosers = !names.includes(GUEST) ? names : mode === 'off' ? [GUEST, ...keeper] : [];
  return { here: names, ways: forAll(choosers, wayOf(now)), keys: forAll(AI_PROVIDERS, keeper) };
}

/** The user has chosen the mode that is in force. */
export function withChoice(now: ModeInForce, names: readonly string[]): ModeInForce {
  const { ways, keys, ...users } = now.users ?? firstUsers(now, names);
  // Somebody who cannot be named yet takes it along as a guest does.
  const chooser = names.length > 0 ? names : [GUEST];
  const way = wayOf(now);
  const ollama = way === 'ollama' && { ollama: [...new Set([...(keys.ollama ?? []), ...chooser])] };
  return { ...now, users: { ...users, ways: { ...ways, ...forAll(chooser, way) }, keys: { ...keys, ...ollama } } };
}

export function withKey(now: ModeInForce, names: readonly string[], provider: AiProvider): ModeInForce {
  const users = now.users ?? firstUsers(now, names);
  return { ...now, users: { ...users, keys: { ...users.keys, [provider]: names } } };
}

/** The mode for the user with these names, who is here now; the same object for one who was here already. */
export function modeFor(now: ModeInForce, names: readonly string[], hasKey: (of: AiProvider) => boolean): ModeInForce {
  const { mode, provider, users } = now;
  if (!users) return { ...now, users: firstUsers(now, names) };
  const { here, ways, keys } = users;
  if (share(here, names)) return now;
  const go = (way: Way, more?: Partial<AiUsers>): ModeInForce => ({
    ...now,
    ...(way === 'off' || way === 'hosted' ? { mode: way } : { mode: 'byo', provider: way }),
    users: { ...users, here: names, ...more },
  });
  // Somebody who cannot be named yet may be the one who wants none, and the key may be another's.
  if (names.length === 0) return go('off', { here: [SOMEBODY] });

  const isGuest = names.includes(GUEST);
  const user = [...(isGuest ? here : names), GUEST];
  const mayUse = (way: Way) => share(keys[way] ?? [GUEST], user);
  const ownKey = [provider, 'claude' as const, 'openai' as const].find((one) => hasKey(one) && mayUse(one));
  if (isGuest) return go(mode === 'hosted' ? (ownKey ?? 'off') : wayOf(now));

  const { [GUEST]: asGuest, ...others } = ways;
  const known = names.map((name) => own(others, name)).find(Boolean);
  const chosen = known === 'off' ? known : (asGuest ?? known);
  const wanted = chosen ?? wayOf(now);
  // Without a word of who was here before, a damaged file has lost what they had chosen.
  const isKept = chosen || mode !== 'off' || here.length === 0;
  const way = isKept && mayUse(wanted) ? wanted : (ownKey ?? (chosen ? 'off' : 'hosted'));
  return go(way, {
    ways: { ...others, ...forAll(names, chosen ?? way) },
    // A guest who signs in takes their keys along.
    keys: map(keys, (of) => (of as string[]).flatMap((name) => (name === GUEST ? names : name))),
  });
}
