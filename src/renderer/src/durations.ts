import type { Translate } from '../../i18n/translate';
import { lettersOf } from '../../shared/letters';

/** Short durations, with the letters of the user's language. */
type Units = Translate<'unit.hShort' | 'unit.mShort'>;

/** A focus total: "45m", "1h 5m". */
export function fmtFocus(t: Units, minutes: number): string {
  const total = Number.isFinite(minutes) ? Math.max(0, Math.round(minutes)) : 0;
  const rest = total % 60;
  const hours = total >= 60 && t('unit.hShort', { n: Math.floor(total / 60) });
  return [hours, (rest > 0 || !hours) && t('unit.mShort', { n: rest })].filter(Boolean).join(' ');
}

/** As `fmtFocus`, where nothing is said of none. */
export const fmtMinutes = (t: Units, minutes: number): string => (minutes > 0 ? fmtFocus(t, minutes) : '');

/** The time that is still missing, rounded up: "15m", "1h 0m". */
export function formatNeed(t: Units, seconds: number): string {
  const minutes = Math.ceil(Math.max(0, seconds) / 60);
  const rest = t('unit.mShort', { n: minutes % 60 });
  return minutes < 60 ? rest : `${t('unit.hShort', { n: Math.floor(minutes / 60) })} ${rest}`;
}

/** Tenths of hours: "2.5h", "300h". */
export const fmtTenths = (t: Units, tenths: number): string => t('unit.hShort', { n: tenths / 10 });

/** Of friends and groups: "45m", "1.5h", "2h". */
export const fmtDur = (t: Units, minutes: number): string =>
  minutes < 60 ? t('unit.mShort', { n: Math.round(minutes) }) : fmtInHours(t, minutes);

/** The last minutes that a goal lacks are not rounded away: it would read as reached. */
const towards = (goal: number, minutes: number, step: number): number =>
  minutes < goal && minutes >= goal - step / 2 ? minutes - (minutes % step) : minutes;

/** Hours without a unit, exact below ten: "0.8", "3", "11". They may be a part of a goal. */
export function fmtHours(minutes: number, goal = 0): string {
  const hours = towards(goal, minutes, minutes < 600 ? 6 : 60) / 60;
  return hours >= 10 || Number.isInteger(hours) ? String(Math.round(hours)) : hours.toFixed(1);
}

/** In hours, however few: "0h", "1.5h". They may be a part of a goal. */
export const fmtInHours = (t: Units, minutes: number, goal = 0): string =>
  t('unit.hShort', { n: (towards(goal, minutes, 6) / 60).toFixed(minutes % 60 === 0 ? 0 : 1) });

/** A longer time without what is none: "2d", "1d 1h", "1h", "2h 15m". */
export function fmtSpan(t: Translate<'unit.dShort' | 'unit.hShort' | 'unit.mShort'>, minutes: number): string {
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return fmtFocus(t, minutes);
  const days = t('unit.dShort', { n: Math.floor(hours / 24) });
  return hours % 24 > 0 ? `${days} ${t('unit.hShort', { n: hours % 24 })}` : days;
}

/** The rest of a longer time: "2d 5h", "3h 4m", "0m". */
export function fmtLeft(t: Translate<'unit.dShort' | 'unit.hShort' | 'unit.mShort'>, minutes: number): string {
  const total = Math.max(0, Math.floor(minutes) || 0);
  const [days, hours] = [Math.floor(total / 1440), Math.floor(total / 60) % 24];
  if (days > 0) return `${t('unit.dShort', { n: days })} ${t('unit.hShort', { n: hours })}`;
  return hours > 0
    ? `${t('unit.hShort', { n: hours })} ${t('unit.mShort', { n: total % 60 })}`
    : t('unit.mShort', { n: total });
}

/** Whole minutes until an instant that the service has told; 0 once it has passed. */
export const minsUntil = (instant: string): number =>
  Math.max(0, Math.floor((Date.parse(instant) - Date.now()) / 60_000) || 0);

/** The unit beside a number of minutes, a single letter right against it. */
export function minutesUnit(t: Translate<'unit.m'>): string {
  const unit = t('unit.m');
  return lettersOf(unit).length > 1 ? `\u00a0${unit}` : unit;
}
