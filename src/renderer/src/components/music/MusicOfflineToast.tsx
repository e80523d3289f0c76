/*
 * Turns a music notice in the store into a warning toast and clears it at once, so the same notice
 * can be shown again later.
 */
import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { useToasts } from '../kit/toasts';

/** Tells why a soundscape does not play. */
export function MusicOfflineToast() {
  const notice = useTovrin((state) => state.musicNotice);
  useEffect(() => {
    if (!notice) return;
    const { t } = useTovrin.getState();
    useToasts.getState().push(t(notice), 'warning');
    useTovrin.setState({ musicNotice: null });
  }, [notice]);
  return null;
}
