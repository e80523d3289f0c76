import { tasksDue } from '../../../src/renderer/src/store/spawning';
import { today } from '../../../src/shared/days';
import { isRecord, type Json, list, record, text, texts } from '../../../src/shared/read';
import { readTask } from '../../../src/shared/readTasks';
import { readTemplate } from '../../../src/shared/readTemplates';
import { isDue } from '../../../src/shared/recurrence';
import type { Live } from '../live';
import type { Person } from '../people';
import { memberRoute, reply } from '../router';

interface Synced {
  payload: string | null;
  version: number;
  purgedAt: string | null;
  /** Pushes that were taken, by device. */
  applied: Map<string, string[]>;
  /** The day up to which each template has made its tasks. */
  made: Map<string, string>;
}

const TOMBSTONES = [
  'deletedTaskIds',
  'deletedChunkIds',
  'deletedTagIds',
  'deletedProjectIds',
  'deletedTemplateIds',
  'deletedGalleryDates',
  'deletedMomentIds',
];

/** As the service writes it: an empty map is a list like any other. */
const write = (snapshot: Json): string =>
  JSON.stringify(snapshot, (_, value) => (isRecord(value) && Object.keys(value).length === 0 ? [] : value));

/** The documents that the devices of a person exchange. The service keeps them as a text, and works in it all the same. */
export function syncPaths({ toPerson }: Pick<Live, 'toPerson'>) {
  const all = new Map<Person, Synced>();
  function of(person: Person): Synced {
    const known = all.get(person) ?? {
      payload: null,
      version: 0,
      purgedAt: null,
      applied: new Map(),
      made: new Map(),
    };
    all.set(person, known);
    return known;
  }
  const deviceOf = (headers: Headers) => headers.get('x-tovrin-device') ?? '';
  const read = ({ payload }: Synced): Json => record(JSON.parse(payload ?? 'null'));

  /** The day's recurring tasks are there before anybody asks. */
  function addRecurring(person: Person): void {
    const synced = of(person);
    const { tasks, templates, ...snapshot } = read(synced);
    if (!Array.isArray(tasks) || !Array.isArray(templates)) return;
    const day = today();
    // Other clients may have written nonsense.
    const due = list(templates, readTemplate).filter(
      (template) => isDue(template, day) && (synced.made.get(template.id) ?? '') < day,
    );
    if (due.length === 0) return;
    for (const { id } of due) synced.made.set(id, day);
    const marked = templates.map((template) =>
      due.some(({ id }) => id === record(template).id) ? { ...template, lastSpawned: day } : template,
    );
    // Those of the days before are there until a device has put them away.
    const present = list(tasks, readTask).filter(({ plannedFor = day }) => plannedFor >= day);
    synced.payload = write({
      ...snapshot,
      tasks: [...tasks, ...tasksDue(due, present, day)],
      templates: marked,
    });
    synced.version += 1;
  }

  /** Nothing that was deleted on one device is forgotten by another. */
  function gather(synced: Synced, payload: string): string {
    const known = read(synced);
    const sent = record(JSON.parse(payload));
    const gathered = TOMBSTONES.map((field) => [field, [...new Set([...texts(known[field]), ...texts(sent[field])])]]);
    return write({ ...sent, ...Object.fromEntries(gathered) });
  }

  return {
    routes: [
      memberRoute('GET /api/sync', ({ session: { person }, headers }) => {
        addRecurring(person);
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
      memberRoute('PUT /api/sync', ({ session: { id, person }, headers, body }) => {
        addRecurring(person);
        const synced = of(person);
        const { payload, base_version, push_id } = record(body);
        if (base_version !== synced.version) return reply(409, { version: synced.version });
        const device = deviceOf(headers);
        const applied = [...(synced.applied.get(device) ?? []), text(push_id)].filter(Boolean);
        synced.applied.set(device, applied);
        Object.assign(synced, {
          payload: gather(synced, text(payload)),
          version: synced.version + 1,
          purgedAt: null,
        });
        toPerson(person, 'sync', { activeTokenId: id, origin_device: device });
        return reply(200, { version: synced.version });
      }),
    ],
    /** A person's documents, as the service keeps them. */
    document: (person: Person): unknown => JSON.parse(of(person).payload ?? 'null'),
    version: (person: Person): number => of(person).version,
    /** Puts a text in their place, as another client might. */
    replace(person: Person, payload: string) {
      const synced = of(person);
      Object.assign(synced, { payload, version: synced.version + 1 });
    },
    /** Wipes them, as the person may ask on the web site. */
    purge(person: Person) {
      const synced = of(person);
      Object.assign(synced, { payload: null, version: synced.version + 1, purgedAt: new Date().toISOString() });
      toPerson(person, 'sync:purged');
    },
  };
}
