import type { CatalogKey, Translate } from '../../../../i18n/translate';
import { numberFormat } from '../../../../shared/locale';
import {
  ACHIEVEMENTS,
  type Achievement,
  type AchievementCategory,
  type AchievementMetric,
  type AchievementStatus,
} from '../../../../shared/progression/achievements';
import { clamp } from '../../../../shared/read';
import { fmtTenths } from '../../durations';
import { formatEarned } from './earned';

/** How far a badge is, in words. A badge below its goal never looks reached. */

const MINUTE_METRICS: readonly AchievementMetric[] = [
  'focusMinutes',
  'sharedFocusMinutes',
  'groupRoomMinutes',
  'activityMinutes',
  'restMinutes',
  'socialMinutes',
];

/** From here on, minutes are told in hours. */
const HOURS_FROM_MIN = 120;

/** Six minutes are a tenth of an hour. */
const TENTH = 6;

function goalUnit(metric: AchievementMetric, threshold: number): 'count' | 'minutes' | 'hours' {
  if (!MINUTE_METRICS.includes(metric)) return 'count';
  return threshold >= HOURS_FROM_MIN ? 'hours' : 'minutes';
}

function lockedTenths(minutes: number, threshold: number): number {
  const tenths = Math.floor(minutes / TENTH);
  return minutes < threshold ? Math.min(tenths, Math.round(threshold / TENTH) - 1) : tenths;
}

/** The way to the goal in per cent: a hundred only when it is reached. */
export const lockedPercent = (current: number, threshold: number): number =>
  current >= threshold ? 100 : clamp(Math.floor((current / threshold) * 100), 0, 99);

/** The same way, drawn: a bar that is not at its end is seen not to be. */
export const lockedFraction = (current: number, threshold: number): number =>
  current >= threshold ? 1 : clamp(current / threshold, 0, 0.99);

/** "2.5h / 43.3h", "95m / 43.3h", "140 / 1225". */
export function lockedTileCount(t: Translate, metric: AchievementMetric, current: number, threshold: number): string {
  const written = (value: number, tenths = Math.round(value / TENTH)) => {
    const unit = goalUnit(metric, value);
    if (unit === 'hours') return fmtTenths(t, tenths);
    return unit === 'minutes' ? t('unit.mShort', { n: value }) : String(value);
  };
  return `${written(current, lockedTenths(current, threshold))} / ${written(threshold)}`;
}

export interface BadgeView extends Pick<AchievementStatus, 'id' | 'unlocked' | 'unlockedAt'> {
  /** Null where it is not known. */
  current: number | null;
  /** The day that somebody else has earned a badge on is theirs. */
  mode: 'own' | 'profile';
}

type GoalMetric = Exclude<AchievementMetric, 'founder'>;
type GoalKey = Extract<CatalogKey, `hall.goal.${GoalMetric}${'' | '.hours'}`>;

type Status =
  | { kind: 'achieved'; date: string; time?: string }
  | { kind: 'earned' | 'exclusive' | 'lockedNoProgress' }
  | { kind: 'locked'; current: string; goal: string; fraction: number };

export interface BadgeDetail {
  category: AchievementCategory;
  /** None for a badge that is only granted. `n` chooses the plural. */
  goal: { key: GoalKey; n: number; num: string } | null;
  status: Status;
}

/** Null for a badge that there is not. */
export function badgeDetail(view: BadgeView, locale: string, zone: string): BadgeDetail | null {
  const badge = ACHIEVEMENTS.find(({ id }) => id === view.id);
  if (!badge) return null;
  const { category, metric, threshold } = badge;
  const { format } = numberFormat(locale, { maximumFractionDigits: 1 });
  const unit = goalUnit(metric, threshold);
  const n = unit === 'hours' ? Math.round(threshold / TENTH) / 10 : threshold;
  const key = `hall.goal.${metric}${unit === 'hours' ? '.hours' : ''}` as GoalKey;
  return {
    category,
    goal: metric === 'founder' ? null : { key, n, num: format(n) },
    status: statusOf(view, badge, n, format, locale, zone),
  };
}

function statusOf(
  { unlocked, unlockedAt, current, mode }: BadgeView,
  { metric, threshold }: Achievement,
  goal: number,
  format: (value: number) => string,
  locale: string,
  zone: string,
): Status {
  if (unlocked) {
    const earned = mode === 'own' ? formatEarned(unlockedAt, locale, zone) : null;
    return earned ? { kind: 'achieved', ...earned } : { kind: 'earned' };
  }
  if (metric === 'founder') return { kind: 'exclusive' };
  if (current === null) return { kind: 'lockedNoProgress' };
  const reached = goalUnit(metric, threshold) === 'hours' ? lockedTenths(current, threshold) / 10 : current;
  const shown = current >= threshold ? goal : Math.max(0, reached);
  return { kind: 'locked', current: format(shown), goal: format(goal), fraction: lockedFraction(current, threshold) };
}

/** The texts below its name. */
export function badgeDetailTexts({ goal, status }: BadgeDetail, t: Translate) {
  return {
    goal: goal && t(goal.key, { n: goal.n, num: goal.num }),
    status: statusText(status, t),
    progress: status.kind === 'locked' ? t('hall.detail.progress', status) : null,
  };
}

function statusText(status: Status, t: Translate): string {
  switch (status.kind) {
    case 'achieved':
      return status.time
        ? t('hall.achievedOn', { date: status.date, time: status.time })
        : t('hall.achievedOnDate', { date: status.date });
    case 'earned':
      return t('hall.earned');
    case 'exclusive':
      return t('hall.exclusive');
    default:
      return t('hall.detail.notEarned');
  }
}
