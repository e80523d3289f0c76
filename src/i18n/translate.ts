import { own } from '../shared/read';
import type { catalog as english } from './en/index';

/**
 * One flat table from key to text. A text that depends on a number has an entry per plural form instead of one under
 * its own key: `timer.sessionsToday#one`, `timer.sessionsToday#other`.
 */
export type Catalog = Readonly<Record<string, string>>;

/** A text with plural forms is asked for by its key alone. */
export type KeyOf<Entry> = Entry extends `${infer Key}#${string}` ? Key : Entry;

/** The names in braces. A brace that does not enclose a single name is plain text. */
type Names<Text> = Text extends `${string}{${infer After}`
  ? After extends `${infer Name}}${infer Rest}`
    ? Name extends `${string}${' ' | '{'}${string}`
      ? Names<After>
      : Name | Names<Rest>
    : never
  : never;

/** The placeholders of each text, worked out only for the keys that are used. */
type Placeholders = { [Entry in keyof typeof english as KeyOf<Entry>]: Names<(typeof english)[Entry]> };

export type CatalogKey = keyof Placeholders;

export type Vars = Readonly<Record<string, string | number>>;

/** Values that English leaves out and other languages may name. */
export const UNNAMED = { 'timeoff.welcome.body': 'days' } as const;
type Unnamed = typeof UNNAMED;

/** A value for each `{name}` in the text. `count` and `n` also choose the plural form where the text does not show them. */
export type VarsOf<Key extends CatalogKey> = Key extends CatalogKey
  ? { readonly [Name in Placeholders[Key]]: string | number } & {
      readonly [Name in 'n' | 'count' | (Key extends keyof Unnamed ? Unnamed[Key] : never)]?: string | number;
    }
  : never;

/** `Keys` where not every text is at hand. */
export type Lookup<Keys extends CatalogKey = CatalogKey> = <Key extends Keys>(
  key: Key,
  ...vars: object extends VarsOf<Key> ? [vars?: VarsOf<Key>] : [vars: VarsOf<Key>]
) => string;

/** It knows its language, for whoever joins or counts what it says. */
export type Translate<Keys extends CatalogKey = CatalogKey> = Lookup<Keys> & {
  readonly lang: string;
  /**
   * Has at most the texts of the first frame. A text that leaves the page or stays as it was said waits for the others:
   * else it could be a key.
   */
  readonly isPartial?: boolean;
};

/** The number that chooses a plural form. */
function pluralCount(vars?: Vars): number | undefined {
  if (!vars) return undefined;
  return [own(vars, 'count'), own(vars, 'n'), ...Object.values(vars)].find((value) => typeof value === 'number');
}

const rules = new Map<string, Intl.PluralRules>();

export function pluralCategory(lang: string, n: number): Intl.LDMLPluralRule {
  // The platform counts "0 minutos" as singular.
  if (n === 0 && (lang === 'pt' || lang === 'pt-BR')) return 'other';
  try {
    let rule = rules.get(lang);
    if (!rule) {
      rule = new Intl.PluralRules(lang);
      rules.set(lang, rule);
    }
    return rule.select(n);
  } catch {
    return 'other';
  }
}

/**
 * The lookup in these catalogs, the first one first. Never fails: a key that none of them holds is its own text, and a
 * placeholder without a value stays as it is.
 */
export function translator(lang: string, ...catalogs: readonly Catalog[]): Translate {
  const look = (key: string, ...[vars]: [vars?: Vars]) => {
    const plural = catalogs.some((catalog) => Object.hasOwn(catalog, `${key}#other`));
    const count = plural ? pluralCount(vars) : undefined;
    const entries = plural
      ? [`${key}#${count === undefined ? 'other' : pluralCategory(lang, count)}`, `${key}#other`, key]
      : [key];
    const text = catalogs
      .flatMap((catalog) => entries.map((entry) => own(catalog, entry)))
      .find((t) => t !== undefined);
    return fill(text ?? key, vars);
  };
  return Object.assign(look, { lang });
}

export const partialTranslator = (lang: string, catalog: Catalog = {}): Translate =>
  Object.assign(translator(lang, catalog), { isPartial: true });

/** Puts the values in place of `{name}`. */
const fill = (text: string, vars: Vars = {}): string =>
  Object.entries(vars).reduce((filled, [name, value]) => filled.replaceAll(`{${name}}`, () => String(value)), text);
