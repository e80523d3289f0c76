import { mkdirSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { open, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { listeners } from '../../lib/listeners';
import { cleanVersion } from '../../shared/media/assets';
import { type Answered, type Failed, isFileId } from '../../shared/media/read';
import type { CallService, ServiceCall } from '../service/contract';
import type { MarkSession } from '../service/since';
import { attempt } from '../storage/files';
import type { DataScope } from '../storage/scope';

/**
 * Files of the service that are kept for the user who is here: one for each id, of the version that was asked for last. They
 * are long, and the core has a timer to run: none is read or written in one go.
 */
export interface FileCache {
  /** The file, from the disk or the service. Requests for a file that is on its way wait together. */
  get(wanted: Wanted, onProgress?: Progress): Promise<Answered<{ file: MediaFile }>>;
  /** The same, when it is on the disk or has found no room there. */
  find(id: unknown, version: unknown): Promise<MediaFile | null>;
  /** The versions of each id; the empty text for a file without. */
  versions(): Record<number, string[]>;
  /** Deletes the files of all other ids. */
  keepOnly(ids: readonly number[]): void;
  remove(id: unknown): void;
  purge(): void;
}

export interface MediaFile {
  size: number;
  type: string;
  /** From this byte on; fewer bytes than asked for at its end. Fails when the file is gone. */
  read(from: number, length: number): Promise<Uint8Array>;
}

/** No piece has come for so long. */
const STALLED_MS = 30_000;

interface Wanted extends Pick<ServiceCall, 'path' | 'headers'> {
  id: unknown;
  version: unknown;
}

type Progress = (received: number, total: number) => void;

export interface Kind {
  folder: string;
  /** Types of the service by the ending of their files, which read back as the first; `otherwise` takes all others. */
  endings: Readonly<Record<string, readonly string[]>>;
  otherwise: string;
  /** Files without a version are kept too. */
  unversioned: boolean;
  /** Whether a file that begins so can be one of this kind. */
  isSound(start: Uint8Array): boolean;
}

interface Parts {
  callService: CallService;
  markSession: MarkSession;
  scope: Pick<DataScope, 'resolve' | 'onScopeChange'>;
}

const START_BYTES = 64;

export function createFileCache({ callService, markSession, scope }: Parts, kind: Kind): FileCache {
  const folder = () => scope.resolve(kind.folder);
  const underWay = new Map<
    string,
    { file: Promise<Answered<{ file: MediaFile }>>; hear: (listener: Progress) => void }
  >();
  /** The last that was not kept: the disk was full, or somebody else has come. */
  let unkept: { key: string; file: MediaFile } | null = null;
  scope.onScopeChange(() => underWay.clear());

  const typeOf = (ending: string): string => (kind.endings[ending] ?? kind.endings[kind.otherwise])?.[0] ?? '';
  const endingFor = (type: string): string =>
    Object.keys(kind.endings).find((ending) => kind.endings[ending]?.includes(type)) ?? kind.otherwise;

  function entries() {
    let names: string[] = [];
    attempt(() => {
      names = readdirSync(folder());
    });
    return names.map(parse).filter(({ id }) => id > 0);
  }

  function removeWhere(goes: (id: number) => boolean): void {
    const inside = folder();
    for (const { name, id } of entries()) if (goes(id)) attempt(() => rmSync(join(inside, name), { force: true }));
  }

  async function onDisk(id: number, version: string): Promise<MediaFile | null> {
    const found = entries().find((entry) => entry.id === id && entry.version === version);
    if (!found) return null;
    const path = join(folder(), found.name);
    const size = await stat(path).then(
      (is) => is.size,
      () => 0,
    );
    const file = {
      size,
      type: typeOf(found.ending),
      read: (from: number, length: number) => readPart(path, from, length),
    };
    return (await isSound(file)) ? file : null;
  }

  const isSound = async ({ size, read }: MediaFile): Promise<boolean> =>
    size > 0 && read(0, START_BYTES).then(kind.isSound, () => false);

  async function download(id: number, version: string, call: Wanted, onProgress: Progress) {
    const since = markSession();
    const inside = folder();
    const outcome = await callService({
      path: call.path,
      headers: call.headers,
      as: 'anybody',
      aside: true,
      timeoutMs: STALLED_MS,
      download: onProgress,
    });
    if (outcome.kind !== 'answer') return failed(0);
    if (!outcome.ok) return failed(outcome.status);
    const pieces = outcome.body as Uint8Array[];
    const type = outcome.headers.get('content-type')?.split(';')[0]?.trim().toLowerCase() ?? '';
    const ending = endingFor(type || typeOf(''));
    const file = inMemory(pieces, typeOf(ending));
    if (!(await isSound(file))) return failed(502);

    const isTheirs = () => since.sameToken() && since.sameUser();
    const mayKeep = (version || kind.unversioned) && isTheirs();
    const name = version ? `${id}__${version}.${ending}` : `${id}.${ending}`;
    const beside = join(inside, `.tmp-${id}-${version || 'v'}.${ending}`);
    try {
      if (!mayKeep) throw new Error('Kept for nobody');
      mkdirSync(inside, { recursive: true });
      // Each piece by itself.
      await writeFile(beside, pieces, { flush: true });
      if (!isTheirs()) throw new Error('Somebody else is here');
      removeWhere((other) => other === id);
      renameSync(beside, join(inside, name));
      return { ok: true as const, file: (await onDisk(id, version)) ?? file };
    } catch {
      attempt(() => rmSync(beside, { force: true }));
      unkept = { key: `${id}/${version}`, file };
      return { ok: true as const, file };
    }
  }

  return {
    async get(wanted, onProgress) {
      const version = cleanVersion(wanted.version);
      if (!isFileId(wanted.id)) return failed(404);
      const kept = version || kind.unversioned ? await onDisk(wanted.id, version) : null;
      if (kept) return { ok: true, file: kept };
      const key = `${wanted.path} ${version}`;
      let asked = underWay.get(key);
      if (!asked) {
        const progress = listeners<[received: number, total: number]>();
        const file = download(wanted.id, version, wanted, progress.call).finally(() => {
          if (underWay.get(key)?.file === file) underWay.delete(key);
        });
        asked = { file, hear: progress.add };
        underWay.set(key, asked);
      }
      if (onProgress) asked.hear(onProgress);
      return asked.file;
    },
    async find(id, wanted) {
      const version = cleanVersion(wanted);
      if (!isFileId(id)) return null;
      return (await onDisk(id, version)) ?? (unkept?.key === `${id}/${version}` ? unkept.file : null);
    },
    versions() {
      const found: Record<number, string[]> = {};
      for (const { id, version } of entries()) found[id] = [...(found[id] ?? []), version];
      return found;
    },
    keepOnly: (ids) => removeWhere((id) => !ids.includes(id)),
    remove: (gone) => removeWhere((id) => id === gone),
    purge() {
      unkept = null;
      attempt(() => rmSync(folder(), { recursive: true, force: true }));
    },
  };
}

export const failed = (status: number): Failed => ({ ok: false, status });

/** "12__a1.mp3", or "12.mp3" without a version. */
function parse(name: string): { name: string; id: number; version: string; ending: string } {
  const [, id = '0', version = '', ending = ''] = /^([1-9]\d*)(?:__([A-Za-z0-9]+))?(?:\.(\w+))?$/.exec(name) ?? [];
  return { name, id: Number(id), version, ending };
}

async function readPart(path: string, from: number, length: number): Promise<Uint8Array> {
  const handle = await open(path);
  try {
    const { buffer, bytesRead } = await handle.read(Buffer.alloc(length), 0, length, from);
    return buffer.subarray(0, bytesRead);
  } finally {
    await handle.close();
  }
}

function inMemory(pieces: readonly Uint8Array[], type: string): MediaFile {
  return {
    type,
    size: pieces.reduce((size, piece) => size + piece.length, 0),
    async read(from, length) {
      const parts: Uint8Array[] = [];
      let at = 0;
      for (const piece of pieces) {
        const part = piece.subarray(Math.max(0, from - at), Math.max(0, from + length - at));
        if (part.length > 0) parts.push(part);
        at += piece.length;
      }
      return Buffer.concat(parts);
    },
  };
}
