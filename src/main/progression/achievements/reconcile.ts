import type { AchievementStatus } from '../../../shared/progression/achievements';
import type { ProgressionDocument } from '../document';
import type { Growth, Instant } from '../growth';

// Seam: there are no badges yet.

/** Stamps the badges that are earned now and takes back those that no longer are; the new ones are told. */
export function reconcileAchievements(_growth: Growth): void {}

/** Stamps the badges that are earned now, and tells nobody. */
export function unlockSilently(_growth: Growth): void {}

export const achievementRows = (_document: ProgressionDocument, _instant: Instant): AchievementStatus[] => [];
