import { silentClip } from './clip';
import { createSynth, type Recipe, type Synth } from './synth/synth';

/** A recording that can be played, or how a sound is made. */
export type SoundSource = { recording: HTMLAudioElement; duration: number } | { recipe: Recipe };

/** The sound from the loudspeakers: one source at a time. */
export interface Sound {
  /** Fails for what is no recording. */
  open(recording: Blob): Promise<SoundSource>;
  /** Fails when the sound cannot be made. */
  prepare(recipe: Recipe): Promise<SoundSource>;
  /** Takes the place of the source before. */
  use(source: SoundSource | null): void;
  /** For one that was opened and is not used. */
  drop(source: SoundSource): void;
  apply(wanted: Wanted): void;
  /** Whether the recording has come to its end, and nothing has taken its place yet. */
  isOver(): boolean;
  /** In seconds; 0 for a sound without an end. */
  position(): number;
  seek(seconds: number): void;
  /** For tests: the sound as a stream. */
  listen(): MediaStream | null;
}

interface Wanted {
  playing: boolean;
  volume: number;
  loops: boolean;
}

interface Events {
  /** The recording has come to its end. */
  onEnded(): void;
  /** The recording breaks off, or the sound cannot be made. */
  onFailed(): void;
  /** The system has paused it, or never let it begin. */
  onPaused(): void;
}

/** After the last sound has faded. */
const REST_MS = 400;
const WAKE_MS = 3000;

export function createSound({ onEnded, onFailed, onPaused }: Events): Sound {
  let source: SoundSource | null = null;
  let heard: { context: AudioContext; synth: Synth } | null = null;
  let anchor: HTMLAudioElement | null = null;
  let wanted: Wanted = { playing: false, volume: 1, loops: false };
  let isOver = false;

  function graph() {
    if (!heard) {
      // Nobody waits for a noise: long buffers let the processor sleep.
      const context = new AudioContext({ latencyHint: 'playback' });
      // Where the loudspeaker is gone, the system stops it by itself.
      context.onstatechange = () => {
        if (context.state !== 'running' && isNoiseWanted()) wake(context).catch(onPaused);
      };
      heard = { context, synth: createSynth(context) };
    }
    return heard;
  }

  /** Fails when nothing can be heard from it. */
  async function wake(context: AudioContext): Promise<void> {
    await Promise.race([context.resume(), new Promise((resolve) => setTimeout(resolve, WAKE_MS))]);
    if (context.state !== 'running' && wanted.playing) throw new Error('The sound does not start');
  }

  function playNoise(recipe: Recipe): void {
    const { context, synth } = graph();
    const mine = source;
    wake(context)
      .then(() => {
        if (wanted.playing && source === mine) return synth.play(recipe);
      })
      .catch(() => {
        if (wanted.playing && source === mine) onFailed();
      });
  }

  function restNoise(): void {
    if (heard?.context.state !== 'running') return;
    const { context, synth } = heard;
    synth.stop();
    setTimeout(() => {
      if (!synth.sounds && !isNoiseWanted()) context.suspend().catch(() => undefined);
    }, REST_MS);
  }
  const isNoiseWanted = () => wanted.playing && source !== null && 'recipe' in source;

  /** The system's media keys reach only a page with an element that plays. */
  function holdKeys(on: boolean): void {
    if (on) {
      anchor ??= Object.assign(new Audio(URL.createObjectURL(silentClip())), { loop: true });
      anchor.play().catch(() => undefined);
    } else anchor?.pause();
  }

  function play(element: HTMLAudioElement): void {
    element.play().catch((error: DOMException) => {
      // One that was paused or replaced before it began.
      if (error.name !== 'AbortError' && wanted.playing && isCurrent(element)) onPaused();
    });
  }
  const isCurrent = (element: HTMLAudioElement) =>
    source !== null && 'recording' in source && source.recording === element;

  function drop(old: SoundSource): void {
    if (!('recording' in old)) return;
    const { recording } = old;
    recording.pause();
    URL.revokeObjectURL(recording.src);
    recording.removeAttribute('src');
    recording.load();
  }

  function apply(): void {
    const { playing, volume, loops } = wanted;
    if (source && 'recording' in source) {
      const { recording } = source;
      recording.volume = volume;
      recording.loop = loops;
      if (!playing) isOver = false;
      // One that has ended would begin anew while the next is on its way.
      if (playing && recording.paused && !isOver) play(recording);
      else if (!playing && !recording.paused) recording.pause();
    }
    const recipe = playing && source && 'recipe' in source ? source.recipe : null;
    holdKeys(recipe !== null);
    if (recipe) playNoise(recipe);
    else restNoise();
    heard?.synth.setVolume(volume);
  }

  return {
    async open(blob) {
      const element = new Audio(URL.createObjectURL(blob));
      element.preload = 'auto';
      const opened = { recording: element, duration: 0 };
      await new Promise((resolve, reject) => {
        element.oncanplay = resolve;
        element.onerror = reject;
      }).catch((error) => {
        drop(opened);
        throw error;
      });
      element.oncanplay = null;
      element.onerror = () => isCurrent(element) && onFailed();
      element.onended = () => {
        if (!isCurrent(element)) return;
        isOver = true;
        onEnded();
      };
      element.onpause = () => {
        if (isCurrent(element) && wanted.playing && !element.ended) onPaused();
      };
      opened.duration = Number.isFinite(element.duration) ? element.duration : 0;
      return opened;
    },
    async prepare(recipe) {
      await graph().synth.prepare(recipe);
      return { recipe };
    },
    use(next) {
      const old = source;
      source = next;
      isOver = false;
      if (old) drop(old);
      apply();
    },
    drop,
    isOver: () => isOver,
    apply(next) {
      wanted = next;
      apply();
    },
    position: () => (source && 'recording' in source ? source.recording.currentTime : 0),
    seek(seconds) {
      if (source && 'recording' in source) source.recording.currentTime = seconds;
    },
    listen() {
      if (source && 'recording' in source) {
        return (source.recording as HTMLAudioElement & { captureStream(): MediaStream }).captureStream();
      }
      if (!heard) return null;
      const out = heard.context.createMediaStreamDestination();
      heard.synth.output.connect(out);
      return out.stream;
    },
  };
}
