/*
 * Renders the synth offline, much faster than it would play, and judges the samples by
 * measurement. `render` starts a first recipe and acts on the synth at set times; `power`,
 * `loudest` and `jump` then turn a stretch from `part` into a number. The bounds lean on the
 * synth's own timing: a change begins 0.02 s after it is asked for, and the fades last `FADE_IN`
 * and `FADE_OUT`.
 */
import { describe, expect, test } from 'vitest';
import { createSynth, FADE_IN, FADE_OUT, type Recipe, type Synth } from './synth';

const RATE = 44_100;

const recipe = (type: string, params = {}): Recipe => ({ type, params: { gain: 1, ...params } });

/** Seconds of sound, with what happens on the way. */
async function render(seconds: number, first: Recipe, later: Record<number, (synth: Synth) => unknown> = {}) {
  const context = new OfflineAudioContext(2, RATE * seconds, RATE);
  const synth = createSynth(context);
  for (const [at, act] of Object.entries(later)) {
    // Rendering halts at this time until `resume`, so an act that has to load something still
    // takes effect at its moment. The halts have to be booked before rendering starts.
    void context.suspend(Number(at)).then(async () => {
      await act(synth);
      await context.resume();
    });
  }
  await synth.play(first);
  const sound = await context.startRendering();
  return [sound.getChannelData(0), sound.getChannelData(1)] as const;
}

/** How much of a sound lies at this pitch. */
function power(samples: Float32Array, hertz: number): number {
  // Goertzel's algorithm: a resonator tuned to one pitch runs over the samples, and its last two
  // values give the power there without a whole Fourier transform.
  const turn = 2 * Math.cos((2 * Math.PI * hertz) / RATE);
  let [before, last] = [0, 0];
  for (const sample of samples) [before, last] = [last, sample + turn * last - before];
  return (before * before + last * last - turn * before * last) / samples.length;
}

const loudest = (samples: Float32Array): number =>
  samples.reduce((peak, sample) => Math.max(peak, Math.abs(sample)), 0);

/** The largest step between two samples: a click is one. */
const jump = (samples: Float32Array): number =>
  samples.reduce((most, sample, at) => Math.max(most, Math.abs(sample - (samples[at - 1] ?? sample))), 0);

const part = (samples: Float32Array, from: number, to: number) => samples.subarray(from * RATE, to * RATE);

describe('noise', () => {
  test.each([
    ['white', 0],
    ['pink', -3],
    ['brown', -6],
  ])('of the colour %s changes by %i dB with each octave', async (colour, slope) => {
    const [samples] = await render(13, recipe(`${colour}_noise`));
    const octaves = [500, 1000, 2000, 4000, 8000].map((octave) => {
      let sum = 0;
      // One spectrum of noise is itself random, so 48 quarter seconds and eight pitches around
      // each octave are summed. The first second is left out, as the fade in would count in it.
      for (let from = 1; from < 13; from += 0.25) {
        for (let step = 0; step < 8; step++)
          sum += power(part(samples, from, from + 0.25), octave * 2 ** (step / 16 - 0.25));
      }
      return 10 * Math.log10(sum);
    });
    // Five octaves have four steps between them: a fall of 12 dB from 500 to 8000 Hz is -3 for
    // each.
    const fall = ((octaves.at(-1) ?? 0) - (octaves[0] ?? 0)) / (octaves.length - 1);
    expect(fall).toBeGreaterThan(slope - 0.6);
    expect(fall).toBeLessThan(slope + 0.6);
    expect(loudest(samples)).toBeLessThan(3.5);
  });

  test('fades in and out, is followed without a gap, and leaves silence', async () => {
    const [left, right] = await render(4, recipe('pink_noise'), {
      1: (synth) => synth.play(recipe('brown_noise', { gain: 0.5 })),
      2: (synth) => synth.stop(),
      3: (synth) => synth.play(recipe('who knows')),
    });
    // The fade begins at 0.02 s, so by 0.03 s the gain has come only to 0.01 / 0.4, a fortieth of
    // its target.
    expect(loudest(part(left, 0, 0.03))).toBeLessThan(loudest(part(left, FADE_IN + 0.1, 0.9)) / 5);
    // Here the old sound is still fading out, until 1.27 s, while the new one rises.
    expect(loudest(part(left, 1.15, 1.2))).toBeGreaterThan(0.01);
    expect(loudest(part(left, 2 + FADE_OUT + 0.05, 3))).toBe(0);
    // An unknown type falls back to white noise, which reaches 0.5 at full gain; its fade in has
    // ended at 3.42 s.
    expect(loudest(part(left, 3.6, 4))).toBeGreaterThan(0.45);
    expect(left).toEqual(right);
  });
});

describe('two tones', () => {
  // With no bed there is no noise below the tones, which would blur the measurement.
  const tones = (carrier: number) => recipe('binaural', { carrier, beat: 16, bed: 0 });

  test('reach an ear each, and differ by the beat', async () => {
    const [left, right] = await render(2, tones(200));
    // In exactly one second both 200 and 216 Hz make whole turns, so neither tone leaks into the
    // other's reading.
    const ears = [left, right].map((samples) => [200, 216].map((hertz) => power(part(samples, 0.5, 1.5), hertz)));
    const [[low = 0, strange = 0] = [], [other = 0, high = 0] = []] = ears;
    expect(low / strange).toBeGreaterThan(1000);
    expect(high / other).toBeGreaterThan(1000);
  });

  test('give way to others without a jump, and one that sounds already goes on', async () => {
    const [steady] = await render(2, tones(200), { 1: (synth) => synth.play(tones(200)) });
    const [changed] = await render(2, tones(200), {
      // This falls into the first fade in, which stands near (0.22 - 0.02) / 0.4, half its target.
      // The fade out has to begin from there, not from the full level.
      0.2: (synth) => synth.play(tones(190)),
      1: (synth) => synth.play(tones(180)),
      1.5: (synth) => synth.stop(),
    });
    // A sine has steps of its own between samples, so the undisturbed tone sets the measure; a
    // click would stand out above it.
    expect(jump(changed)).toBeLessThan(jump(steady) * 1.3);
    expect(loudest(part(steady, 1, 1.3))).toBeGreaterThan(loudest(part(steady, 0.6, 1)) * 0.95);
    expect(loudest(part(changed, 1.8, 2))).toBe(0);
  });
});

// Both `play` calls are still waiting for `prepare` when `stop` raises the call count, so each
// finds itself outdated and builds nothing.
test('of several sounds that are asked for at once only the last is heard', async () => {
  const [left] = await render(2, recipe('white_noise'), {
    1: (synth) => Promise.all([synth.play(recipe('pink_noise')), synth.play(recipe('brown_noise')), synth.stop()]),
  });
  expect(loudest(part(left, 1.4, 2))).toBe(0);
});
