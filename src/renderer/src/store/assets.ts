import type { CatalogueAnswer } from '../../../shared/media/read';
import type { Tovrin } from './index';
import type { Slice } from './slice';

/** Whether tracks and pictures can be fetched, as far as the last attempts have shown. */
export interface Assets {
  assetsUnreachable: boolean;
  noteOffline(): void;
  noteOnline(): void;
  /** What the answer to a catalogue says of the network. */
  noteCatalogueAnswer(answer: CatalogueAnswer<unknown>): void;
}

/** Screens say what needs the internet: `useTovrin(assetsOffline)`. */
export const assetsOffline = ({ account, assetsUnreachable }: Tovrin): boolean =>
  assetsUnreachable || (account?.signedIn === true && account.offline);

export const assets: Slice<Assets> = (set, get) => ({
  assetsUnreachable: false,
  noteOffline: () => set({ assetsUnreachable: true }),
  noteOnline: () => set({ assetsUnreachable: false }),
  noteCatalogueAnswer(answer) {
    if (answer.ok ? answer.cached === 'offline' : answer.status === 0) get().noteOffline();
    else if (answer.ok && !answer.cached) get().noteOnline();
  },
});
