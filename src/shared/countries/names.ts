import type { Translate } from '../../i18n/translate';
import { localeOf } from '../locale';
import { CONTINENTS } from './continents';

/** The two letters as the characters that are drawn as a flag; anything else as it came. */
export function flagEmoji(iso: string): string {
  const code = iso.trim().toUpperCase();
  if (!/^[A-Z]{2}$/.test(code)) return iso;
  const letters = [...code].map((letter) => 0x1f1e6 + letter.charCodeAt(0) - 65);
  return String.fromCodePoint(...letters);
}

/** To make one takes a while. Null for a language that the system has no names in. */
const regionNamesByLang = new Map<string, Intl.DisplayNames | null>();

function regionNames(lang: string): Intl.DisplayNames | null {
  const known = regionNamesByLang.get(lang);
  if (known !== undefined) return known;
  let made: Intl.DisplayNames | null = null;
  try {
    // One for an unknown language would speak the system's.
    const [locale] = Intl.DisplayNames.supportedLocalesOf(localeOf(lang));
    if (locale) made = new Intl.DisplayNames(locale, { type: 'region', fallback: 'none' });
  } catch {
    // A text that is no language tag has no names either.
  }
  regionNamesByLang.set(lang, made);
  return made;
}

/** The name of a country in a language, or `fallback` where nobody can tell. */
export function countryDisplayName(lang: string, code: string, fallback: string): string {
  try {
    return regionNames(lang)?.of(code.toUpperCase()) || fallback;
  } catch {
    return fallback;
  }
}

/** Where a group is at home: a continent, a country, or the whole world. */
export function regionLabel(t: Translate, lang: string, code: string): string {
  const continent = CONTINENTS.find((continent) => continent.code === code);
  if (continent) return t(`groups.region.continent.${continent.code}`);
  const country = CONTINENTS.flatMap(({ countries }) => countries).find((country) => country.code === code);
  return country ? countryDisplayName(lang, code, country.name) : t('groups.region.global');
}
