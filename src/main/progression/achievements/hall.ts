import { type Day, isDay } from '../../../shared/days';
import { finite, list, own, record } from '../../../shared/read';
import type { Hooks, ProgressionStore } from '../store';
import { SKY_KEY } from './metrics';
import { unlockSilently } from './reconcile';

/** Events that the rest of the core reports for badges alone. Numbers come from the service as they are. */
export interface Hall {
  /** The service counts the user among the founding testers. */
  grantFounder(options: { celebrate: boolean }): void;
  /** Focus that the service has credited to a group's room. */
  recordGroupRoomFocus(seconds: unknown): void;
  /** The service's count of all cheers that the user has sent. */
  adoptCheersSent(total: unknown): void;
  /** A day, or `coop:` and the number of a shared sky; whether it is counted only now. */
  recordSkyFinished(key: string): boolean;
  /** The same for the user's shared skies, as the service lists them: those that were discovered count, once each. */
  recordSharedSkies(skies: unknown): void;
  /** Counts the discovered skies that nobody recorded when they were finished, in silence; answers how many. */
  noteSkiesFromGallery(days: readonly { readonly date: Day; readonly discovered?: boolean }[]): number;
}

const BADGES: Hooks = { badges: true };

export function createHall({ look, grow }: ProgressionStore): Hall {
  /** Several at once are one change. */
  function recordSkies(keys: readonly string[]): boolean {
    const fresh = look(({ finishedSkies }) => keys.filter((key) => SKY_KEY.test(key) && !own(finishedSkies, key)));
    if (fresh.length === 0) return false;
    const recorded = grow(({ document }) => {
      const skies = Object.fromEntries(fresh.map((key) => [key, true as const]));
      document.finishedSkies = { ...document.finishedSkies, ...skies };
      return true;
    }, BADGES);
    return recorded ?? false;
  }

  return {
    grantFounder({ celebrate }) {
      if (look(({ founder }) => founder)) return;
      grow(
        (growth) => {
          growth.document.founder = true;
          if (!celebrate) unlockSilently(growth);
        },
        { badges: celebrate },
      );
    },
    recordGroupRoomFocus(seconds) {
      const counted = Math.round(finite(seconds, 0));
      if (counted <= 0) return;
      grow(({ document }) => {
        document.groupRoomSeconds += counted;
      }, BADGES);
    },
    adoptCheersSent(total) {
      const sent = Math.floor(finite(total, 0));
      if (sent <= look(({ cheersSent }) => cheersSent)) return;
      grow(({ document }) => {
        document.cheersSent = sent;
      }, BADGES);
    },
    recordSkyFinished: (key) => recordSkies([key]),
    recordSharedSkies(skies) {
      const discovered = list(skies, (sky) =>
        record(sky).state === 'discovered' ? `coop:${record(sky).id}` : undefined,
      );
      recordSkies(discovered);
    },
    noteSkiesFromGallery(days) {
      const noted = grow((growth) => {
        const { document } = growth;
        const found = days.filter(
          ({ date, discovered }) => discovered === true && isDay(date) && !own(document.finishedSkies, date),
        );
        if (found.length === 0) return 0;
        const skies = Object.fromEntries(found.map(({ date }) => [date, true as const]));
        document.finishedSkies = { ...document.finishedSkies, ...skies };
        unlockSilently(growth);
        return found.length;
      });
      return noted ?? 0;
    },
  };
}
