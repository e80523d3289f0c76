import { fmt } from '../../../../lib/clock';
import { clamp } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { Ring } from '../kit/Ring';

/** The clock that lies on the bare desktop. `idleDraft`: the minutes that the next period would take. */
export function PopoutTimerRing({ idleDraft }: { idleDraft: number }) {
  const timer = useTovrin((state) => state.timer);
  const { kind = null, remaining = 0, total = 0 } = timer ?? {};
  return (
    <div className="pointer-events-none absolute inset-x-0 top-9 bottom-0 flex items-center justify-center">
      <Ring
        kind={kind}
        progress={total > 0 ? clamp(1 - remaining / total, 0, 1) : 0}
        time={kind ? fmt(Math.max(0, remaining)) : `${idleDraft}:00`}
        bare
      />
    </div>
  );
}
