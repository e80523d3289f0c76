import type { Day } from '../shared/days';
import type { SkyCatalogue, SkyDay, SkyQuote, TodaysSky } from '../shared/sky/sky';
import { event, request } from './operation';

/**
 * The user's skies, a day each. A zone that is left out is that of the settings, an empty one the system's. An
 * operation that changes a day answers it, or null when there is none or a change of user settles.
 */
export const constellation = {
  /**
   * Today's sky, made if there is none, with its shape if the service has one; null when the user changed meanwhile. With
   * `again` the service is asked although it had none a moment ago.
   */
  register: request<(zone?: string, again?: boolean) => TodaysSky | null>('constellation:register'),
  getDay: request<(date: Day) => SkyDay | null>('constellation:get-day'),
  /** The newest first. */
  list: request<() => SkyDay[]>('constellation:list'),
  setNote: request<(date: Day, text: string) => SkyDay | null>('constellation:set-note'),
  /** An empty name removes it; one that the word list refuses changes nothing. */
  setName: request<(date: Day, name: string) => SkyDay | null>('constellation:set-name'),
  setProfileHidden: request<(date: Day, hidden: boolean) => SkyDay | null>('constellation:set-profile-hidden'),
  /** Milliseconds since the epoch; the earliest time stays. */
  setAiNoteAt: request<(date: Day, at: number) => SkyDay | null>('constellation:set-ai-note-at'),
  /** Finishes today's shape with starlight, if the user may now. */
  rescue: request<(zone?: string) => SkyDay | null>('constellation:rescue'),
  /** Takes over what a merge with other devices has made of these days; the others stay. */
  replaceAll:
    request<(days: SkyDay[], deleted?: readonly Day[], deletedMoments?: readonly string[]) => void>(
      'constellation:replace-all',
    ),
  deletedDates: request<() => readonly Day[]>('constellation:deleted-dates'),
  /** Moments that were taken back, as `shared/sky/takenBack.ts` tells them. */
  deletedMomentIds: request<() => readonly string[]>('constellation:deleted-moment-ids'),
  /** A sky was discovered on this device. */
  onDiscovered: event<(date: Day) => void>('constellation:discovered'),
};

/** The service's news of skies; null without an account, and whenever it does not answer. */
export const constellationMeta = {
  catalogue: request<(force?: boolean) => SkyCatalogue | null>('constellation:catalogue'),
  quote: request<(date: Day) => SkyQuote | null>('constellation:quote'),
};
