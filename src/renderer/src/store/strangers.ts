import type { StrangerLimit } from '../strangers/limits';
import type { HeldPlace } from '../strangers/page';
import { type Company, NO_COMPANY } from './company';
import type { Tovrin } from './index';
import type { Slice } from './slice';

/** Holds the place among strangers for the next page. */
export const STRANGER_HANDOFF = 'tovrin.strangerHandoff';

/** Whether it is a stranger that the user sits beside, or is about to. */
export const isBesideStranger = ({ cofocus }: Pick<Tovrin, 'cofocus'>): boolean =>
  cofocus.session?.source === 'stranger';

/** A bar tells of the wait, and afterwards that nobody has come. */
export const awaitsStranger = ({ strangerPhase, strangerExpired }: Company): boolean =>
  strangerPhase === 'waiting' || strangerPhase === 'joined' || strangerExpired !== null;

/** The part of the company that is no matter of the account: a guest's place stays when somebody signs in. */
export function besideStranger(state: Company): Partial<Company> {
  const { strangerPhase, strangerPartner, strangerPartnerJoined, strangerWaited, strangerExpired, strangerSeat } =
    state;
  const place = {
    strangerPhase,
    strangerPartner,
    strangerPartnerJoined,
    strangerWaited,
    strangerExpired,
    strangerSeat,
  };
  const session = isBesideStranger(state) ? state.cofocus.session : null;
  return { ...place, cofocus: { ...NO_COMPANY.cofocus, session } };
}

export interface Strangers {
  /**
   * The code that holds the user's place among strangers, and all that can be done with it. It is loaded with the first
   * one.
   */
  strangers(): Promise<HeldPlace>;
  /** Gives that place up, if there is one: they sit down elsewhere. Never fails. */
  leaveStrangers(): Promise<void>;
  /** Why the service has refused a guest, until they have read it. */
  strangerLimit: StrangerLimit | null;
  /** A stranger who has gone while the user focuses on, until they are told. */
  strangerLeft: string | null;
}

export const strangers: Slice<Strangers> = (set, get) => {
  let place: Promise<HeldPlace> | undefined;
  async function load(): Promise<HeldPlace> {
    const { holdPlace } = await import('../strangers/page');
    return holdPlace({ set, get, key: STRANGER_HANDOFF });
  }
  return {
    strangerLimit: null,
    strangerLeft: null,
    async strangers() {
      place ??= load();
      try {
        return await place;
      } catch (error) {
        place = undefined;
        throw error;
      }
    },
    async leaveStrangers() {
      if (get().strangerPhase !== 'idle') await (await get().strangers()).leave();
    },
  };
};
