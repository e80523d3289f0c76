import { useCallback, useEffect, useState } from 'react';

const COPIED_MS = 2000;

/** Copies texts, and knows for a moment which one was copied last. */
export function useCopied<Id extends string>() {
  const [copied, setCopied] = useState<Id>();
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(setCopied, COPIED_MS, undefined);
    return () => clearTimeout(timer);
  }, [copied]);
  /** Answers whether the clipboard has taken it. */
  const copy = useCallback(async (text: string, id: Id): Promise<boolean> => {
    try {
      await navigator.clipboard.writeText(text);
    } catch {
      return false;
    }
    setCopied(id);
    return true;
  }, []);
  return { copied, copy, forget: () => setCopied(undefined) };
}
