export const CLIP_RATE = 8000;
/** Media keys pass over anything shorter than 5 s. */
const SECONDS = 10;

/** A WAV file of these samples, each a byte; 128 is silence. */
export function clipOf(samples: Uint8Array<ArrayBuffer>): Blob {
  const head = new DataView(new ArrayBuffer(44));
  const write = (at: number, word: string) => {
    for (let letter = 0; letter < word.length; letter++) head.setUint8(at + letter, word.charCodeAt(letter));
  };
  write(0, 'RIFF');
  head.setUint32(4, 36 + samples.length, true);
  write(8, 'WAVEfmt ');
  head.setUint32(16, 16, true);
  head.setUint16(20, 1, true);
  head.setUint16(22, 1, true);
  head.setUint32(24, CLIP_RATE, true);
  head.setUint32(28, CLIP_RATE, true);
  head.setUint16(32, 1, true);
  head.setUint16(34, 8, true);
  write(36, 'data');
  head.setUint32(40, samples.length, true);
  return new Blob([head, samples], { type: 'audio/wav' });
}

export const silentClip = (): Blob => clipOf(new Uint8Array(CLIP_RATE * SECONDS).fill(128));
