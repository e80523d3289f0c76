import { initialMode } from '../../start/mode';
import { onScopeSettled } from '../../sync/scope';
import { type Tovrin, useTovrin } from '../index';
import { fetchElement, fetchWorld, liveTier, readCachedJourneyScene, visibleElements } from '../worlds';
import { endAll, listen, quietly, type Source } from './source';

const REFRESH_MS = 3 * 60 * 60 * 1000;

/** Only the panel shows any; and after two bad starts none is. */
const areShown = () => initialMode() === 'panel' && !window.startup.safe;

/** The service's scenes and worlds may have changed. */
export function loadScenes(): void {
  if (!areShown()) return;
  const { loadBackgrounds, loadJourney } = useTovrin.getState();
  quietly(loadBackgrounds());
  quietly(loadJourney());
}

/**
 * The world that the user has reached is fetched ahead, while nothing else goes on: it stands there as soon as they choose it.
 * One that is reached during a focus comes after it.
 */
function fetchAhead() {
  let known = 0;
  const fetch = async (tier: number) => {
    if (readCachedJourneyScene(tier)) return;
    const { getState } = useTovrin;
    if (getState().journeyTiers.length === 0) await getState().loadJourney();
    const world = getState().journeyTiers.find((one) => one.tier === tier);
    if (world) await Promise.all([fetchWorld(world), ...visibleElements(world, getState()).map(fetchElement)]);
  };
  return (state: Tovrin): void => {
    const tier = liveTier(state);
    if (!state.hydrated || tier === known || state.timer?.kind === 'focus' || state.chosenScene !== null) return;
    known = tier;
    requestIdleCallback(() => quietly(fetch(tier)));
  };
}

/** The background of the pet keeps to the service's scenes, takes turns, and stands still when the user wants it to. */
export const followScenes: Source = () => {
  const { getState, subscribe } = useTovrin;
  const freeze = ({ staticBackground }: Tovrin) =>
    document.documentElement.toggleAttribute('data-static-bg', staticBackground);
  freeze(getState());
  const end = subscribe(freeze);
  if (!areShown()) return end;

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
    // In a hidden window each turn would only cost its picture.
    const isSeen = () => !document.documentElement.hasAttribute('data-unseen');
    turns = setInterval(() => isSeen() && next(), backgroundLoopSec * 1000);
  }

  const load = () => quietly(getState().loadBackgrounds());
  /** The track that a scene has to go with now. */
  const trackOf = ({ syncBgWithTrack, backgroundsCatalog, music }: Tovrin) =>
    syncBgWithTrack && backgroundsCatalog ? music.track?.id : undefined;
  const refresh = setInterval(() => quietly(getState().refreshBackgrounds()), REFRESH_MS);
  return endAll(
    end,
    () => clearInterval(turns),
    () => clearInterval(refresh),
    onScopeSettled(load),
    // At a start before the network is there, none of it could be had. Of a guest the core may ask nothing for hours.
    window.api.net.onServerOnline(loadScenes),
    listen(window, 'online', loadScenes),
    subscribe(fetchAhead()),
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
      const track = trackOf(state);
      if (track && track !== trackOf(before)) quietly(getState().applyBackgroundForTrack(track));
      const { progression } = state;
      if (progression && before.progression && progression.title !== before.progression.title)
        quietly(getState().loadJourney());
    }),
  );
};
