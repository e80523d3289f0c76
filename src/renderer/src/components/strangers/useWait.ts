import { useState } from 'react';
import { fmt } from '../../../../lib/clock';
import { useTovrin } from '../../store/index';
import { useTickingNow } from '../kit/useTickingNow';

/** The wait for somebody unknown, as every bar shows it. It counts on between the answers of the service. */
export function useWait() {
  const phase = useTovrin((state) => state.strangerPhase);
  const waited = useTovrin((state) => state.strangerWaited);
  const joined = phase === 'joined';
  const on = phase === 'waiting' || joined;
  const now = useTickingNow(on, 1000);
  const [from, setFrom] = useState({ phase, waited, at: Date.now() });
  if (from.phase !== phase || from.waited !== waited) setFrom({ phase, waited, at: Date.now() });
  const ticks = Math.max(0, Math.floor((now - from.at) / 1000));
  return { on, joined, clock: fmt(waited + ticks) };
}
