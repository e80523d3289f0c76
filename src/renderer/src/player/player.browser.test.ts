/*
 * Runs the whole player in a browser against a fake core, and judges it by the state it pushes and
 * by the sound that can be measured. Each test starts a player of its own through `startMusic` and
 * sends it commands with `tell`. What a command changes at once is checked directly; what waits
 * for loading, or for a recording to end, is polled.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { keepTimeStill } from '../../../../test/support/time';
import { music as bridge } from '../../../bridge/music';
import type { MusicCatalogue, MusicTrack } from '../../../shared/media/music';
import type { PlayerCommand, PlayerState } from '../../../shared/media/player';
import { ALL } from '../../../shared/media/queue';
import { fakeCore } from '../testing/fakeCore';
import { aTrack } from '../testing/fixtures';
import { CLIP_RATE, clipOf } from './clip';
import { startPlayer } from './player';

const [one, two, three] = [aTrack(1), aTrack(2), aTrack(3)];
const noise = aTrack(9, { kind: 'generative', generatorType: 'pink_noise' });

/**
 * The samples swing between 28 and 228, so none leaves the range of a byte and wraps round.
 */
const toneOf = (seconds: number): Blob =>
  clipOf(Uint8Array.from({ length: CLIP_RATE * seconds }, (_, at) => 128 + 100 * Math.sin(at / 3)));

/** What the core has of a track: a recording, a refusal, or something that is no recording. */
type Kept = Blob | number;

async function startMusic(recordings: Record<number, Kept>) {
  const files = new Map<number, ArrayBuffer | number>();
  for (const [id, kept] of Object.entries(recordings)) {
    files.set(Number(id), typeof kept === 'number' ? kept : await kept.arrayBuffer());
  }
  // A load waits for the promise under its id; ids without one go on at once. The file is looked
  // up only after the wait, so a change made meanwhile counts.
  const waiting = new Map<number, Promise<void>>();
  let state = {} as PlayerState;
  const core = fakeCore({
    music: {
      async load(id) {
        await waiting.get(id);
        const file = files.get(id) ?? 404;
        return typeof file === 'number'
          ? { ok: false, status: file }
          : { ok: true, size: file.byteLength, mime: 'audio/wav' };
      },
      // At most 3000 bytes come per call, so a longer recording has to be read in several pieces.
      read: (id, _, from) => new Uint8Array(files.get(id) as ArrayBuffer).slice(from, from + 3000),
      ensure: () => ({ ok: true, status: 0 }),
      purgeTrack: () => true,
      // There is no earlier notice to carry over, so the numbers of the offline notices start at
      // 1.
      getState: () => null,
      pushState: (changed) => {
        state = { ...state, ...changed };
      },
    },
  });
  startPlayer();
  const tell = (...command: PlayerCommand) => core.tell(bridge.onRemote, ...command);
  onTestFinished(() => tell('stop'));
  // The queue first arrives with the full state, which is pushed once `getState` has answered.
  // Until then `state` is an empty object.
  await expect.poll(() => state.queue).toBeDefined();

  return {
    core,
    files,
    tell,
    play: (track: MusicTrack, queue = [one, two, three]) => tell('play', { track, queue, scope: ALL }),
    state: () => state,
    now: () => `${state.track?.id ?? 'nothing'} ${state.playing ? 'plays' : 'rests'}`,
    /** Lets a track wait for the core; returns what lets it come. */
    hold(id: number) {
      let letGo = () => {};
      waiting.set(id, new Promise((resolve) => (letGo = resolve)));
      // A promise runs its executor at once, so `letGo` is already the real resolver here.
      return letGo;
    },
  };
}

/** How loud it is just now. */
async function loudness(): Promise<number> {
  // Without a source and without a noise made before, there is no stream, which counts as silence.
  const stream = window.tovrinPlayer?.listen();
  if (!stream) return 0;
  const context = new AudioContext();
  // At 48000 Hz, 8192 samples cover about 0.17 s. After the 0.4 s below they all date from after
  // the stream was connected.
  const analyser = new AnalyserNode(context, { fftSize: 8192 });
  context.createMediaStreamSource(stream).connect(analyser);
  // By the clock of the sound: a busy machine may need longer until there is any.
  await expect.poll(() => context.currentTime, { interval: 10 }).toBeGreaterThan(0.4);
  const samples = new Float32Array(analyser.fftSize);
  analyser.getFloatTimeDomainData(samples);
  // Polling calls this again and again, and open contexts would pile up.
  await context.close();
  return Math.max(...samples.map(Math.abs));
}

test('tracks and noises sound, one follows the other, and after a stop there is silence', async () => {
  const { play, now, tell, state } = await startMusic({ 1: toneOf(6), 2: toneOf(6) });
  play(one);
  await expect.poll(now).toBe('1 plays');
  expect(state()).toMatchObject({ duration: 6, recents: [one], loadingId: null });
  await expect.poll(loudness).toBeGreaterThan(0.1);
  // Also while the user changes the volume.
  const drag = () => tell('setVolume', { v: state().volume === 0.8 ? 0.9 : 0.8 });
  // The volume changes on every poll, far more often than the position is told. If each change
  // restarted the player's interval of 1000 ms, it would never fire and `currentTime` would stay
  // at 0.
  await expect
    .poll(() => {
      drag();
      return state().currentTime;
    })
    .toBeGreaterThan(0.5);
  tell('seek', { seconds: 4 });
  expect(state().currentTime).toBe(4);

  play(noise, [noise]);
  await expect.poll(now).toBe('9 plays');
  expect(state()).toMatchObject({ duration: 0, currentTime: 0, recents: [noise, one] });
  await expect.poll(loudness).toBeGreaterThan(0.01);
  tell('toggle');
  expect(now()).toBe('9 rests');
  await expect.poll(loudness).toBe(0);
  tell('stop');
  expect([now(), await loudness()]).toEqual(['nothing rests', 0]);
});

test('a list goes on by itself, and rests at its end; one that loops does not', async () => {
  const short = toneOf(0.3);
  const { play, now, tell, state, core } = await startMusic({ 1: short, 2: short, 3: short });
  play(two);
  await expect.poll(now).toBe('2 plays');
  // Track 3 is fetched ahead as soon as track 2 begins, not when it ends.
  expect(core.sent('music.ensure')).toEqual([[3, undefined]]);
  await expect.poll(now).toBe('3 plays');
  await expect.poll(now).toBe('3 rests');
  // The loop goes from off to all. The toggle then plays track 3 once more from its start, and at
  // its end the list wraps round to track 1.
  tell('cycleLoop');
  tell('toggle');
  await expect.poll(now).toBe('1 plays');
  tell('setQueue', { queue: [], scope: ALL, favoritesOnly: false });
  await expect.poll(now).toBe('1 rests');
  expect([localStorage.getItem('tovrin.music.loop'), state().loopMode]).toEqual(['all', 'all']);
});

test('"next" passes over what needs a network, and tells of it once; a pressed track says so itself', async () => {
  const { play, now, tell, state, core, files } = await startMusic({ 1: toneOf(6), 2: 0, 3: 0 });
  play(one);
  await expect.poll(now).toBe('1 plays');
  play(two);
  await expect.poll(() => state().offline).toEqual({ n: 1, kind: 'pressed', title: 'Track 2' });
  expect(now()).toBe('1 plays');
  tell('next');
  await expect.poll(() => state().offline).toEqual({ n: 2, kind: 'skipping', title: 'Track 1' });
  // Track 1 loads, and the pressed track 2 is tried once. "Next" tries 2 and 3 twice each before
  // it passes them over, and ends at 1 again.
  expect(core.sent('music.load').map(([id]) => id)).toEqual([1, 2, 2, 2, 3, 3, 1]);
  tell('next');
  // The second "next" adds five loads, 2, 2, 3, 3 and 1, to the seven before. Its skipping has
  // been told already, so the notice keeps number 2.
  await expect.poll(() => core.sent('music.load').length).toBe(12);
  await expect.poll(() => state().loadingId).toBeNull();
  expect(state().offline?.n).toBe(2);

  // Now all three fail. Three skips are allowed, so 2, 3 and 1 are passed over, and the search
  // ends at 2 again, which the notice names.
  files.set(1, 0);
  tell('next');
  await expect.poll(() => state().offline).toEqual({ n: 3, kind: 'none', title: 'Track 2' });
  expect(now()).toBe('1 plays');
});

test('what is no recording is deleted, and left out or told of; a refusal says nothing', async () => {
  const { play, now, tell, state, core } = await startMusic({ 1: toneOf(6), 2: new Blob(['<html>']), 3: 403 });
  play(two);
  await expect.poll(() => state().error).toBe('music.loadError');
  expect([now(), core.sent('music.purgeTrack')]).toEqual(['nothing rests', [[2]]]);
  play(one);
  await expect.poll(now).toBe('1 plays');
  play(three);
  await expect.poll(() => state().loadingId).toBeNull();
  expect([now(), state().error]).toEqual(['1 plays', null]);
  tell('next');
  // One deletion comes from the pressed track, two from "next", which opens track 2 a second time
  // before it moves on.
  await expect.poll(() => core.sent('music.purgeTrack').length).toBe(3);
  await expect.poll(() => state().loadingId).toBeNull();
  expect([now(), state().error]).toEqual(['1 plays', null]);
});

test('of several tracks the one chosen last plays, whichever comes first; after a stop, none', async () => {
  const { play, now, tell, state, hold } = await startMusic({ 1: toneOf(6), 2: toneOf(6) });
  const putAway = vi.spyOn(URL, 'revokeObjectURL');
  const letGo = hold(1);
  play(one);
  play(two);
  await expect.poll(now).toBe('2 plays');
  letGo();
  // The first load of track 1 still has its own promise; this one holds only the load that
  // follows.
  const letGoAgain = hold(1);
  play(one);
  expect(state().loadingId).toBe(1);
  tell('stop');
  letGoAgain();
  // The one that played, and both that came too late.
  await expect.poll(() => putAway.mock.calls.length).toBe(3);
  expect([now(), state().loadingId]).toEqual(['nothing rests', null]);
});

test('a track that the service withdraws plays to its end; another recording takes its place at once', async () => {
  const { play, now, tell, state, files } = await startMusic({ 1: toneOf(0.7), 2: toneOf(6) });
  const catalogue = (...tracks: MusicTrack[]): MusicCatalogue => ({ categories: [], tracks });
  tell('cycleLoop');
  play(one);
  await expect.poll(now).toBe('1 plays');
  // Track 1 is gone from the catalogue but still plays, so the stop is put off and the loop set
  // aside. Once the track is back, the loop returns to "all".
  tell('catalogReconcile', { changedId: 1, catalog: catalogue(two) });
  expect(state()).toMatchObject({ pendingStop: true, loopMode: 'off', queue: [two] });
  tell('catalogReconcile', { changedId: null, catalog: catalogue(one, two) });
  expect(state()).toMatchObject({ pendingStop: false, loopMode: 'all' });
  tell('catalogReconcile', { changedId: 1, catalog: catalogue(two) });
  await expect.poll(now).toBe('nothing rests');

  play(two);
  await expect.poll(now).toBe('2 plays');
  // The new file has to be there first: a changed `audioVersion` makes the player load the track
  // at once.
  files.set(2, await toneOf(3).arrayBuffer());
  tell('catalogReconcile', { changedId: 2, catalog: catalogue({ ...two, audioVersion: 'b' }) });
  await expect.poll(() => state().duration).toBe(3);
  expect(now()).toBe('2 plays');
});

test('a track that has ended does not begin anew while the next is on its way, and is soon not shown as playing', async () => {
  const { play, now, state, hold } = await startMusic({ 1: toneOf(0.5), 2: toneOf(6), 3: 403 });
  const letGo = hold(2);
  // Only timeouts are faked, and before the track ends, so that the timer for the gap is caught.
  // The recording itself still plays in real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  keepTimeStill();
  play(one);
  await expect.poll(() => state().loadingId).toBe(2);
  expect([await loudness(), now()]).toEqual([0, '1 plays']);
  // Another choice of the user meanwhile changes nothing of that.
  play(three);
  // The end of track 1 set a timer of 500 ms, after which it is no longer shown as playing. The
  // refusal of track 3 leads to the same result.
  vi.advanceTimersByTime(500);
  await expect.poll(now).toBe('1 rests');
  letGo();
});

test('who pauses while a track is on its way does not hear it', async () => {
  const { play, now, tell, state, hold } = await startMusic({ 1: toneOf(6), 2: toneOf(6) });
  play(one);
  await expect.poll(now).toBe('1 plays');
  const letGo = hold(2);
  tell('next');
  expect(state().loadingId).toBe(2);
  // The pause has to come after "next", since each new play clears an earlier one. Track 1 is
  // still current here, yet the pause also holds for track 2.
  tell('toggle');
  letGo();
  await expect.poll(now).toBe('2 rests');
  tell('toggle');
  expect(now()).toBe('2 plays');
});

test('a noise that the system has stopped sounds again', async () => {
  const contexts: AudioContext[] = [];
  const { AudioContext } = window;
  vi.stubGlobal(
    'AudioContext',
    class extends AudioContext {
      constructor(options?: AudioContextOptions) {
        super(options);
        contexts.push(this);
      }
    },
  );
  onTestFinished(() => void vi.unstubAllGlobals());
  const { play, now } = await startMusic({});
  // Preparing the noise creates the player's context, before `loudness` makes any, so it is
  // `contexts[0]`.
  play(noise, [noise]);
  await expect.poll(now).toBe('9 plays');
  await expect.poll(loudness).toBeGreaterThan(0.01);
  // Suspended from outside while the noise is still wanted, the context has to be resumed by the
  // player's own state handler.
  await contexts[0]?.suspend();
  await expect.poll(() => contexts[0]?.state).toBe('running');
});
