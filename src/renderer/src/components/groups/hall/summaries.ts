import type { Day } from '../../../../../shared/days';
import type { Json } from '../../../../../shared/read';
import type { Id } from '../../../store/company';
import { ScopedMap, settledTicket } from '../../../sync/scope';

/** A week that is over hardly changes. */
const SUMMARY_TTL_MS = 300_000;

const kept = new ScopedMap<string, { data: Json; at: number }>();

/** What a group did in a week, the last one without `week`. Fails as the service does, and for a user who has gone. */
export async function readSummary(groupId: Id, week?: Day): Promise<Json> {
  const key = `${groupId}:${week ?? ''}`;
  const known = kept.get(key);
  if (known && Date.now() - known.at < SUMMARY_TTL_MS) return known.data;
  const ticket = await settledTicket();
  const data = (await window.api.groups.weeklySummary(groupId, week)) as Json;
  if (!kept.keep(ticket, key, { data, at: Date.now() })) throw new Error('The user has changed');
  return data;
}
