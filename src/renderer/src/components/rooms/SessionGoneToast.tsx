import { useEffect } from 'react';
import type { Translate } from '../../../../i18n/translate';
import { useTovrin } from '../../store/index';
import type { SessionGoneReason } from '../../store/rooms';
import { useToasts } from '../kit/toasts';

/** An older message is no news any more. */
const FRESH_MS = 5000;

function say(t: Translate, reason: SessionGoneReason, group: string): string {
  switch (reason) {
    case 'busy':
    case 'network':
      return t(`focus.sessionGone.${reason}`);
    case 'removed':
      return t('focus.sessionGone.removed', { group: group || '…' });
    default:
      return reason === 'deleted' && group ? t('focus.sessionGone.named', { group }) : t('focus.sessionGone.generic');
  }
}

/** Says why the user has no seat in the room any more. */
export function SessionGoneToast() {
  const at = useTovrin((state) => state.sessionGoneAt);
  useEffect(() => {
    if (at <= 0 || Date.now() - at >= FRESH_MS) return;
    const { t, sessionGoneReason, sessionGoneGroup } = useTovrin.getState();
    useToasts.getState().push(say(t, sessionGoneReason, sessionGoneGroup), 'warning');
  }, [at]);
  return null;
}
