const RATE = 22_050;

const made = new Map<string, Uint8Array>();

/** A calm chord over this note, as a WAV file that sounds from its first sample to its last. */
export function tone(hertz: number, seconds: number): Uint8Array {
  const name = `${hertz} ${seconds}`;
  const file = made.get(name) ?? make(hertz, seconds);
  made.set(name, file);
  return file;
}

function make(hertz: number, seconds: number): Uint8Array {
  const samples = Math.round(RATE * seconds);
  const file = Buffer.alloc(44 + samples * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples * 2, 40);
  // The note, its fifth and its octave, each swelling at a pace of its own.
  const voices = [1, 1.5, 2].map((times, at) => ({ step: (2 * Math.PI * hertz * times) / RATE, swell: 5 + at * 2 }));
  for (let at = 0; at < samples; at++) {
    let level = 0;
    for (const [voice, { step, swell }] of voices.entries()) {
      const breath = 0.75 + 0.25 * Math.cos((2 * Math.PI * at) / (RATE * swell));
      level += (Math.sin(step * at) * breath) / (voice + 1);
    }
    file.writeInt16LE(Math.round(level * 9000), 44 + at * 2);
  }
  return file;
}
