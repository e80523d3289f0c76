/*
 * Shows a small player while a soundscape is loaded, and covers to pick from while none is. Both
 * take their actions from the `menu` they are handed, and `useKeptFocus` looks after the focus
 * when `loaded` swaps one for the other.
 */
import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';
import { Press } from '../kit/Press';
import { useKeptFocus } from '../kit/useKeptFocus';
import { Cover } from './Cover';
import { SeekLine, Transport, VolumeControl } from './controls';
import type { MusicMenu } from './useMusicMenu';

interface MusicPopupProps {
  menu: MusicMenu;
  /** For the companion, where there is little room. */
  compact?: boolean;
}

/** The small player, or what there is to choose from. */
export function MusicPopup({ menu, compact = false }: MusicPopupProps) {
  const group = useKeptFocus(menu.loaded);
  const { ref } = group;
  // A user who opens it with the keyboard goes on in it.
  useEffect(() => {
    // `:focus-visible` tells keyboard use from a press with the mouse, so a click leaves the focus
    // where it is.
    if (document.activeElement?.matches(':focus-visible')) {
      ref.current?.querySelector<HTMLElement>('[data-next]')?.focus();
    }
  }, [ref]);
  return (
    <div className={`music-popup ${compact ? 'is-compact float' : ''}`} {...group}>
      {menu.loaded ? <MiniMusicMenu menu={menu} /> : <MiniMusicPicker menu={menu} />}
    </div>
  );
}

function MiniMusicMenu({ menu }: { menu: MusicMenu }) {
  const t = useT();
  const track = useTovrin((state) => state.music.track);
  // The track is read from the store, apart from `menu.loaded`, and may be null by its type.
  if (!track) return null;
  return (
    <section className="mini" aria-label={track.title}>
      <SeekLine />
      <Cover track={track} />
      <b className="mini-title cut">{track.title}</b>
      <Transport />
      <VolumeControl />
      {menu.stopToPicker && (
        <IconButton label={t('music.stopPick')} icon="grid" className="round" onClick={menu.stopToPicker} />
      )}
      <IconButton label={t('music.title')} icon="more" className="round" onClick={menu.openSoundscapes} />
    </section>
  );
}

function MiniMusicPicker({ menu }: { menu: MusicMenu }) {
  const t = useT();
  // `data-next` marks the first cover as the place for the focus. The others need `undefined`:
  // `false` would be written out as an attribute and match the selector too.
  return (
    <div className="picker">
      <section className="picker-tracks" aria-label={t('music.pickPlay')}>
        {menu.tracks.map((track, at) => (
          <Press
            key={track.id}
            tip={track.title}
            aria-label={track.title}
            onClick={() => menu.play(track)}
            data-next={at === 0 || undefined}
          >
            <Cover track={track} />
          </Press>
        ))}
      </section>
      <IconButton label={t('music.title')} icon="more" className="round" onClick={menu.openSoundscapes} />
    </div>
  );
}
