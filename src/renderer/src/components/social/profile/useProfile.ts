import { useEffect, useMemo, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { createReading } from '../../../store/reading';
import { useT } from '../../../useT';
import { apiErrorKind, apiErrorText } from '../../kit/apiError';
import { useToast } from '../../kit/toasts';
import { readProfile } from './profile';

/** Somebody's profile, read anew each time that it is opened. */
export function useProfile(userId: Id) {
  const t = useT();
  const toast = useToast();
  const reading = useMemo(
    () => createReading(async () => readProfile(await window.api.friends.profile(userId))),
    [userId],
  );
  const { value, failed, error } = reading.use();
  const [busy, setBusy] = useState<'refresh' | 'retry'>();

  async function read(): Promise<void> {
    const before = reading.use.getState();
    await reading.refresh();
    // A user who has closed it, or has heard of something newer, is not told.
    const after = reading.use.getState();
    const { failed, error } = after;
    const kind = apiErrorKind(error);
    if (after !== before && failed && kind !== 'notfound' && kind !== 'rate') toast(apiErrorText(t, error), 'warning');
  }
  /** The core's kept answer is older than the user's last action. */
  async function reread(): Promise<void> {
    await window.api.social.invalidate([`profile:${userId}`]).catch(() => undefined);
    await read();
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each person.
  useEffect(() => {
    void read();
    return reading.end;
  }, [reading]);

  return {
    profile: value,
    gone: failed && apiErrorKind(error) === 'notfound',
    /** Why there is nothing to show. */
    error: failed && !value && busy !== 'retry' ? error : undefined,
    refreshing: busy === 'refresh',
    reread,
    async refresh(): Promise<void> {
      if (busy) return;
      setBusy('refresh');
      await reread();
      setBusy(undefined);
    },
    async retry(): Promise<void> {
      setBusy('retry');
      await read();
      setBusy(undefined);
    },
  };
}
