import { useTovrin } from '../index';
import { endAll, listen, quietly, type Source } from './source';

/** Whether the user has this window before them: it is shown, and has the keyboard. */
export const followAttention: Source = () => {
  const look = () => {
    const { shown, attended: before } = useTovrin.getState();
    const attended = shown && document.visibilityState === 'visible' && document.hasFocus();
    if (attended !== before) useTovrin.setState({ attended });
  };
  const setShown = (shown: boolean) => {
    useTovrin.setState({ shown });
    look();
  };
  // It stays as it was last known.
  const ask = () => quietly(window.api.window.isShown().then(setShown));
  look();
  ask();
  return endAll(
    window.api.window.onShownChange(setShown),
    listen(window, 'focus', look),
    listen(window, 'blur', look),
    listen(document, 'visibilitychange', look),
    listen(window, 'focus', ask),
  );
};
