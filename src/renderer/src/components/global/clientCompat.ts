import { useEffect, useState } from 'react';
import type { ClientCompatView } from '../../../../bridge/clientCompat';
import type { UpdateStatus } from '../../../../bridge/updater';
import { writeInstant } from '../../../../shared/locale';

/** The service's verdict on this version, as pages show it. */

/** The updater's state. Null before it is known. */
export function useUpdateStatus(): UpdateStatus | null {
  const [status, setStatus] = useState<UpdateStatus | null>(null);
  useEffect(() => {
    const end = window.api.updater.onStatus(setStatus);
    window.api.updater.getStatus().then(
      (answer) => setStatus((told) => told ?? answer),
      () => undefined,
    );
    return end;
  }, []);
  return status;
}

export type OutdatedNotice = 'downloading' | 'ready' | 'failed' | 'notice';

/** The notice for the user of a version that will stop working; nothing while it is not `due`. */
export function outdatedNotice(
  view: ClientCompatView | null,
  due: boolean,
  updaterDownloaded: boolean,
): OutdatedNotice | undefined {
  if (view?.status !== 'outdated' || !due) return undefined;
  if (view.download === 'downloading') return 'downloading';
  if (view.download === 'ready' || updaterDownloaded) return 'ready';
  return view.download === 'failed' ? 'failed' : 'notice';
}

/** The day in words, those of the system without a language. A bare day is that day wherever the user lives. */
export function formatUpdateBy(iso: string | null, lang?: string): string | undefined {
  const date = new Date(iso && /^\d{4}-\d{2}-\d{2}$/.test(iso) ? `${iso}T00:00:00` : (iso ?? Number.NaN));
  if (Number.isNaN(date.getTime())) return undefined;
  return writeInstant(date, lang, { year: 'numeric', month: 'long', day: 'numeric' });
}
