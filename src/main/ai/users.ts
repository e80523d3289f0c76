import { AI_MODES, type AiMode, type AiProvider } from '../../shared/ai/settings';
import { isRecord, map, own, texts } from '../../shared/read';
import { GUEST } from '../storage/scope';

/**
 * Whose choice the mode of the AI is, and whose the keys are. Users of one computer find the mode again that they had, and
 * nobody pays for another's questions.
 */
export interface AiUsers {
  /** The names of the user whose mode is in force. */
  here: readonly string[];
  /** The mode of each account, by name. That of a guest is there once they have chosen it. */
  modes: Readonly<Record<string, AiMode>>;
  /** By provider, the names of the user who has stored its key. */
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

export const NO_USERS: AiUsers = { here: [], modes: {}, keys: {} };

export const readUsers = (stored: unknown): AiUsers | undefined => {
  if (!isRecord(stored)) return undefined;
  return {
    here: texts(stored.here),
    modes: map(stored.modes, (mode) => AI_MODES.find((known) => known === mode)),
    keys: map(stored.keys, (names) => texts(names)),
  };
};

const share = (some: readonly string[], others: readonly string[]): boolean => some.some((one) => others.includes(one));
const forAll = <T>(names: readonly string[], value: T): Record<string, T> =>
  Object.fromEntries(names.map((name) => [name, value]));

/** What can be said of the users when none were noted: whose mode it is now, and whose the keys are most likely. */
function firstUsers({ mode, owner = GUEST }: ModeInForce, names: readonly string[]): AiUsers {
  const keeper = owner === GUEST || names.includes(owner) ? names : [owner];
  // What a sign-out has left is nobody's choice; "off" may be the guest's, or that of who was here last.
  const choosers = !names.includes(GUEST) ? names : mode === 'off' ? [GUEST, ...keeper] : [];
  return { here: names, modes: forAll(choosers, mode), keys: { claude: keeper, openai: keeper } };
}

/** The user has chosen the mode that is in force. */
export function withChoice(now: ModeInForce, names: readonly string[]): ModeInForce {
  const users = now.users ?? firstUsers(now, names);
  // Somebody who cannot be named yet takes it along as a guest does.
  const chooser = names.length > 0 ? names : [GUEST];
  return { ...now, users: { ...users, modes: { ...users.modes, ...forAll(chooser, now.mode) } } };
}

export function withKey(now: ModeInForce, names: readonly string[], provider: AiProvider): ModeInForce {
  const users = now.users ?? firstUsers(now, names);
  return { ...now, users: { ...users, keys: { ...users.keys, [provider]: names } } };
}

/** The mode for the user with these names, who is here now; the same object for one who was here already. */
export function modeFor(now: ModeInForce, names: readonly string[], hasKey: (of: AiProvider) => boolean): ModeInForce {
  const { mode, provider, users } = now;
  if (!users) return { ...now, users: firstUsers(now, names) };
  if (share(users.here, names)) return now;
  // Somebody who cannot be named yet may be the one who wants none.
  if (names.length === 0) {
    const isOff = Object.values(users.modes).includes('off');
    return { ...now, ...(isOff && { mode: 'off' }), users: { ...users, here: names } };
  }

  const isGuest = names.includes(GUEST);
  const user = isGuest ? users.here : names;
  const mayUse = (one: AiProvider) => share(users.keys[one] ?? [GUEST], [...user, GUEST]);
  const found = [provider, 'claude' as const, 'openai' as const].find((one) => hasKey(one) && mayUse(one));
  const ownKey = found && { mode: 'byo' as const, provider: found };
  if (isGuest) {
    const left = mode === 'hosted' ? (ownKey ?? { mode: 'off' as const }) : {};
    return { ...now, ...left, users: { ...users, here: names } };
  }

  const { [GUEST]: asGuest, ...modes } = users.modes;
  const known = names.map((name) => own(modes, name)).find(Boolean);
  const chosen = known === 'off' ? known : (asGuest ?? known);
  const next = (): Pick<ModeInForce, 'mode'> => {
    const wanted = chosen ?? mode;
    // Without a word of who was here before, a damaged file has lost what they had chosen.
    const isLost = !chosen && users.here.length === 0;
    if (chosen === 'off' || wanted === 'hosted' || isLost) return { mode: wanted };
    if (wanted === 'byo' && mayUse(provider)) return { mode: wanted };
    return ownKey ?? { mode: chosen ? 'off' : 'hosted' };
  };
  const inForce = { ...now, ...next() };
  // A guest who signs in takes their keys along.
  const keys = Object.fromEntries(
    Object.entries(users.keys).map(([one, of]) => [one, of.includes(GUEST) ? names : of]),
  );
  return { ...inForce, users: { here: names, modes: { ...modes, ...forAll(names, chosen ?? inForce.mode) }, keys } };
}
