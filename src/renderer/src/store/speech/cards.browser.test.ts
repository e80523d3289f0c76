import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../../test/support/time';
import type { AiResult } from '../../../../shared/ai/request';
import { type AiSettings, DEFAULT_AI_SETTINGS } from '../../../../shared/ai/settings';
import { DEFAULT_NUDGES } from '../../../../shared/nudges';
import { beginScopeChange } from '../../sync/scope';
import { openPage } from '../../testing/openPage';
import { useTovrin } from '../index';
import { turnCards } from './cards';

const state = useTovrin.getState;
const { setState } = useTovrin;
const START = new Date(2026, 2, 4, 9).getTime();
const said = () => state().aiBubble?.text;

beforeEach(() => {
  stopTime(START);
  onTestFinished(() => void vi.useRealTimers());
});

/** It is so many minutes after the start, and once more time to look after the cards. Answers what the pet says then. */
async function at(minute: number) {
  vi.setSystemTime(START + minute * 60_000);
  await turnCards();
  return said();
}

/** The page of somebody who likes owls, and cards about them. */
async function open(chosen: Partial<AiSettings> = {}) {
  let settings: AiSettings = { ...DEFAULT_AI_SETTINGS, mode: 'hosted', funContent: true, interests: 'Owls', ...chosen };
  const setSettings = (patch: Partial<AiSettings>) => {
    settings = { ...settings, ...patch };
    return settings;
  };
  let cards = 0;
  const card = (): AiResult => {
    cards += 1;
    return { text: `Owl ${cards}`, buttons: ['No', 'Yes'], usedFallback: false };
  };
  const complete = vi.fn<() => AiResult | Promise<AiResult>>(card);
  const nudges = DEFAULT_NUDGES.settings.map((one) => ({ ...one, enabled: one.kind === 'water' }));
  const core = await openPage([], {
    answers: {
      ai: { getSettings: () => settings, setSettings, complete },
      fun: { getContext: () => ({ recent: ['Mice?'], taste: 'likes owls' }), getPending: () => null },
      nudges: { load: () => ({ ...DEFAULT_NUDGES, settings: nudges }) },
    },
  });
  return { core, complete, card };
}

test('a card comes when the user has settled down, the next half an hour later, and a few in a day', async () => {
  const { core, complete } = await open({ funCap: 3 });
  expect([await at(0.25), await at(1.75), complete.mock.calls.length]).toEqual([undefined, undefined, 1]);
  expect(core.sent('ai.complete')).toMatchObject([
    [{ feature: 'fun', payload: { freeText: 'Owls', taste: 'likes owls', recent: ['Mice?'] }, locale: 'en' }],
  ]);
  expect(await at(2.5)).toBe('Owl 1');
  expect(state().aiBubble?.face).toBe('wink');
  expect(core.sent('fun.setPending')).toMatchObject([[{ bubble: { text: 'Owl 1' } }]]);
  await at(20);
  expect(complete).toHaveBeenCalledTimes(1);

  for (const [early, due, next] of [
    [32.25, 32.5, 'Owl 2'],
    [62.25, 62.5, 'Owl 3'],
    [92.25, 300, undefined],
  ] as const) {
    state().respondFun(0);
    await at(early - 5);
    expect([await at(early), await at(due)]).toEqual([undefined, next]);
  }
  expect(complete).toHaveBeenCalledTimes(3);
  await at(24 * 60);
  expect(await at(24 * 60 + 0.25)).toBe('Owl 4');
});

test.each<[string, () => unknown, () => unknown]>([
  ['during a focus', () => state().startFreeFocus(), () => state().stopFocusSplit()],
  ['under a page', () => state().pushModal(), () => setState({ modalOpen: 0 })],
  ['over a reminder', () => setState({ activeNudge: { kind: 'water', variant: 0 } }), () => state().respondNudge('no')],
  ['where it would be on air', () => onAir(true), () => onAir(false)],
])('no card comes %s', async (_, begin, end) => {
  await open();
  await at(1);
  await begin();
  expect(await at(3)).toBeUndefined();
  await end();
  expect(await at(4)).toBe('Owl 1');
});

function onAir(on: boolean): void {
  history.replaceState(null, '', on ? '?mode=companion' : '?mode=panel');
  setState({ streamerMode: on });
}

test('a card that a focus puts away comes back three minutes later, and counts once', async () => {
  const { core, complete } = await open();
  await at(1);
  await at(3);
  await state().startFreeFocus();
  await state().stopFocusSplit();
  expect([await at(5.75), await at(6)]).toEqual([undefined, 'Owl 1']);
  expect([complete.mock.calls.length, core.sent('fun.setPending').length]).toEqual([1, 1]);
});

test.each([
  ['panel', 'focusOnScreen'],
  // It always stands there, and who works beside it may let its card stand all day.
  ['companion', 'attended'],
])('in the %s a reminder takes the place of a card only where nobody looks at that', async (mode, sees) => {
  history.replaceState(null, '', `?mode=${mode}`);
  onTestFinished(() => history.replaceState(null, '', '?mode=panel'));
  await open();
  await at(1);
  await at(3);
  const remind = (looks: boolean) => {
    vi.setSystemTime(START + 61 * 60_000);
    setState({ [sees]: looks });
    state().tickNudges();
    return [said(), state().activeNudge?.kind];
  };
  expect(remind(true)).toEqual(['Owl 1', undefined]);
  expect(remind(false)).toEqual([undefined, 'water']);
  state().respondNudge('no');
  expect(await at(65)).toBe('Owl 1');
});

test('who has named no interests is invited to, and asked again after two hours', async () => {
  const { complete } = await open({ interests: ' ' });
  await at(1);
  await at(3);
  expect(state().aiBubble).toMatchObject({ kind: 'invite', text: '' });
  state().resolveInterestInvite('ignore');
  await at(122.75);
  expect(state().funBuffer).toBeNull();
  await at(123);
  await at(123.25);
  expect(state().aiBubble).toMatchObject({ kind: 'invite' });
  await state().setAiPrefs({ interestCategories: ['space'] });
  expect(state().aiBubble).toBeNull();
  // It has held back no card.
  await at(123.5);
  expect([await at(123.75), complete.mock.calls.length]).toEqual(['Owl 1', 1]);
});

test('cards that are turned off are off at once, also the one that waits', async () => {
  const { core } = await open();
  const off = async () => {
    await state().setAiPrefs({ funContent: false });
    const { aiBubble, funBuffer, funTurn } = state();
    expect([aiBubble, funBuffer, funTurn.pending, funTurn.awaiting]).toEqual([null, null, null, false]);
    await state().setAiPrefs({ funContent: true });
  };
  await at(1);
  await off();
  await at(3);
  expect(await at(4)).toBe('Owl 2');
  await off();
  await at(40);
  expect(await at(41)).toBe('Owl 3');
  state().putBubbleAway();
  await off();
  expect(core.sent('fun.clearPending')).toHaveLength(2);
});

test('after a card that could not be had, nobody is asked for half an hour', async () => {
  const { complete, card } = await open();
  complete.mockImplementation(() => ({ text: 'You can do it', usedFallback: true, reason: 'quota' }));
  await at(1);
  await at(30);
  expect(complete).toHaveBeenCalledTimes(1);
  complete.mockImplementation(card);
  await at(31);
  expect(await at(32)).toBe('Owl 1');
});

test('one card is asked for at a time, and none outlasts its user', async () => {
  const { complete, card } = await open();
  let answer = (_: AiResult) => {};
  complete.mockImplementation(() => new Promise<AiResult>((resolve) => (answer = resolve)));
  const asks = [at(1), at(1.25)];
  await vi.waitFor(() => expect(complete).toHaveBeenCalled());
  beginScopeChange()();
  answer(card());
  await Promise.all(asks);
  expect([complete.mock.calls.length, state().funBuffer]).toEqual([1, null]);
});

test('the page looks after its cards by itself', async () => {
  await open();
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(15_000);
    expect(said()).toBe('Owl 1');
  });
  expect(Date.now()).toBeGreaterThanOrEqual(START + 2 * 60_000);
  state().respondFun(0);
  await vi.waitFor(() => expect(state().funBuffer?.text).toBe('Owl 2'));
});
