import type { Translate } from '../../../../../i18n/translate';
import { two } from '../../../../../lib/clock';

/** Until the next cheer: "1m 05s", "45s". */
export function fmtCountdown(t: Translate<'unit.mShort' | 'unit.sShort'>, ms: number): string {
  const seconds = Math.ceil(ms / 1000);
  const [m, s] = [Math.floor(seconds / 60), seconds % 60];
  return m > 0 ? `${t('unit.mShort', { n: m })} ${t('unit.sShort', { n: two(s) })}` : t('unit.sShort', { n: s });
}

type Ago = Translate<`time.${'justNow' | 'minAgo' | 'hrAgo' | 'dayAgo'}`>;

/** How long ago something was: "just now", "5m ago", "3h ago", "2d ago". */
export function fmtAgo(t: Ago, iso: string, now: number): string {
  const n = Math.max(0, Math.floor((now - Date.parse(iso)) / 60_000)) || 0;
  if (n < 1) return t('time.justNow');
  if (n < 60) return t('time.minAgo', { n });
  return n < 1440 ? t('time.hrAgo', { n: Math.floor(n / 60) }) : t('time.dayAgo', { n: Math.floor(n / 1440) });
}

/** "2025-04-02 14:07". */
export function fmtInstant(iso: string): string {
  const at = new Date(iso);
  if (Number.isNaN(at.getTime())) return '';
  const day = [String(at.getFullYear()).padStart(4, '0'), two(at.getMonth() + 1), two(at.getDate())].join('-');
  return `${day} ${two(at.getHours())}:${two(at.getMinutes())}`;
}

/** The same with date and time: "3h ago (2025-04-02 14:07)". */
export function fmtCheerTime(t: Ago, iso: string, now: number): string {
  const instant = fmtInstant(iso);
  return instant && `${fmtAgo(t, iso, now)} (${instant})`;
}
