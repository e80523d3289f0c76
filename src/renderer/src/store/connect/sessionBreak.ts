import { isNumber, type Json, record, text } from '../../../../shared/read';
import { pageMode } from '../../start/mode';
import { useTovrin } from '../index';
import { keep, readKeptRecord } from '../kept';
import type { RoomOfUser, SessionBreakPrompt } from '../rooms';
import { begins, followBreakCard, readStamp } from './breakOffer';
import { endAll, quietly, type Source } from './source';

const KEY = 'tovrin.sessionBreakOffer';
/** A change of window takes less. */
const FRESH_MS = 120_000;

const isIn = (room: RoomOfUser | null, { groupId, roomId }: SessionBreakPrompt): room is RoomOfUser =>
  room?.groupId === groupId && room.id === roomId;

/** The card that the last page has left, unless it is too old. */
function readCard(): { card: SessionBreakPrompt; stamp: NonNullable<ReturnType<typeof readStamp>> } | undefined {
  const stored = readKeptRecord(KEY);
  const card = record(stored.card);
  const age = isNumber(stored.at) ? Date.now() - stored.at : -1;
  const stamp = readStamp(stored);
  const { groupId, roomId, breakMins, cycles } = card;
  const isSound = [groupId, roomId, breakMins, cycles].every(isNumber);
  return stamp && isSound && age >= 0 && age <= FRESH_MS
    ? { card: card as unknown as SessionBreakPrompt, stamp }
    : undefined;
}

/**
 * The break that is due in a group's room. A user who does not answer it in time is taken out of the room, so that
 * nobody waits for them there.
 */
export const followSessionBreak: Source = () => {
  const { getState, setState, subscribe } = useTovrin;
  const drop = () => setState({ pendingSessionBreak: null });
  const offer = followBreakCard<SessionBreakPrompt>({
    key: KEY,
    of: (state) => state.pendingSessionBreak,
    minutes: ({ breakMins }) => breakMins,
    encode: (card, { endedAt, expiresAt }): Json => ({ card, endedAt, expiresAt, at: Date.now() }),
    lapse(card) {
      const { groupRoom, leaveGroupRoom, takeSessionBreak } = getState();
      if (isIn(groupRoom, card)) {
        // The companion has not asked: its user has taken the break, and still wants the way back.
        if (pageMode() === 'companion') return quietly(takeSessionBreak(null));
        quietly(leaveGroupRoom());
        setState({ leftUnanswered: text(card.groupName) || groupRoom.groupName });
      }
      drop();
    },
  });

  let carried = readCard();
  if (!carried) keep(KEY, null);
  /** The card comes back with the seat that the user had in the last window. */
  function takeUp(): void {
    const { groupRoom, hydrated, pendingSessionBreak, sessionRejoin, timer } = getState();
    if (!carried || !(groupRoom || hydrated)) return;
    const { card, stamp } = carried;
    carried = undefined;
    // A user who sits down once the page is ready has come by themselves, and an old card must not throw them out.
    const goesOn = !hydrated && isIn(groupRoom, card) && !pendingSessionBreak && !sessionRejoin && !timer?.kind;
    if (goesOn) {
      offer.takeOver(card, stamp);
      setState({ pendingSessionBreak: card });
    } else keep(KEY, null);
  }
  const end = subscribe((state, before) => {
    const { pendingSessionBreak: card, timer, groupRoom } = state;
    if (card && begins(state, before)) {
      // The break has begun already: the user only leaves the room for it.
      if (timer?.kind === 'break' && isIn(groupRoom, card)) quietly(getState().takeSessionBreak(null));
      if (getState().pendingSessionBreak) drop();
    }
    takeUp();
  });
  takeUp();
  return endAll(end, offer.end, window.api.window.onFlushSaves(offer.write));
};
