import type { Translate } from '../../i18n/translate';
import { useTovrin } from './store/index';

/** The texts in the user's language; components that use it are drawn again when the language changes. */
export const useT = (): Translate => useTovrin((state) => state.t);
