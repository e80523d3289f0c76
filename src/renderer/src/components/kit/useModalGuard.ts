import { useContext, useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { PageAnimContext } from './ModalShell';

/**
 * Counts as an open dialog for as long as it is on the page: meanwhile nothing else wants to be heard. A page that fades
 * beneath the next one does not count any more.
 */
export function useModalGuard(open = true): void {
  const { below = false } = useContext(PageAnimContext);
  const counts = open && !below;
  useEffect(() => (counts ? useTovrin.getState().pushModal() : undefined), [counts]);
}
