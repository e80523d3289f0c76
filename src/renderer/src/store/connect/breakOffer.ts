import { addDays, dayOf, startOfDay } from '../../../../shared/days';
import { isNumber, type Json, record } from '../../../../shared/read';
import type { BreakSuggestion } from '../../../../shared/timer';
import { type Tovrin, useTovrin } from '../index';
import { keep, readKeptRecord } from '../kept';
import { endAll, type Source } from './source';

const BREAK_OFFER_KEY = 'tovrin.breakOffer';
const DEFAULT_BREAK_MINUTES = 5;

/** Until when a card that offers a break stands. In milliseconds. */
export interface Stamp {
  endedAt: number;
  expiresAt: number;
  /** The user saw it come: then it waits for them in this page. */
  onScreen: boolean;
}

/** An offer that nobody answers lapses when the break would be over. */
export function breakOfferExpiresAt(endedAt: number, breakMinutes: number): number {
  const minutes = isNumber(breakMinutes) && breakMinutes > 0 ? Math.max(1, breakMinutes) : DEFAULT_BREAK_MINUTES;
  return endedAt + minutes * 60_000;
}

function endOf({ onScreen, endedAt, expiresAt }: Stamp): number {
  const { tz } = useTovrin.getState();
  return onScreen ? Math.max(expiresAt, startOfDay(addDays(dayOf(endedAt, tz), 1), tz)) : expiresAt;
}

const hasExpired = (stamp: Stamp): boolean => Date.now() >= endOf(stamp);

interface BreakCard<Card> {
  /** Where the page leaves it for the next one. */
  key: string;
  of(state: Tovrin): Card | null;
  /** How long the break would be. */
  minutes(card: Card, state: Tovrin): number;
  encode(card: Card, stamp: Stamp): Json;
  /** One that waits for its user goes at midnight; without this, when the computer wakes on a later day. */
  endsWithDay?: boolean;
  /** Nobody has answered in time. */
  lapse(card: Card): void;
}

/** Takes a card back when its break would be over, and keeps it for the next page. */
export function followBreakCard<Card extends object>(parts: BreakCard<Card>) {
  const { key, of, minutes, encode, endsWithDay, lapse } = parts;
  let kept: { card: Card; stamp: Stamp } | null = null;
  let due: ReturnType<typeof setTimeout> | undefined;

  const waits = ({ onScreen }: Stamp) => onScreen && !endsWithDay;
  const write = () => kept && keep(key, JSON.stringify(encode(kept.card, kept.stamp)));
  const check = () => {
    if (kept && hasExpired(kept.stamp)) lapse(kept.card);
  };
  function follow(card: Card | null, state: Tovrin): void {
    clearTimeout(due);
    if (!card) {
      kept = null;
      keep(key, null);
      return;
    }
    if (kept?.card !== card) {
      const endedAt = Date.now();
      const expiresAt = breakOfferExpiresAt(endedAt, minutes(card, state));
      kept = { card, stamp: { endedAt, expiresAt, onScreen: state.focusOnScreen } };
    }
    write();
    if (!waits(kept.stamp)) due = setTimeout(lapse, endOf(kept.stamp) - Date.now(), card);
  }
  const end = useTovrin.subscribe((state, before) => {
    if (of(state) !== of(before)) follow(of(state), state);
    // While the window was hidden or the computer slept, the timeout may not have run.
    const looks = (state.attended && !before.attended) || (state.focusOnScreen && !before.focusOnScreen);
    if (looks && kept && !waits(kept.stamp)) check();
    // The user has moved on at another device: they are not here to answer.
    if (kept && state.lockedByOther && !before.lockedByOther) lapse(kept.card);
  });

  return {
    write,
    /** A card of the page before: put it into the store right after. */
    takeOver(card: Card, stamp: Stamp): void {
      kept = { card, stamp };
    },
    end: endAll(end, window.api.system.onWake(check), () => clearTimeout(due)),
  };
}

/** A period begins, from wherever. */
export const begins = ({ timer }: Tovrin, before: Tovrin): boolean =>
  Boolean(timer?.kind) && timer?.kind !== before.timer?.kind;

export function readStamp({ endedAt, expiresAt }: Json): Stamp | undefined {
  return isNumber(endedAt) && isNumber(expiresAt) ? { endedAt, expiresAt, onScreen: false } : undefined;
}

function readOffer(stored: unknown): BreakSuggestion | undefined {
  const { type, suggested, min, max } = record(stored);
  if (type !== 'short' && type !== 'long') return undefined;
  return isNumber(suggested) && isNumber(min) && isNumber(max) ? { type, suggested, min, max } : undefined;
}

/** The break after a focus. It also goes when any period begins. */
export const followBreakOffer: Source = () => {
  const { getState, setState, subscribe } = useTovrin;
  const { dismissBreak } = getState();
  const end = subscribe((state, before) => {
    if (state.pendingBreak && begins(state, before)) dismissBreak();
  });
  const card = followBreakCard({
    key: BREAK_OFFER_KEY,
    of: (state) => state.pendingBreak,
    minutes: (_, { breakLength }) => breakLength,
    encode: (offer, { endedAt, expiresAt }) => ({ offer, endedAt, expiresAt }),
    endsWithDay: true,
    lapse: dismissBreak,
  });

  if (!getState().pendingBreak) {
    const stored = readKeptRecord(BREAK_OFFER_KEY);
    const offer = readOffer(stored.offer);
    const stamp = readStamp(stored);
    if (offer && stamp && !hasExpired(stamp)) {
      card.takeOver(offer, stamp);
      setState({ pendingBreak: offer });
    } else keep(BREAK_OFFER_KEY, null);
  }
  return endAll(end, card.end);
};
