import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { useMask } from '../kit/mask';
import { useToast } from '../kit/toasts';

/** Tells whose stranger is no longer there that their own focus goes on. */
export function StrangerLeftToast() {
  const who = useTovrin((state) => state.strangerLeft);
  const mask = useMask();
  const toast = useToast();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each is told once.
  useEffect(() => {
    if (who === null) return;
    toast(useTovrin.getState().t('stranger.partner.gone', { name: mask(who) }), 'info');
    useTovrin.setState({ strangerLeft: null });
  }, [who]);
  return null;
}
