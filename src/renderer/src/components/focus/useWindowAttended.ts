import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';

const hasAttention = () => document.visibilityState === 'visible' && document.hasFocus();

/** Whether the window is shown, in front of the user, and has the keyboard. */
export function useWindowAttended(): boolean {
  const [shown, setShown] = useState(true);
  const [attended, setAttended] = useState(true);
  useEffect(() => {
    const gone = new AbortController();
    const { signal } = gone;
    const look = () => setAttended(hasAttention());
    const ask = () =>
      window.api.window.isShown().then(
        (answer) => signal.aborted || setShown(answer),
        // It stays as it was last known.
        () => undefined,
      );
    const end = window.api.window.onShownChange(setShown);
    for (const type of ['focus', 'blur']) window.addEventListener(type, look, { signal });
    document.addEventListener('visibilitychange', look, { signal });
    window.addEventListener('focus', ask, { signal });
    look();
    void ask();
    return () => {
      gone.abort();
      end();
    };
  }, []);
  return shown && attended;
}

/** Keeps the store's `focusOnScreen` true while the user has the focus screen before them. */
export function useFocusOnScreen(overlayOpen: boolean): void {
  const onScreen = useWindowAttended() && !overlayOpen;
  useEffect(() => {
    useTovrin.setState({ focusOnScreen: onScreen });
    return () => useTovrin.setState({ focusOnScreen: false });
  }, [onScreen]);
}
