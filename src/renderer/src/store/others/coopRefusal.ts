import type { CatalogKey, Translate } from '../../../../i18n/translate';
import { tWindow } from './coopWindow';

/** The people whom a refusal names. */
export interface Named {
  /** The friend who was asked. */
  them?: string;
  /** With whom the user fills a sky already. */
  partner?: string;
}

/** The key of the refusal that a failure carries, wherever it stands: there may be words before it. */
export const refusalKey = (error: unknown): string | undefined =>
  /I18N::(coop\.refusal\.[\w.]+)/.exec(error instanceof Error ? error.message : String(error))?.[1];

/** Why a request about shared skies was refused. */
export function refusalText(t: Translate, error: unknown, { them = '', partner = '' }: Named, window: number): string {
  const key = refusalKey(error);
  if (!key) return t('coop.refusal.generic');
  if (key === 'coop.refusal.unavailable' && them.trim())
    return t('coop.refusal.unavailableNamed', { name: them.trim() });
  if (key === 'coop.refusal.live' && partner.trim()) return t('coop.refusal.liveWith', { name: partner.trim() });
  if (key === 'coop.refusal.daily') return tWindow(t, key, window);
  // A newer service may refuse for a reason that this version has no words for.
  const text = t(key as CatalogKey & 'coop.refusal.generic');
  return text === key ? t('coop.refusal.generic') : text;
}
