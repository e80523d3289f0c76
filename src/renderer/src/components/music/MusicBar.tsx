/*
 * Shows the player for the loaded soundscape and passes its buttons on to store actions. The bar
 * hides when its owner collapses it, or when it is unpinned and the pointer is away from the foot
 * of the window. Title and progress are components of their own, so the ticking time does not
 * render the whole bar again.
 */
import { useEffect, useState } from 'react';
import { isGenerated, type MusicTrack } from '../../../../shared/media/music';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Press } from '../kit/Press';
import { Tip } from '../kit/Tip';
import { BottomBar } from '../panel/BottomBar';
import { Cover } from './Cover';
import { clockOf, SeekLine, Transport, VolumeControl } from './controls';

interface MusicBarProps {
  collapsed: boolean;
  /** Another bar takes its place. */
  suppressed: boolean;
  /** Leads to the soundscapes. */
  onOpen: () => void;
}

/** So near to the foot of the window the pointer brings a bar that hides. */
const NEAR_PX = 120;
/** After so long "previous" begins the track anew. */
const RESTART_S = 3;

/** The player along the foot of the panel, while a soundscape is loaded. */
export function MusicBar({ collapsed, suppressed, onOpen }: MusicBarProps) {
  const t = useT();
  const track = useTovrin((state) => state.music.track);
  const matches = useTovrin((state) => state.syncBgWithTrack);
  // Kept in this component alone: a newly mounted bar starts pinned.
  const [pinned, setPinned] = useState(true);
  // Called before the early return, since hooks must run in the same order on every render.
  const near = useNearFoot(!pinned);
  if (!track || suppressed) return null;

  const { musicStop, musicPrev, musicRequestSeek, setSyncBgWithTrack } = useTovrin.getState();
  // The time is read at the press, so the bar need not subscribe to it. At 3.5 s of a 60 s track
  // this goes back to 0; at 3 s, or with a duration of 0, it goes to the previous track.
  const previous = () => {
    const { currentTime, duration } = useTovrin.getState().music;
    if (duration > 0 && currentTime > RESTART_S) musicRequestSeek(0);
    else musicPrev();
  };
  return (
    <BottomBar
      label={track.title}
      height="--music-bar-h"
      collapsed={collapsed || (!pinned && !near)}
      className={`music-bar ${pinned ? '' : 'glides'}`}
    >
      <SeekLine />
      <div className="bar-row">
        <Press className="now-playing" tip={t('music.title')} aria-description={t('music.title')} onClick={onOpen}>
          <Cover track={track} />
          <span className="bar-text">
            <Title track={track} />
            <Progress track={track} />
          </span>
        </Press>
        <IconButton
          label={t('music.pin')}
          tip={t(pinned ? 'music.pinnedOn' : 'music.pinnedOff')}
          icon="pin"
          className="round"
          pressed={pinned}
          onClick={() => setPinned(!pinned)}
        />
        <IconButton
          label={t('music.syncBg')}
          icon="backgrounds"
          className="round"
          pressed={matches}
          onClick={() => setSyncBgWithTrack(!matches)}
        />
        <Transport onPrev={previous} />
        <VolumeControl />
        <IconButton label={t('music.close')} icon="close" className="round" onClick={musicStop} />
      </div>
    </BottomBar>
  );
}

function Title({ track }: { track: MusicTrack }) {
  const t = useT();
  // Comparing inside the selector yields a boolean, so the ids of other loading tracks do not
  // render the title again.
  const loading = useTovrin((state) => state.music.loadingId === track.id);
  return (
    <span className="flex items-center gap-1.5">
      <b className="cut">{track.title}</b>
      {loading && (
        <Tip text={t('music.downloading')} className="bob">
          <Icon name="download" size={13} title={t('music.downloading')} />
        </Tip>
      )}
    </span>
  );
}

function Progress({ track }: { track: MusicTrack }) {
  const t = useT();
  const currentTime = useTovrin((state) => state.music.currentTime);
  const duration = useTovrin((state) => state.music.duration);
  // A generated track has no end to count towards, so it shows a word in place of the times; a
  // binaural one adds the hint about headphones.
  if (!isGenerated(track)) {
    return (
      <span className="num muted cut">
        {clockOf(currentTime)} / {clockOf(duration)}
      </span>
    );
  }
  return (
    <span className="muted flex items-center gap-1.5">
      <span className="cut">∞ {t('music.endless')}</span>
      {track.generatorType === 'binaural' && (
        <Tip text={t('music.headphonesHint')}>
          <Icon name="music" size={12} title={t('music.headphonesHint')} />
        </Tip>
      )}
    </span>
  );
}

/** Whether the pointer is near the foot of the window; only while somebody asks. */
function useNearFoot(asked: boolean): boolean {
  const [near, setNear] = useState(false);
  useEffect(() => {
    if (!asked) return;
    // In a window 800 px high, the pointer counts as near from 680 px downwards.
    const move = ({ clientY }: PointerEvent) => setNear(clientY >= window.innerHeight - NEAR_PX);
    // Outside the window no move arrives to correct `near`, so leaving has to clear it.
    const leave = () => setNear(false);
    window.addEventListener('pointermove', move, { passive: true });
    document.documentElement.addEventListener('pointerleave', leave);
    return () => {
      window.removeEventListener('pointermove', move);
      document.documentElement.removeEventListener('pointerleave', leave);
      // Otherwise a bar that is unpinned again later would start from the old answer.
      setNear(false);
    };
  }, [asked]);
  return near;
}
