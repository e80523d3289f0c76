/*
 * Answers the pages' calls about music from two stores: a catalogue that falls back on its kept
 * copy, and a file cache with one version of each track. A page calls `load` to bring a track here
 * and learn its size, then `read` for piece after piece. The relay's handlers are merged in, so
 * that pages find everything under one bridge.
 */
import { music } from '../../bridge/music';
import { readMusic } from '../../shared/media/music';
import { isFileId } from '../../shared/media/read';
import { finite, list, record } from '../../shared/read';
import { type HandlersOf, tell } from '../bridge/serve';
import { at } from '../service/address';
import { type CatalogueParts, createCatalogue } from './catalogue';
import { createFileCache, failed } from './fileCache';
import type { Relay } from './relay';

export interface MusicParts extends CatalogueParts {
  /**
   * One scope serves both stores: the file cache needs `onScopeChange`, the catalogue
   * `writeRefused`.
   */
  scope: Parameters<typeof createFileCache>[0]['scope'] & CatalogueParts['scope'];
  /** The service counts what guests hear by installation. */
  installId(): string;
  relay: Relay;
}

/** The part of a track that a page is handed at once: encoded on its way, all of it would hold up the timer. */
const PIECE_BYTES = 256 * 1024;

const LIKE_TIMEOUT_MS = 12_000;

/** Soundscapes for the pages: the catalogue, and tracks that are kept to play without a network. */
export function createMusic(parts: MusicParts) {
  const { callService, installId, relay } = parts;
  const catalogue = createCatalogue(parts, { file: 'music-catalog.json', path: '/api/music/catalog', read: readMusic });
  const tracks = createFileCache(parts, {
    folder: 'music-cache',
    endings: {
      mp3: ['audio/mpeg', 'audio/mp3'],
      m4a: ['audio/mp4', 'audio/x-m4a'],
      aac: ['audio/aac'],
      wav: ['audio/wav', 'audio/x-wav'],
      ogg: ['audio/ogg'],
      weba: ['audio/webm'],
      bin: ['audio/mpeg'],
    },
    otherwise: 'bin',
    unversioned: true,
    // Only the player can tell.
    isSound: () => true,
  });
  // For what is no file id the path stays empty, and it is never requested: the cache answers 404
  // before it looks at the path.
  const wanted = (id: unknown, version: unknown) => ({
    id,
    version,
    path: isFileId(id) ? at`/api/music/tracks/${id}/stream` : '',
    headers: { 'x-tovrin-install': installId() },
  });

  const handlers: HandlersOf<typeof music> = {
    ...relay.handlers,
    catalog: catalogue.get,
    async load([id, version], { page }) {
      // Begins below zero so that 0 percent is told as well. After that only a new whole percent
      // is: of 1000 bytes, 250 and 254 are both 25, and the page hears once.
      let percent = -1;
      const loaded = await tracks.get(wanted(id, version), (received, total) => {
        const now = total > 0 ? Math.floor((received / total) * 100) : 0;
        if (now !== percent) tell(page, music.onDownloadProgress, { trackId: Number(id), received, total });
        percent = now;
      });
      return loaded.ok ? { ok: true, size: loaded.file.size, mime: loaded.file.type } : loaded;
    },
    // Never downloads, so `load` or `ensure` has to come first. A track of 600 000 bytes is read
    // at 0, 262 144 and 524 288, the last piece having 75 712. Null means that the file is not
    // here or went away meanwhile.
    async read([id, version, from]) {
      const file = await tracks.find(id, version);
      return file?.read(Math.max(0, finite(from, 0)), PIECE_BYTES).catch(() => null) ?? null;
    },
    async ensure([id, version]) {
      const loaded = await tracks.get(wanted(id, version));
      return loaded.ok ? { ok: true, status: 0 } : loaded;
    },
    cached: tracks.versions,
    // Anything but a literal true in the reply counts as not liked.
    async like([id]) {
      if (!isFileId(id)) return failed(404);
      const path = at`/api/music/tracks/${id}/like`;
      const outcome = await callService({ method: 'POST', path, timeoutMs: LIKE_TIMEOUT_MS });
      if (outcome.kind === 'signed-out') return failed(401);
      if (outcome.kind !== 'answer') return failed(0);
      return outcome.ok ? { ok: true, liked: record(outcome.body).liked === true } : failed(outcome.status);
    },
    // Entries that are no file ids are dropped, and an empty list deletes every track.
    reconcile([ids]) {
      tracks.keepOnly(list(ids, (id) => (isFileId(id) ? id : undefined)));
      return true;
    },
    purgeTrack([id]) {
      tracks.remove(id);
      return true;
    },
    purge() {
      purge();
      // The catalogue was just deleted with the tracks, so it is fetched again at once, without
      // holding up the answer.
      void catalogue.get();
      return true;
    },
  };
  // The handler of the same name calls this constant, which is set by the time a page can ask.
  const purge = () => {
    tracks.purge();
    catalogue.forget();
  };
  return { handlers, refresh: catalogue.get, purge };
}
