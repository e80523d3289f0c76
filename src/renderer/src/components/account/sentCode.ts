import { useLayoutEffect, useState } from 'react';

/** So many wrong tries use up a code that went by e-mail. */
const CODE_TRIES = 5;
const WAIT_MS = 60_000;

const codeUsedUp = (refusedSinceSend: number, serverSaysUsedUp = false): boolean =>
  serverSaysUsedUp || refusedSinceSend >= CODE_TRIES;

/** Why no new code came says more than that the old one is used up. */
export const showCodeSpent = (usedUp: boolean, sendRefused: boolean): boolean => usedUp && !sendRefused;

/**
 * The life of a one-time code
 *
 *              sent                 5 wrong tries, or the service's word
 *   no code ──────────▶ can be tried ────────────────▶ used up
 *                            ▲                            │
 *                            └── sent, after a minute ────┘
 *
 * One that went by text message is never used up here: only the service counts its tries.
 */
export function useSentCode(channel: string) {
  const [refused, setRefused] = useState(0);
  const [isSpent, setSpent] = useState(false);
  const [nextAt, setNextAt] = useState(0);
  const counts = channel !== 'phone';
  return {
    /** When the next can be asked for, in milliseconds. */
    nextAt,
    usedUp: counts && codeUsedUp(refused, isSpent),
    /** A new one is on its way. */
    noteSent() {
      setRefused(0);
      setSpent(false);
      setNextAt(Date.now() + WAIT_MS);
    },
    /** The service has not taken it, perhaps for good. Answers whether it is used up now. */
    noteRefused(spent = false): boolean {
      if (!counts) return false;
      setRefused(refused + 1);
      setSpent(spent);
      return codeUsedUp(refused + 1, spent);
    },
    /** The next one goes somewhere else, and need not wait. */
    endWait: () => setNextAt(0),
  };
}

export type SentCode = ReturnType<typeof useSentCode>;

/** None when the clock was set back meanwhile: nobody waits longer for that. */
function secondsUntil(at: number): number {
  const left = Math.ceil((at - Date.now()) / 1000);
  return left > WAIT_MS / 1000 ? 0 : Math.max(0, left);
}

/**
 * How long the next code has to be waited for. It goes by the clock: while the user reads the last one elsewhere this window
 * is hidden, and its timers run late.
 */
export function useSecondsUntil(at: number): number {
  const [left, setLeft] = useState(() => secondsUntil(at));
  useLayoutEffect(() => {
    const look = () => setLeft(secondsUntil(at));
    look();
    if (secondsUntil(at) === 0) return;
    const timer = setInterval(look, 250);
    document.addEventListener('visibilitychange', look);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', look);
    };
  }, [at]);
  return left;
}
