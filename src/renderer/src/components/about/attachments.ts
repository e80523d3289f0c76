import type { BugReportFile } from '../../../../bridge/bugReports';

export const MAX_FILES = 10;

/** The kinds that the service takes; a pasted picture may be of another. */
export const PICTURES = 'image/png,image/jpeg,image/webp,image/gif';

/** Reads them at once, as a file may change or go before it is sent. One that cannot be read is left out. */
export async function readPictures(files: readonly File[], unnamed: string): Promise<BugReportFile[]> {
  const read = files.slice(0, MAX_FILES).map(async (file, at) => ({
    name: file.name || `${unnamed}-${at + 1}.png`,
    type: file.type,
    data: new Uint8Array(await file.arrayBuffer()),
  }));
  const done = await Promise.allSettled(read);
  return done.flatMap((one) => (one.status === 'fulfilled' ? one.value : []));
}

/** The pictures in the clipboard. */
export const picturesIn = ({ items }: DataTransfer): File[] =>
  [...items].filter(({ type }) => type.startsWith('image/')).flatMap((item) => item.getAsFile() ?? []);
