import { useTovrin } from '../store/index';
import { keep, readKept } from '../store/kept';
import { STRANGER_HANDOFF } from '../store/strangers';
import { createStrangers } from './client';

const { getState, setState } = useTovrin;

/** The place among strangers that this page holds. It is shown in the store. */
export const strangers = createStrangers({
  calls: window.api.stranger,
  clock: {
    now: Date.now,
    every(ms, run) {
      const timer = setInterval(() => void run(), ms);
      return () => clearInterval(timer);
    },
    pause: (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
  },
  shown: {
    get: () => ({ ...getState(), session: getState().cofocus.session }),
    set: ({ session, ...change }) =>
      setState(({ cofocus }) => (session === undefined ? change : { ...change, cofocus: { ...cofocus, session } })),
  },
  kept: { read: () => readKept(STRANGER_HANDOFF), write: (text) => keep(STRANGER_HANDOFF, text) },
  timer: {
    isOpen: () => Boolean(getState().timer?.kind),
    isFocusing: () => getState().timer?.kind === 'focus' && getState().timer?.isRunning === true,
    start: (seconds) => getState().startSessionFocus(seconds),
  },
  isGuest: () => !getState().account?.signedIn,
});
