/*
 * Serves the catalogue of background scenes, their pictures, and the tiers of the journey with the
 * things that move in them. The scenes live in one list that is built from the drawn scenes;
 * routes read it on each request, and the returned methods replace it and then announce the change
 * through `live`. The tiers are built once and do not change with the list.
 */
import type { BackgroundScene, JourneyElementData, JourneyTier, SceneMotion } from '../../../src/shared/media/scenes';
import { scene, sceneKeys, worldKeys } from '../drawn/scenes';
import { thing } from '../drawn/things';
import type { Live } from '../live';
import type { Session } from '../people';
import { gone, refuse, reply, route } from '../router';

/**
 * sceneOf gets these ids as its categoryId, so the two must stay in step.
 */
const CATEGORIES = [
  { id: 1, name: 'Journey' },
  { id: 2, name: 'Flow Fields' },
  { id: 3, name: 'Scenes' },
];

/** The motions over each scene, so that every kind is there. */
const OVERLAYS: Record<string, SceneMotion[]> = {
  tent: [{ preset: 'rain' }, { preset: 'light-rays', params: { x: 0.64, y: 0.66 } }],
  window: [{ preset: 'rising-steam', params: { x: 0.39, y: 0.64 } }, { preset: 'city-lights-twinkle' }],
  lanterns: [{ preset: 'gradient-breathe' }, { preset: 'water-shimmer' }],
  lighthouse: [{ preset: 'sun-glow-pulse', params: { x: 0.27, y: 0.54 } }, { preset: 'drifting-clouds' }],
  train: [{ preset: 'twinkle-stars' }, { preset: 'clock-ticking', params: { centerX: 0.37, centerY: 0.27 } }],
  snow: [{ preset: 'falling-particles', params: { sprite: 'snow' } }],
  orchard: [{ preset: 'falling-particles' }, { preset: 'foliage-sway' }],
  dunes: [{ preset: 'fireflies' }],
};

/**
 * sceneOf puts this first in the motions of each scene, so even a scene without overlays moves.
 */
const KEN_BURNS: SceneMotion = { preset: 'ken-burns', params: { focalX: 0.4 } };

/** The soundscapes of the stand-in that go with a scene. */
const SOUNDS: Record<string, number[]> = { tent: [1], window: [3], lighthouse: [4], train: [10] };

/** One thing for each way in which things of the journey move. */
const THINGS: SceneMotion[] = [
  { preset: 'linear-loop', params: { bx: 0.7, by: 0.3, orient: true } },
  { preset: 'circular', params: { radius: 0.05 } },
  { preset: 'oval', params: { orient: true } },
  { preset: 'arc' },
  { preset: 'blink' },
  { preset: 'self-rotate' },
  { preset: 'resize' },
  { preset: 'path-once', params: { bx: 0.7, by: 0.2, arc: 0.1 } },
  {
    preset: 'path',
    params: {
      points: [
        { x: 0.3, y: 0.2 },
        { x: 0.5, y: 0.3 },
        { x: 0.4, y: 0.5 },
      ],
    },
  },
  { preset: 'twinkle' },
  { preset: 'glow-pulse' },
  { preset: 'drift' },
  { preset: 'parallax' },
  { preset: 'slow-rotate' },
  { preset: 'shooting-star' },
];

const TIERS = 11;
const ELEMENTS_EACH = 10;
/** Where the stand-in counts everybody on their journey who is signed in. A guest has the first world. */
const PLACE = { currentTier: 3, currentSublevel: 4 };

/**
 * Tiers count from 1 and keys from 0, hence the minus one. The remainder starts again at the first
 * world when there are more tiers than worlds.
 */
const worldOf = (tier: number): string => worldKeys[(tier - 1) % worldKeys.length] ?? '';

interface Picture {
  scene: BackgroundScene;
  key: string;
  /** In place of the drawing. */
  png?: Uint8Array;
}

/**
 * Worlds get the ids 101 to 111 and the other scenes count up from 1. The first two of those go
 * into category 2, the rest into 3. Only at the end is `playable` settled: a scene without a tier
 * is open, and so are tiers up to 3, which leaves 104 to 111 locked.
 */
const newPictures = (): Picture[] => {
  const worlds = Array.from({ length: TIERS }, (_, index): Picture => {
    const tier = index + 1;
    return { key: worldOf(tier), scene: { ...sceneOf(100 + tier, 1, worldOf(tier)), isLeveling: true, tier } };
  });
  const scenes = sceneKeys.map((key, index) => ({ key, scene: sceneOf(index + 1, index < 2 ? 2 : 3, key) }));
  return [...worlds, ...scenes].map(({ key, scene }) => ({
    key,
    scene: { ...scene, playable: scene.tier === null || scene.tier <= PLACE.currentTier },
  }));
};

/**
 * Gives a plain scene that is open and belongs to no tier; newPictures lays the fields of the
 * journey over it for worlds. A key without sounds or overlays gets no tracks and just the shared
 * motion.
 */
function sceneOf(id: number, categoryId: number, key: string): BackgroundScene {
  return {
    id,
    categoryId,
    name: scene(key).name,
    imageUrl: `/api/backgrounds/${id}/image`,
    imageVersion: 'v1',
    previewUrl: `/api/backgrounds/${id}/preview`,
    previewVersion: 'v1',
    playable: true,
    isLeveling: false,
    tier: null,
    trackIds: SOUNDS[key] ?? [],
    motions: [KEN_BURNS, ...(OVERLAYS[key] ?? [])],
  };
}

/** Pictures behind the pet, and the worlds of the journey with what is in them. */
export function backgroundPaths(live: Live) {
  // Replaced as a whole on every change and not edited in place, so `find` and the routes must
  // read the variable anew each time.
  let pictures = newPictures();
  // Number turns the text id of a path into a number; text that is no number becomes NaN, which
  // equals no id.
  const find = (id: string | number) => pictures.find(({ scene }) => scene.id === Number(id));
  const file = ({ key, png }: Picture) =>
    png
      ? reply(200, png, { 'content-type': 'image/png' })
      : reply(200, scene(key).svg, { 'content-type': 'image/svg+xml' });

  // A guest may play the first tier, and scenes without a tier count as tier 1 here. A scene that
  // is already locked stays locked for everybody.
  const scenesFor = (session: Session | null) =>
    pictures.map(({ scene }) => ({
      ...scene,
      playable: scene.playable && (session !== null || (scene.tier ?? 1) === 1),
    }));

  const tiers = Array.from({ length: TIERS }, (_, index): JourneyTier => {
    const elements = Array.from({ length: ELEMENTS_EACH }, (_, at): JourneyElementData => {
      // Numbers the things through all tiers, from 1 to 110: the fifth thing of tier 3 is 2 * 10 +
      // 4 + 1 = 25. The id also picks the motion, here 25 % 15 = 10, 'glow-pulse'. The first two
      // tiers, with ids 1 to 20, already show all fifteen kinds.
      const id = index * ELEMENTS_EACH + at + 1;
      return {
        id,
        x: 0.34 + 0.035 * at,
        y: 0.18 + 0.05 * (at % 3),
        scale: 0.02 + 0.003 * at,
        z: at,
        opacity: 1,
        sublevel: at + 1,
        slot: 0,
        asset: { version: 'v1' },
        motions: [THINGS[id % THINGS.length] as SceneMotion],
        facePoint: { x: 0.5, y: 0.5 },
        visibleDesktop: true,
      };
    });
    // 101 + index is the same id as 100 + tier in newPictures, so tier 3 points to picture 103.
    // Both have to change together.
    return { tier: index + 1, image: { url: `/backgrounds/${101 + index}/image`, version: 'v1' }, elements };
  });

  return {
    routes: [
      route('GET /api/backgrounds/catalog', ({ session }) =>
        reply(200, { categories: CATEGORIES, backgrounds: scenesFor(session) }),
      ),
      route('GET /api/backgrounds/info', ({ session }) =>
        reply(200, {
          backgrounds: scenesFor(session).map(({ id, playable, imageVersion }) => ({ id, playable, imageVersion })),
        }),
      ),
      route('GET /api/backgrounds/journey', () => reply(200, { tiers, ...PLACE })),
      route('GET /api/backgrounds/journey/info', () => reply(200, PLACE)),
      route('GET /api/backgrounds/elements/:id/asset', ({ params }) =>
        reply(200, thing(Number(params.id)), { 'content-type': 'image/svg+xml' }),
      ),
      route('GET /api/backgrounds/:id/preview', ({ params }) => {
        // A preview is given out for locked scenes too; the full sizes below are refused for them.
        const picture = find(params.id);
        return picture ? file(picture) : gone();
      }),
      ...(['image', 'hd-image'] as const).map((size) =>
        route(`GET /api/backgrounds/:id/${size}`, ({ params }) => {
          const picture = find(params.id);
          // An unknown id is answered first, so 403 is kept for a scene that exists but is locked.
          if (!picture) return gone();
          return picture.scene.playable ? file(picture) : refuse(403, 'This scene is not yours yet.');
        }),
      ),
    ],
    /** Photographs beside the drawn scenes. */
    add(pngs: readonly Uint8Array[]): void {
      // A photograph borrows the key of the first drawn scene, and with it the name, tracks and
      // motions. The ids start at 1000, well above those of the worlds.
      const key = sceneKeys[0] as string;
      const added = pngs.map((png, at) => ({ key, png, scene: sceneOf(1000 + at, 3, key) }));
      pictures = [...pictures, ...added];
      live.backgroundsChanged();
    },
    /** The catalogue names it no more. */
    withdraw(id: number): void {
      // Once filtered out, the id is unknown to the picture routes as well. The notice comes after
      // the list is replaced, so whoever asks again because of it gets the new one.
      pictures = pictures.filter(({ scene }) => scene.id !== id);
      live.backgroundsChanged();
    },
    // Lays the given fields over the scene and keeps the others. An id that is not in the list
    // changes nothing, but the notice still goes out.
    change(id: number, changed: Partial<BackgroundScene>): void {
      pictures = pictures.map((picture) =>
        picture.scene.id === id ? { ...picture, scene: { ...picture.scene, ...changed } } : picture,
      );
      live.backgroundsChanged();
    },
    // Builds the first list again, which drops added photographs and undoes withdrawals and
    // changes.
    restore(): void {
      pictures = newPictures();
      live.backgroundsChanged();
    },
  };
}
