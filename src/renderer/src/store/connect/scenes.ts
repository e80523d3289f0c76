import { initialMode } from '../../start/mode';
import { onScopeSettled } from '../../sync/scope';
import { type Tovrin, useTovrin } from '../index';
import { endAll, quietly, type Source } from './source';

const REFRESH_MS = 3 * 60 * 60 * 1000;

/** What stands behind the pet keeps to what the service has, takes turns, and stands still when the user wants it to. */
export const followScenes: Source = () => {
  const { getState, subscribe } = useTovrin;
  const freeze = ({ staticBackground }: Tovrin) =>
    document.documentElement.toggleAttribute('data-static-bg', staticBackground);
  freeze(getState());
  const end = subscribe(freeze);
  // Only the panel shows any; and after two bad starts none is.
  if (initialMode() !== 'panel' || window.startup.safe) return end;

  let turns: ReturnType<typeof setInterval> | undefined;
  function takeTurns({ backgroundsCatalog, backgroundLoop: ids, backgroundLoopSec }: Tovrin): void {
    clearInterval(turns);
    if (!backgroundsCatalog || ids.length === 0) return;
    let at = 0;
    const next = () => {
      quietly(getState().applyLoopFrame(ids[at % ids.length] as number));
      at += 1;
    };
    next();
    turns = setInterval(next, backgroundLoopSec * 1000);
  }

  const load = () => quietly(getState().loadBackgrounds());
  const refresh = setInterval(() => quietly(getState().refreshBackgrounds()), REFRESH_MS);
  return endAll(
    end,
    () => clearInterval(turns),
    () => clearInterval(refresh),
    onScopeSettled(load),
    subscribe((state, before) => {
      // Nobody waits for it: the scene that was chosen last is there already.
      if (state.hydrated && !before.hydrated) requestIdleCallback(load);
      const isReady = ({ backgroundsCatalog }: Tovrin) => backgroundsCatalog !== null;
      if (
        isReady(state) !== isReady(before) ||
        state.backgroundLoop !== before.backgroundLoop ||
        state.backgroundLoopSec !== before.backgroundLoopSec
      )
        takeTurns(state);
      const { progression } = state;
      if (progression && before.progression && progression.title !== before.progression.title)
        quietly(getState().loadJourney());
    }),
  );
};
