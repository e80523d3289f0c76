import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import type { GroupMode } from '../../../store/others/group';
import { newestNotices } from '../../../store/others/notices';
import type { GroupTarget } from '../../../store/places';
import { useFresh } from '../../../store/reading';
import { useT } from '../../../useT';
import { groupCategoryWords, groupMark, newestGroupBadgeNotice } from '../../badges/groupBadges';
import { HallSection } from '../../badges/HallSection';
import { HallSkeleton } from '../../badges/HallSkeleton';
import { noteKeyboardClick } from '../../kit/clickOrigin';
import { NotRead } from '../../kit/NotRead';
import { useReveal } from '../../kit/useReveal';
import { useOpenGroup } from '../detail/openGroup';
import { GroupBadgeCard } from './GroupBadgeCard';
import { GroupBadgeDialog } from './GroupBadgeDialog';
import { gloryOf, type GroupHall as Hall } from './hall';
import { hallFromOldAchievements } from './older';

type Led = NonNullable<GroupTarget['badge']>;

interface GroupHallProps {
  id: Id;
  mode: GroupMode;
  /** The badge that the user is led to. */
  led?: Led;
  /** The badge has been shown, or there is none. */
  onLed?: () => void;
  /** Where its dialog lies, over another one. */
  z?: number;
}

export function HallTab() {
  const { detail, badge, forgetBadge } = useOpenGroup();
  return <GroupHall {...detail.group} led={badge} onLed={forgetBadge} />;
}

/** The same for a user who looks into a public group, in a dialog. */
export const PublicHall = (group: Pick<GroupHallProps, 'id' | 'mode'>) => <GroupHall {...group} z={90} />;

/** The badges that a group has earned together, and those that it still can. */
export function GroupHall({ id, mode, led, onLed, z }: GroupHallProps) {
  const t = useT();
  const reading = gloryOf(id);
  const { refresh } = reading;
  useFresh({ refresh }, useNewBadge(id), 0);
  const { value: glory, failed } = reading.use();
  const hall = useMemo(() => {
    if (!glory) return undefined;
    return 'hall' in glory ? glory.hall : hallFromOldAchievements(glory.old, { chill: mode === 'chill', t });
  }, [glory, mode, t]);
  if (hall) return <Wall {...{ hall, led, onLed, z }} opens={glory !== undefined && 'hall' in glory} />;
  return failed ? (
    <NotRead onRetry={reading.refresh}>{t('groups.hall.loadFailed')}</NotRead>
  ) : (
    <HallSkeleton cols={4} tile="h-44" />
  );
}

/** Another number each time that the user is told of a new badge while they look. */
function useNewBadge(id: Id): number {
  useFresh(
    newestNotices,
    useTovrin((state) => state.socialPulse),
    0,
  );
  const newest = newestNotices.use(({ value }) => value && newestGroupBadgeNotice(value.notices, id));
  const [seen, see] = useState<{ newest?: number; count: number }>({ count: 0 });
  if (newest !== undefined && newest > (seen.newest ?? -1)) {
    see({ newest, count: seen.newest === undefined ? 0 : seen.count + 1 });
  }
  return seen.count;
}

/** How long a badge is marked for a user who is led to it. */
const MARKED = { afterMs: 0, untilMs: 2400 };

interface WallProps extends Pick<GroupHallProps, 'led' | 'onLed' | 'z'> {
  hall: Hall;
  /** There is more to know of its badges. */
  opens: boolean;
}

function Wall({ hall, opens, led, onLed, z }: WallProps) {
  const t = useT();
  const [folded, setFolded] = useState<readonly string[]>([]);
  const [opened, open] = useState<string>();
  /** It stays marked when the page that has led here has forgotten it. */
  const [target, setTarget] = useState<Led | null>(null);
  const { list, shown } = useReveal(target, MARKED);
  const arrive = useEffectEvent(() => onLed?.());
  // biome-ignore lint/correctness/useExhaustiveDependencies: the user is led there once, with the hall as it is then.
  useEffect(() => {
    if (!led) return;
    const badge = hall.badges.find(({ id }) => id === led.id);
    if (badge) {
      setFolded((folded) => folded.filter((id) => id !== badge.category));
      setTarget(led);
    }
    arrive();
  }, [led]);
  useEffect(() => {
    const card = list.current?.querySelector<HTMLElement>('button.is-shown');
    if (!shown?.open || !card) return;
    // The dialog grows from the badge, and the keyboard goes on from there.
    noteKeyboardClick({ detail: 0, currentTarget: card });
    card.focus({ preventScroll: true });
    open(shown.id);
  }, [shown, list]);

  const openedBadge = hall.badges.find(({ id }) => id === opened);
  return (
    <div ref={list} className="hall">
      {hall.categories.map((category) => {
        const ladder = hall.badges.filter((badge) => badge.category === category.id);
        if (ladder.length === 0) return null;
        const next = ladder.find(({ state }) => state !== 'earned');
        const isFolded = folded.includes(category.id);
        return (
          <HallSection
            key={category.id}
            mark={groupMark(category.id)}
            {...groupCategoryWords(category, t)}
            count={`${ladder.filter(({ state }) => state === 'earned').length} / ${ladder.length}`}
            open={!isFolded}
            onToggle={() => setFolded(isFolded ? folded.filter((id) => id !== category.id) : [...folded, category.id])}
          >
            <div className="badge-wall is-wide">
              {ladder.map((badge) => (
                <GroupBadgeCard
                  key={badge.id}
                  badge={badge}
                  next={badge === next}
                  shown={badge.id === shown?.id}
                  onOpen={opens ? open : undefined}
                />
              ))}
            </div>
          </HallSection>
        );
      })}
      {openedBadge && (
        <GroupBadgeDialog
          badge={openedBadge}
          category={hall.categories.find(({ id }) => id === openedBadge.category)}
          z={z}
          onClose={() => open(undefined)}
        />
      )}
    </div>
  );
}
