import { useEffect, useReducer } from 'react';
import { useShallow } from 'zustand/react/shallow';
import {
  clampEnergy,
  ENERGY_DEPLETE_PER_MIN,
  ENERGY_IDLE_PER_MIN,
  ENERGY_RESTORE_PER_MIN,
  restedEnergy,
} from '../../shared/progression/energy';
import { satSeconds } from '../../shared/timer';
import { useTovrin } from './store/index';

const TICK_MS = 15_000;

/** The pet's energy now, from 0 to 100, carried on from what the core last told. */
export function useLiveEnergy(): number {
  const [, look] = useReducer((looks: number) => looks + 1, 0);
  const { energy, energyAt, perMin, busySince, kind } = useTovrin(
    useShallow(({ progression, timer }) => ({
      energy: progression?.energy ?? 100,
      energyAt: progression?.energyAt,
      perMin: progression?.energyIdlePerMin ?? ENERGY_IDLE_PER_MIN,
      busySince: progression?.energyBusySince ?? null,
      kind: timer?.kind,
      // Only so that a pause counts at once.
      isRunning: timer?.isRunning,
    })),
  );
  const moves = Boolean(kind) || (energy < 100 && perMin > 0);
  useEffect(() => {
    if (!moves) return;
    const timer = setInterval(look, TICK_MS);
    return () => clearInterval(timer);
  }, [moves]);

  if (!kind) return restedEnergy(energy, energyAt, Date.now(), busySince, perMin);
  const { timer } = useTovrin.getState();
  // The core's figure may be from long before the period, and the pet has rested since.
  const before = restedEnergy(energy, energyAt, timer?.startedAt ?? 0, busySince, perMin);
  const elapsed = timer ? satSeconds(timer) / 60 : 0;
  return clampEnergy(before + elapsed * (kind === 'focus' ? -ENERGY_DEPLETE_PER_MIN : ENERGY_RESTORE_PER_MIN));
}

export function energyColor(energy: number): string {
  if (energy >= 60) return '#34d399';
  return energy >= 35 ? '#fbbf24' : '#f87171';
}
