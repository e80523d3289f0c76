/*
 * Shows one soundscape with its like and play buttons, and a progress line while it is the current
 * one. The row works out whether the track needs a connection that is not there, and `PlayButton`
 * picks its look from that, the loading state and `current`. The time is read in `TrackProgress`,
 * which exists in the current row alone, so the ticking clock does not render the list.
 */
import type { CSSProperties } from 'react';
import { assetState, isKept } from '../../../../shared/media/assets';
import { isGenerated, type MusicTrack } from '../../../../shared/media/music';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Cover } from './Cover';
import { clockOf } from './controls';

/** The tracks that are on this computer, and whether more can be fetched. */
export interface KeptTracks {
  /**
   * The kept versions by track id; null while the answer is outstanding.
   */
  versions: Readonly<Record<number, string[]>> | null;
  offline: boolean;
}

interface TrackRowProps {
  track: MusicTrack;
  liked: boolean;
  kept: KeptTracks;
  onPlay: () => void;
}

/** A soundscape in the list: like it, play it. */
export function TrackRow({ track, liked, kept: { versions, offline }, onPlay }: TrackRowProps) {
  const t = useT();
  const { id, title, tags, durationSeconds, audioVersion } = track;
  const current = useTovrin((state) => state.music.track?.id === id);
  // A locked, a generated or the current track does not ask for a connection, whatever is kept on
  // the device.
  const needsInternet =
    track.playable &&
    !current &&
    !isGenerated(track) &&
    assetState(isKept(versions, id, audioVersion), offline) === 'needs-internet';
  return (
    <li className={`track-row ${current ? 'is-current' : ''}`} aria-current={current || undefined}>
      <Cover track={track} />
      <div className="track-text">
        <b className="cut">{title}</b>
        <small className="num">
          {tags.map((tag) => (
            <span key={tag}>#{tag}</span>
          ))}
          {durationSeconds !== undefined && <span>{clockOf(durationSeconds)}</span>}
          {needsInternet && (
            <span className="needs">
              <Icon name="download" size={11} />
              {t('net.needsInternet')}
            </span>
          )}
        </small>
      </div>
      <IconButton
        label={t('music.like')}
        aria-description={title}
        className="round heart"
        pressed={liked}
        onClick={() => void useTovrin.getState().musicLike(id)}
      >
        <Icon name="heart" size={15} />
      </IconButton>
      <PlayButton track={track} current={current} needsInternet={needsInternet} onPlay={onPlay} />
      {current && <TrackProgress endless={isGenerated(track)} />}
    </li>
  );
}

interface PlayButtonProps {
  track: MusicTrack;
  current: boolean;
  needsInternet: boolean;
  onPlay: () => void;
}

function PlayButton({ track: { id, title, playable }, current, needsInternet, onPlay }: PlayButtonProps) {
  const t = useT();
  // `current` comes second so that the hook runs on every render.
  const playing = useTovrin((state) => state.music.playing) && current;
  const loading = useTovrin((state) => state.music.loadingId === id);
  // Null for a track that is not loading, so the moving percent of a download renders its own
  // button alone.
  const percent = useTovrin(({ music }) => (music.loadingId === id ? music.loadingPct : null));
  // A locked track that is already current skips this and gets the usual button, so it can be
  // paused.
  if (!playable && !current) {
    return (
      <IconButton label={t('music.play')} icon="lock" className="round play is-shut" blocked={t('music.webOnly')} />
    );
  }
  if (loading && !current) {
    return (
      <IconButton label={t('music.downloading')} className="round play is-loading" busy>
        {percent !== null && <Ring percent={percent} />}
        <span className="bob">
          <Icon name="download" size={14} />
        </span>
      </IconButton>
    );
  }
  // The first match wins. `needsInternet` is false for the current track, so it cannot hide pause
  // or resume. Pressing a track that needs the connection still calls `onPlay`.
  const label = needsInternet ? 'net.needsInternet' : playing ? 'music.pause' : current ? 'music.resume' : 'music.play';
  return (
    <IconButton
      label={t(label)}
      aria-description={title}
      className={`round play ${needsInternet ? 'is-away' : ''}`}
      onClick={current ? useTovrin.getState().musicToggle : onPlay}
    >
      {needsInternet ? (
        <Icon name="download" size={15} />
      ) : (
        <Icon name={playing ? 'pause' : 'focus_now'} size={16} strokeWidth={2.2} />
      )}
    </IconButton>
  );
}

/**
 * Circumference of the ring with radius 15, about 94.2.
 */
const AROUND = 2 * Math.PI * 15;

/**
 * A dash as long as the circle is pushed back by the part still to come: at 25 percent the offset
 * is about 70.7, which leaves 23.6 drawn.
 */
const Ring = ({ percent }: { percent: number }) => (
  <svg className="load" viewBox="0 0 32 32" aria-hidden>
    <circle cx="16" cy="16" r="15" />
    <circle cx="16" cy="16" r="15" strokeDasharray={AROUND} strokeDashoffset={AROUND * (1 - percent / 100)} />
  </svg>
);

function TrackProgress({ endless }: { endless: boolean }) {
  const playing = useTovrin((state) => state.music.playing);
  // A duration of 0 gives 0 in place of a division by it, and a time past the end stays at 1; 30 s
  // of 120 s give 0.25.
  const at = useTovrin(({ music }) => (music.duration > 0 ? Math.min(1, music.currentTime / music.duration) : 0));
  return (
    <div className="line" style={{ '--at': at } as CSSProperties}>
      <i className={endless ? `flowing ${playing ? '' : 'is-still'}` : 'reached'} />
    </div>
  );
}
