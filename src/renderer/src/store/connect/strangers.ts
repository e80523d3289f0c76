import type { HeldPlace } from '../../strangers/page';
import { onScopeChange } from '../../sync/scope';
import { followFocus } from '../followFocus';
import { type Tovrin, useTovrin } from '../index';
import { readKept } from '../kept';
import { isBesideStranger, STRANGER_HANDOFF } from '../strangers';
import { endAll, quietly, type Source } from './source';

const sitsWithFriend = (state: Tovrin): boolean => state.cofocus.session?.i_joined === true && !isBesideStranger(state);

/** Keeps the user's place among strangers, from one page to the next and until their own time is up. */
export const followStrangers: Source = () => {
  const { getState, subscribe } = useTovrin;
  const hold = (act: (place: HeldPlace) => unknown) => quietly(getState().strangers().then(act));
  const whileHeld = (act: (place: HeldPlace) => unknown) => () => getState().strangerPhase !== 'idle' && hold(act);
  let left = readKept(STRANGER_HANDOFF) !== null;
  return endAll(
    subscribe((state, before) => {
      if (left && state.hydrated) {
        left = false;
        hold((place) => place.restore());
      }
      if (sitsWithFriend(state) && !sitsWithFriend(before)) quietly(state.leaveStrangers());
    }),
    followFocus({ onEnd: whileHeld((place) => place.timeIsUp()) }),
    onScopeChange(whileHeld((place) => place.userChanged())),
    whileHeld((place) => place.end()),
  );
};
