import type { Id } from '../../../../../shared/read';
import type { SharedState } from '../../../store/others/sharedSky';

/**
 * A request that makes a shared sky may have arrived although its answer did not. Whether it has is read in the state of the
 * user's skies, a few times.
 */

const SETTLE_READS = 4;
const SETTLE_GAP_MS = 4000;

interface SettleOptions {
  reads?: number;
  gapMs?: number;
  sleep?: (ms: number) => Promise<unknown>;
}

/** The first state in which the request has landed; null when none of the reads shows it. One that fails shows nothing. */
export async function settleCreate<State>(
  read: () => Promise<State>,
  landed: (state: State) => boolean,
  { reads = SETTLE_READS, gapMs = SETTLE_GAP_MS, sleep = wait }: SettleOptions = {},
): Promise<State | null> {
  for (let nth = 0; nth < reads; nth += 1) {
    if (nth > 0) await sleep(gapMs);
    const state = await read().catch(() => null);
    if (state !== null && landed(state)) return state;
  }
  return null;
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Whether a request that failed may still have reached the service. */
export function mayHaveLanded(error: unknown): boolean {
  const text = error instanceof Error ? `${error.name} ${error.message}` : String(error);
  const status = /HTTP(\d{3})::/.exec(text)?.[1];
  return status ? Number(status) >= 500 : !text.includes('I18N::');
}

interface Begun {
  readonly challenges: readonly {
    readonly category: string;
    readonly state?: SharedState;
    readonly abandoned?: boolean;
    readonly studyGroupId?: Id;
    readonly partnerId?: Id;
  }[];
  readonly outgoing: readonly { readonly category: string; readonly partnerId?: Id }[];
}

export const groupSkyLanded =
  (groupId: Id) =>
  ({ challenges }: Pick<Begun, 'challenges'>): boolean =>
    challenges.some(
      ({ category, studyGroupId, state }) => category === 'group' && studyGroupId === groupId && state === 'active',
    );

export const duoInviteLanded =
  (friendUserId: Id) =>
  ({ challenges, outgoing }: Begun): boolean =>
    [...outgoing, ...challenges.filter(({ abandoned }) => !abandoned)].some(
      ({ category, partnerId }) => category === 'duo' && partnerId === friendUserId,
    );
