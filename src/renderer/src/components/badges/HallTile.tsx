import { memo } from 'react';
import type { AchievementStatus } from '../../../../shared/progression/achievements';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { AchievementIcon } from './AchievementIcon';
import { lockedFraction, lockedTileCount } from './badgeDetail';
import { earnedCardDate } from './earned';
import { TileName } from './TileName';

interface HallTileProps {
  badge: AchievementStatus;
  /** The next one on its ladder. */
  next: boolean;
  /** The user is led to it. */
  shown: boolean;
  today: string;
  onOpen: (id: string) => void;
}

export const HallTile = memo(function HallTile({ badge, next, shown, today, onOpen }: HallTileProps) {
  const { id, unlocked, unlockedAt, metric, current, threshold } = badge;
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const zone = useTovrin((state) => state.tz);
  const name = t(`achv.${id}` as 'achv.focus1');
  const when = unlocked && (earnedCardDate(unlockedAt, lang, zone, today) ?? t('hall.earned'));
  const way = lockedTileCount(t, metric, current, threshold);
  const states = { 'is-earned': unlocked, 'is-next': next, 'is-shown': shown };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  return (
    <button
      type="button"
      className={['badge-tile', ...names].join(' ')}
      aria-label={name}
      aria-description={when || way}
      aria-haspopup="dialog"
      onClick={() => onOpen(id)}
    >
      <AchievementIcon id={id} unlocked={unlocked} size={44} />
      <TileName name={name} />
      {when ? (
        <span className="tile-when">
          <Icon name="hall_glory" size={12} />
          {when}
        </span>
      ) : (
        <>
          <span className="progress">
            <i style={{ width: `${(lockedFraction(current, threshold) * 100).toFixed(2)}%` }} />
          </span>
          <small>{way}</small>
        </>
      )}
    </button>
  );
});
