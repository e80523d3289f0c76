/*
 * Turns one achievement status into the texts and picture of a `BadgeTile`, and passes the
 * remaining props through unchanged.
 */
import { memo } from 'react';
import type { AchievementStatus } from '../../../../shared/progression/achievements';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { AchievementIcon } from './AchievementIcon';
import { BadgeTile } from './BadgeTile';
import { lockedFraction, lockedTileCount } from './badgeDetail';
import { earnedCardDate } from './earned';

interface HallTileProps {
  badge: AchievementStatus;
  /** The next one on its ladder. */
  next: boolean;
  /** The user is led to it. */
  shown: boolean;
  today: string;
  onOpen: (id: string) => void;
}

/**
 * `memo` compares props by identity, so `onOpen` must stay the same function, as a state setter
 * does; otherwise folding one section would draw each tile again.
 */
export const HallTile = memo(function HallTile({ badge, today, ...tile }: HallTileProps) {
  const { id, unlocked, unlockedAt, metric, current, threshold } = badge;
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const zone = useTovrin((state) => state.tz);
  // False for a locked badge, so `||` below falls through to its count, such as "140 / 1225". An
  // earned one without a date to show gets the plain word.
  const when = unlocked && (earnedCardDate(unlockedAt, lang, zone, today) ?? t('hall.earned'));
  return (
    <BadgeTile
      id={id}
      name={t(`achv.${id}` as 'achv.focus1')}
      art={<AchievementIcon id={id} unlocked={unlocked} size={44} />}
      earned={unlocked}
      said={when || lockedTileCount(t, metric, current, threshold)}
      fraction={lockedFraction(current, threshold)}
      {...tile}
    />
  );
});
