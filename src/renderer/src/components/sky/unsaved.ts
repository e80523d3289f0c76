import { useEffect } from 'react';
import { onScopeChange } from '../../sync/scope';

/**
 * Words about a night that were typed and not saved. A user who leaves it, by whatever way, finds them when it is
 * opened again. They go with their user.
 */
const unsaved = new Map<string, string>();
onScopeChange(() => unsaved.clear());

export const unsavedWords = (of: string): string | undefined => unsaved.get(of);

/** Remembers them while there are any; undefined once all is saved or given up. */
export function useUnsaved(of: string, words: string | undefined): void {
  useEffect(() => {
    if (words === undefined) unsaved.delete(of);
    else unsaved.set(of, words);
  }, [of, words]);
}

export const forgetUnsaved = (of: string): void => void unsaved.delete(of);
