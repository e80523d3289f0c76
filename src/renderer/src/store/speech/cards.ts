import type { AiSettings } from '../../../../shared/ai/settings';
import { today } from '../../../../shared/days';
import { clamp } from '../../../../shared/read';
import { scopeTicket } from '../../sync/scope';
import { type AiBubble, hasInterests, inviteNextAt, wantsCards } from '../bubbles';
import { useTovrin } from '../index';
import { oneAtATime } from '../oneAtATime';
import { readMark, setMark } from '../pacing';
import { ask, isQuiet } from './say';

/**
 * The pet's playful cards
 *
 *                   there are fewer than              a quiet moment, half an hour
 *                   the user wants in a day           after the last one
 *     no card ─────────────────────────────▶ a card waits ──────────────────────▶ on screen ──▶ answered: no card
 *                                                                                   │   ▲
 *                                                          a focus begins, a restart ▼   │ three minutes later
 *                                                                                   put away
 *
 * A user who has named no interests is invited to instead. An invitation counts for no day, and waits for no card.
 */

const { getState, setState } = useTovrin;

/** Between two cards that are shown, and after one that could not be had. */
const PAUSE_MS = 30 * 60 * 1000;
const USUAL_CAP = 6;
const MOST_CARDS = 48;
const INVITE_VARIANTS = 3;

const SHOWN_AT = 'tovrin.fun.lastShownAt';
const countKey = (): string => `tovrin.fun.count.${today(getState().tz)}`;

/** In a day. */
const capOf = ({ funCap }: AiSettings): number => clamp(Math.round(funCap || USUAL_CAP), 1, MOST_CARDS);

/** Call now and then: takes back, shows and gets cards, as it is time for. */
export async function turnCards(): Promise<void> {
  const settings = await window.api.ai.getSettings();
  getState().dropUnwanted(settings);
  showCard();
  await requestCard(settings);
}

function showCard(): void {
  const state = getState();
  const { funBuffer, funTurn } = state;
  const { pending, reshowAt, readyAt } = funTurn;
  const now = Date.now();
  if (!isQuiet(state) || now < readyAt) return;
  if (pending && now >= reshowAt) {
    setState({ aiBubble: pending, funTurn: { ...funTurn, awaiting: true, pending: null } });
    return;
  }
  if (!funBuffer) return;
  const isCard = funBuffer.kind === 'fun';
  // Before a clock was set back, the last one was shown in the future.
  if (isCard && Math.abs(now - readMark(SHOWN_AT)) < PAUSE_MS) return;
  setState({ aiBubble: funBuffer, funBuffer: null, funTurn: { ...funTurn, awaiting: true } });
  window.api.fun.setPending({ bubble: { ...funBuffer }, shownAt: now });
  if (isCard) setMark(SHOWN_AT, now);
}

/** The next card, unless there is one. */
const requestCard = oneAtATime(async (settings: AiSettings) => {
  const ticket = scopeTicket();
  const { aiBubble, funBuffer, funTurn } = getState();
  if (!wantsCards(settings) || aiBubble || funBuffer || funTurn.awaiting || Date.now() < funTurn.askAt) return;
  const { interests, interestCategories: categories } = settings;
  if (!hasInterests(settings)) {
    if (Date.now() >= inviteNextAt()) setState({ funBuffer: invitation() });
    return;
  }
  if (readMark(countKey()) >= capOf(settings)) return;

  const { taste, recent } = await window.api.fun.getContext();
  const answer = await ask('fun', { categories, freeText: interests.trim() || undefined, taste, recent }, ticket);
  if (!answer) return;
  const { text, buttons, face = 'wink', why, action } = answer;
  if (text && buttons?.length) {
    setMark(countKey(), readMark(countKey()) + 1);
    setState({ funBuffer: { kind: 'fun', text, face, buttons, why, action } });
  } else setState(({ funTurn }) => ({ funTurn: { ...funTurn, askAt: Date.now() + PAUSE_MS } }));
});

const invitation = (): AiBubble => ({
  kind: 'invite',
  variant: Math.floor(Math.random() * INVITE_VARIANTS),
  text: '',
  face: 'excited',
  buttons: [],
});
