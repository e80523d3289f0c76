import { useMemo } from 'react';
import type { Translate } from '../../i18n/translate';
import { useTovrin } from './store/index';
import { textsIn } from './text';

/** The texts in the user's language; whoever uses it is drawn again when the language changes. */
export function useT(): Translate {
  const lang = useTovrin((state) => state.lang);
  return useMemo(() => textsIn(lang), [lang]);
}
