import { createHash } from 'node:crypto';
import { finite, isNumber, record, text } from '../../shared/read';
import type { DeviceId } from '../device';
import { to } from '../service/address';
import type { Forward, Row } from '../service/forward';
import type { OpenDocument } from '../storage/document';

/** Calls of somebody without an account, whom the service knows by this installation. */
export type AsGuest = (row: Row) => Promise<unknown>;

interface Parts {
  run: Forward['run'];
  openDocument: OpenDocument;
  deviceId: DeviceId;
}

/** The service never learns the device's id from it. */
const LABEL = 'tovrin guest ';

const SHORTEST_LIFE_S = 60;

export function createGuest({ run, openDocument, deviceId }: Parts): AsGuest {
  const document = openDocument({
    file: 'tovrin-stranger-guest.json',
    scoped: false,
    empty: () => null,
    clean: readToken,
    lastGood: false,
  });
  let fetching: Promise<string> | null = null;

  const guestKey = (): string =>
    `g-d${createHash('sha256')
      .update(LABEL + deviceId())
      .digest('hex')
      .slice(0, 20)}`;

  async function fetchToken(): Promise<string> {
    const key = guestKey();
    const said = record(await run({ ...to`POST /api/stranger/guest/token`, body: { guest_key: key }, as: 'nobody' }));
    const life = Math.max(SHORTEST_LIFE_S, finite(said.refreshInSeconds, 0));
    const token = text(said.token);
    const refreshAt = Date.now() + life * 1_000;
    document.change(() => ({ token, key, refreshAt }));
    return token;
  }

  async function guestToken(): Promise<string> {
    const stored = document.read();
    const known = stored?.key === guestKey() ? stored : null;
    if (known && Date.now() < known.refreshAt) return known.token;
    fetching ??= fetchToken().finally(() => {
      fetching = null;
    });
    return fetching.catch((error: unknown) => {
      if (!known) throw error;
      return known.token;
    });
  }

  return async (row) => {
    let token: string | null = null;
    const send = async () => {
      token = await guestToken();
      return run({
        ...row,
        body: { ...row.body, guest_key: guestKey() },
        headers: { 'x-tovrin-guest-token': token },
        as: 'nobody',
      });
    };
    return send().catch((error: unknown) => {
      if (!/^HTTP401::/.test(String(record(error).message))) throw error;
      // Another call may have brought a new one already.
      if (document.read()?.token === token) document.remove();
      return send();
    });
  };
}

interface GuestToken {
  token: string;
  key: string;
  /** From then on a new one is fetched first. */
  refreshAt: number;
}

function readToken(stored: unknown): GuestToken | null {
  const { token, key, refreshAt } = record(stored);
  return text(token) && text(key) && isNumber(refreshAt) ? { token: text(token), key: text(key), refreshAt } : null;
}
