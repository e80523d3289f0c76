import { fmt } from '../../../../lib/clock';
import { useTovrin } from '../../store/index';
import { Ring } from '../kit/Ring';

/** The ring of an open period. It alone is drawn again every second. */
export function TimerRing({ zoom }: { zoom?: number }) {
  const timer = useTovrin((state) => state.timer);
  if (!timer?.kind) return null;
  const { kind, remaining, total } = timer;
  return <Ring kind={kind} progress={total > 0 ? 1 - remaining / total : 0} time={fmt(remaining)} zoom={zoom} />;
}
