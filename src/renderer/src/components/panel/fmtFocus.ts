import type { Translate } from '../../../../i18n/translate';

/** A focus total in its short form: "45m", "1h 5m". */
export function fmtFocus(t: Translate<'unit.hShort' | 'unit.mShort'>, minutes: number): string {
  const total = Number.isFinite(minutes) ? Math.max(0, Math.round(minutes)) : 0;
  const rest = total % 60;
  const hours = total >= 60 && `${Math.floor(total / 60)}${t('unit.hShort')}`;
  return [hours, (rest > 0 || !hours) && `${rest}${t('unit.mShort')}`].filter(Boolean).join(' ');
}
