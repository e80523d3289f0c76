import { useSyncExternalStore } from 'react';

function follow(onChange: () => void): () => void {
  window.addEventListener('online', onChange);
  window.addEventListener('offline', onChange);
  return () => {
    window.removeEventListener('online', onChange);
    window.removeEventListener('offline', onChange);
  };
}

/** Whether the system has a network; that says nothing of the service. */
export const useNavigatorOnline = (): boolean => useSyncExternalStore(follow, () => navigator.onLine);
