import type { Translate } from '../../../../../i18n/translate';
import { writeInstant } from '../../../../../shared/locale';
import { fmtFocus } from '../../../durations';

/** When something of a shared sky begins, ends or lapses. Instants are texts of the service; one that cannot be read is none. */

const SECOND = 1000;
const DAY = 24 * 60 * 60 * SECOND;

/** In milliseconds; NaN for what is no instant, which is neither before nor after anything. */
export const msOf = (instant: string | null | undefined): number => Date.parse(instant ?? '');

/** "45m", "1h 30m": never less than a minute. */
export const waitLabel = (t: Translate, seconds: number): string => fmtFocus(t, Math.max(1, Math.ceil(seconds / 60)));

/** Of a wait that was told at `readAt`. */
export const secondsLeft = (seconds: number, readAt: number, now: number): number =>
  Math.max(0, seconds - (now - readAt) / SECOND);

/** The time until an instant; undefined once it has passed. */
export function lapsesLabel(t: Translate, instant: string | undefined, now: number): string | undefined {
  const left = msOf(instant) - now;
  return left > 0 ? waitLabel(t, left / SECOND) : undefined;
}

/** Whole minutes until an instant: "9h 40m", "0m". */
export const untilLabel = (t: Translate, instant: string, now: number): string =>
  fmtFocus(t, Math.max(0, Math.floor((msOf(instant) - now) / 60_000) || 0));

/** Counts down by the second: "1h 2m 5s", "1m 0s", "0s". */
export function countdownText(t: Translate<'unit.hShort' | 'unit.mShort' | 'unit.sShort'>, ms: number): string {
  const seconds = Math.max(0, Math.ceil(ms / SECOND));
  const [h, m, s] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  const parts = [
    h > 0 && t('unit.hShort', { n: h }),
    (h > 0 || m > 0) && t('unit.mShort', { n: m }),
    t('unit.sShort', { n: s }),
  ];
  return parts.filter(Boolean).join(' ');
}

/** The focus of everybody, as whole hours and minutes; undefined below a minute. */
export function togetherLabel(seconds = 0): { h: number; m: number } | undefined {
  const minutes = Math.floor(seconds / 60);
  return minutes >= 1 ? { h: Math.floor(minutes / 60), m: minutes % 60 } : undefined;
}

const CLOCK = { hour: 'numeric', minute: '2-digit' } as const;

/** From when somebody is free: a time today, "Thu 6:40 PM" within a week, and then a date. */
export function fromLabel(instant: string | undefined, now: number, lang: string): string {
  const at = msOf(instant);
  if (Number.isNaN(at)) return '';
  const today = new Date(at).toDateString() === new Date(now).toDateString();
  const day = at - now < 6 * DAY ? ({ weekday: 'short' } as const) : ({ month: 'short', day: 'numeric' } as const);
  const options = { ...(!today && day), ...CLOCK };
  return writeInstant(at, lang, options);
}
