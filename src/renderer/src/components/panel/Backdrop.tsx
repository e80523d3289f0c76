import { Suspense } from 'react';
import type { TimerKind } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import { onDemand } from '../onDemand';
import { BackgroundLayer } from '../scenes/BackgroundLayer';
import { Sky } from './Sky';

const World = onDemand(async () => (await import('../scenes/World')).World);

/** Whether a scene stands behind the pet. Texts over it bring a ground of their own. */
export const useSceneActive = (): boolean =>
  useTovrin(({ background, backgroundImage }) => Boolean(background && backgroundImage)) && !window.startup.safe;

interface BackdropProps {
  light: TimerKind | null;
  /** The tab is the pet's alone. Over lists the ground rises. */
  open: boolean;
  /** A page lies over it. */
  covered: boolean;
}

/** The background of the panel: a scene, or the theme's own sky. */
export function Backdrop({ light, open, covered }: BackdropProps) {
  const scene = useTovrin((state) => state.background);
  const image = useTovrin((state) => state.backgroundImage);
  // After two bad starts there is none.
  if (window.startup.safe) return null;
  if (!scene || !image) return <Sky light={light} hold={covered} />;
  const { isLeveling, tier, motions } = scene;
  return (
    <>
      <div className={`backdrop ${open ? 'is-open' : ''}`} aria-hidden="true">
        {isLeveling && tier ? (
          <Suspense fallback={<BackgroundLayer imageUrl={image} motions={[]} />}>
            <World tier={tier} image={image} hold={covered} />
          </Suspense>
        ) : (
          <BackgroundLayer imageUrl={image} motions={motions} hold={covered} />
        )}
      </div>
      <div className={`horizon ${open ? 'is-open' : ''}`} aria-hidden="true">
        <div className="ground" />
      </div>
    </>
  );
}
