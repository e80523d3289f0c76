import type { Forward, Row } from '../service/forward';
import type { MarkSession, Since } from '../service/since';

/** What others were told of the user of this device, and must not go by once that user or the program is gone. */
export interface Told {
  /** They may still go by it. */
  isHeld(): boolean;
  /** The program ends. Never fails. */
  releaseOnQuit(): Promise<void>;
  /** Takes it back in the name of somebody who has signed out. Never fails. */
  leave(): Promise<void>;
}

/** A seat beside others, or what these read of the timer. */
export interface Seat extends Told {
  /** It counts as held from before the request that takes it leaves. `back` is the call that gives it back. */
  take(back: Row): void;
  /** That call, when a page asks for it: the seat is held until the service has heard it. */
  leaving(back: Row): Row;
  /** The service says that it is over. */
  drop(): void;
}

interface Parts {
  forward: Pick<Forward, 'run'>;
  markSession: MarkSession;
}

export function createSeat({ forward, markSession }: Parts): Seat {
  let held: { back: Row; since: Since } | null = null;

  const drop = () => {
    held = null;
  };

  async function giveBack(): Promise<void> {
    if (!held) return;
    const { back, since } = held;
    drop();
    const as = since.token ? { token: since.token } : undefined;
    await forward.run({ ...back, as }).catch(() => {});
  }

  return {
    take(back) {
      held = { back, since: markSession() };
    },
    // They may have sat down elsewhere first.
    leaving: (back) => ({ ...back, after: () => void (held?.back.path === back.path && drop()) }),
    drop,
    isHeld: () => held !== null,
    releaseOnQuit: giveBack,
    leave: async () => {
      if (held?.since.sameToken() === false) await giveBack();
    },
  };
}
