import { create } from 'zustand';
import { readReceivedCheers } from '../../../../shared/cheers';
import { onScopeChange, scopeCurrent, scopeTicket } from '../../sync/scope';
import { answered, createReading } from '../reading';
import { mergeNotices, type NoticePage, readNoticePage, takeNewest } from './notice';

/** The cheers that the user has got, answered or not. */
export const receivedCheers = createReading(async () =>
  readReceivedCheers(await window.api.friends.cheerNotifications()),
);

/** The newest notices. Screens show `useNotices`, which has the older ones too. */
export const newestNotices = createReading(async () => readNoticePage(answered(await window.api.notifications.list())));

interface Held extends NoticePage {
  /** An older page is on its way, or was refused. */
  older: 'resting' | 'coming' | 'failed';
}

const NOTHING: Held = { notices: [], hasMore: false, older: 'resting' };

/** All notices that were read so far: a user who comes back finds the older ones still there. */
export const useNotices = create<Held>()(() => NOTHING);
onScopeChange(() => useNotices.setState(NOTHING));
newestNotices.use.subscribe(({ value }, before) => {
  if (value && value !== before.value) useNotices.setState((held) => takeNewest(held, value));
});

/** The page that follows on what was read. Never fails. */
export async function readOlder(): Promise<void> {
  const { notices, hasMore, older } = useNotices.getState();
  const last = notices.at(-1);
  if (older === 'coming' || !hasMore || !last) return;
  const ticket = scopeTicket();
  useNotices.setState({ older: 'coming' });
  try {
    const page = readNoticePage(await window.api.notifications.more(last.id));
    if (!scopeCurrent(ticket)) return;
    // A page that brings nothing older would be asked for without end.
    const isOlder = page.notices.some(({ id }) => id < last.id);
    useNotices.setState((held) => ({
      older: 'resting',
      // Newer notices may have taken the place of those that it follows on.
      ...(held.notices.some(({ id }) => id === last.id) && {
        notices: mergeNotices(held.notices, page.notices),
        hasMore: page.hasMore && isOlder,
      }),
    }));
  } catch {
    if (scopeCurrent(ticket)) useNotices.setState({ older: 'failed' });
  }
}
