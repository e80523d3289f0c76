import { useEffect, useState } from 'react';
import { keep, readKept } from '../../store/kept';

/** A number that this device remembers under the key. */
export function usePersistentNumber(key: string, fallback: number) {
  const [value, setValue] = useState(() => {
    const kept = readKept(key);
    return kept !== null && Number.isFinite(Number(kept)) ? Number(kept) : fallback;
  });
  useEffect(() => keep(key, String(value)), [key, value]);
  return [value, setValue] as const;
}
