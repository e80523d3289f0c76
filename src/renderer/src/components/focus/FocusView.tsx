import { useTovrin } from '../../store/index';
import { isRestingToday } from '../../store/timeOff';
import { FocusScreen } from './FocusScreen';
import { RestDay } from './RestDay';
import { useFocusOnScreen } from './useFocusOnScreen';

interface FocusViewProps {
  /** A page lies over the tab. */
  overlayOpen?: boolean;
}

/** The panel's first tab: the pet, and the timer beside it. */
export function FocusView({ overlayOpen = false }: FocusViewProps) {
  const rests = useTovrin((state) => isRestingToday(state) && !state.timer?.kind);
  useFocusOnScreen(overlayOpen);
  return rests ? <RestDay /> : <FocusScreen />;
}
