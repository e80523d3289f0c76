import type { TimerKind } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { sessionHere } from '../../store/withWhom';
import { AvatarBackground } from '../scenes/AvatarBackground';

interface SkyProps {
  /** The period that runs: the sky lights up in its colour. */
  light: TimerKind | null;
  /** Something lies over it. */
  hold?: boolean;
}

/** The sky behind the pet, and the ground below it. */
export function Sky({ light, hold }: SkyProps) {
  const moves = useTovrin(minimalistAllows('bgMotion'));
  const together = useTovrin((state) => sessionHere(state) !== undefined);
  return (
    <div className="sky" aria-hidden="true">
      {/* Clipped at the ground: the browser need not put hidden stars together with all that lies on it. */}
      <div className="above">
        <AvatarBackground
          state={light ?? 'idle'}
          className="stars"
          centerY={0.42}
          disableRing={together || !moves}
          disableParticles={!moves}
          hold={hold}
        />
      </div>
      <div className="ground" />
    </div>
  );
}
