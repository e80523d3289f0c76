import { useEffect, useRef, useSyncExternalStore } from 'react';
import { finite, isRecord, list, record, text } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { isInLiveRoom } from '../../store/rooms';
import { unseenRequestCount } from '../../store/seenRequests';
import { isRestingToday } from '../../store/timeOff';
import { onScopeChange, scopeChanges, scopeCurrent, settledTicket } from '../../sync/scope';

/** Keeps count of what other people have for the user. */
export function useNews(socialShown: boolean): void {
  const signedIn = useTovrin((state) => state.account?.signedIn ?? false);
  const user = useSyncExternalStore(onScopeChange, scopeChanges);
  const hasTexts = useTovrin(({ t }) => !t.isPartial);
  useUnseen(signedIn, user, socialShown);
  useRoomsOpening(signedIn && hasTexts, user);
}

/** Runs `then` with the answer, unless that is late: asked for again meanwhile, or for another user. */
function ask<T>(question: () => Promise<T>, then: (answer: T) => void): () => void {
  let late = false;
  const run = async () => {
    const ticket = await settledTicket();
    if (late) return;
    const answer = await question();
    if (!late && scopeCurrent(ticket)) then(answer);
  };
  // The known news stay.
  run().catch(() => undefined);
  return () => {
    late = true;
  };
}

function useUnseen(on: boolean, user: number, socialShown: boolean): void {
  const pulse = useTovrin((state) => state.socialPulse);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these says that there may be something new.
  useEffect(() => {
    if (!on) return useTovrin.setState({ unseenNews: 0 });
    const { friends, notifications } = window.api;
    const looks = () => useTovrin.getState().looks;
    const read = async () => {
      const before = looks();
      return [before, await Promise.all([friends.list(), notifications.list().catch(() => undefined)])] as const;
    };
    return ask(read, ([before, [friends, notices]]) => {
      if (before !== looks()) return;
      const { incoming, unseen_cheers: cheers } = record(friends);
      const requests = unseenRequestCount(list(incoming, (request) => record(request).friendship_id));
      useTovrin.setState({ unseenNews: finite(cheers, 0) + requests + finite(record(notices).unread, 0) });
    });
  }, [on, user, socialShown, pulse]);
}

/** Says so when somebody begins to focus in a group's room, unless the user has the day off or wants no news of groups. */
function useRoomsOpening(on: boolean, user: number): void {
  const pulse = useTovrin((state) => state.roomsPulse);
  /** The groups whose rooms were open when last asked. Rooms that were open before the user came are no news. */
  const known = useRef<{ user: number; ids: readonly unknown[] } | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the pulse says that a room may have opened.
  useEffect(() => {
    if (!on) {
      known.current = null;
      return useTovrin.setState({ liveRooms: 0 });
    }
    return ask(window.api.groups.list, (answer) => {
      const open = list(record(answer).groups, (group) => (isRecord(group) && group.roomActive ? group : undefined));
      const ids = open.map(({ id }) => id);
      const state = useTovrin.getState();
      const { streamerMode, t } = state;
      const before = known.current?.user === user ? known.current.ids : ids;
      known.current = { user, ids };
      useTovrin.setState({ liveRooms: ids.length });
      if (isInLiveRoom(state) || isRestingToday(state) || !minimalistAllows('groups')(state)) return;
      for (const { id, name } of open) {
        if (before.includes(id)) continue;
        const body = streamerMode
          ? t('groups.roomNotifyBodyStreaming')
          : t('groups.roomNotifyBody', { group: text(name) });
        window.api.app.notify(t('groups.roomNotifyTitle'), body);
      }
    });
  }, [on, user, pulse]);
}
