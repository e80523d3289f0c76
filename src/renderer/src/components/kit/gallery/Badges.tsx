/*
 * Shows the badges in their forms: a whole ladder earned and not earned, one medal for each
 * category, and a group's hall whose tiles open a dialog. The group's badges are made up here, and
 * `groupBadgeDetail` turns them into the words and numbers that tile and dialog show. One state
 * says which dialog is open, so there are never two at once. Both dialogs are drawn inside the
 * hall's own box, which clips what goes beyond it.
 */
import { useState } from 'react';
import { ACHIEVEMENTS } from '../../../../../shared/progression/achievements';
import { useT } from '../../../useT';
import { AchievementIcon } from '../../badges/AchievementIcon';
import { BadgeDetailDialog, BadgeDetailLayout, BadgeDialogFrame, DETAIL_BADGE_PX } from '../../badges/BadgeDialog';
import { ACHIEVEMENT_CATEGORIES } from '../../badges/categories';
import {
  type GroupHallBadge,
  groupBadgeArt,
  groupBadgeDetail,
  groupCategoryWords,
  groupMark,
} from '../../badges/groupBadges';
import { HallSection } from '../../badges/HallSection';
import { TileName } from '../../badges/TileName';
import { Button } from '../Button';
import { Part, say } from './parts';

/**
 * One badge for each case that a tile has to show: earned with a date, earned without one, locked,
 * and without a goal. The last has an id unlike the others, for the fallback of icon and words.
 * What they have in common is added after the spread; `progress` is worked out, so 5 of 7 gives
 * about 0.71 and 5 of 50 gives 0.1.
 */
const GROUP: readonly GroupHallBadge[] = [
  { id: 'gSky1', current: 1, target: 1, state: 'earned', earnedOn: '2026-03-05' },
  { id: 'gSky3', current: 3, target: 3, state: 'earned', earnedOn: null },
  { id: 'gSky7', current: 5, target: 7, state: 'locked', earnedOn: null },
  { id: 'gSky50', current: 5, target: 50, state: 'noGoal', earnedOn: null },
  { id: 'newer', current: 2, target: 9, state: 'locked', earnedOn: null },
].map((badge) => ({
  ...badge,
  category: 'skies',
  unit: 'expeditions',
  progress: badge.current / badge.target,
  membersAtUnlock: 4,
  contributorsAtUnlock: 3,
  name: 'A badge of a newer service',
  rule: 'Whatever it says.',
}));

/**
 * In the order of ACHIEVEMENTS, which is the order in which the steps appear. Both rows are drawn
 * from it, so each cast lies below its medal.
 */
const LADDER = ACHIEVEMENTS.filter(({ category }) => category === 'streak');
/**
 * Takes the badge that stands last in ACHIEVEMENTS among those of the category. A category without
 * badges gives an empty id instead of an error.
 */
const firstOf = (category: string) => ACHIEVEMENTS.findLast((badge) => badge.category === category)?.id ?? '';

export function Badges() {
  const t = useT();
  // A badge of the group, the word 'theirs' for the friend's badge, or null when no dialog is
  // open. The friend's badge has a dialog and a view of its own, so it can't go through `detail`.
  const [opened, open] = useState<GroupHallBadge | 'theirs' | null>(null);
  const [unfolded, unfold] = useState(true);
  // The same mark goes to the hall, the dialog's frame and its layout, so that they match.
  const mark = groupMark('skies');
  // Spread into the hall's section as its props; the dialog takes only `label` from it, as the
  // category.
  const words = groupCategoryWords({ id: 'skies', label: '', how: '' }, t);
  // Language and day are fixed, so dates and counts read the same whenever the gallery is opened.
  // Only `t` follows the app. Tiles and dialog both go through here and can't disagree.
  const detail = (badge: GroupHallBadge) => groupBadgeDetail(badge, { t, locale: 'en', today: '2026-10-14' });
  // Null for 'theirs' too, which keeps the group's dialog shut then. The details are spread last,
  // so where both have a field, such as the name, the dialog shows the one made for display.
  const shown = opened && opened !== 'theirs' ? { ...opened, ...detail(opened) } : null;
  return (
    <Part
      title="Badges"
      about="A pebble becomes a sun: every step of a ladder adds one thing to the medal. Not earned, it is a cast. Groups have badges of their own."
    >
      <div className="stack">
        <div className="line">
          {LADDER.map(({ id }) => (
            <AchievementIcon key={id} id={id} unlocked size={56} />
          ))}
        </div>
        <div className="line">
          {LADDER.map(({ id }) => (
            <AchievementIcon key={id} id={id} unlocked={false} size={56} />
          ))}
        </div>
        <div className="line">
          {ACHIEVEMENT_CATEGORIES.map(({ id }) => (
            <AchievementIcon key={id} id={firstOf(id)} unlocked size={40} />
          ))}
          <AchievementIcon id="?" unlocked={false} size={40} fallback />
        </div>
        <div className="relative overflow-hidden rounded-xl bg-surface p-5">
          <HallSection mark={mark} {...words} count="2 / 5" open={unfolded} onToggle={() => unfold(!unfolded)}>
            <div className="badge-wall">
              {GROUP.map((badge) => {
                // `card` holds the short text for a tile; the dialog uses `dialog` from the same
                // result.
                const { earned, name, card } = detail(badge);
                return (
                  <button
                    key={badge.id}
                    type="button"
                    className={`badge-tile ${earned ? 'is-earned' : ''}`}
                    onClick={() => open(badge)}
                  >
                    <AchievementIcon id={badge.id} unlocked={earned} size={44} art={groupBadgeArt} fallback />
                    <TileName name={name} />
                    <small>{card.text}</small>
                  </button>
                );
              })}
            </div>
          </HallSection>
          <p className="cap mt-4 mb-3">{say('Inside a profile, a badge covers only that.')}</p>
          <Button size="sm" onClick={() => open('theirs')}>
            {say('A badge of a friend')}
          </Button>
          <div className="h-60" />
          {opened === 'theirs' && (
            <BadgeDetailDialog
              view={{ id: 'cheers4', unlocked: true, unlockedAt: null, current: null, mode: 'profile' }}
              mode="layer"
              onClose={() => open(null)}
            />
          )}
          {shown && (
            <BadgeDialogFrame mode="page" label={shown.name} mark={mark} onClose={() => open(null)}>
              {(close) => (
                <BadgeDetailLayout
                  art={
                    <AchievementIcon
                      id={shown.id}
                      unlocked={shown.earned}
                      size={DETAIL_BADGE_PX}
                      art={groupBadgeArt}
                      fallback
                    />
                  }
                  mark={mark}
                  category={words.label}
                  name={shown.name}
                  goal={shown.rule}
                  earned={shown.earned}
                  status={shown.dialog.text}
                  sub={shown.dialog.counts}
                  fraction={shown.dialog.fraction}
                  progress={shown.dialog.progress}
                  onClose={close}
                />
              )}
            </BadgeDialogFrame>
          )}
        </div>
      </div>
    </Part>
  );
}
