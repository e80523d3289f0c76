import type { CSSProperties } from 'react';
import { writePercent } from '../../../../shared/locale';
import type { JourneyElementData } from '../../../../shared/media/scenes';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { Press } from '../kit/Press';
import { elementPicture, useThumb } from '../scenes/thumbs';
import { LevelTile } from './LevelTile';

interface LevelCellProps {
  level: number;
  element: JourneyElementData | undefined;
  /** Its picture is fetched from now on. */
  near: boolean;
  /** The world that it belongs to is still to come. */
  pending?: boolean;
  /** It lies ahead, and is greyed. */
  locked: boolean;
  /** How much of the way to it is behind, for the level that comes next. */
  progress?: number;
  /** Whether its element shows in the sky that the user has chosen. */
  inSky?: boolean;
  /** In the journey of somebody else every level can be chosen; in one's own, only what has a picture is pressed. */
  selected?: boolean;
  /** The user is led here. */
  shown?: boolean;
  label: string;
  onPress: (element: JourneyElementData | undefined, url: string | null) => void;
}

/** One level of the journey. */
export function LevelCell(props: LevelCellProps) {
  const { level, element, near, pending, locked, progress, inSky, selected, shown, label, onPress } = props;
  const t = useT();
  const { url, settled } = useThumb(near && element ? elementPicture(element) : null);
  const tile = (
    <LevelTile element={element} url={url} loading={near && (pending || (element !== undefined && !settled))}>
      {progress !== undefined && (
        <b className="level-ring" style={{ '--into': `${Math.round(progress * 360)}deg` } as CSSProperties} />
      )}
      {locked && <Icon name="lock" size={10} strokeWidth={2.2} className="level-lock" />}
    </LevelTile>
  );
  const states = {
    'is-ahead': locked,
    'is-next': progress !== undefined,
    'is-in-sky': inSky === true,
    'is-hidden': inSky === false,
    'is-chosen': selected === true,
  };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  const look = element && url ? t('journey.viewLarger') : undefined;
  const told = [
    locked && t('journey.lockedBadge'),
    progress !== undefined && writePercent(Math.floor(progress * 100), t.lang),
    look,
  ].filter(Boolean);
  return (
    <div className={['level-cell', ...names].join(' ')} data-level={level}>
      {look || selected !== undefined ? (
        <Press
          className={shown ? 'is-shown' : ''}
          tip={look}
          aria-label={t('journey.levelN', { n: level })}
          aria-description={told.join(', ') || undefined}
          aria-pressed={selected}
          onClick={() => onPress(element, url)}
        >
          {tile}
        </Press>
      ) : (
        <span className={shown ? 'is-shown' : ''}>{tile}</span>
      )}
      <small>{label}</small>
    </div>
  );
}
