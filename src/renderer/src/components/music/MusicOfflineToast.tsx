import { useEffect } from 'react';
import { noticeKey } from '../../../../shared/media/notices';
import { useTovrin } from '../../store/index';
import { useToasts } from '../kit/toasts';

/** Tells that a soundscape needs a network to play. */
export function MusicOfflineToast() {
  const notice = useTovrin((state) => state.musicNotice);
  useEffect(() => {
    if (!notice) return;
    const { t } = useTovrin.getState();
    useToasts.getState().push(t(noticeKey(notice.kind)), 'warning');
    useTovrin.setState({ musicNotice: null });
  }, [notice]);
  return null;
}
