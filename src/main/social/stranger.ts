import type { stranger as area } from '../../bridge/stranger';
import { type Json, record, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { DeviceId } from '../device';
import { at } from '../service/address';
import type { ServiceCall } from '../service/contract';
import type { Forward } from '../service/forward';
import type { MarkSession, Since } from '../service/since';
import type { OpenDocument } from '../storage/document';
import { createGuest } from './guest';
import type { Told } from './seat';

/**
 * This device's place among strangers who focus together: in the queue, then in a session. It counts as held from before
 * the request leaves until the service says that it is over, so that no stranger waits for somebody who is gone.
 */
export interface Stranger extends Told {
  handlers: HandlersOf<typeof area>;
}

interface Place {
  /** None while waiting for somebody. */
  session: string | null;
  /** Taken without an account. */
  guest: boolean;
  /** The sign-in under which the place was taken. */
  since: Since;
  /** Given back: a late answer does not bring it back. */
  left: boolean;
  over: boolean;
  /** The last request that may still change it. */
  asking: Promise<unknown>;
  /** It has no answer yet. */
  waits: boolean;
}

interface Parts {
  forward: Forward;
  markSession: MarkSession;
  openDocument: OpenDocument;
  deviceId: DeviceId;
}

export function createStranger({ forward: { run }, markSession, openDocument, deviceId }: Parts): Stranger {
  const asGuest = createGuest({ run, openDocument, deviceId });
  /** Chosen at each `join`, and kept when somebody signs in or out meanwhile. */
  let joinedAsGuest: boolean | null = null;
  let held: Place | null = null;

  const isGuest = (): boolean => joinedAsGuest ?? markSession().token === null;

  function send(path: string, body: Json, guest = isGuest(), as?: ServiceCall['as']): Promise<unknown> {
    const [start, call] = guest ? ['/api/stranger/guest', asGuest] : ['/api/stranger', run];
    // Anybody with the session's token can act in it: it must not get into the log.
    const label = start + path.replace(/^\/session\/[^/]+/, '/session/:token');
    return call({ path: start + path, body, as, label });
  }

  const newPlace = (session: string | null): Place => ({
    session,
    guest: isGuest(),
    since: markSession(),
    left: false,
    over: false,
    asking: Promise.resolve(),
    waits: false,
  });

  /** The answer tells whether the place is still held, and in which session. */
  function hear(place: Place, asked: Promise<unknown>, read: (said: Json) => Pick<Place, 'session' | 'over'>) {
    const heard = asked.then((said) => {
      // An answer from before the end does not bring it back.
      if (!place.over) Object.assign(place, read(record(said)));
      if (place.over && held === place) held = null;
      return said;
    });
    const asking = heard.then(
      () => {},
      () => {},
    );
    Object.assign(place, { asking, waits: true });
    void asking.then(() => {
      if (place.asking === asking) place.waits = false;
    });
    return heard;
  }

  async function inQueue(place: Place, path: string, body: Json): Promise<unknown> {
    const said = await hear(place, send(path, body), ({ state, token }) => ({
      session: state === 'matched' ? text(token) || null : null,
      over: state === 'gone' || state === 'expired',
    }));
    if (!place.over && !place.left) held ??= place;
    return said;
  }

  function letGo(): void {
    if (held) held.left = true;
    held = null;
  }

  /** `unattended`: the program goes, and its user may come back for the rest. Never fails. */
  async function giveBack({ session, guest, since: { token } }: Place, unattended: boolean): Promise<void> {
    const [path, body] = session
      ? [at`/session/${session}/sync`, { leave: true, ...(unattended && { unattended }) }]
      : ['/queue/leave', { unattended }];
    const as = token ? { token } : 'account';
    await send(path, { device_id: deviceId(), ...body }, guest, as).catch(() => {});
  }

  /** It may just be taken, and where is in the answer. */
  async function giveBackOnceTaken(place: Place): Promise<void> {
    await place.asking;
    if (!place.over) await giveBack(place, false);
    // The stranger who was found may have gone, and then the service lets the user wait on.
    if (place.session) await giveBack({ ...place, session: null }, false);
  }

  return {
    isHeld: () => held !== null,
    async releaseOnQuit() {
      const place = held;
      held = null;
      if (!place) return;
      place.left = true;
      await giveBack(place, true);
    },
    async leave() {
      const place = held;
      if (!place || place.guest || place.since.sameToken()) return;
      held = null;
      place.left = true;
      await giveBackOnceTaken(place);
    },
    handlers: {
      async join([minutes]) {
        joinedAsGuest = markSession().token === null;
        held = newPlace(null);
        return inQueue(held, '/queue', { minutes, device_id: deviceId() });
      },
      async poll() {
        const place = held ?? newPlace(null);
        // A page that was loaded anew asks for the place that the last one is just taking.
        await place.asking;
        return inQueue(place, '/queue/poll', { wait_limit: true });
      },
      async leaveQueue() {
        const place = held;
        letGo();
        // This may overtake the request for the place, and the page that made that may be gone.
        if (place?.waits) void place.asking.then(() => (held ? undefined : giveBackOnceTaken(place)));
        return send('/queue/leave', { device_id: deviceId(), unattended: false });
      },
      async sync([token, leave]) {
        const path = at`/session/${token}/sync`;
        const session = text(token);
        const place = held?.session === session ? held : newPlace(session);
        held = place;
        if (leave === true) letGo();
        return hear(place, send(path, { device_id: deviceId(), leave: leave === true }), ({ status }) => ({
          session,
          over: status === 'ended',
        }));
      },
      extend: async ([token, minutes, requestId]) =>
        send(at`/session/${token}/extend`, { minutes, ...(requestId ? { request_id: requestId } : {}) }),
      replacement: async ([token, wants, endHold]) =>
        send(at`/session/${token}/replacement`, { wants, ...(endHold === true ? { endHold } : {}) }),
      report: async ([token, neverAgain]) => send(at`/session/${token}/report`, { neverAgain: neverAgain !== false }),
    },
  };
}
