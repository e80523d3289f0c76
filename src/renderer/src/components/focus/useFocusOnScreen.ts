import { useEffect } from 'react';
import { useTovrin } from '../../store/index';

/** Keeps the store's `focusOnScreen` true while the user has the focus screen before them. */
export function useFocusOnScreen(overlayOpen: boolean): void {
  const onScreen = useTovrin((state) => state.attended) && !overlayOpen;
  useEffect(() => {
    useTovrin.setState({ focusOnScreen: onScreen });
    return () => useTovrin.setState({ focusOnScreen: false });
  }, [onScreen]);
}
