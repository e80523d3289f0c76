import { canReadKept, keep, readKept } from '../../store/kept';
import { markSurveyed, pulseDue, readMark, recentlySurveyed, setMark } from '../../store/pacing';

/** Whether a question is due at this start. Where nobody knows what was asked before, none is. */

const NPS_OPENS = 'tovrin.nps.opens';
/** `responded`, or `dismissed:` and when. */
const NPS_STATE = 'tovrin.nps.state';
const SHOW_AFTER_OPENS = 6;
const REARM_MS = 90 * 24 * 60 * 60 * 1000;

/** Counts the start. A user who has answered is never asked again, and one who has not wanted to, not for a while. */
export function countStart(now: number): boolean {
  if (!canReadKept()) return false;
  const state = readKept(NPS_STATE) ?? '';
  if (state === 'responded') return false;
  const dismissedAt = Date.parse(state.replace(/^dismissed:/, ''));
  if (now - dismissedAt < REARM_MS) return false;
  const opens = readMark(NPS_OPENS) + 1;
  setMark(NPS_OPENS, opens);
  return opens >= SHOW_AFTER_OPENS;
}
export const noteResponded = (): void => keep(NPS_STATE, 'responded');
export function noteDismissed(now: number): void {
  // An answer that did not arrive was one.
  if (readKept(NPS_STATE) !== 'responded') keep(NPS_STATE, `dismissed:${new Date(now).toISOString()}`);
}

const PULSE_AT = 'tovrin.pulse.lastAskedAt';

/** The first comes a week after the first start. */
export function takePulse(now: number): boolean {
  if (!canReadKept()) return false;
  const askedAt = readMark(PULSE_AT);
  if (askedAt > 0 && (!pulseDue(askedAt, now) || recentlySurveyed(now))) return false;
  setMark(PULSE_AT, now);
  if (askedAt === 0) return false;
  markSurveyed(now);
  return true;
}
