import { useEffect, useMemo, useRef } from 'react';
import { useTovrin } from '../../../store/index';
import { coop } from '../../../store/others/coop';
import { friends } from '../../../store/others/friends';
import { newestNotices, receivedCheers } from '../../../store/others/notices';
import { pageVisibility, useFresh } from '../../../store/reading';
import { markRequestsSeen } from '../../../store/seenRequests';
import { scopeCurrent, settledTicket } from '../../../sync/scope';

/** Undefined when there is no answer. */
const tried = <T>(read: () => Promise<T>): Promise<T | undefined> => read().catch(() => undefined);

/**
 * Reads the feed for the tab of notices, while that is there. New notices are seen then: the service is told so, unless
 * nobody sees the window. Notices that could not be read are not.
 */
export function useFeed(): { refresh: () => Promise<void> } {
  const here = useRef(true);
  useEffect(() => {
    here.current = true;
    return () => {
      here.current = false;
    };
  }, []);
  const reads = useMemo(
    () => ({
      async refresh() {
        const ticket = await settledTicket();
        const [cheers, list, page] = await Promise.all([
          tried(receivedCheers.read),
          tried(friends.read),
          tried(newestNotices.read),
        ]);
        // Which of the friends who ask to fill a sky together still wait for an answer.
        if (page?.notices.some(({ type }) => type === 'coop_duo_request')) void coop.refresh();
        const { account, sawNews } = useTovrin.getState();
        if (!here.current || !scopeCurrent(ticket) || account?.offline || !pageVisibility.isVisible()) return;
        if (list) markRequestsSeen(list.incoming.map(({ friendship_id }) => friendship_id));
        const told = await Promise.all([
          cheers && tried(() => window.api.friends.cheerMarkSeen().then(() => true)),
          page && tried(() => window.api.notifications.seen().then(() => true)),
        ]);
        if (list && told.every(Boolean) && scopeCurrent(ticket)) sawNews();
      },
    }),
    [],
  );
  // News are told live: between them, nothing is asked for.
  useFresh(
    reads,
    useTovrin((state) => state.socialPulse),
    0,
  );
  return reads;
}
