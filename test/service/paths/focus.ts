/*
 * Keeps one focus session per person in memory and lets a single device hold it. Starting stores a
 * session with a fresh id, a heartbeat tells a device whether its id still counts, and ending,
 * resetting or cancelling removes the session through drop, which sends the news to the person
 * through live. The holders map is the one state that the routes share.
 */
import { record } from '../../../src/shared/read';
import type { Live } from '../live';
import type { Person } from '../people';
import { memberRoute, type Received, reply } from '../router';

interface FocusSession {
  id: number;
  device: unknown;
  kind: unknown;
}

/** Which device of a person focuses; the others hear of it. */
export function focusPaths(live: Live) {
  const holders = new Map<Person, FocusSession>();
  let ids = 0;
  const sent = ({ body }: Received) => record(body);
  function drop(person: Person, kind: 'focus-ended' | 'focus-discarded'): void {
    const holder = holders.get(person);
    // The holder is read before the delete, because the message still names its device.
    holders.delete(person);
    live.toPerson(person, kind, { device_id: holder?.device });
  }

  return {
    routes: [
      memberRoute('POST /api/focus/start', ({ session: { person }, ...request }) => {
        const { device_id: device, kind } = sent(request);
        const holder = holders.get(person);
        // The same device may start again: it gets a new id, so a heartbeat with the old one is
        // answered as discarded.
        if (holder && holder.device !== device) return reply(409, { message: 'Another device is busy.' });
        ids += 1;
        holders.set(person, { id: ids, device, kind });
        live.toPerson(person, 'focus-started', { device_id: device, session_id: ids });
        return reply(200, { session_id: ids });
      }),
      memberRoute('POST /api/focus/heartbeat', ({ session: { person }, ...request }) =>
        holders.get(person)?.id === sent(request).session_id
          ? reply(200, { ok: true })
          : reply(200, { ok: false, reason: 'discarded' }),
      ),
      memberRoute('POST /api/focus/end', ({ session: { person }, ...request }) => {
        const { device_id, session_id } = sent(request);
        const holder = holders.get(person);
        // A device may end its session without knowing the id by sending null. A stale id ends
        // nothing, yet the reply is ok all the same.
        const ends = holder?.device === device_id && [null, holder?.id].includes(session_id as number);
        if (ends) drop(person, 'focus-ended');
        return reply(200, { ok: true });
      }),
      memberRoute('POST /api/focus/device-reset', ({ session: { person }, ...request }) => {
        if (holders.get(person)?.device === sent(request).device_id) drop(person, 'focus-ended');
        return reply(200, { ok: true });
      }),
      memberRoute('GET /api/focus/current', ({ session: { person }, query }) => {
        const holder = holders.get(person);
        const mine = holder?.device === query.get('device_id');
        return reply(200, holder ? { has_active: true, mine, session_id: holder.id } : { has_active: false });
      }),
      memberRoute('POST /api/focus/sessions/:id/remote-cancel', ({ session: { person }, params }) => {
        // Any device of the person may cancel, since just the session id is compared, as text
        // because it comes from the path.
        const found = String(holders.get(person)?.id) === params.id;
        if (found) drop(person, 'focus-discarded');
        return reply(200, { ok: found });
      }),
    ],
    /** The device that holds the lock of a person's account, if any. */
    holder: (person: Person) => holders.get(person),
  };
}
