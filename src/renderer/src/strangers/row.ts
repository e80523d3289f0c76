import type { CofocusSession, Company, StrangerSeat } from '../store/company';

/** The state of the controls beside a stranger. */
export interface StrangerRow {
  presence: 'here' | 'reconnecting' | 'gone' | 'pending';
  /** The user wants somebody else, once there is nobody. */
  wants: boolean;
}

const KNOWN = ['here', 'reconnecting', 'gone'] as const;

/** How many seconds the seat of somebody who has dropped out is still held; null when nobody said. */
export const holdLeft = (seat: Pick<StrangerSeat, 'heldFor' | 'heldAt'> | null, now: number): number | null =>
  seat && seat.heldFor !== null ? Math.max(0, seat.heldFor - Math.floor((now - seat.heldAt) / 1000)) : null;

export function strangerRow(
  phase: Company['strangerPhase'],
  session: CofocusSession | null,
  seat: StrangerSeat | null,
  heldLeft: number | null,
): StrangerRow | null {
  if (phase !== 'sitting' || session?.source !== 'stranger' || session.phase !== 'active') return null;
  const wants = seat?.wantsReplacement ?? true;
  if (seat?.presence === 'reconnecting' && heldLeft === 0) return { presence: 'gone', wants };
  const told = KNOWN.find((known) => known === seat?.presence);
  const presence = told ?? (!seat && session.partner_present ? 'here' : 'pending');
  return { presence, wants };
}
