import { fmt } from '../../../../lib/clock';
import { useTovrin } from '../../store/index';
import { Ring } from '../kit/Ring';

/** Seconds of a period from which on each of them moves the arc by less than a pixel. */
const LONG = 600;

/** The ring of an open period. It alone is drawn again every second. */
export function TimerRing({ zoom }: { zoom?: number }) {
  const timer = useTovrin((state) => state.timer);
  if (!timer?.kind) return null;
  const { kind, remaining, total } = timer;
  return (
    // An arc that glides is drawn sixty times a second, which nobody sees of a long one.
    <div className={total >= LONG ? '[&_.arc]:transition-none' : ''}>
      <Ring kind={kind} progress={total > 0 ? 1 - remaining / total : 0} time={fmt(remaining)} zoom={zoom} />
    </div>
  );
}
