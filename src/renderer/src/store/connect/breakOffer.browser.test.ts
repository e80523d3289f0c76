import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../../test/support/time';
import { system } from '../../../../bridge/system';
import type { BreakSuggestion } from '../../../../shared/timer';
import { coreWithTimer } from '../../testing/fakeTimer';
import { useTovrin } from '../index';
import { breakOfferExpiresAt } from './breakOffer';
import { connect } from './index';

const state = useTovrin.getState;
const minutes = (count: number) => vi.advanceTimersByTime(count * 60_000);
const stored = () => localStorage.getItem('tovrin.breakOffer');

beforeEach(() => {
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
});

/** A page begins, as after a reload or in another window. */
function open() {
  useTovrin.setState(useTovrin.getInitialState(), true);
  const core = coreWithTimer();
  const close = connect();
  onTestFinished(close);
  return { ...core, close };
}

async function offered({ onScreen = false } = {}) {
  const page = open();
  useTovrin.setState({ focusOnScreen: onScreen });
  await state().startFreeFocus(25);
  page.finish();
  expect(state().pendingBreak).toMatchObject({ suggested: 5 });
  return page;
}

test('an offer that nobody saw goes on in the next page, and lapses when the break would be over', async () => {
  const { close } = await offered();
  minutes(4);
  close();
  open();
  expect(state().pendingBreak).toEqual({ type: 'short', suggested: 5, min: 2, max: 8 });
  minutes(1);
  expect(state().pendingBreak).toBeNull();
  expect(stored()).toBeNull();
});

test('an offer that the user saw come waits for them, but only in that page', async () => {
  const { close } = await offered({ onScreen: true });
  minutes(60);
  expect(state().pendingBreak).not.toBeNull();
  close();
  open();
  expect(state().pendingBreak).toBeNull();
  expect(stored()).toBeNull();
});

test('an offer that the user saw come ends with its day, though not before its break would', async () => {
  const { tell } = await offered({ onScreen: true });
  vi.setSystemTime('2026-03-05T08:00:00Z');
  tell(system.onWake, 'resume');
  expect(state().pendingBreak).toBeNull();

  vi.setSystemTime('2026-03-05T23:58:00Z');
  await offered({ onScreen: true });
  minutes(4);
  expect(state().pendingBreak).not.toBeNull();
  minutes(1);
  expect(state().pendingBreak).toBeNull();
});

test('an offer that lapsed while the computer slept is gone as soon as the user looks', async () => {
  await offered();
  vi.setSystemTime(Date.now() + 300_000);
  useTovrin.setState({ focusOnScreen: true });
  expect(state().pendingBreak).toBeNull();
});

test('whatever period begins, from wherever, takes the offer back', async () => {
  const core = await offered();
  await window.api.timer.startBreak(5);
  expect(state().pendingBreak).toBeNull();
  expect(stored()).toBeNull();
  expect(core.sent('timer.startBreak')).toHaveLength(1);
});

const OFFER: BreakSuggestion = { type: 'long', suggested: 15, min: 10, max: 30 };

test.each([
  ['no JSON', '{'],
  ['another kind of break', { offer: { ...OFFER, type: 'lunch' } }],
  ['a text for a number', { offer: { ...OFFER, min: '10' } }],
  ['no end', { offer: OFFER, expiresAt: undefined }],
])('a stored offer with %s is dropped', (_, part) => {
  const sound = { offer: OFFER, endedAt: Date.now(), expiresAt: Date.now() + 1000 };
  const store = (offer: unknown) =>
    localStorage.setItem('tovrin.breakOffer', typeof offer === 'string' ? offer : JSON.stringify(offer));
  store(sound);
  open().close();
  expect(state().pendingBreak).toEqual(OFFER);
  store(typeof part === 'string' ? part : { ...sound, ...part });
  open();
  expect(state().pendingBreak).toBeNull();
  expect(stored()).toBeNull();
});

test('a break without a length counts as five minutes, a short one as one', () => {
  expect([0, -3, Number.NaN, 0.5, 12].map((length) => breakOfferExpiresAt(0, length) / 60_000)).toEqual([
    5, 5, 5, 1, 12,
  ]);
});
