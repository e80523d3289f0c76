import { expect, test, vi } from 'vitest';
import { net } from '../../../bridge/net';
import type { Answered } from '../../../shared/media/read';
import { type JourneyTier, readBackgrounds } from '../../../shared/media/scenes';
import { anAccount } from '../testing/fixtures';
import { openPage } from '../testing/openPage';
import { createTovrin, useTovrin } from './index';
import { readKept } from './kept';

const state = useTovrin.getState;

const scenes = [
  { id: 1, name: 'Tent', trackIds: [7] },
  { id: 2, name: 'Train', trackIds: [7] },
  { id: 3, name: 'Snow' },
  { id: 4, name: 'Nova', playable: false, isLeveling: true, tier: 4 },
  { id: 5, name: 'Nord', themeKey: 'nord' },
  { id: 6, name: 'Damaged' },
].map((scene) => ({ categoryId: 1, imageUrl: '/image', imageVersion: 'v1', playable: true, ...scene }));

const catalogue = (backgrounds: object[] = scenes) => {
  const data = readBackgrounds({ categories: [{ id: 1, name: 'Scenes' }], backgrounds });
  if (!data) throw new Error('That is no catalogue');
  return data;
};
const scene = (id: number) => catalogue().backgrounds.find((one) => one.id === id) ?? null;
/** One of its own for each, and as long as wanted. */
const pictureOf = (id: number, length = 0) => {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9" id="${id}"/>`;
  return `data:image/svg+xml;base64,${btoa(svg + ' '.repeat(length))}`;
};

type Picture = Answered<{ url: string }>;

/** A panel whose core has these preferences and pictures. */
async function open(
  prefs: object = {},
  picture = (id: number): Picture | Promise<Picture> => ({ ok: true, url: pictureOf(id) }),
) {
  let data = catalogue();
  let cached: 'offline' | undefined;
  const core = await openPage([], {
    answers: {
      prefs: { get: () => ({ tourSeen: true, ...prefs }), set: (patch) => patch },
      backgrounds: {
        catalog: () => ({ ok: true, data, ...(cached && { cached }) }),
        reconcile: () => undefined,
        imageResult: picture,
      },
    },
  });
  const loaded = async () => {
    await state().loadBackgrounds();
    state().flushPendingPersist();
  };
  return {
    ...core,
    loaded,
    /** The service has others from here on. */
    has(next: object[], kept?: 'offline') {
      data = catalogue(next);
      cached = kept;
      return loaded();
    },
    saved: () => Object.assign({}, ...core.sent('prefs.set').flat()),
  };
}

/** Nobody has signed this user out. */
const signedIn = { account: anAccount({ signedIn: true }), refreshAccount: async () => undefined };

const shown = () => ({ id: state().background?.id, picture: state().backgroundImage });

test('a chosen scene is saved, is there when the next panel opens, and takes turns no more', async () => {
  const { saved, loaded } = await open({ backgroundLoop: [3], defaultBackdrop: true });
  await loaded();
  await state().applyBackground(scene(2));
  state().flushPendingPersist();
  expect(shown()).toEqual({ id: 2, picture: pictureOf(2) });
  expect(saved()).toMatchObject({ background: 2, backgroundLoop: [], defaultBackdrop: false });
  expect(createTovrin().getState()).toMatchObject({ background: { id: 2 }, backgroundImage: pictureOf(2) });

  state().setDefaultBackdrop(true);
  state().flushPendingPersist();
  expect([shown().id, saved().background, createTovrin().getState().background]).toEqual([undefined, null, null]);
});

test('a scene that cannot be had changes nothing; of two the one chosen last wins', async () => {
  let arrive = (_: Picture) => {};
  const pictures: Record<number, Picture | Promise<Picture>> = {
    1: new Promise((resolve) => {
      arrive = resolve;
    }),
    2: { ok: true, url: pictureOf(2) },
    3: { ok: false, status: 0 },
    6: { ok: true, url: 'data:image/png;base64,AAAA' },
  };
  const { loaded } = await open({ backgroundLoop: [2] }, (id) => pictures[id] ?? { ok: false, status: 500 });
  await loaded();
  await vi.waitFor(() => expect(shown().id).toBe(2));
  expect(await state().applyBackground(scene(3))).toBe('needs-internet');
  expect(await state().applyBackground(scene(4))).toBeUndefined();
  expect(await state().applyBackground(scene(6))).toBe('refused');
  expect([shown().id, state().backgroundLoop, state().assetsOffline]).toEqual([2, [2], true]);

  const slow = state().applyBackground(scene(1));
  await state().applyBackground(scene(2));
  arrive({ ok: true, url: pictureOf(1) });
  await slow;
  expect([shown().id, state().chosenScene]).toEqual([2, 2]);
});

test('a choice that the service has no more goes; an empty or a broken catalogue takes nothing', async () => {
  const { has, loaded, saved } = await open({ background: 1, backgroundLoop: [3, 9, 4, 2] });
  useTovrin.setState(signedIn);
  await loaded();
  expect([state().backgroundLoop, saved().backgroundLoop]).toEqual([
    [3, 2],
    [3, 2],
  ]);
  state().setBackgroundLoop([]);
  await vi.waitFor(() => expect(shown().id).toBe(1));

  await has([]);
  expect([state().chosenScene, shown().id]).toEqual([1, 1]);
  await has([{ ...scenes[0], imageVersion: 'v2' }]);
  // Its picture comes first.
  await expect.poll(() => state().background?.imageVersion).toBe('v2');
  await has(scenes.slice(1), 'offline');
  expect([state().chosenScene, shown().id]).toEqual([1, 1]);
  await has(scenes.slice(1));
  expect([state().chosenScene, shown().id, readKept('tovrin.lastBackground')]).toEqual([null, undefined, null]);
});

test('what a guest cannot have is still chosen when they sign in again, also if the service signs them out first', async () => {
  const { loaded } = await open({ background: 4, backgroundLoop: [4, 2] });
  const chosen = () => [state().chosenScene, state().backgroundLoop];
  await loaded();
  expect(chosen()).toEqual([4, [4, 2]]);
  useTovrin.setState({ ...signedIn, refreshAccount: async () => useTovrin.setState({ account: anAccount() }) });
  await loaded();
  expect(chosen()).toEqual([4, [4, 2]]);
  useTovrin.setState(signedIn);
  await loaded();
  expect(chosen()).toEqual([null, [2]]);
});

test('several take turns in their order, and the choice comes back when they end', async () => {
  const { loaded, sent } = await open({ background: 1, backgroundLoopSec: 45.4 });
  await loaded();
  expect(state().backgroundLoopSec).toBe(45);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  try {
    state().setSyncBgWithTrack(true);
    state().setBackgroundLoop([2, 3, 5]);
    expect([state().syncBgWithTrack, state().backgroundLoop]).toEqual([false, [2, 3]]);
    for (const id of [2, 3, 2]) {
      await vi.waitFor(() => expect(shown().id).toBe(id));
      vi.advanceTimersByTime(45_000);
    }
    await vi.waitFor(() => expect(shown().id).toBe(3));
    const fetched = sent('backgrounds.imageResult').length;
    document.documentElement.toggleAttribute('data-unseen', true);
    vi.advanceTimersByTime(90_000);
    document.documentElement.toggleAttribute('data-unseen', false);
    expect(sent('backgrounds.imageResult').length).toBe(fetched);
  } finally {
    vi.useRealTimers();
  }
  state().setBackgroundLoop([]);
  await vi.waitFor(() => expect(shown().id).toBe(1));
});

test('a scene goes with the soundscape, and shows another one each time', async () => {
  await open();
  state().setSyncBgWithTrack(true);
  await state().applyBackgroundForTrack(7);
  const first = shown().id;
  await state().applyBackgroundForTrack(7);
  expect([first, shown().id].sort()).toEqual([1, 2]);
  await state().applyBackgroundForTrack(8);
  expect([state().chosenScene, readKept('tovrin.lastBackground')]).toEqual([null, null]);
});

test('a picture that finds no room takes the older one away, and never the room of others', async () => {
  const { loaded } = await open({}, (id) => ({ ok: true, url: pictureOf(id, id * 1_200_000) }));
  await loaded();
  localStorage.setItem('tovrin.lastJourneyScene', 'A'.repeat(3_000_000));
  await state().applyBackground(scene(1));
  expect(readKept('tovrin.lastJourneyScene')).toBeNull();
  expect(createTovrin().getState().background?.id).toBe(1);
  await state().applyBackground(scene(3));
  expect([shown().id, readKept('tovrin.lastBackground')]).toEqual([3, null]);
});

test('what a tier has brought is hidden and shown by its sublevel', async () => {
  await open();
  for (const sublevel of [5, 2]) state().toggleJourneyElement(3, sublevel);
  expect(state().journeyHiddenElements).toEqual({ 3: [2, 5] });
  for (const sublevel of [5, 2]) state().toggleJourneyElement(3, sublevel);
  expect(state().journeyHiddenElements).toEqual({});
});

test('a panel that was opened before the network was there gets its scenes and worlds when the service answers', async () => {
  const world = { tier: 1, elements: [] } as unknown as JourneyTier;
  let isThere = false;
  const answer = <T>(data: T): Answered<{ data: T }> => (isThere ? { ok: true, data } : { ok: false, status: 0 });
  const { sent, tell } = await openPage([], {
    answers: {
      backgrounds: {
        catalog: () => answer(catalogue()),
        journey: () => answer({ tiers: [world], currentTier: 1, currentSublevel: 4 }),
      },
    },
  });
  const asked = () => ['catalog', 'journey'].map((what) => sent(`backgrounds.${what}`).length);
  // A busy browser may only now ask for the panel before.
  await vi.waitFor(() => expect(Math.min(...asked())).toBeGreaterThan(0));
  isThere = true;
  tell(net.onServerOnline);
  await vi.waitFor(() => expect(state()).toMatchObject({ journeyTiers: [world], backgroundsCatalog: catalogue() }));
});
