import { useEffect, useRef, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { rereadDetail } from '../../../store/others/groupDetail';
import type { Refreshing } from './Head';

const GAP_MS = 5000;
const MINUTE_MS = 60_000;
const MOST_PER_MINUTE = 3;

/** When the next one may be, given those of before: a press too many waits until the first of them is a minute old. */
export function pressRefresh(log: readonly number[], now: number): { log: number[]; readyAt: number; goes: boolean } {
  const recent = log.filter((at) => now - at < MINUTE_MS);
  const [oldest] = recent;
  if (oldest !== undefined && recent.length >= MOST_PER_MINUTE) {
    return { log: recent, readyAt: oldest + MINUTE_MS, goes: false };
  }
  return { log: [...recent, now], readyAt: now + GAP_MS, goes: true };
}

/** The button that asks how a group is now. All groups count together. */
export function useRefreshing(id: Id | undefined): Refreshing {
  const log = useRef<number[]>([]);
  const [readyAt, setReadyAt] = useState(0);
  const [busy, setBusy] = useState(false);
  useEffect(() => {
    if (!readyAt) return;
    const timer = setTimeout(setReadyAt, Math.max(0, readyAt - Date.now()), 0);
    return () => clearTimeout(timer);
  }, [readyAt]);
  return {
    busy,
    blocked: busy || readyAt > 0,
    async refresh() {
      if (busy || readyAt > Date.now() || id === undefined) return;
      const next = pressRefresh(log.current, Date.now());
      log.current = next.log;
      setReadyAt(next.readyAt);
      if (!next.goes) return;
      setBusy(true);
      await rereadDetail(id);
      setBusy(false);
    },
  };
}
