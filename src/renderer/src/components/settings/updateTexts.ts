/*
 * Turns the updater's status and the age of its last check into translated text, without keeping
 * any state.
 */
import type { UpdateStatus } from '../../../../bridge/updater';
import type { Translate } from '../../../../i18n/translate';

/** The updater's state in words; nothing while it rests. */
export function stateText(
  t: Translate,
  { state, percent = 0, version = '', lastResult }: UpdateStatus,
): string | undefined {
  if (state === 'idle') return undefined;
  if (state === 'downloading') return t('update.downloading', { percent });
  if (state === 'downloaded') return t('update.downloaded', { version });
  if (state === 'error' && lastResult === 'not-installed') return t('update.notInstalled');
  // The states handled above no longer reach this table, so it needs entries only for the
  // remaining four.
  return t(
    (
      {
        checking: 'update.checking',
        available: 'update.available',
        none: 'update.upToDate',
        error: 'update.failed',
      } as const
    )[state],
  );
}

/** How long ago, in the largest unit that there is one of. */
export function checkedText(t: Translate, ms: number): string {
  // A clock that was set back can give a negative age, which counts as 0. Each unit is rounded
  // from the one before: 59.6 minutes become 60 and so 1 hour, and 36 hours become 2 days.
  const minutes = Math.max(0, Math.round(ms / 60_000));
  if (minutes < 1) return t('update.lastChecked.now');
  if (minutes < 60) return t('update.lastChecked.min', { n: minutes });
  const hours = Math.round(minutes / 60);
  return hours < 24
    ? t('update.lastChecked.hour', { n: hours })
    : t('update.lastChecked.day', { n: Math.round(hours / 24) });
}
