import { accountIdentity } from '../../../shared/account';
import { hashSeed } from '../../../shared/moments';
import {
  COSMETIC_FIELDS,
  DEFAULT_COSMETICS,
  DEFAULT_PET_NAME,
  EYES,
  MOUTHS,
  openStyle,
  type PetCosmetics,
  type PetLook,
  readCosmetics,
} from '../../../shared/pet/look';
import { text } from '../../../shared/read';
import { notAnEdit } from '../sync/notAnEdit';
import type { Tovrin } from './index';
import { cache, cachedKeys, keep, readKept } from './kept';
import type { Slice } from './slice';

/** The look of the user's own pet. A guest's look stays on this device, another follows its account. */
export interface Look extends PetCosmetics {
  /** Changes some of it. Quick changes are sent to the account once, soon after. */
  changeLook(change: Partial<PetCosmetics>): void;
  /**
   * The user is content with it: it also becomes the program's icon. Fails when a guest's look could not be kept; that of an
   * account goes there as soon as the service answers.
   */
  commitCosmetics(change: Partial<PetCosmetics>): Promise<void>;
  setPetName(name: string): void;
  /** A hat that the plus skin wears in place of its own until the user's stream ends. It is never saved. */
  streamSessionHat: string | null;
  setStreamSessionHat(hat: string | null): void;

  /** Takes over a look from the account, unless the one here is newer. */
  applyCosmetics(look: unknown): void;
  /** Brings this device and the account together; an account without a look gets that of this device. */
  applyAccountCustomization(): Promise<void>;
  /** After a sign-out: the guest's look and name are back. */
  restoreGuestCustomization(): Promise<void>;

  /** When the service took the pet's name away, until the user has read of it. */
  petNameModeratedNotice: string | null;
  notePetNameModerated(at: string): void;
  ackPetNameModerated(): void;
}

/**
 * The look as it is drawn, saved and sent: without the eyes and the mouth that the user's level has yet to open. While nobody
 * knows the level, nothing is taken away.
 */
export function cosmeticsFromState(state: Pick<Tovrin, keyof PetCosmetics | 'progression'>): PetCosmetics {
  const own = Object.fromEntries(COSMETIC_FIELDS.map((field) => [field, state[field]])) as unknown as PetCosmetics;
  if (!state.progression) return own;
  const level = state.progression.overallLevel;
  return { ...own, eyes: openStyle(EYES, own.eyes, level), mouth: openStyle(MOUTHS, own.mouth, level) };
}

/** The same, as others see it. */
export function ownPetLook(state: Pick<Tovrin, keyof PetCosmetics | 'progression'>): PetLook {
  const { blobSkin, blobColor, ...rest } = cosmeticsFromState(state);
  return { ...rest, skin: blobSkin, color: blobColor };
}

const LAST = 'tovrin.lastLook';
/** Changes that an account has not got yet. They may have to wait for a later start, or the next sign-in. */
const UNSENT = 'tovrin.unsentLook.';
/** The account's identity may be an address, which does not lie open in the browser. */
const unsentOf = (identity: string): string => `${UNSENT}${hashSeed(identity)}`;
const GUEST_NAME = 'tovrin.guestPetName';
const MODERATED = 'tovrin.petNameModeratedAck';
const SEND_MS = 600;
/** So long after a change the account may still answer with the look before it. */
const GUARD_MS = 6000;

const kept = (key: string): unknown => {
  try {
    return JSON.parse(readKept(key) ?? 'null');
  } catch {
    return null;
  }
};

/** The look that this device showed last, for the first moments of the next start; null when there is none. */
export function readLastLook(): Partial<PetCosmetics> | null {
  const last = kept(LAST);
  return last === null ? null : readCosmetics(last);
}

export const keepLastLook = (state: Parameters<typeof cosmeticsFromState>[0]): void =>
  keep(LAST, JSON.stringify(cosmeticsFromState(state)));

/** Earlier versions named the account itself: its changes go on waiting for it under the new key. */
export function hideIdentities(): void {
  for (const key of cachedKeys()) {
    const identity = key.startsWith(UNSENT) ? key.slice(UNSENT.length) : '';
    if (!/[@:]/.test(identity)) continue;
    keep(unsentOf(identity), readKept(key));
    cache(key, null);
  }
}

/** With another level, more of the look may be open than before: the next start and the program's icon show it too. */
export function followLevel(state: Tovrin, before: Pick<Tovrin, 'progression'>): void {
  keepLastLook(state);
  if (!before.progression) return;
  const now = cosmeticsFromState(state);
  const { eyes, mouth } = cosmeticsFromState({ ...state, progression: before.progression });
  if (now.eyes !== eyes || now.mouth !== mouth) window.api.petIcon.generate(now);
}

export const look: Slice<Look> = (set, get) => {
  /** The last change. The change of one user holds back no look of another. */
  let last = { at: 0, by: '' };
  let soon: ReturnType<typeof setTimeout> | undefined;

  /** Whose look it is; empty for a guest's. */
  function owner(): string {
    const { account } = get();
    return account?.signedIn ? accountIdentity(account.email, account.id) : '';
  }
  const hasChangedSince = (at: number) => last.by === owner() && last.at > at;
  const unsentKey = () => unsentOf(owner());
  function unsent(): PetCosmetics | null {
    const look = owner() && kept(unsentKey());
    return look ? { ...DEFAULT_COSMETICS, ...readCosmetics(look) } : null;
  }
  const keepUnsent = () => keep(unsentKey(), JSON.stringify(cosmeticsFromState(get())));

  async function send(): Promise<void> {
    clearTimeout(soon);
    const look = unsent();
    const key = unsentKey();
    const sent = readKept(key);
    if (look && (await window.api.account.saveCustomization(look)) && readKept(key) === sent) keep(key, null);
  }

  function change(changed: Partial<PetCosmetics>): void {
    last = { at: Date.now(), by: owner() };
    set(changed);
    keepLastLook(get());
    if (owner()) keepUnsent();
  }

  /** Shows a look that the user has not made here. */
  function show(look: unknown): void {
    const { blobSkin, ...others } = readCosmetics(look);
    const before = cosmeticsFromState(get());
    notAnEdit(() => set(blobSkin === 'free' || blobSkin === 'plus' ? { ...others, blobSkin } : others));
    const now = cosmeticsFromState(get());
    if (COSMETIC_FIELDS.every((field) => now[field] === before[field])) return;
    keepLastLook(get());
    window.api.petIcon.generate(now);
  }

  return {
    ...DEFAULT_COSMETICS,
    ...readLastLook(),
    streamSessionHat: null,
    setStreamSessionHat: (streamSessionHat) => set({ streamSessionHat }),
    changeLook(changed) {
      change(changed);
      clearTimeout(soon);
      if (owner()) soon = setTimeout(() => send().catch(() => undefined), SEND_MS);
      else window.api.prefs.set({ ...cosmeticsFromState(get()) }).catch(() => undefined);
    },
    async commitCosmetics(changed) {
      change(changed);
      const look = cosmeticsFromState(get());
      window.api.petIcon.generate(look);
      if (owner()) await send();
      else await window.api.prefs.set({ ...look });
    },
    setPetName(petName) {
      if (!owner()) keep(GUEST_NAME, petName);
      get().setPreferences({ petName });
    },

    applyCosmetics(look) {
      if (!hasChangedSince(Date.now() - GUARD_MS) && !unsent()) show(look);
    },
    async applyAccountCustomization() {
      const own = unsent();
      if (own) {
        show(own);
        return send();
      }
      const of = owner();
      if (!of) return;
      const asked = Date.now();
      const answer = await window.api.account.getCustomization();
      // A look that the user has changed meanwhile is newer than an answer that was long on its way.
      if (!answer.ok || owner() !== of || hasChangedSince(asked)) return;
      if (answer.look) return get().applyCosmetics(answer.look);
      keepUnsent();
      await send();
    },
    async restoreGuestCustomization() {
      const stored = await window.api.prefs.get();
      if (owner()) return;
      show({ ...DEFAULT_COSMETICS, ...readCosmetics(stored) });
      const petName = text(readKept(GUEST_NAME)).trim() || DEFAULT_PET_NAME;
      notAnEdit(() => get().setPreferences({ petName }));
    },

    petNameModeratedNotice: null,
    notePetNameModerated(at) {
      if (at && at !== readKept(MODERATED)) set({ petNameModeratedNotice: at });
    },
    ackPetNameModerated() {
      keep(MODERATED, get().petNameModeratedNotice);
      set({ petNameModeratedNotice: null });
    },
  };
};
