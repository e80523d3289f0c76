import { useEffect, useRef, useState } from 'react';
import { settledTicket } from '../../sync/scope';

/**
 * An answer of the core, asked for anew with each change of `reasons`. The last answer stays until there is a newer
 * one. Under the key of a user, none is for somebody else.
 */
export function useAnswer<T>(ask: () => Promise<T>, reasons: readonly unknown[]) {
  const [value, setValue] = useState<T>();
  const [failed, setFailed] = useState(false);
  const newest = useRef(0);
  async function read(): Promise<void> {
    newest.current += 1;
    const nth = newest.current;
    const answer = await settledTicket()
      .then(ask)
      .then((value) => ({ value }))
      .catch(() => undefined);
    if (nth !== newest.current) return;
    setFailed(!answer);
    if (answer) setValue(answer.value);
  }
  useEffect(() => {
    void read();
    return () => {
      newest.current += 1;
    };
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller says when.
  }, reasons);
  return { value, failed, read };
}
