import { useTovrin } from '../../store/index';
import { Ring } from '../kit/Ring';

/** The clock that lies on the bare desktop. `idleDraft`: the minutes that the next period would take. */
export function PopoutTimerRing({ idleDraft }: { idleDraft: number }) {
  const timer = useTovrin((state) => state.timer);
  return (
    <div className="companion-middle">
      <Ring timer={timer} minutes={idleDraft} bare />
    </div>
  );
}
