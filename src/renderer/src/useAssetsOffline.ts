import { useEffect } from 'react';
import { useTovrin } from './store/index';

/** Whether what is not on this computer yet cannot be had now. */
export function useAssetsOffline(): boolean {
  useEffect(() => {
    const { noteOnline } = useTovrin.getState();
    window.addEventListener('online', noteOnline);
    return () => window.removeEventListener('online', noteOnline);
  }, []);
  return useTovrin(({ account, assetsOffline }) => assetsOffline || Boolean(account?.signedIn && account.offline));
}
