import { isNumber, type Json, record } from '../../../../shared/read';
import type { BreakSuggestion } from '../../../../shared/timer';
import { useTovrin } from '../index';
import { keep, readKept } from '../kept';
import { endAll, type Source } from './source';

const BREAK_OFFER_KEY = 'tovrin.breakOffer';
const DEFAULT_BREAK_MINUTES = 5;

/** The break that is offered, and until when. In milliseconds. */
interface BreakOffer {
  offer: BreakSuggestion;
  endedAt: number;
  expiresAt: number;
  /** The user saw it come: then it waits for them for as long as this page lives. */
  onScreen: boolean;
}

/** What nobody answers lapses when the break would be over. */
export function breakOfferExpiresAt(endedAt: number, breakMinutes: number): number {
  const minutes = isNumber(breakMinutes) && breakMinutes > 0 ? Math.max(1, breakMinutes) : DEFAULT_BREAK_MINUTES;
  return endedAt + minutes * 60_000;
}

export const breakOfferExpired = ({ onScreen, expiresAt }: Pick<BreakOffer, 'onScreen' | 'expiresAt'>): boolean =>
  !onScreen && Date.now() >= expiresAt;

const encodeBreakOffer = ({ offer, endedAt, expiresAt }: BreakOffer): string =>
  JSON.stringify({ offer, endedAt, expiresAt });

/** Null for what has lapsed, and for what was never written here. */
export function decodeBreakOffer(stored: string | null): BreakOffer | null {
  let kept: Json;
  try {
    kept = record(JSON.parse(stored ?? ''));
  } catch {
    return null;
  }
  const { endedAt, expiresAt } = kept;
  const { type, suggested, min, max } = record(kept.offer);
  if (type !== 'short' && type !== 'long') return null;
  if (!isNumber(suggested) || !isNumber(min) || !isNumber(max) || !isNumber(endedAt) || !isNumber(expiresAt))
    return null;
  const offer = { offer: { type, suggested, min, max }, endedAt, expiresAt, onScreen: false } as const;
  return breakOfferExpired(offer) ? null : offer;
}

/** Takes the offered break back when a period begins or when it has lapsed, and hands it on to the next page. */
export const followBreakOffer: Source = () => {
  const { getState, setState, subscribe } = useTovrin;
  const { dismissBreak } = getState();
  let kept: BreakOffer | null = null;
  let lapse: ReturnType<typeof setTimeout> | undefined;

  const end = subscribe((state, before) => {
    const { pendingBreak: offer, timer, focusOnScreen, breakLength } = state;
    const begins = timer?.kind && timer.kind !== before.timer?.kind;
    // While the window was hidden or the computer slept, the timeout may not have run.
    const isLate = focusOnScreen && !before.focusOnScreen && kept && breakOfferExpired(kept);
    if (offer && (begins || isLate)) return dismissBreak();
    if (offer === before.pendingBreak) return;
    clearTimeout(lapse);
    if (!offer) {
      kept = null;
      return keep(BREAK_OFFER_KEY, null);
    }
    if (kept?.offer !== offer) {
      const endedAt = Date.now();
      kept = { offer, endedAt, expiresAt: breakOfferExpiresAt(endedAt, breakLength), onScreen: focusOnScreen };
    }
    keep(BREAK_OFFER_KEY, encodeBreakOffer(kept));
    if (!kept.onScreen) lapse = setTimeout(dismissBreak, kept.expiresAt - Date.now());
  });

  if (!getState().pendingBreak) {
    kept = decodeBreakOffer(readKept(BREAK_OFFER_KEY));
    if (kept) setState({ pendingBreak: kept.offer });
    else keep(BREAK_OFFER_KEY, null);
  }
  return endAll(end, () => clearTimeout(lapse));
};
