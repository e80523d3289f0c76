/*
 * Connects the celebration lane to the main window, the stored list of unseen keys and the current
 * user. Calls from the page come in through the handlers, which drop arguments of the wrong type
 * and pass on the page's id and document. Window events tell the lane when a page is gone or
 * ready.
 */
import type { celebrations as area } from '../../bridge/celebrations';
import { texts } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { OpenDocument } from '../storage/document';
import { type DataScope, GUEST } from '../storage/scope';
import type { MainWindow } from '../windows/mainWindow';
import type { Windows } from '../windows/register';
import { type CelebrationLane, createCelebrationLane } from './lane';

interface Parts {
  openDocument: OpenDocument;
  windows: Pick<Windows, 'get' | 'mainListens' | 'onMainReady'>;
  main: Pick<MainWindow, 'onOpen'>;
  scope: Pick<DataScope, 'currentScope' | 'onGuestAdopted'>;
}

/** The lane to the page of the main window, whichever that is. */
export function createCelebrations({ openDocument, windows, main, scope }: Parts): {
  lane: CelebrationLane;
  handlers: HandlersOf<typeof area>;
} {
  const lane = createCelebrationLane({
    // Asked anew at each flush, so events go to whichever window is the main one at that moment.
    target: () => (windows.mainListens() ? windows.get('main')?.page : undefined),
    currentScope: scope.currentScope,
    unseen: openDocument({ file: 'tovrin-celebrations.json', scoped: true, empty: () => [], clean: texts }),
  });

  // A part can attach before the page counts as listening; its own flush then finds no target, and
  // this one delivers.
  windows.onMainReady(lane.flush);
  main.onOpen(({ page }) => {
    const gone = () => lane.pageGone(page.id);
    // Also when it loads again: nobody in the new document listens yet.
    page.onLoading(gone);
    page.onGone(gone);
    // More than one of these may fire for a page; a repeat finds nothing left to take back.
    page.onDestroyed(gone);
  });
  scope.onGuestAdopted((account) => lane.adopt(GUEST, account));

  return {
    lane,
    handlers: {
      attach([host, channels], { page, document }) {
        // A text also has `includes`, so without the array check it could pass for a list of
        // channels.
        if (typeof host === 'string' && Array.isArray(channels)) lane.attach(page.id, document, host, channels);
      },
      detach([host], { page, document }) {
        if (typeof host === 'string') lane.detach(page.id, document, host);
      },
      played([key], { page, document }) {
        if (typeof key === 'string') lane.played(page.id, document, key);
      },
    },
  };
}
