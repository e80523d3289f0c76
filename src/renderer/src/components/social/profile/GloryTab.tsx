/*
 * Shows the wall of badges by category, with a filter, a count and a dialog for the badge that is
 * opened. The tiles write their id and, while not earned, their percentage into data attributes,
 * which BadgeTips reads from the element under the pointer, so that hovering does not render the
 * wall again. A click on a tile puts its id into the state here. The tooltip is taken away while
 * the dialog is there.
 */
import { memo, useMemo, useRef, useState } from 'react';
import { ACHIEVEMENTS, type Achievement } from '../../../../../shared/progression/achievements';
import { own } from '../../../../../shared/read';
import { useT } from '../../../useT';
import { AchievementIcon, badgeHue } from '../../badges/AchievementIcon';
import { BadgeDetailDialog } from '../../badges/BadgeDialog';
import { lockedPercent } from '../../badges/badgeDetail';
import { ACHIEVEMENT_CATEGORIES, countKnownEarned } from '../../badges/categories';
import { TileName } from '../../badges/TileName';
import { MultiSelect } from '../../kit/MultiSelect';
import { BadgeTips } from './BadgeTips';
import type { UserProfile } from './profile';

/**
 * The filter starts with all of these. Their number also tells the summary whether everything is
 * chosen, which holds as long as the chosen ids have no duplicates.
 */
const ALL = ACHIEVEMENT_CATEGORIES.map(({ id }) => id as string);

/** All badges there are: those that they have in colour. */
export function GloryTab({ profile: { achievements, metricValues } }: { profile: UserProfile }) {
  const t = useT();
  const [chosen, choose] = useState<readonly string[]>(ALL);
  const [opened, open] = useState<string>();
  const wall = useRef<HTMLDivElement>(null);
  // A set, because every tile on the wall asks whether its badge is in it.
  const earned = useMemo(() => new Set(achievements), [achievements]);
  // An id that the catalogue does not have finds nothing: no dialog opens then, and the tooltip
  // stays.
  const badge = ACHIEVEMENTS.find(({ id }) => id === opened);
  return (
    <>
      <header className="profile-tools">
        <MultiSelect
          options={ACHIEVEMENT_CATEGORIES.map(({ id }) => ({ value: id, label: t(`achvcat.${id}`) }))}
          selected={chosen}
          onChange={choose}
          summary={
            chosen.length === ALL.length ? t('profile.allCategories') : t('profile.nCategories', { n: chosen.length })
          }
          allLabel={t('profile.allCategories')}
        />
        <span className="num">
          {t('profile.earnedCount', { n: countKnownEarned(achievements), total: ACHIEVEMENTS.length })}
        </span>
      </header>
      <div ref={wall} className="profile-glories">
        {ACHIEVEMENT_CATEGORIES.filter(({ id }) => chosen.includes(id)).map((category) => (
          <section key={category.id} className="badge-hue" style={badgeHue(category)}>
            <h3>{t(`achvcat.${category.id}`)}</h3>
            <div className="badge-wall">
              {ACHIEVEMENTS.filter((badge) => badge.category === category.id).map((badge) => (
                <GloryTile
                  key={badge.id}
                  id={badge.id}
                  earned={earned.has(badge.id)}
                  percent={percentOf(badge, metricValues)}
                  onOpen={open}
                />
              ))}
            </div>
          </section>
        ))}
      </div>
      {!badge && <BadgeTips wall={wall} />}
      {badge && (
        <BadgeDetailDialog
          view={{
            id: badge.id,
            unlocked: earned.has(badge.id),
            unlockedAt: null,
            current: own(metricValues, badge.metric) ?? null,
            mode: 'profile',
          }}
          mode="layer"
          onClose={() => open(undefined)}
        />
      )}
    </>
  );
}

/**
 * A metric that the profile lacks counts as 0 on the way to the threshold. The dialog is given
 * null for it instead, so there it can be told from a real 0.
 */
const percentOf = ({ metric, threshold }: Achievement, values: UserProfile['metricValues']): number =>
  lockedPercent(own(values, metric) ?? 0, threshold);

interface GloryTileProps {
  id: string;
  /**
   * Also decides whether data-percent is written. The tooltip takes a missing attribute for an
   * earned badge, while a percentage of 0 is still written and shows as progress.
   */
  earned: boolean;
  /** Of the way to it. */
  percent: number;
  /**
   * Gets the state setter itself, which stays the same between renders. An inline function here
   * would make every tile render again with the wall.
   */
  onOpen: (id: string) => void;
}

/**
 * Memoised because the wall is large: its props are plain values and one stable function, so
 * opening a badge or changing the filter leaves the tiles that remain as they are.
 */
const GloryTile = memo(function GloryTile({ id, earned, percent, onOpen }: GloryTileProps) {
  const t = useT();
  // The key is put together at run time, so it is cast to one known key to satisfy the types.
  const name = t(`achv.${id}` as 'achv.focus1');
  return (
    <button
      type="button"
      className={`badge-tile ${earned ? 'is-earned' : ''}`}
      aria-label={name}
      aria-description={earned ? t('hall.earned') : t('profile.progressPct', { n: percent })}
      aria-haspopup="dialog"
      data-badge={id}
      data-percent={earned ? undefined : percent}
      onClick={() => onOpen(id)}
    >
      <AchievementIcon id={id} unlocked={earned} size={56} />
      <TileName name={name} />
    </button>
  );
});
