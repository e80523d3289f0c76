/*
 * Shows the user's achievements as a wall grouped by category, and opens one at a time in a
 * dialog. The list is fetched through `window.api` on mount and again whenever the store's
 * `progression` changes, then handed down to the wall. Before a first answer a skeleton stands in
 * its place, or a retry once a read has failed. Folded categories and the opened badge are state
 * of the wall, so a new list leaves them as they are.
 */
import { useCallback, useEffect, useState } from 'react';
import { today } from '../../../../shared/days';
import {
  ACHIEVEMENTS,
  type AchievementCategory,
  type AchievementStatus,
} from '../../../../shared/progression/achievements';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { FullPage } from '../kit/ModalShell';
import { NotRead } from '../kit/NotRead';
import { useModalGuard } from '../kit/useModalGuard';
import { useReveal } from '../kit/useReveal';
import type { PageProps } from '../panel/ways';
import { BadgeDetailDialog } from './BadgeDialog';
import { ACHIEVEMENT_CATEGORIES, countKnownEarned, isKnownAchievement } from './categories';
import { HallSection } from './HallSection';
import { HallSkeleton } from './HallSkeleton';
import { HallTile } from './HallTile';

/** The badges as they are now, once they are read. A list that cannot be read anew stays as it was. */
function useBadges() {
  const growth = useTovrin((state) => state.progression);
  const [badges, setBadges] = useState<readonly AchievementStatus[]>();
  const [failed, setFailed] = useState(false);
  // `isWanted` is asked after the await, not before, since an answer can arrive when a later read
  // has already begun. Without an argument the answer is taken.
  const read = useCallback(async (isWanted: () => boolean = () => true) => {
    try {
      const answer = await window.api.progression.getAchievements();
      if (isWanted()) setBadges(answer);
    } catch {
      setFailed(true);
    }
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: anything that grows can earn one.
  useEffect(() => {
    // Each run of the effect has its own flag. The cleanup clears it when `progression` changes
    // again or the page closes, so a slow older answer cannot replace a newer one.
    let wanted = true;
    void read(() => wanted);
    return () => {
      wanted = false;
    };
  }, [growth, read]);
  // `failed` is not reset, so it counts only while there is no list: a retry that succeeds removes
  // the message by setting `badges`.
  return { badges, failed: failed && !badges, read };
}

/** The page of all badges. */
export function HallOfGloryView({ onClose, scrollTo }: PageProps<string>) {
  useModalGuard();
  const t = useT();
  const { badges, failed, read } = useBadges();
  // Stays undefined until the list is read, which leaves the count out of the header instead of
  // showing a zero.
  const earned = badges?.filter(({ unlocked }) => unlocked).map(({ id }) => id);
  return (
    <FullPage onBack={onClose}>
      <header className="page-head">
        <h1>{t('hall.title')}</h1>
        {earned && (
          <span className="muted num">
            {t('hall.count', { n: countKnownEarned(earned), total: ACHIEVEMENTS.length })}
          </span>
        )}
      </header>
      {badges && <HallWall badges={badges} scrollTo={scrollTo} />}
      {failed && <NotRead onRetry={read} />}
      {!badges && !failed && <HallSkeleton />}
    </FullPage>
  );
}

interface HallWallProps {
  badges: readonly AchievementStatus[];
  scrollTo?: string;
}

function HallWall({ badges, scrollTo }: HallWallProps) {
  const t = useT();
  const zone = useTovrin((state) => state.tz);
  const day = today(zone);
  const [folded, setFolded] = useState<readonly AchievementCategory[]>([]);
  // Holds the id and not the badge, so an open dialog follows the list when it is read anew, and
  // goes if the id is no longer in it.
  const [opened, open] = useState<string | null>(null);
  const openedBadge = badges.find(({ id }) => id === opened);
  const { list, shown } = useReveal(scrollTo && isKnownAchievement(scrollTo) ? scrollTo : null, { untilMs: 2720 });
  const toggle = (id: AchievementCategory) =>
    setFolded((folded) => (folded.includes(id) ? folded.filter((other) => other !== id) : [...folded, id]));
  return (
    <div ref={list} className="hall">
      {ACHIEVEMENT_CATEGORIES.map((category) => {
        const ladder = badges.filter((badge) => badge.category === category.id);
        // The first locked badge in list order: with earned, locked, locked it is the second. When
        // all are earned it is undefined, and no tile is marked.
        const next = ladder.find(({ unlocked }) => !unlocked);
        return (
          ladder.length > 0 && (
            <HallSection
              key={category.id}
              mark={category}
              label={t(`achvcat.${category.id}`)}
              how={t(`achvhow.${category.id}`)}
              open={!folded.includes(category.id)}
              onToggle={() => toggle(category.id)}
            >
              <div className="badge-wall">
                {ladder.map((badge) => (
                  <HallTile
                    key={badge.id}
                    badge={badge}
                    next={badge === next}
                    shown={badge.id === shown}
                    today={day}
                    onOpen={open}
                  />
                ))}
              </div>
            </HallSection>
          )
        );
      })}
      {openedBadge && (
        <BadgeDetailDialog view={{ ...openedBadge, mode: 'own' }} mode="page" onClose={() => open(null)} />
      )}
    </div>
  );
}
