/** A badge and how far the user has come. */
export interface AchievementStatus {
  id: string;
  category: string;
  metric: string;
  threshold: number;
  current: number;
  unlocked: boolean;
  /** ISO 8601. */
  unlockedAt: string | null;
}
