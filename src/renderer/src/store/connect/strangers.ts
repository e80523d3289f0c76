import type { HeldPlace } from '../../strangers/page';
import { onScopeChange } from '../../sync/scope';
import { type Tovrin, useTovrin } from '../index';
import { readKept } from '../kept';
import { isBesideStranger, STRANGER_HANDOFF } from '../strangers';
import { endAll, quietly, type Source } from './source';

/** Nothing runs, and nothing is about to. */
const isIdle = ({ timer, timerStarting }: Tovrin): boolean => timer !== null && !timer.kind && !timerStarting;

/** In a room, or with a friend. */
const sitsElsewhere = (state: Tovrin): boolean =>
  state.groupRoom !== null || (state.cofocus.session?.i_joined === true && !isBesideStranger(state));

/** Keeps the user's place among strangers, from one page to the next and until their own time is up. */
export const followStrangers: Source = () => {
  const { getState, subscribe } = useTovrin;
  const hold = (act: (place: HeldPlace) => unknown) => quietly(getState().strangers().then(act));
  let left = readKept(STRANGER_HANDOFF) !== null;
  return endAll(
    subscribe((state, before) => {
      if (left && state.hydrated) {
        left = false;
        hold((place) => place.restore());
      }
      if (state.strangerPhase === 'idle') return;
      if (isBesideStranger(state) && isIdle(state) && !isIdle(before)) hold((place) => place.timeIsUp());
      if (sitsElsewhere(state) && !sitsElsewhere(before)) quietly(state.leaveStrangers());
    }),
    onScopeChange(() => getState().strangerPhase !== 'idle' && hold((place) => place.userChanged())),
    () => getState().strangerPhase !== 'idle' && hold((place) => place.end()),
  );
};
