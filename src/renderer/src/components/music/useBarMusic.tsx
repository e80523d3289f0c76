import { type ReactNode, type RefObject, Suspense, useRef } from 'react';
import { usePopup } from '../kit/usePopup';
import { onDemand } from '../onDemand';
import { useWays } from '../panel/ways';
import { MusicButton } from './MusicButton';
import { useMusicMenu } from './useMusicMenu';

const MusicPopup = onDemand(async () => (await import('./MusicPopup')).MusicPopup);

/** The music button of a bottom bar, and what opens above the bar. `place` is the bar with all that belongs to it. */
export function useBarMusic(place: RefObject<HTMLElement | null>): {
  button: ReactNode;
  popup: ReactNode;
  close: () => void;
} {
  const { wayTo } = useWays();
  const menu = useMusicMenu(wayTo('music'));
  const trigger = useRef<HTMLButtonElement>(null);
  usePopup(menu.open, menu.close, { trigger, box: place });
  return {
    close: menu.close,
    popup: menu.open && (
      <Suspense>
        <MusicPopup menu={menu} />
      </Suspense>
    ),
    button: <MusicButton menu={menu} trigger={trigger} />,
  };
}
