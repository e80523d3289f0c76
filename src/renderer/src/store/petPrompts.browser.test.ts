import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import { type AiSettings, DEFAULT_AI_SETTINGS } from '../../../shared/ai/settings';
import type { Json } from '../../../shared/read';
import { beginScopeChange, scopeTicket } from '../sync/scope';
import { anAccount, aTimeOff } from '../testing/fixtures';
import { openPage } from '../testing/openPage';
import type { AiBubble } from './bubbles';
import { inviteNextAt } from './bubbles';
import { useTovrin } from './index';
import { touchLastActive } from './pacing';

const state = useTovrin.getState;
const HOUR = 60 * 60 * 1000;
const card: AiBubble = { kind: 'fun', text: 'Owls?', face: 'wink', buttons: ['No', 'Maybe', 'Yes'] };

beforeEach(() => {
  stopTime('2026-03-04T12:00:00Z');
  onTestFinished(() => void vi.useRealTimers());
});

test('a card that a focus takes away waits for its answer, an encouragement does not', async () => {
  const { sent } = await openPage();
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
  expect(sent('fun.record')).toEqual([[expect.objectContaining({ statement: 'Owls?', chosen: 'Yes' })]]);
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
  // They have focused at another computer meanwhile.
  useTovrin.setState({ timeOff: aTimeOff({ lastFocusAt: Date.now() + 5 * 24 * HOUR }) });
  expect(ask(8 * 24)).toBeNull();
  expect(await state().submitChurn('busy')).toBe(false);
});

test('the AI asks how it did now and then, if it may, and never over something else', async () => {
  const settings: AiSettings = { ...DEFAULT_AI_SETTINGS, mode: 'hosted' };
  const getSettings = vi.fn(() => settings);
  const { sent } = await openPage([], { answers: { ai: { getSettings } } });
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const made = { title: 'Essay', existing: [], tags: [], steps: ['Read'] };
  const ask = async () => {
    await state().maybeAskAiFeedback(made);
    return state().aiFeedbackPrompt;
  };
  expect(await ask()).toBeNull();
  settings.aiFeedback = true;
  getSettings.mockImplementationOnce(() => {
    useTovrin.setState({ aiBubble: card });
    return settings;
  });
  expect(await ask()).toBeNull();
  state().dismissAiBubble();
  expect(await ask()).toEqual(made);
  state().submitAiFeedback(4, '  ');
  expect(sent('ai.feedback')).toEqual([[expect.objectContaining({ ...made, rating: 4, comment: undefined })]]);
  expect(await ask()).toBeNull();
  vi.setSystemTime(Date.now() + 6 * HOUR);
  expect(await ask()).toEqual(made);

  // The service has never seen what went to an AI of the user's own.
  state().dismissAiFeedback();
  vi.setSystemTime(Date.now() + 6 * HOUR);
  settings.mode = 'byo';
  await ask();
  state().submitAiFeedback(2, 'Too long');
  const facts = { id: expect.any(String), ts: Date.now(), feature: 'chunk' };
  expect(sent('ai.feedback')[1]).toEqual([{ ...facts, rating: 2, comment: 'Too long' }]);
});

test('the card that waits comes back for its user only, whatever the core has kept of it', async () => {
  let bubble: Json = { ...card, face: 'smug', buttons: ['No', 7, 'Yes'] };
  const setSettings = vi.fn(() => DEFAULT_AI_SETTINGS);
  const answers = {
    fun: { getPending: () => ({ bubble, shownAt: 0 }) },
    ai: { setSettings, getSettings: () => DEFAULT_AI_SETTINGS },
  };
  await openPage([], { answers });
  await state().rehydratePendingFun();
  expect(state().funTurn.pending).toMatchObject({ ...card, face: 'wink', buttons: ['No', 'Yes'] });
  state().resetFunState();
  const late = state().rehydratePendingFun();
  const end = beginScopeChange();
  await late;
  end();
  bubble = { text: 'Owls?' };
  await state().rehydratePendingFun();
  expect(state().funTurn.pending).toBeNull();

  state().resolveInterestInvite('off');
  await vi.waitFor(() => expect(setSettings).toHaveBeenCalledExactlyOnceWith({ funContent: false }));
  const ticket = scopeTicket();
  beginScopeChange()();
  expect(await state().setAiPrefs({ interests: 'Owls' }, ticket)).toEqual(DEFAULT_AI_SETTINGS);
  expect(setSettings).toHaveBeenCalledTimes(1);
});
