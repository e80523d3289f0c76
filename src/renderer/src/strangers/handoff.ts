import { flag, isNumber, record, text, word } from '../../../shared/read';
import type { Company } from '../store/company';

/** A place among strangers, as one page leaves it for the next. */
export interface Handoff {
  /** When it was written, in milliseconds. */
  at: number;
  minutes: number;
  token: string | null;
  phase: Company['strangerPhase'];
  /** Taken without an account: it stays when somebody signs in. */
  guest: boolean;
}

/** A page that is loaded anew, or the other window, takes less. */
const MAX_AGE_MS = 120_000;
const PHASES: readonly string[] = ['waiting', 'matched', 'joined', 'sitting'] satisfies Company['strangerPhase'][];

export const encodeHandoff = (record: Handoff): string | null =>
  record.phase === 'idle' ? null : JSON.stringify(record);

function parse(kept: string | null): unknown {
  try {
    return JSON.parse(kept ?? '');
  } catch {
    return null;
  }
}

export function decodeHandoff(kept: string | null, now: number): Handoff | undefined {
  const { at, minutes, token, phase, guest } = record(parse(kept));
  if (!isNumber(at) || now - at > MAX_AGE_MS || !PHASES.includes(text(phase))) return undefined;
  return {
    at,
    minutes: isNumber(minutes) && minutes ? Math.max(1, Math.round(minutes)) : 25,
    token: word(token) ?? null,
    phase: phase as Handoff['phase'],
    guest: flag(guest) ?? true,
  };
}
