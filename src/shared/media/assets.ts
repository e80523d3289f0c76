import { text } from '../read';

/** A version as it stands in the names of kept files. */
export const cleanVersion = (version: unknown): string =>
  text(version)
    .replace(/[^A-Za-z0-9]/g, '')
    .slice(0, 32);

/** Whether a file of this version is on this computer; null before anybody knows. */
export const isKept = (
  kept: Readonly<Record<number, readonly string[]>> | null,
  id: number,
  version: string | undefined,
): boolean | null => kept && (kept[id]?.includes(cleanVersion(version)) ?? false);

/** The step that is needed before a picture or a track can be had. */
export function assetState(onDisk: boolean | null, offline: boolean): 'ready' | 'download' | 'needs-internet' {
  if (onDisk) return 'ready';
  return onDisk === false && offline ? 'needs-internet' : 'download';
}
