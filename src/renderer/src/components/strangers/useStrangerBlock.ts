import { useTovrin } from '../../store/index';
import { useOffline } from '../../store/reading';
import { isRestingToday } from '../../store/timeOff';
import { type StrangerBlock, strangerBlock } from '../../strangers/availability';
import { useNavigatorOnline } from '../../useNavigatorOnline';

/** The reason that keeps the user from looking for a stranger now. */
export function useStrangerBlock(): StrangerBlock | undefined {
  const hasNetwork = useNavigatorOnline();
  const offline = useOffline();
  return useTovrin((state) =>
    strangerBlock({
      phase: state.strangerPhase,
      session: state.cofocus.session,
      inRoom: state.groupRoom !== null,
      timerKind: state.timer?.kind,
      restingToday: isRestingToday(state),
      online: hasNetwork && !state.serverUnreachable && !offline,
    }),
  );
}
