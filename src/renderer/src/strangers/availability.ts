import type { TimerKind } from '../../../shared/timer';
import type { Company } from '../store/company';

interface Situation {
  phase: Company['strangerPhase'];
  session: Company['cofocus']['session'];
  inRoom: boolean;
  timerKind: TimerKind | null | undefined;
  restingToday: boolean;
  online: boolean;
}

/**
 * The first reason that keeps the user from looking for a stranger. A focus of their own does not: the other joins it.
 */
export function strangerBlock({ phase, session, inRoom, timerKind, restingToday, online }: Situation) {
  const isStranger = session?.source === 'stranger';
  if (phase === 'sitting' || (isStranger && phase !== 'idle')) return 'sitting';
  if (phase !== 'idle') return 'queued';
  if (session && !isStranger) return 'friend';
  if (inRoom) return 'room';
  if (timerKind === 'break') return 'break';
  if (restingToday) return 'timeOff';
  return online ? undefined : 'offline';
}

export type StrangerBlock = NonNullable<ReturnType<typeof strangerBlock>>;

/** There is something to show on the focus tab. */
export const strangerBlockOpens = (reason: StrangerBlock): boolean => reason === 'queued' || reason === 'sitting';
