import { useCallback } from 'react';
import { withoutBreaks } from '../../../../shared/letters';
import { useForAWhile } from '../kit/useForAWhile';

const COPIED_MS = 2000;

/** Copies texts, and knows for a moment which one was copied last. */
export function useCopied<Id extends string>() {
  const [copied, setCopied] = useForAWhile<Id>(COPIED_MS);
  /** Answers whether the clipboard has taken it. */
  const copy = useCallback(
    async (text: string, id: Id): Promise<boolean> => {
      try {
        await navigator.clipboard.writeText(withoutBreaks(text));
      } catch {
        return false;
      }
      setCopied(id);
      return true;
    },
    [setCopied],
  );
  return { copied, copy, forget: () => setCopied(undefined) };
}
