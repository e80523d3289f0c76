/**
 * Makes noise, sample by sample, on the audio thread. It stays a file of its own: the pages' policy lets no script in that
 * comes as an address.
 */

/** The globals of the audio thread; the types of pages know nothing of them. */
declare const registerProcessor: (name: string, processor: unknown) => void;
declare const AudioWorkletProcessor: new () => { readonly port: MessagePort };
declare const currentTime: number;

type Colour = 'white' | 'pink' | 'brown';

class Noise extends AudioWorkletProcessor {
  private readonly colour: Colour;
  private readonly b = new Float64Array(7);
  private brown = 0;
  private endsAt = Number.POSITIVE_INFINITY;

  constructor({ processorOptions }: { processorOptions?: { type?: Colour } }) {
    super();
    this.colour = processorOptions?.type ?? 'white';
    this.port.onmessage = ({ data }) => {
      this.endsAt = data;
    };
  }

  /** Answers whether it is still needed; only disconnected, it would go on for ever. */
  process(_inputs: unknown, [output]: Float32Array[][]): boolean {
    if (currentTime >= this.endsAt) return false;
    const first = output?.[0];
    if (!first) return true;
    if (this.colour === 'pink') this.fillPink(first);
    else if (this.colour === 'brown') this.fillBrown(first);
    else for (let at = 0; at < first.length; at++) first[at] = Math.random() - 0.5;
    for (let channel = 1; channel < output.length; channel++) output[channel]?.set(first);
    return true;
  }

  /** Paul Kellet's refined filter. */
  private fillPink(samples: Float32Array): void {
    let [b0 = 0, b1 = 0, b2 = 0, b3 = 0, b4 = 0, b5 = 0, b6 = 0] = this.b;
    for (let at = 0; at < samples.length; at++) {
      const white = Math.random() * 2 - 1;
      b0 = 0.99886 * b0 + white * 0.0555179;
      b1 = 0.99332 * b1 + white * 0.0750759;
      b2 = 0.969 * b2 + white * 0.153852;
      b3 = 0.8665 * b3 + white * 0.3104856;
      b4 = 0.55 * b4 + white * 0.5329522;
      b5 = -0.7616 * b5 - white * 0.016898;
      samples[at] = (b0 + b1 + b2 + b3 + b4 + b5 + b6 + white * 0.5362) * 0.11;
      b6 = white * 0.115926;
    }
    const { b } = this;
    b[0] = b0;
    b[1] = b1;
    b[2] = b2;
    b[3] = b3;
    b[4] = b4;
    b[5] = b5;
    b[6] = b6;
  }

  private fillBrown(samples: Float32Array): void {
    let { brown } = this;
    for (let at = 0; at < samples.length; at++) {
      brown = (brown + 0.02 * (Math.random() * 2 - 1)) / 1.02;
      samples[at] = 3.5 * brown;
    }
    this.brown = brown;
  }
}

registerProcessor('tovrin-noise', Noise);
