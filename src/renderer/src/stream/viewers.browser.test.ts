import { expect, onTestFinished, test, vi } from 'vitest';
import { twitch } from '../../../bridge/stream';
import type { MusicTrack } from '../../../shared/media/music';
import type { Answered } from '../../../shared/media/read';
import type { TwitchRedemption } from '../../../shared/stream';
import { useTovrin } from '../store/index';
import { openPage } from '../testing/openPage';

const state = useTovrin.getState;
const track = (id: number, title: string): MusicTrack => ({
  ...{ id, title, tags: [], categoryId: 1, kind: 'streamed', liked: false, playable: true },
});
const rain = track(1, 'Rain');
const sea = track(2, 'Waves');

const ensure = vi.fn(
  async (id: number): Promise<Answered<{ status: 0 }>> =>
    id === sea.id ? { ok: false, status: 0 } : { ok: true, status: 0 },
);

async function listen() {
  const core = await openPage([], {
    answers: {
      music: {
        catalog: () => ({ ok: true, cached: false, data: { categories: [], tracks: [rain, sea] } }) as never,
        ensure,
      },
    },
  });
  // They are heard soon after the page is there.
  await vi.waitFor(() => {
    core.tell(twitch.onReact, 'raid');
    expect(state().isCelebrating).toBe(true);
  });
  let wishes = 0;
  return {
    ...core,
    /** Answers whether it came true. */
    async wish(wish: Partial<TwitchRedemption>, meanwhile = async () => {}) {
      wishes += 1;
      const id = String(wishes);
      core.tell(twitch.onRedeem, { reward: 'hat', input: '', ...wish, id });
      await meanwhile();
      const answers = () => core.sent('twitch.resolveRedemption').filter(([answered]) => answered === id);
      await vi.waitFor(() => expect(answers()).toHaveLength(1));
      return answers()[0]?.[1];
    },
  };
}

test('a viewer gives the pet another of its hats, until the stream ends', async () => {
  const { tell, wish } = await listen();
  const level = (overallLevel: number) => useTovrin.setState({ progression: { overallLevel } as never });
  level(2);
  expect(await wish({})).toBe(false);
  useTovrin.setState({ blobSkin: 'plus', plusHat: 'crown' });
  level(1);
  expect(await wish({})).toBe(false);
  level(2);
  expect([await wish({}), state().streamSessionHat]).toEqual([true, 'queen-crown']);
  expect([await wish({}), state().streamSessionHat]).toEqual([true, 'crown']);
  expect(state().plusHat).toBe('crown');
  tell(twitch.onSessionEnd);
  expect(state().streamSessionHat).toBeNull();
});

test('a sound that a viewer wants counts once it is heard', async () => {
  const { sent, wish } = await listen();
  const isAsked = (times: number) => vi.waitFor(() => expect(sent('music.remote')).toHaveLength(times));
  const { hearPlayer } = state();
  // An earlier track has failed.
  hearPlayer({ error: 'music.loadError' });
  const comes = async () => {
    await isAsked(1);
    hearPlayer({ error: null });
    hearPlayer({ loadingId: rain.id });
    hearPlayer({ loadingId: null, track: rain, playing: true });
  };
  expect(await wish({ reward: 'soundscape', input: 'heavy rain' }, comes)).toBe(true);
  expect(sent('music.remote')[0]).toMatchObject(['play', { track: rain, queue: [rain, sea] }]);
  expect(await wish({ reward: 'soundscape', input: 'rain' })).toBe(true);

  hearPlayer({ track: null, playing: false });
  const fails = async () => {
    await isAsked(3);
    hearPlayer({ loadingId: rain.id });
    hearPlayer({ loadingId: null, error: 'music.loadError' });
  };
  expect(await wish({ reward: 'soundscape', input: 'rain' }, fails)).toBe(false);
  // The user pauses while it is on its way: it is theirs to go on with.
  const waits = async () => {
    await isAsked(4);
    hearPlayer({ error: null, loadingId: rain.id });
    hearPlayer({ loadingId: null, track: rain, playing: false });
  };
  expect(await wish({ reward: 'soundscape', input: 'rain' }, waits)).toBe(true);
  // One that cannot be had, and one that there is not.
  expect(await wish({ reward: 'soundscape', input: 'waves' })).toBe(false);
  expect(await wish({ reward: 'soundscape', input: 'bagpipes' })).toBe(false);
  expect(sent('music.remote')).toHaveLength(4);
});

test('a sound that is had too late to be heard in time never begins', async () => {
  const { sent, wish } = await listen();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  let arrive = () => {};
  const late = async () => {
    await vi.waitFor(() => expect(sent('music.ensure')).toHaveLength(1));
    await vi.advanceTimersByTimeAsync(15_000);
    arrive();
  };
  ensure.mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        arrive = () => resolve({ ok: true, status: 0 });
      }),
  );
  expect(await wish({ reward: 'soundscape', input: 'rain' }, late)).toBe(false);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(sent('music.remote')).toEqual([]);
});
