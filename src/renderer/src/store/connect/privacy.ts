import { useTovrin } from '../index';
import type { Source } from './source';

/** With the user changes what others see of them. */
export const followPrivacy: Source = () =>
  useTovrin.subscribe(({ account, privacy, adoptPrivacy }, before) => {
    if (account !== before.account || (privacy && !before.privacy)) adoptPrivacy();
  });
