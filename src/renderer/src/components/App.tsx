import { useEffect } from 'react';
import { initialMode } from '../start/mode';
import { signalReady, signalStage } from '../start/signals';
import { connect } from '../store/connect';
import { useTovrin } from '../store/index';
import { CompanionView } from './companion/CompanionView';
import { useClickOrigin } from './kit/clickOrigin';
import { ToastHost } from './kit/ToastHost';
import { PanelView } from './panel/PanelView';
import { sendTrayIcon, watchTrayIcon } from './pet/trayIcon';

/** The main window's page. */
export function App() {
  const hydrated = useTovrin((state) => state.hydrated);
  useClickOrigin();
  useEffect(connect, []);
  useEffect(() => signalStage('mounted'), []);
  useEffect(() => {
    if (hydrated) signalReady();
  }, [hydrated]);
  useEffect(() => {
    void sendTrayIcon();
    return watchTrayIcon();
  }, []);
  return (
    <div className={`h-full transition-opacity duration-300 ${hydrated ? '' : 'opacity-0'}`} inert={!hydrated}>
      {initialMode() === 'companion' ? <CompanionView /> : <PanelView />}
      <ToastHost />
    </div>
  );
}
