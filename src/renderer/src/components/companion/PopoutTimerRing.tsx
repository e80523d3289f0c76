import { useTovrin } from '../../store/index';
import { Ring } from '../kit/Ring';

/** The clock that lies on the bare desktop. `idleDraft`: the minutes that the next period would take. */
export function PopoutTimerRing({ idleDraft }: { idleDraft: number }) {
  const timer = useTovrin((state) => state.timer);
  return (
    <div className="pointer-events-none absolute inset-x-0 top-9 bottom-0 flex items-center justify-center">
      <Ring timer={timer} minutes={idleDraft} bare />
    </div>
  );
}
