import { createTurns } from '../../lib/turns';
import type { AccountLook } from '../../shared/account';
import { PET_NAME_MAX } from '../../shared/pet/look';
import { isRecord, type Json, text } from '../../shared/read';
import type { CallService } from '../service/contract';
import type { MarkSession, Since } from '../service/since';
import type { Settings } from '../settings';
import { createAsk } from './calls';

/** The pet's look and name, as the account shows them to other devices and other people. */
export interface AccountPet {
  get(): Promise<AccountLook>;
  /** Answers whether it was saved. */
  save(look: Json): Promise<boolean>;
  /** The pet is called something else: the account keeps its look, and hears the name. */
  rename(): Promise<void>;
}

interface Parts {
  callService: CallService;
  settings: Pick<Settings, 'getSettings'>;
  /** Whether the word list has nothing against a text that others may see. */
  isClean(text: string): boolean;
  markSession: MarkSession;
}

export function createPetLook({ callService, settings, isClean, markSession }: Parts): AccountPet {
  const ask = createAsk(callService);
  /** A save that overtook another would put the older look back. */
  const inTurn = createTurns();
  /** Of a name that has not reached the account. */
  let unheard: Since | null = null;

  function petName(): string | null {
    const name = text(settings.getSettings().prefs.petName).trim();
    return name && isClean(name) ? [...name].slice(0, PET_NAME_MAX).join('') : null;
  }

  async function get(): Promise<AccountLook> {
    const { ok, body } = await ask({ path: '/api/customization' });
    if (!ok || !('customization' in body)) return { ok: false };
    return { ok: true, look: isRecord(body.customization) ? body.customization : null };
  }

  const put = async (look: Json): Promise<boolean> =>
    (await ask({ method: 'PUT', path: '/api/customization', body: { ...look, petName: petName() } })).ok;

  function rename(): Promise<void> {
    const since = markSession();
    return inTurn(async () => {
      if (!since.sameToken()) return;
      const kept = await get();
      const isHeard = kept.ok && (!kept.look || (since.sameToken() && (await put(kept.look))));
      unheard = isHeard ? null : since;
    });
  }

  return {
    async get() {
      const answer = await get();
      // Pages ask whenever the service can be reached again.
      if (answer.ok && unheard?.sameToken()) void rename();
      return answer;
    },
    save(look) {
      const since = markSession();
      return inTurn(async () => since.sameToken() && put(look));
    },
    rename,
  };
}
