import { onScopeChange } from '../../sync/scope';
import { type Tovrin, useTovrin } from '../index';
import { readKept } from '../kept';
import { loadStrangers, STRANGER_HANDOFF } from '../strangers';
import { endAll, quietly, type Source } from './source';

type Held = Awaited<ReturnType<typeof loadStrangers>>;

/** A period is over, and no other begins in its place. */
const stops = ({ timer, timerStarting }: Tovrin): boolean => !timer?.kind && !timerStarting;

/** Keeps the user's place among strangers, from one page to the next and until their own time is up. */
export const followStrangers: Source = () => {
  const { getState, subscribe } = useTovrin;
  const hold = (act: (held: Held) => unknown) => quietly(loadStrangers().then(act));
  let restored = readKept(STRANGER_HANDOFF) === null;
  return endAll(
    subscribe((state, before) => {
      if (state.hydrated && !restored) {
        restored = true;
        hold((held) => held.restore());
      }
      if (state.cofocus.session?.source === 'stranger' && stops(state) && !stops(before) && before.timer)
        hold((held) => held.timeIsUp());
    }),
    onScopeChange(() => getState().strangerPhase !== 'idle' && hold((held) => held.userChanged())),
    () => getState().strangerPhase !== 'idle' && hold((held) => held.end()),
  );
};
