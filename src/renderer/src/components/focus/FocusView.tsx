import { useTovrin } from '../../store/index';
import { isRestingToday } from '../../store/timeOff';
import { FocusScreen } from './FocusScreen';
import { RestDay } from './RestDay';
import { useFocusOnScreen } from './useWindowAttended';

interface FocusViewProps {
  /** A page lies over the tab. */
  overlayOpen?: boolean;
}

/**
 * The panel's first tab: the pet, and the timer beside it. While a pet stands here, the page's root carries `--feet`: how
 * far below the top of the window. There the sky of the frame ends.
 */
export function FocusView({ overlayOpen = false }: FocusViewProps) {
  const rests = useTovrin((state) => isRestingToday(state) && !state.timer?.kind);
  useFocusOnScreen(overlayOpen);
  return rests ? <RestDay /> : <FocusScreen />;
}
