import { Fragment, isValidElement, type ReactElement, type ReactNode } from 'react';
import type { CatalogKey, Translate, Vars, VarsOf } from '../../../../i18n/translate';

type Values<Key extends CatalogKey> = Key extends CatalogKey
  ? { readonly [Name in keyof VarsOf<Key>]: VarsOf<Key>[Name] | ReactElement }
  : never;

/** In no text that people write. */
const CUT = '\uE000';

/**
 * A text with links, fields or names in bold among its words: each stands where the language has its placeholder. A
 * number that such a piece shows is given as `count` too, where the words around it depend on it.
 */
export function phrase<Key extends CatalogKey>(t: Translate, key: Key, values: Values<Key>): ReactNode {
  const pieces: Record<string, ReactElement> = {};
  const vars: Record<string, string | number> = {};
  for (const [name, value] of Object.entries(values as Record<string, string | number | ReactElement>)) {
    if (isValidElement(value)) pieces[name] = value;
    vars[name] = isValidElement(value) ? CUT + name + CUT : value;
  }
  const text = (t as (key: string, vars: Vars) => string)(key, vars);
  // Every second part names a piece.
  return text.split(CUT).map((part, nth) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: the order changes only with the language.
    nth % 2 === 0 ? part : <Fragment key={nth}>{pieces[part]}</Fragment>,
  );
}
