import { createHash, randomBytes } from 'node:crypto';
import { startTrip } from '../../account/loopback';

/** The code with which the browser came back from Twitch, or why it did not. */
type TwitchReturn = { code: string } | { error: string };

interface Parts {
  /** Asks the service for Twitch's address; answers why there is none. */
  start(callback: string, challenge: string): Promise<{ url: string } | { error: string }>;
  open(url: string): void;
  page(succeeded: boolean): string;
}

const CODE = /^[A-Za-z0-9_-]{8,128}$/;
const REASON = /^[a-z_]{1,40}$/;

/**
 * The user allows the link at Twitch, in the browser. Twitch hands no state on: a stranger who calls the listener with
 * a code of their own gains nothing, since the service takes a code only with the verifier that this trip began with.
 */
export function startTwitchTrip({ start, open, page }: Parts) {
  const verifier = randomBytes(32).toString('base64url');
  const challenge = createHash('sha256').update(verifier).digest('base64url');
  let refusal: string | undefined;
  let isOver = false;
  const trip = startTrip<TwitchReturn>({
    async open(callback) {
      const answer = await start(callback, challenge);
      if (isOver) return;
      if ('url' in answer) return open(answer.url);
      refusal = answer.error;
      trip.cancel();
    },
    read(query) {
      const code = query.get('code') ?? '';
      const reason = query.get('error') ?? '';
      if (CODE.test(code)) return { code };
      return { error: REASON.test(reason) ? reason : 'denied' };
    },
    ended: (why) => ({ error: refusal ?? why }),
    page: (back) => page('code' in back),
  });
  void trip.back.then(() => {
    isOver = true;
  });
  return { ...trip, verifier };
}
