import { record, text } from '../../../src/shared/read';
import type { Person } from '../people';
import { memberRoute, reply } from '../router';

interface Synced {
  payload: string | null;
  version: number;
  purgedAt: string | null;
  /** Pushes that were taken, by device. */
  applied: Map<string, string[]>;
}

/** The documents that the devices of a person exchange. */
export function syncPaths() {
  const all = new Map<Person, Synced>();
  function of(person: Person): Synced {
    const known = all.get(person) ?? { payload: null, version: 0, purgedAt: null, applied: new Map() };
    all.set(person, known);
    return known;
  }
  const deviceOf = (headers: Headers) => headers.get('x-tovrin-device') ?? '';

  return {
    routes: [
      memberRoute('GET /api/sync', ({ session: { person }, headers }) => {
        const { payload, version, purgedAt, applied } = of(person);
        return reply(200, {
          payload,
          version,
          purged_at: purgedAt,
          applied_push_ids: applied.get(deviceOf(headers)) ?? [],
          energy: { idlePerMin: 2, busySince: null },
          focus: { maxBlockMinutes: 180 },
        });
      }),
      memberRoute('PUT /api/sync', ({ session: { person }, headers, body }) => {
        const synced = of(person);
        const { payload, base_version, push_id } = record(body);
        if (base_version !== synced.version) return reply(409, { version: synced.version });
        const device = deviceOf(headers);
        const applied = [...(synced.applied.get(device) ?? []), text(push_id)].filter(Boolean);
        synced.applied.set(device, applied);
        Object.assign(synced, { payload: text(payload), version: synced.version + 1, purgedAt: null });
        return reply(200, { version: synced.version });
      }),
    ],
    /** What the service keeps of a person's documents. */
    document: (person: Person): unknown => JSON.parse(of(person).payload ?? 'null'),
    /** Wipes them, as the person may ask on the web site. */
    purge(person: Person) {
      const synced = of(person);
      Object.assign(synced, { payload: null, version: synced.version + 1, purgedAt: new Date().toISOString() });
    },
  };
}
