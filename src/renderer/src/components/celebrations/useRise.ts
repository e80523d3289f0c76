import { holdInput, holdReason, mustYield, type Riser } from '../../store/holds';
import { useTovrin } from '../../store/index';
import { useSheetTurn } from '../kit/useSheetTurn';
import { useBannerActive } from '../panel/bannerSlot';

/** Whether something is in its way, and whether it has to leave at once. */
export function useHolds(riser: Riser) {
  const cheer = useBannerActive('cheer');
  return {
    waits: useTovrin((state) => holdReason(riser, holdInput(riser, state, cheer)) !== undefined),
    leaves: useTovrin((state) => mustYield(riser, holdInput(riser, state, cheer))),
  };
}

/** Whether the sheet of what rises by itself may be open now. */
export function useRise(riser: Riser, wants: boolean): boolean {
  const { waits, leaves } = useHolds(riser);
  return useSheetTurn(wants && !leaves, !waits);
}
