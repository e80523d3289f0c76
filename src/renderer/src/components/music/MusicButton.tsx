/*
 * Renders the music button from the menu state it is given: icon and label follow `loaded`, the
 * pressed look follows `open`. `trigger` gives the owner the button element, and `toggle` does the
 * work.
 */
import type { RefObject } from 'react';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';
import type { MusicMenu } from './useMusicMenu';

export interface MusicButtonProps {
  menu: MusicMenu;
  trigger: RefObject<HTMLButtonElement | null>;
}

/** Opens the small player, or what there is to choose from. */
export function MusicButton({ menu: { loaded, open, busy, toggle }, trigger }: MusicButtonProps) {
  const t = useT();
  return (
    <IconButton
      ref={trigger}
      label={t(loaded ? 'music.title' : 'music.pickPlay')}
      icon={loaded ? 'music' : 'music_off'}
      className="round"
      pressed={open}
      busy={busy}
      onClick={() => void toggle()}
    />
  );
}
