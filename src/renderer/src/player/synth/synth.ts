import { clamp, finite, type Json } from '../../../../shared/read';
import noiseScript from './noise?worker&url';

/** How a soundscape is made: a kind of sound, and what tunes it. */
export interface Recipe {
  type: string;
  params: Json;
}

/** Makes endless sounds in an audio context that it is given; one that is offline renders seconds of them at once. */
export interface Synth {
  /** The node that leads to the ears. */
  readonly output: AudioNode;
  readonly sounds: boolean;
  /** Loads what the sound needs; fails when it cannot be made. */
  prepare(recipe: Recipe): Promise<void>;
  /**
   * Fades the sound in, and whatever sounded before out; one that sounds already goes on. Fails as `prepare` does. Of
   * several calls the last counts.
   */
  play(recipe: Recipe): Promise<void>;
  /** Fades out. */
  stop(): void;
  /** 0 to 1. */
  setVolume(volume: number): void;
}

export const FADE_IN = 0.4;
export const FADE_OUT = 0.25;
/** A change reaches the audio thread a little later; a change that began in the past would begin with a jump. */
const AHEAD = 0.02;

interface Voice {
  key: string;
  level: GainNode;
  target: number;
  startsAt: number;
  end(at: number): void;
}

const keyOf = ({ type, params }: Recipe) => `${type}:${JSON.stringify(params)}`;

export function createSynth(context: BaseAudioContext): Synth {
  const master = new GainNode(context);
  master.connect(context.destination);
  let loading: Promise<void> | null = null;
  let voice: Voice | null = null;
  let calls = 0;

  /** A name can be registered only once in a context. */
  async function loadNoise(): Promise<void> {
    loading ??= context.audioWorklet.addModule(noiseScript);
    try {
      await loading;
    } catch (error) {
      loading = null;
      throw error;
    }
  }

  function retire(): void {
    if (!voice) return;
    const { level, target, startsAt, end } = voice;
    voice = null;
    const at = context.currentTime + AHEAD;
    level.gain.cancelAndHoldAtTime(at);
    level.gain.setValueAtTime(target * clamp((at - startsAt) / FADE_IN, 0, 1), at);
    level.gain.linearRampToValueAtTime(0, at + FADE_OUT);
    end(at + FADE_OUT);
    // Meanwhile it is audible.
    setTimeout(() => level.disconnect(), (AHEAD + FADE_OUT) * 1000 + 50);
  }

  const prepare = async (recipe: Recipe): Promise<void> => {
    if (needsNoise(recipe)) await loadNoise();
  };

  return {
    output: master,
    prepare,
    get sounds() {
      return voice !== null;
    },
    async play(recipe) {
      const call = ++calls;
      const key = keyOf(recipe);
      if (voice?.key === key) return;
      await prepare(recipe);
      if (call !== calls) return;
      retire();
      const level = new GainNode(context, { gain: 0 });
      const end = build(recipe, context, level);
      level.connect(master);
      const startsAt = context.currentTime + AHEAD;
      const target = read(recipe.params, 'gain', 0.15, 0, 1);
      level.gain.setValueAtTime(0, startsAt);
      level.gain.linearRampToValueAtTime(target, startsAt + FADE_IN);
      voice = { key, level, target, startsAt, end };
    },
    stop() {
      calls += 1;
      retire();
    },
    setVolume: (volume) => void master.gain.setTargetAtTime(clamp(volume, 0, 1), context.currentTime, 0.04),
  };
}

const read = (params: Json, name: string, otherwise: number, low: number, high: number): number =>
  clamp(finite(params[name], otherwise), low, high);

const bedOf = (params: Json): number => read(params, 'bed', 0.45, 0, 1);

const needsNoise = ({ type, params }: Recipe): boolean => type !== 'binaural' || bedOf(params) > 0;

/** Joins what makes the sound, and lets it into `out`; answers what ends it at a time. */
function build({ type, params }: Recipe, context: BaseAudioContext, out: AudioNode): (at: number) => void {
  if (type === 'binaural') return buildTones(params, context, out);
  const { node, end } = noise(context, type === 'pink_noise' ? 'pink' : type === 'brown_noise' ? 'brown' : 'white');
  const filters = (FILTERS[type] ?? []).map((options) => new BiquadFilterNode(context, options));
  let last: AudioNode = node;
  for (const next of [...filters, out]) last = last.connect(next);
  return end;
}

const FILTERS: Readonly<Record<string, BiquadFilterOptions[]>> = {
  grey_noise: [
    { type: 'peaking', frequency: 3500, Q: 0.7, gain: -9 },
    { type: 'lowshelf', frequency: 200, gain: 4 },
    { type: 'highshelf', frequency: 10_000, gain: 4 },
  ],
  green_noise: [
    { type: 'peaking', frequency: 500, Q: 0.8, gain: 8 },
    { type: 'lowpass', frequency: 2200, Q: 0.4 },
  ],
};

function noise(context: BaseAudioContext, type: 'white' | 'pink' | 'brown') {
  const node = new AudioWorkletNode(context, 'tovrin-noise', {
    numberOfInputs: 0,
    outputChannelCount: [2],
    processorOptions: { type },
  });
  return { node, end: (at: number) => node.port.postMessage(at) };
}

/** A tone for each ear; the beat that is heard between them is the difference. */
function buildTones(params: Json, context: BaseAudioContext, out: AudioNode): (at: number) => void {
  const carrier = read(params, 'carrier', 250, 20, 1500);
  const beat = read(params, 'beat', 10, 0.5, 40);
  const bed = bedOf(params);
  const tones = new GainNode(context, { gain: 0.5 });
  tones.connect(out);
  const ears = [
    { frequency: carrier, pan: -1 },
    { frequency: carrier + beat, pan: 1 },
  ].map(({ frequency, pan }) => {
    const tone = new OscillatorNode(context, { frequency });
    tone.connect(new StereoPannerNode(context, { pan })).connect(tones);
    return tone;
  });
  const swell = new OscillatorNode(context, { frequency: 0.07 });
  swell.connect(new GainNode(context, { gain: 0.16 })).connect(tones.gain);
  const oscillators = [...ears, swell];
  for (const oscillator of oscillators) oscillator.start();

  const under = bed > 0 ? noise(context, 'pink') : null;
  under?.node.connect(new GainNode(context, { gain: bed })).connect(out);
  return (at) => {
    for (const oscillator of oscillators) oscillator.stop(at);
    under?.end(at);
  };
}
