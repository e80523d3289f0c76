import type { backgrounds } from '../../bridge/backgrounds';
import { isFileId } from '../../shared/media/read';
import { readBackgrounds, readBackgroundsInfo, readJourney } from '../../shared/media/scenes';
import { isRecord, list } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import { at } from '../service/address';
import { type CatalogueParts, createCatalogue } from './catalogue';
import { createFileCache, type FileCache, failed } from './fileCache';

interface Parts extends CatalogueParts {
  scope: Parameters<typeof createFileCache>[0]['scope'] & CatalogueParts['scope'];
}

const TYPES = {
  jpg: ['image/jpeg', 'image/jpg'],
  png: ['image/png'],
  webp: ['image/webp'],
  gif: ['image/gif'],
  avif: ['image/avif'],
  svg: ['image/svg+xml'],
};

/** How pictures begin. A page of somebody in between, kept as a picture, would leave the place empty for ever. */
const BEGINNINGS =
  /^(\xff\xd8\xff|\x89PNG|GIF8|RIFF.{4}WEBP|.{4}ftyp|(\xef\xbb\xbf)?\s*<(\?xml|!--|!DOCTYPE svg|svg))/s;

const isPicture = (start: Uint8Array): boolean => BEGINNINGS.test(Buffer.from(start).toString('latin1'));

const READ_TIMEOUT_MS = 15_000;

/** Pictures behind the pet and of the journey, for the pages. */
export function createPictures(parts: Parts) {
  const { callService } = parts;
  const catalogue = createCatalogue(parts, {
    file: 'bg-catalog.json',
    path: '/api/backgrounds/catalog',
    read: readBackgrounds,
  });
  const cache = (folder: string) =>
    createFileCache(parts, { folder, endings: TYPES, otherwise: 'jpg', unversioned: false, isSound: isPicture });
  const images = cache('bg-cache');
  const previews = cache('bg-preview-cache');
  const scenes = cache('journey-scene-cache');
  const elements = cache('journey-element-cache');

  async function result(files: FileCache, id: unknown, version: unknown, path: string) {
    const got = await files.get({ id, version, path });
    if (!got.ok) return got;
    const { type, size, read } = got.file;
    const bytes = await read(0, size).catch(() => null);
    if (!bytes) return failed(502);
    return { ok: true as const, url: `data:${type};base64,${Buffer.from(bytes).toString('base64')}` };
  }
  const picture = async (...wanted: Parameters<typeof result>): Promise<string | null> => {
    const got = await result(...wanted);
    return got.ok ? got.url : null;
  };
  const full = (id: unknown) => (isFileId(id) ? at`/api/backgrounds/${id}/image` : '');

  async function ask<T>(path: string, read: (body: unknown) => T) {
    const outcome = await callService({ path, as: 'anybody', aside: true, timeoutMs: READ_TIMEOUT_MS });
    if (outcome.kind !== 'answer') return failed(0);
    if (!outcome.ok) return failed(outcome.status);
    return isRecord(outcome.body) ? { ok: true as const, data: read(outcome.body) } : failed(502);
  }

  const handlers: HandlersOf<typeof backgrounds> = {
    catalog: catalogue.get,
    info: () => ask('/api/backgrounds/info', readBackgroundsInfo),
    journey: () => ask('/api/backgrounds/journey', readJourney),
    journeyInfo: () => ask('/api/backgrounds/journey/info', (body) => body),
    image: ([id, version]) => picture(images, id, version, full(id)),
    imageResult: ([id, version]) => result(images, id, version, full(id)),
    preview: ([id, version]) => picture(previews, id, version, isFileId(id) ? at`/api/backgrounds/${id}/preview` : ''),
    journeyScene: ([id, version, hd]) =>
      picture(scenes, id, version, hd && isFileId(id) ? at`/api/backgrounds/${id}/hd-image` : full(id)),
    element: ([id, version]) =>
      picture(elements, id, version, isFileId(id) ? at`/api/backgrounds/elements/${id}/asset` : ''),
    reconcile: ([ids]) => images.keepOnly(fileIds(ids)),
    journeyReconcile([sceneIds, elementIds]) {
      scenes.keepOnly(fileIds(sceneIds));
      elements.keepOnly(fileIds(elementIds));
    },
    purge: () => purge(),
  };
  const purge = () => {
    for (const files of [images, previews, scenes, elements]) files.purge();
    catalogue.forget();
  };
  return { handlers, refresh: catalogue.get, purge };
}

const fileIds = (ids: unknown): number[] => list(ids, (id) => (isFileId(id) ? id : undefined));
