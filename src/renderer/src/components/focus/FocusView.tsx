import { Suspense } from 'react';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { isRestingToday } from '../../store/timeOff';
import { LogDrawer } from '../log/LogDrawer';
import { onDemand } from '../onDemand';
import { FocusScreen } from './FocusScreen';
import { isAtRest } from './isAtRest';
import { RestDay } from './RestDay';
import { useFocusOnScreen } from './useFocusOnScreen';

const CheerScene = onDemand(async () => (await import('../social/cheers/CheerScene')).CheerScene);

interface FocusViewProps {
  /** A page lies over the tab. */
  overlayOpen?: boolean;
}

/** The panel's first tab: the pet, and the timer beside it. */
export function FocusView({ overlayOpen = false }: FocusViewProps) {
  const resting = useTovrin(isRestingToday);
  const atRest = useTovrin(isAtRest);
  const canLog = useTovrin(minimalistAllows('logBreak'));
  const cheer = useTovrin((state) => state.cheerDeliver);
  useFocusOnScreen(overlayOpen);
  if (cheer) {
    return (
      <Suspense>
        <CheerScene key={cheer.id} cheer={cheer} />
      </Suspense>
    );
  }
  return (
    <>
      {atRest ? <RestDay /> : <FocusScreen covered={overlayOpen} />}
      {/* A page that opens over the tab closes the drawer. */}
      {canLog && !resting && <LogDrawer key={String(overlayOpen)} />}
    </>
  );
}
