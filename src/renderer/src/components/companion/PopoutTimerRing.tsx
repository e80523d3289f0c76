import { fmt } from '../../../../lib/clock';
import type { TimerSnapshot } from '../../../../shared/timer';
import { Ring } from '../kit/Ring';

interface PopoutTimerRingProps {
  timer: TimerSnapshot | null;
  /** Minutes that the next focus would take. */
  idleDraft: number;
}

/** The clock that lies on the bare desktop. */
export function PopoutTimerRing({ timer, idleDraft }: PopoutTimerRingProps) {
  const { kind = null, remaining = 0, total = 0 } = timer ?? {};
  return (
    <div className="pointer-events-none grid h-full place-items-center">
      <Ring
        kind={kind}
        progress={total && Math.min(1, Math.max(0, 1 - remaining / total))}
        time={kind ? fmt(remaining) : `${idleDraft}:00`}
        bare
      />
    </div>
  );
}
