/*
 * Shows two rows of badges, all drawn as unlocked, from fixed lists of ids. Both rows share
 * `BadgeRow`; only the group's row hands in its own `art`, while the other leaves it undefined.
 * The ids are also the React keys, so none may come twice in a row.
 */
import type { ComponentProps } from 'react';
import { AchievementIcon } from '../../badges/AchievementIcon';
import { groupBadgeArt } from '../../badges/groupBadges';

const YOURS = ['focus1', 'streak1', 'skies1', 'friends1', 'cheers1', 'sessions1'];
const GROUP = ['gSky1', 'weekWarriors', 'powerhouse', 'gFocusH10', 'devoted', 'gSky15'];

export const BadgeGallery = () => (
  <div className="figure-badges is-raised">
    <BadgeRow label="You" ids={YOURS} />
    <BadgeRow label="A group" ids={GROUP} art={groupBadgeArt} />
  </div>
);

interface BadgeRowProps extends Pick<ComponentProps<typeof AchievementIcon>, 'art'> {
  label: string;
  ids: readonly string[];
}

const BadgeRow = ({ label, ids, art }: BadgeRowProps) => (
  <div>
    <small>{label}</small>
    <div>
      {ids.map((id) => (
        <AchievementIcon key={id} id={id} unlocked size={52} art={art} />
      ))}
    </div>
  </div>
);
