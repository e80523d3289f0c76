import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import { anAccount } from '../testing/fixtures';
import { openPage } from '../testing/openPage';
import type { AiBubble } from './bubbles';
import { inviteNextAt } from './bubbles';
import { useTovrin } from './index';
import { touchLastActive } from './pacing';
import { petCalls } from './petCalls';

const state = useTovrin.getState;
const HOUR = 60 * 60 * 1000;
const card: AiBubble = { kind: 'fun', text: 'Owls?', face: 'wink', buttons: ['No', 'Maybe', 'Yes'] };

beforeEach(() => {
  stopTime('2026-03-04T12:00:00Z');
  onTestFinished(() => void vi.useRealTimers());
});

test('a card that a focus takes away waits for its answer, an encouragement does not', async () => {
  const record = vi.spyOn(petCalls, 'record');
  await openPage();
  useTovrin.setState({ aiBubble: { ...card, kind: 'encourage' } });
  await state().startFreeFocus(25);
  expect([state().aiBubble, state().funTurn.pending]).toEqual([null, null]);
  await state().stopFocusSplit();
  useTovrin.setState({ aiBubble: card, openBubblePanel: 'why' });
  await state().startFreeFocus(25);
  expect(state()).toMatchObject({
    ...{ aiBubble: null, openBubblePanel: null },
    funTurn: { awaiting: true, pending: card, reshowAt: Date.now() + 180_000 },
  });
  useTovrin.setState({ aiBubble: card });
  state().respondFun(5);
  expect(record).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ statement: 'Owls?', chosen: 'Yes' }));
  expect(state()).toMatchObject({ aiBubble: null, funTurn: { awaiting: false, pending: null } });
  state().resolveInterestInvite('ignore');
  expect(inviteNextAt()).toBe(Date.now() + 2 * HOUR);
});

test('who was away for a week is asked why, once, and only a founding tester', async () => {
  await openPage();
  const founder = anAccount({ signedIn: true, founder: true });
  const ask = (hoursLater: number, account = founder) => {
    vi.setSystemTime(Date.now() + hoursLater * HOUR);
    useTovrin.setState({ account, churnPrompt: null });
    state().maybeAskChurn();
    return state().churnPrompt;
  };
  expect(ask(0)).toBeNull();
  expect(ask(7 * 24 - 1)).toBeNull();
  expect(ask(7 * 24, { ...founder, founder: false })).toBeNull();
  expect(ask(8 * 24 + 5)).toEqual({ awayDays: 8 });
  touchLastActive(Date.now() + HOUR);
  expect(ask(7 * 24)).toBeNull();
  expect(await state().submitChurn('busy')).toBe(false);
});

test('the AI asks how it did now and then, if it may, and never over something else', async () => {
  await openPage();
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const made = { title: 'Essay', existing: [], tags: [], steps: ['Read'] };
  const ask = async () => {
    await state().maybeAskAiFeedback(made);
    return state().aiFeedbackPrompt;
  };
  expect(await ask()).toBeNull();
  const may = vi.spyOn(petCalls, 'mayAskFeedback').mockResolvedValue(true);
  may.mockImplementationOnce(async () => {
    useTovrin.setState({ aiBubble: card });
    return true;
  });
  expect(await ask()).toBeNull();
  state().dismissAiBubble();
  expect(await ask()).toEqual(made);
  const feedback = vi.spyOn(petCalls, 'feedback');
  state().submitAiFeedback(4, '  ');
  expect(feedback).toHaveBeenCalledWith(expect.objectContaining({ ...made, rating: 4, comment: undefined }));
  expect(await ask()).toBeNull();
  vi.setSystemTime(Date.now() + 6 * HOUR);
  expect(await ask()).toEqual(made);
});
