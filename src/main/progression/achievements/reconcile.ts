import { ACHIEVEMENTS, type Achievement, type AchievementStatus } from '../../../shared/progression/achievements';
import { own } from '../../../shared/read';
import type { ProgressionDocument } from '../document';
import type { Growth, Instant } from '../growth';
import { achievementMetrics } from './metrics';

/** Given by the service: counts of this device can never take them back. */
const GRANTED: ReadonlySet<string> = new Set(['founding-tester']);

function measure(growth: Growth): (badge: Achievement) => boolean {
  const metrics = achievementMetrics(growth.document, growth);
  return ({ metric, threshold }) => metrics[metric] >= threshold;
}

/** Stamps the badges that are earned and have no stamp yet; answers their ids. */
function stamp({ document, now }: Growth, isEarned: (badge: Achievement) => boolean): string[] {
  const earned = ACHIEVEMENTS.filter((badge) => isEarned(badge) && !own(document.achievements, badge.id));
  if (earned.length === 0) return [];
  const at = new Date(now).toISOString();
  document.achievements = { ...document.achievements, ...Object.fromEntries(earned.map(({ id }) => [id, at])) };
  return earned.map(({ id }) => id);
}

/** Stamps the badges that are earned now and takes back those that no longer are; the new ones are told. */
export function reconcileAchievements(growth: Growth): void {
  const { document } = growth;
  const isEarned = measure(growth);
  const lost = ACHIEVEMENTS.filter(
    (badge) => own(document.achievements, badge.id) && !isEarned(badge) && !GRANTED.has(badge.id),
  );
  if (lost.length > 0) {
    const gone = new Set(lost.map(({ id }) => id));
    document.achievements = Object.fromEntries(Object.entries(document.achievements).filter(([id]) => !gone.has(id)));
  }
  const ids = stamp(growth, isEarned);
  if (ids.length > 0) growth.tell({ type: 'unlocked', ids });
}

/** Stamps the badges that are earned now, and tells nobody. */
export function unlockSilently(growth: Growth): void {
  stamp(growth, measure(growth));
}

export function achievementRows(document: ProgressionDocument, instant: Instant): AchievementStatus[] {
  const metrics = achievementMetrics(document, instant);
  return ACHIEVEMENTS.map((badge) => {
    const unlockedAt = own(document.achievements, badge.id) ?? null;
    return { ...badge, current: metrics[badge.metric], unlocked: unlockedAt !== null, unlockedAt };
  });
}
