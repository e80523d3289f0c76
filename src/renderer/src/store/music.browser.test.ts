import { expect, test } from 'vitest';
import type { MusicCatalogue } from '../../../shared/media/music';
import type { CatalogueAnswer } from '../../../shared/media/read';
import { type Answers, fakeCore } from '../testing/fakeCore';
import { anAccount, aTrack } from '../testing/fixtures';
import { useTovrin } from './index';

const CATALOGUE: MusicCatalogue = { categories: [], tracks: [aTrack(4), aTrack(9, { liked: true }), aTrack(5)] };

function start(music: Answers['music'] = {}, likes = [4, 9]) {
  useTovrin.setState({ account: anAccount({ signedIn: true, id: 1 }), musicLikes: likes });
  const answer: CatalogueAnswer<MusicCatalogue> = { ok: true, data: CATALOGUE };
  return fakeCore({
    music: { catalog: () => answer, reconcile: () => true, like: () => ({ ok: true, liked: true }), ...music },
  });
}

const here = () => [...useTovrin.getState().musicLikes];

test('a new account takes over what was liked here; one that was used before brings its own', async () => {
  const core = start({}, [4, 5, 9]);
  await useTovrin.getState().reconcileGuestLikes(true);
  expect([core.sent('music.like'), here()]).toEqual([
    [[4], [5]],
    [9, 4, 5],
  ]);

  useTovrin.setState({ musicCatalog: null });
  const refusing = start({ like: () => ({ ok: false, status: 429 }) }, [4, 5]);
  await useTovrin.getState().reconcileGuestLikes(true);
  expect([refusing.sent('music.like'), here()]).toEqual([[[4]], [9, 4, 5]]);

  useTovrin.setState({ musicCatalog: null });
  start({}, [4, 5]);
  await useTovrin.getState().reconcileGuestLikes(false);
  expect(here()).toEqual([9]);

  useTovrin.setState({ musicCatalog: null });
  start({ catalog: () => ({ ok: false, status: 500 }) }, [4]);
  await useTovrin.getState().reconcileGuestLikes(true);
  expect(here()).toEqual([4]);
});

test('a catalogue that comes after a change of user is nobody’s; a kept one is asked for again', async () => {
  let come = (_: CatalogueAnswer<MusicCatalogue>) => {};
  const core = start({ catalog: () => new Promise((resolve) => (come = resolve)) });
  const { loadMusicCatalog } = useTovrin.getState();
  const asked = loadMusicCatalog();
  const comeLate = come;
  useTovrin.setState({ account: anAccount({ signedIn: true, id: 2 }) });
  const kept = loadMusicCatalog();
  comeLate({ ok: true, data: CATALOGUE });
  expect(await asked).toBeNull();

  come({ ok: true, data: CATALOGUE, cached: 'offline' });
  expect([await kept, useTovrin.getState().assetsOffline]).toEqual([CATALOGUE, true]);
  const fresh = loadMusicCatalog();
  come({ ok: true, data: CATALOGUE });
  await fresh;
  await loadMusicCatalog();
  expect([core.sent('music.catalog').length, useTovrin.getState().assetsOffline]).toEqual([3, false]);
});

test('a catalogue that was asked for before the service changed it does not take the place of the new one', async () => {
  const come: ((answer: CatalogueAnswer<MusicCatalogue>) => void)[] = [];
  start({ catalog: () => new Promise((resolve) => come.push(resolve)) });
  const { loadMusicCatalog, musicCatalogChanged } = useTovrin.getState();
  const before = loadMusicCatalog();
  const after = musicCatalogChanged(null);
  come[1]?.({ ok: true, data: { categories: [], tracks: [aTrack(5)] } });
  await after;
  come[0]?.({ ok: true, data: CATALOGUE });
  expect((await before)?.tracks.map(({ id }) => id)).toEqual([5]);
});

test('a notice of the player is told once, and not at all when it is older than the window', () => {
  start();
  const { hearPlayer } = useTovrin.getState();
  const told = () => {
    const { musicNotice } = useTovrin.getState();
    useTovrin.setState({ musicNotice: null });
    return musicNotice;
  };
  const notice = (n: number) => ({ offline: { n, kind: 'pressed', title: 'Rain' } as const });
  hearPlayer(notice(2), false);
  expect(told()).toBeNull();
  hearPlayer(notice(3));
  expect(told()).toBe('music.offlineUnavailable');
  hearPlayer(notice(3));
  expect(told()).toBeNull();
  hearPlayer({ error: 'music.loadError' });
  expect(told()).toBe('music.loadError');
});

test('the music of whoever signs out stops, and its list is empty', async () => {
  const core = start();
  const remote = () => core.sent('music.remote');
  const { setAccount } = useTovrin.getState();
  await setAccount(anAccount({ signedIn: true, id: 1 }));
  expect(remote()).toEqual([]);
  await setAccount(anAccount());
  expect(remote()).toEqual([['stop'], ['setQueue', { queue: [], scope: { kind: 'all' }, favoritesOnly: false }]]);
});
