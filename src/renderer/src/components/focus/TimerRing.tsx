import { useTovrin } from '../../store/index';
import { Ring } from '../kit/Ring';

/** The ring of an open period. It alone is drawn again every second. */
export const TimerRing = ({ zoom }: { zoom?: number }) => (
  <Ring timer={useTovrin((state) => state.timer)} zoom={zoom} />
);
