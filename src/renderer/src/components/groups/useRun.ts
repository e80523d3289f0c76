import { useEffect, useState } from 'react';
import { useOffline } from '../../store/reading';
import { useT } from '../../useT';
import { apiErrorStatus, apiErrorText, errField } from '../kit/apiError';
import { useToast } from '../kit/toasts';
import { useBusy } from '../kit/useBusy';

const SAID_MS = 4000;

interface RunOptions {
  /** The fields of the form that have a place for what is wrong with them, as the service calls them. */
  fields?: readonly string[];
  /** The message goes by itself: on a page, where nobody closes it. */
  fades?: boolean;
}

/**
 * Runs the user's actions with groups, one at a time. Offline nothing is sent, and the user is told so. A refusal that comes
 * when its place has closed is a toast.
 *
 *     const { run, busy, said } = useRun({ fields: ['name'] });
 *
 *     <TextField error={said('name')} … />
 *     <Button busy={busy} onClick={() => run(async () => takeFresh(await window.api.groups.rename(id, name)))}>
 *     {said() && <Remark tone="wrong">{said()}</Remark>}
 */
export function useRun({ fields = [], fades = false }: RunOptions = {}) {
  const t = useT();
  const offline = useOffline();
  const toast = useToast();
  const { busy, run: start, isHere } = useBusy();
  const [refusal, setRefusal] = useState<{ error: unknown; at?: string }>();
  useEffect(() => {
    if (!refusal || !fades) return;
    const timer = setTimeout(setRefusal, SAID_MS);
    return () => clearTimeout(timer);
  }, [refusal, fades]);

  const refuse = (error: unknown, at?: string): void => {
    const field = errField(error);
    setRefusal({ error, at: field && fields.includes(field) ? field : at });
  };
  /** Answers whether it was done. `at` is where to say why not, unless the refusal names a field. */
  async function run(action: () => unknown, at?: string): Promise<boolean> {
    if (offline) {
      refuse(new Error('I18N::error.network'), at);
      return false;
    }
    setRefusal(undefined);
    return start(action, undefined, (error) => {
      if (isHere()) refuse(error, at);
      // What was to go may have gone with an earlier press.
      else if (apiErrorStatus(error) !== 404) toast(apiErrorText(t, error), 'error');
    });
  }
  return {
    run,
    /** Says why something was not done that was begun elsewhere. */
    refuse,
    busy,
    isHere,
    offline,
    /** Why the last one was not done, for this place. */
    said: (at?: string): string | undefined =>
      refusal && refusal.at === at ? apiErrorText(t, refusal.error) : undefined,
    forget: () => setRefusal(undefined),
  };
}

export type Run = ReturnType<typeof useRun>;
