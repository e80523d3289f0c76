import { own } from '../read';
import { PET_NAME_POOLS } from './pools';

const FALLBACK_LOCALE = 'en';

/** The names that a language offers. Nobody may change the list. */
export const petNamePool = (locale = ''): readonly string[] =>
  own(PET_NAME_POOLS, locale) ?? own(PET_NAME_POOLS, FALLBACK_LOCALE) ?? [];

/** Any of the names, but `avoid` only when there is no other. */
export function drawName(pool: readonly string[], avoid?: string): string {
  const others = pool.filter((name) => name !== avoid);
  const names = others.length > 0 ? others : pool;
  return names[Math.floor(names.length * Math.random())] ?? '';
}

export const randomPetName = (locale?: string, avoid?: string): string => drawName(petNamePool(locale), avoid);
