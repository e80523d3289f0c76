import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../../test/support/time';
import { system } from '../../../../bridge/system';
import { handshake } from '../../../../bridge/window';
import { coreWithTimer } from '../../testing/fakeTimer';
import { useTovrin } from '../index';
import type { RoomOfUser, SessionBreakPrompt } from '../rooms';
import { connect } from './index';

const state = useTovrin.getState;
const { setState } = useTovrin;
const stored = () => localStorage.getItem('tovrin.sessionBreakOffer');
const minutes = (count: number) => vi.advanceTimersByTime(count * 60_000);

const room: RoomOfUser = { id: 7, groupId: 1, groupName: 'Readers', kind: 'timeless', endsAt: 0 };
const card: SessionBreakPrompt = {
  ...{ groupId: 1, roomId: 7, groupName: 'Readers' },
  ...{ cycles: 1, isLong: false, breakMins: 5, longMin: 15, longMax: 30 },
};

beforeEach(() => {
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
});

/** A window begins; its user has a seat at once when the window before took it along. */
function open(seat: RoomOfUser | null = room) {
  setState(useTovrin.getInitialState(), true);
  const core = coreWithTimer({ groups: { leaveSession: () => undefined } });
  const close = connect();
  onTestFinished(close);
  setState({ groupRoom: seat });
  return { ...core, close };
}

test('who does not answer is taken out of the room when the break would be over, and told', () => {
  open();
  setState({ pendingSessionBreak: card });
  minutes(4);
  expect(state()).toMatchObject({ groupRoom: room, pendingSessionBreak: card });
  minutes(1);
  expect(state()).toMatchObject({ groupRoom: null, pendingSessionBreak: null, leftUnanswered: 'Readers' });
  expect(stored()).toBeNull();
});

test('in the companion, which does not ask, it is a break that was taken, with the way back', () => {
  history.replaceState(null, '', '?mode=companion');
  onTestFinished(() => history.replaceState(null, '', '?mode=panel'));
  open();
  setState({ pendingSessionBreak: card });
  minutes(5);
  const left = { groupRoom: null, pendingSessionBreak: null, leftUnanswered: null };
  expect(state()).toMatchObject({ ...left, sessionRejoin: { roomId: 7 } });
});

test('a card waits for who saw it come, over midnight too, and one of a room that the user has left just goes', () => {
  vi.setSystemTime('2026-03-04T23:30:00Z');
  const { tell } = open();
  setState({ focusOnScreen: true, pendingSessionBreak: card });
  minutes(60);
  setState({ attended: false });
  setState({ attended: true });
  expect(state()).toMatchObject({ groupRoom: room, pendingSessionBreak: card });
  // The others would find them there again in the morning.
  tell(system.onWake, 'resume');
  expect(state()).toMatchObject({ groupRoom: null, pendingSessionBreak: null, leftUnanswered: 'Readers' });
  setState({ leftUnanswered: null });
  setState({ focusOnScreen: false, pendingSessionBreak: null });
  setState({ pendingSessionBreak: card, groupRoom: { ...room, id: 8 } });
  minutes(5);
  expect(state()).toMatchObject({ groupRoom: { id: 8 }, pendingSessionBreak: null, leftUnanswered: null });
});

test('who goes on at another device sits in the room of this one no more', () => {
  open();
  setState({ focusOnScreen: true, pendingSessionBreak: card });
  setState({ lockedByOther: true });
  expect(state()).toMatchObject({ groupRoom: null, pendingSessionBreak: null, leftUnanswered: 'Readers' });
});

test('a break that begins anywhere is the one that was offered; a focus only drops the card', async () => {
  const core = open();
  setState({ pendingSessionBreak: card });
  await window.api.timer.startBreak(5);
  expect(state()).toMatchObject({ groupRoom: null, pendingSessionBreak: null, sessionRejoin: { roomId: 7 } });
  expect(core.sent('timer.startBreak')).toHaveLength(1);
  await window.api.timer.cancel();
  setState({ groupRoom: room, sessionRejoin: null, pendingSessionBreak: card });
  await window.api.timer.startFocus(25);
  expect(state()).toMatchObject({ groupRoom: { id: 7 }, pendingSessionBreak: null });
});

test('the card goes along into another window, with the time that is left', () => {
  const { close, tell } = open();
  setState({ pendingSessionBreak: card });
  minutes(4);
  tell(handshake.flushSaves);
  close();
  open();
  expect(state().pendingSessionBreak).toEqual(card);
  minutes(1);
  expect(state()).toMatchObject({ groupRoom: null, leftUnanswered: 'Readers' });
});

test.each<[string, () => unknown]>([
  ['who joins the room by hand', () => setState({ hydrated: true })],
  ['who sits in another room', () => setState({ groupRoom: { ...room, id: 8 } })],
])('%s hears nothing of an old card', (_, before) => {
  const { close } = open();
  setState({ pendingSessionBreak: card });
  close();
  open(null);
  before();
  setState({ groupRoom: room });
  expect(state()).toMatchObject({ groupRoom: room, pendingSessionBreak: null });
  minutes(10);
  expect(state().leftUnanswered).toBeNull();
  expect(stored()).toBeNull();
});

test.each<[string, object | string]>([
  ['too old', { at: Date.parse('2026-03-04T09:57:59Z') }],
  ['from the future', { at: Date.parse('2026-03-04T10:00:01Z') }],
  ['incomplete', { card: { ...card, cycles: '1' } }],
  ['damaged', '{'],
])('a stored card that is %s is dropped', (_, part) => {
  const sound = { card, endedAt: Date.now(), expiresAt: Date.now() + 1000, at: Date.now() };
  const keep = (record: unknown) => localStorage.setItem('tovrin.sessionBreakOffer', JSON.stringify(record));
  keep(sound);
  open().close();
  expect(state().pendingSessionBreak).toEqual(card);
  if (typeof part === 'string') localStorage.setItem('tovrin.sessionBreakOffer', part);
  else keep({ ...sound, ...part });
  open(null);
  expect(stored()).toBeNull();
  setState({ groupRoom: room });
  expect(state().pendingSessionBreak).toBeNull();
});
