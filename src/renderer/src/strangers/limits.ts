import { localeOf } from '../../../shared/locale';
import { isNumber } from '../../../shared/read';

/** The limits of the service for guests of one connection. */
const REASONS = ['guest_address_minute', 'guest_address_day', 'guest_address_waiting'] as const;

export interface StrangerLimit {
  reason: (typeof REASONS)[number];
  /** In how many seconds it should clear, where that is known. */
  retryAfter: number | null;
}

/** The limit that a failure tells of, whatever stands around it. */
export function strangerLimitFromError(failure: unknown): StrangerLimit | null {
  const message = failure instanceof Error ? failure.message : failure;
  const said = typeof message === 'string' ? message : '';
  const [, named, seconds] = /HTTP429::STRANGER_LIMIT::([a-z_]+)::(\d+)/.exec(said) ?? [];
  const reason = REASONS.find((known) => known === named);
  return reason ? { reason, retryAfter: Number(seconds) || null } : null;
}

/** The texts of a limit: `title` and `body` under this key. */
export function strangerLimitKey(reason: string) {
  if (reason === 'guest_address_minute') return 'stranger.limit.minute';
  return reason === 'guest_address_day' ? 'stranger.limit.day' : 'stranger.limit.waiting';
}

const LONGEST_S = 48 * 3600;

const formatter = (locale: string): Intl.RelativeTimeFormat => {
  try {
    return new Intl.RelativeTimeFormat(localeOf(locale), { numeric: 'always' });
  } catch {
    return new Intl.RelativeTimeFormat('en', { numeric: 'always' });
  }
};

/** "in 5 minutes"; null where it would tell nothing. */
export function clearsIn(seconds: number | null, locale: string): string | null {
  if (!isNumber(seconds) || seconds <= 0 || seconds > LONGEST_S) return null;
  const minutes = Math.ceil(seconds / 60);
  return minutes <= 90
    ? formatter(locale).format(minutes, 'minute')
    : formatter(locale).format(Math.ceil(minutes / 60), 'hour');
}
