import { fmt } from '../../../../lib/clock';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Ring } from '../kit/Ring';

/** The ring of an open period. It alone is drawn again every second. */
export function TimerRing({ zoom }: { zoom?: number }) {
  const t = useT();
  const timer = useTovrin((state) => state.timer);
  const room = useTovrin(({ groupRoom }) => groupRoom?.kind);
  const cycles = useTovrin((state) => state.sessionCycles);
  const before = useTovrin((state) => state.sessionTotalSeconds);
  if (timer?.kind !== 'focus' || !room) return <Ring timer={timer} zoom={zoom} />;
  // Where nobody has set an end, time only grows: that of this focus, and that of all there.
  const timeless = room === 'timeless';
  return (
    <Ring timer={timer} zoom={zoom} countsUp={timeless} over={t(`timer.session.${room}`)}>
      {timeless && `${fmt(before + Math.max(0, timer.total - timer.remaining))} (${cycles})`}
    </Ring>
  );
}
