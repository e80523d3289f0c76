import type { KeyboardEvent } from 'react';
import { isEnter } from '../kit/keys';

/**
 * For a field that Enter is done with: the control that has the focus after that must not be pressed by the same key.
 */
export const onEnter = (then: () => unknown) => (event: KeyboardEvent) => {
  if (!isEnter(event)) return;
  event.preventDefault();
  then();
};
