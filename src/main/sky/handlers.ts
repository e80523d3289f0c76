/*
 * Takes the untyped arguments that pages send, narrows them and passes them on to the skies or to
 * the service. Flags count only when they are exactly `true`. A note or name that is not accepted
 * changes nothing, and the page gets the day as it stands.
 */
import type { constellation, constellationMeta } from '../../bridge/constellation';
import { string, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { CachedReads } from '../service/cachedReads';
import type { SkyService } from './service';
import type { Skies } from './skies';

export interface HandlerParts {
  skies: Skies;
  service: Pick<SkyService, 'catalogue' | 'quote'>;
  /** Whether the word list has nothing against a text that others may see. */
  isClean(text: string): boolean;
  invalidateCache: CachedReads['invalidateCache'];
}

export const skyHandlers = ({ skies, service, isClean, invalidateCache }: HandlerParts) => {
  const area: HandlersOf<typeof constellation> = {
    register: ([zone, again]) => skies.registerDay(string(zone), again === true),
    getDay: ([date]) => skies.getDay(text(date)),
    list: skies.list,
    setNote: ([date, note]) => (typeof note === 'string' ? skies.setNote(text(date), note) : skies.getDay(text(date))),
    // A refused name raises no error: the page sees the old name in the day that comes back.
    setName: ([date, name]) =>
      typeof name === 'string' && isClean(name) ? skies.setName(text(date), name) : skies.getDay(text(date)),
    setProfileHidden([date, hidden]) {
      const day = skies.setProfileHidden(text(date), hidden === true);
      // Comes after the change, since an answer cached before it may still show the old choice.
      invalidateCache(['skies:']);
      return day;
    },
    setAiNoteAt: ([date, at]) => skies.setAiNoteAt(text(date), at),
    rescue: ([zone]) => skies.rescue(string(zone)),
    replaceAll: ([days, deleted, takenBack]) => skies.replaceAll(days, deleted, takenBack),
    deletedDates: skies.deletedDates,
    deletedMomentIds: skies.deletedMomentIds,
  };
  const meta: HandlersOf<typeof constellationMeta> = {
    // A shape that was just discovered counts, and has a name, once the service knows of it.
    async catalogue([force]) {
      // Awaited before the question, or the new answer would lack the shape. Unforced, the
      // catalogue may come from memory, so there is no wait.
      if (force === true) await skies.tellDiscoveries();
      return service.catalogue(force === true);
    },
    async quote([date]) {
      await skies.tellDiscoveries();
      return service.quote(date);
    },
  };
  return { constellation: area, constellationMeta: meta };
};
