import { type ReactNode, Suspense } from 'react';
import { useTovrin } from '../../store/index';
import { withWhom } from '../../store/withWhom';
import { onDemand } from '../onDemand';

const Partner = onDemand(async () => (await import('./Partner')).Partner);
const SeatLamp = onDemand(async () => (await import('../strangers/Lamp')).SeatLamp);

/** The user's own pet, and beside it that of the person they focus with. */
export function Pets({ children }: { children: ReactNode }) {
  const together = useTovrin((state) => {
    const beside = withWhom(state);
    return state.timer?.kind === 'focus' && 'isThere' in beside && beside.isThere;
  });
  const lamp = useTovrin((state) => state.strangerPhase === 'sitting');
  const paused = useTovrin(({ timer }) => together && !timer?.isRunning);
  return (
    <div className={`duo ${together ? 'is-together' : ''} ${paused ? 'is-paused' : ''}`}>
      {children}
      {lamp && (
        <Suspense>
          <SeatLamp />
        </Suspense>
      )}
      {together && (
        <Suspense>
          <Partner />
        </Suspense>
      )}
    </div>
  );
}
