import { useEffect } from 'react';
import { initialMode } from '../start/mode';
import { signalReady, signalStage } from '../start/signals';
import { sendTrayPicture } from '../start/trayPicture';
import { connect } from '../store/connect';
import { useTovrin } from '../store/index';
import { CompanionView } from './companion/CompanionView';
import { PanelView } from './panel/PanelView';

/** The main window's page. */
export function App() {
  const hydrated = useTovrin((state) => state.hydrated);
  useEffect(connect, []);
  useEffect(() => signalStage('mounted'), []);
  useEffect(() => {
    if (!hydrated) return;
    signalReady();
    sendTrayPicture();
  }, [hydrated]);
  return (
    <div className={`h-full transition-opacity duration-300 ${hydrated ? '' : 'opacity-0'}`} inert={!hydrated}>
      {initialMode() === 'companion' ? <CompanionView /> : <PanelView />}
    </div>
  );
}
