import { useCallback } from 'react';
import { useForAWhile } from '../kit/useForAWhile';

const COPIED_MS = 2000;

/** They say where lines may end on a page, and would puzzle a chatbot. */
const WITHOUT_WIDTH = /[\u200b\u2060]/g;

/** Copies texts, and knows for a moment which one was copied last. */
export function useCopied<Id extends string>() {
  const [copied, setCopied] = useForAWhile<Id>(COPIED_MS);
  /** Answers whether the clipboard has taken it. */
  const copy = useCallback(
    async (text: string, id: Id): Promise<boolean> => {
      try {
        await navigator.clipboard.writeText(text.replace(WITHOUT_WIDTH, ''));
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
