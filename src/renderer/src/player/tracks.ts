/*
 * Collects a recording through the preload bridge into one `Blob`, or hands on the refusal.
 */
import type { MusicTrack } from '../../../shared/media/music';
import type { Answered } from '../../../shared/media/read';

type Streamed = Pick<MusicTrack, 'id' | 'audioVersion'>;

/** Gets a recording from the core, piece by piece. */
export async function fetchTrack({ id, audioVersion }: Streamed): Promise<Answered<{ recording: Blob }>> {
  const { music } = window.api;
  const loaded = await music.load(id, audioVersion);
  if (!loaded.ok) return loaded;
  const pieces: Uint8Array<ArrayBuffer>[] = [];
  // The offset moves by the length of the piece just received, so pieces may differ in size. An
  // empty one would never move it, hence the way out below.
  for (let at = 0; at < loaded.size; at += pieces.at(-1)?.length ?? 0) {
    const piece = await music.read(id, audioVersion, at);
    // Deleted or replaced meanwhile.
    if (!piece?.length) return { ok: false, status: 404 };
    pieces.push(piece as Uint8Array<ArrayBuffer>);
  }
  return { ok: true, recording: new Blob(pieces, { type: loaded.mime }) };
}
