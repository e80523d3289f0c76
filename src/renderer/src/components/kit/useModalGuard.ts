import { useEffect } from 'react';
import { useTovrin } from '../../store/index';

/** Counts as an open dialog for as long as it is on the page: meanwhile nothing else wants to be heard. */
export function useModalGuard(open = true): void {
  useEffect(() => (open ? useTovrin.getState().pushModal() : undefined), [open]);
}
