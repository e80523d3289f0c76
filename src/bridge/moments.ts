import type { Moment, MomentInput } from '../shared/moments';
import { notice, request } from './operation';

/** The log of the day's small events. A zone that is left out is that of the settings, an empty one the system's. */
export const moments = {
  append: notice<(moment: MomentInput) => void>('moments:append'),
  /** Takes a moment back, out of today's sky too; other devices hear of it. */
  remove: notice<(id: string, zone?: string) => void>('moments:remove'),
  list: request<(since?: number) => readonly Moment[]>('moments:list'),
  today: request<(zone?: string) => Moment[]>('moments:today'),
};
