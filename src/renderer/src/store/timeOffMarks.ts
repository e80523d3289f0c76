import { texts } from '../../../shared/read';
import { keep, readKept } from './kept';

/** What this device has already said about time off. */

/** The day on which a rest day was last greeted. */
export const REST_GREETING_KEY = 'tovrin.timeOff.greetedDay';
/** The end of the last focus before the absence that was last asked about, as decimal text. */
export const RETURN_ACK_KEY = 'tovrin.timeOff.returnAskedAnchor';
const WELCOME_ACK_KEY = 'tovrin.timeOff.welcomedLeaves';
const REMEMBERED = 40;

/** The leaves that the user was welcomed back from: their first and last day, joined by `|`. */
export function readWelcomedLeaves(): Set<string> {
  try {
    return new Set(texts(JSON.parse(readKept(WELCOME_ACK_KEY) ?? '')));
  } catch {
    return new Set();
  }
}

export const ackWelcomedLeave = (leave: string): void =>
  keep(WELCOME_ACK_KEY, JSON.stringify([...readWelcomedLeaves().add(leave)].slice(-REMEMBERED)));
