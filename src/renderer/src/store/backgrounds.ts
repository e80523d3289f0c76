import type { Answered } from '../../../shared/media/read';
import {
  type BackgroundScene,
  type BackgroundsCatalogue,
  type JourneyTier,
  journeySceneId,
  readScene,
} from '../../../shared/media/scenes';
import { record, word } from '../../../shared/read';
import { decode } from '../decode';
import { pageMode } from '../start/mode';
import { onScopeChange, scopeCurrent, scopeTicket } from '../sync/scope';
import { keepPicture, readPicture } from './lastPictures';
import { clampLoopSec } from './preferences';
import type { Slice } from './slice';

/**
 * The background of the pet: a scene that the user chose, several in turn, the one that goes with the soundscape, or
 * the theme's own sky. Only a choice is saved (`chosenScene`); a scene that is only shown for a while leaves it alone.
 */
export interface Backgrounds {
  /** The scene that is shown, and its picture as a data address. Both or none. */
  background: BackgroundScene | null;
  backgroundImage: string | null;
  backgroundsCatalog: BackgroundsCatalogue | null;
  /** The worlds of the journey, and where the service sees the user on it. */
  journeyTiers: readonly JourneyTier[];
  journeyServerTier: number;
  journeyServerSublevel: number;
  /** A list that cannot be loaded stays as it was. */
  loadBackgrounds(): Promise<void>;
  loadJourney(): Promise<void>;
  /** Asks only what has changed; loads anew when that concerns what is shown. */
  refreshBackgrounds(): Promise<void>;
  /** Null, and the row of a theme, for its own sky. A scene that cannot be had changes nothing. */
  applyBackground(scene: BackgroundScene | null): Promise<'needs-internet' | 'refused' | undefined>;
  /** Shows these in turn; none of them ends it. */
  setBackgroundLoop(ids: readonly number[]): void;
  setBackgroundLoopSec(seconds: number): void;
  applyLoopFrame(id: number): Promise<void>;
  /** Shows the user's choice again. */
  restoreSingleBackground(): Promise<void>;
  setSyncBgWithTrack(on: boolean): void;
  applyBackgroundForTrack(trackId: number): Promise<void>;
  setDefaultBackdrop(on: boolean): void;
  /** Shows or hides what a sublevel has brought to the world of its tier. */
  toggleJourneyElement(tier: number, sublevel: number): void;
  setStaticBackground(on: boolean): void;
}

const NO_SCENE = { background: null, backgroundImage: null };

type Shown = Pick<Backgrounds, 'background' | 'backgroundImage'>;

/** The last one that the user chose, for the first frame. Only the panel shows it. */
function readCachedBackground(): Shown {
  const kept = record(readPicture('tovrin.lastBackground'));
  const background = readScene(record(kept.background));
  const backgroundImage = word(kept.backgroundImage);
  return background && backgroundImage && pageMode() === 'panel' ? { background, backgroundImage } : NO_SCENE;
}

/** It is there, for this user, and has a picture. */
const canShow = (scene: BackgroundScene): boolean => scene.playable && !scene.themeKey && Boolean(scene.imageUrl);

export const backgrounds: Slice<Backgrounds> = (set, get) => {
  /** Rises with every choice, and with every picture that only passes: whatever is on its way for an older one is late. */
  let choice = 0;
  let passing = 0;
  onScopeChange(() => {
    choice += 1;
  });

  /** Loads that have begun, and the newest of those whose answer is shown. */
  let begun = 0;
  let shown = 0;

  const find = (id: number | null) => get().backgroundsCatalog?.backgrounds.find((scene) => scene.id === id);
  /** A damaged picture, or a file that is none, would leave nothing behind the pet. */
  async function fetchPicture({ id, imageVersion }: BackgroundScene): Promise<Answered<{ url: string }>> {
    try {
      const answer = await window.api.backgrounds.imageResult(id, imageVersion);
      if (answer.ok) (await decode(answer.url, 16)).close();
      return answer;
    } catch {
      return { ok: false, status: 502 };
    }
  }

  /** Shows a scene without choosing it. `stillWanted` is asked when its picture is there. */
  async function pass(scene: BackgroundScene, stillWanted: () => boolean): Promise<boolean> {
    const at = choice;
    passing += 1;
    const turn = passing;
    const picture = await fetchPicture(scene);
    if (at !== choice || turn !== passing || !stillWanted()) return true;
    if (picture.ok) set({ background: scene, backgroundImage: picture.url });
    return picture.ok;
  }

  function clear(): void {
    passing += 1;
    if (get().background) set(NO_SCENE);
  }

  /** Brings what is set into line with a new catalogue. */
  async function settle({ backgrounds: scenes }: BackgroundsCatalogue, isOld: boolean): Promise<void> {
    // An empty one says nothing of what the user has chosen; nor does an old one, as what it lacks may have come since.
    if (scenes.length === 0) return;
    const { backgroundLoop, syncBgWithTrack, chosenScene, setPreferences } = get();
    const loop = backgroundLoop.filter((id) => scenes.some((scene) => scene.id === id && canShow(scene)));
    if (loop.length < backgroundLoop.length && !isOld) setPreferences({ backgroundLoop: loop });
    if (chosenScene === null) {
      if (loop.length === 0 && !syncBgWithTrack) clear();
      return;
    }
    const chosen = scenes.find(({ id }) => id === chosenScene);
    if (!chosen || !canShow(chosen)) {
      if (isOld) return;
      keepPicture('tovrin.lastBackground', null);
      setPreferences({ chosenScene: null });
      if (loop.length === 0) clear();
      return;
    }
    const { background } = get();
    if (loop.length > 0 || (background?.id === chosen.id && background.imageVersion === chosen.imageVersion)) return;
    const isChosen = () => get().chosenScene === chosen.id;
    if ((await pass(chosen, isChosen)) && isChosen()) keepShown();
  }

  function keepShown(): void {
    const { background, backgroundImage } = get();
    if (background?.id === get().chosenScene) keepPicture('tovrin.lastBackground', { background, backgroundImage });
  }

  return {
    ...readCachedBackground(),
    backgroundsCatalog: null,
    journeyTiers: [],
    journeyServerTier: 1,
    journeyServerSublevel: 1,

    async loadBackgrounds() {
      const ticket = scopeTicket();
      begun += 1;
      const mine = begun;
      const answer = await window.api.backgrounds.catalog();
      if (!scopeCurrent(ticket) || mine < shown) return;
      get().noteCatalogueAnswer(answer);
      if (!answer.ok) return;
      shown = mine;
      set({ backgroundsCatalog: answer.data });
      const playable = answer.data.backgrounds.filter(({ playable }) => playable);
      void window.api.backgrounds.reconcile(playable.map(({ id }) => id)).catch(() => undefined);
      const choices = [get().chosenScene ?? [], get().backgroundLoop].flat().map(find);
      const isLess = choices.some((scene) => !scene || !canShow(scene));
      // The service answers a user whom it has signed out as a guest, perhaps before anybody here knows.
      if (isLess && get().account?.signedIn) await get().refreshAccount();
      if (!scopeCurrent(ticket) || mine < shown) return;
      // What a guest cannot have is still the choice of who signs in again.
      await settle(answer.data, answer.cached !== undefined || get().account?.signedIn === false);
    },

    async loadJourney() {
      const ticket = scopeTicket();
      const answer = await window.api.backgrounds.journey();
      if (!answer.ok || !scopeCurrent(ticket)) return;
      const { tiers, currentTier, currentSublevel } = answer.data;
      set({ journeyTiers: tiers, journeyServerTier: currentTier, journeyServerSublevel: currentSublevel });
      const sceneIds = tiers.map(journeySceneId).filter((id) => id !== null);
      const elementIds = tiers.flatMap(({ elements }) => elements.map(({ id }) => id));
      void window.api.backgrounds.journeyReconcile(sceneIds, elementIds).catch(() => undefined);
    },

    async refreshBackgrounds() {
      const { background } = get();
      if (!background) return;
      const answer = await window.api.backgrounds.info();
      if (!answer.ok) return;
      const now = answer.data.backgrounds.find(({ id }) => id === background.id);
      if (!now?.playable || now.imageVersion !== background.imageVersion) await get().loadBackgrounds();
    },

    async applyBackground(scene) {
      if (!scene || scene.themeKey) {
        choice += 1;
        clear();
        keepPicture('tovrin.lastBackground', null);
        get().setPreferences({ chosenScene: null, backgroundLoop: [] });
        return undefined;
      }
      if (!scene.playable) return undefined;
      choice += 1;
      const mine = choice;
      const picture = await fetchPicture(scene);
      if (mine !== choice) return undefined;
      if (!picture.ok) {
        if (picture.status !== 0) return 'refused';
        get().noteOffline();
        return 'needs-internet';
      }
      passing += 1;
      set({ background: scene, backgroundImage: picture.url });
      get().setPreferences({ chosenScene: scene.id, defaultBackdrop: false, backgroundLoop: [] });
      keepShown();
      return undefined;
    },

    setBackgroundLoop(ids) {
      const { backgroundsCatalog, setPreferences, restoreSingleBackground } = get();
      const backgroundLoop = backgroundsCatalog
        ? ids.filter((id) => find(id) && canShow(find(id) as BackgroundScene))
        : ids;
      choice += 1;
      setPreferences({ backgroundLoop, ...(backgroundLoop.length > 0 && { syncBgWithTrack: false }) });
      if (backgroundLoop.length === 0) void restoreSingleBackground();
    },
    setBackgroundLoopSec: (seconds) => get().setPreferences({ backgroundLoopSec: clampLoopSec(seconds) }),
    async applyLoopFrame(id) {
      const scene = find(id);
      if (!scene || !canShow(scene) || get().background?.id === id) return;
      await pass(scene, () => get().backgroundLoop.length > 0);
    },
    async restoreSingleBackground() {
      if (!get().backgroundsCatalog) return;
      const scene = find(get().chosenScene);
      if (!scene || !canShow(scene)) return clear();
      if (!(await pass(scene, () => true))) clear();
    },

    setSyncBgWithTrack(on) {
      if (!on) return get().setPreferences({ syncBgWithTrack: false });
      choice += 1;
      get().setPreferences({ syncBgWithTrack: true, backgroundLoop: [], defaultBackdrop: false });
      // With a track, the scene that goes with it comes by itself.
      if (!get().music.track) void get().restoreSingleBackground();
    },
    async applyBackgroundForTrack(trackId) {
      if (!get().syncBgWithTrack) return;
      if (!get().backgroundsCatalog) await get().loadBackgrounds();
      const linked = get().backgroundsCatalog?.backgrounds.filter(
        (scene) => canShow(scene) && scene.trackIds.includes(trackId),
      );
      if (!linked?.length) return;
      const shown = get().background?.id;
      const others = linked.length > 1 ? linked.filter(({ id }) => id !== shown) : linked;
      const scene = others[Math.floor(Math.random() * others.length)];
      if (scene && scene.id !== shown) await pass(scene, () => get().syncBgWithTrack);
    },

    setDefaultBackdrop(on) {
      if (!on) return get().setPreferences({ defaultBackdrop: false });
      choice += 1;
      clear();
      keepPicture('tovrin.lastBackground', null);
      get().setPreferences({ defaultBackdrop: true, chosenScene: null, backgroundLoop: [], syncBgWithTrack: false });
    },
    toggleJourneyElement(tier, sublevel) {
      const { [tier]: hidden = [], ...others } = get().journeyHiddenElements;
      const next = hidden.includes(sublevel)
        ? hidden.filter((one) => one !== sublevel)
        : [...hidden, sublevel].sort((a, b) => a - b);
      get().setPreferences({ journeyHiddenElements: next.length > 0 ? { ...others, [tier]: next } : others });
    },
    setStaticBackground: (staticBackground) => get().setPreferences({ staticBackground }),
  };
};
