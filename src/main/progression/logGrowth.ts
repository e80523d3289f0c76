import type { Moments } from '../moments/log';
import { diffMilestones } from '../moments/milestones';
import type { Progression } from './progression';

/** New levels, badges and a full battery are moments of the day. */
export function logGrowth(
  progression: Pick<Progression, 'onGrant' | 'onAchievementsUnlocked' | 'onEnergyFull'>,
  moments: Pick<Moments, 'appendAll'>,
): void {
  progression.onGrant((before, after) => moments.appendAll(diffMilestones(before, after)));
  progression.onEnergyFull(() => moments.appendAll([{ type: 'energyFull' }]));
  progression.onAchievementsUnlocked((ids) =>
    moments.appendAll(
      ids.map((id) => ({ type: 'achievement', id: `achievement:${id}`, meta: { achievementId: id } }) as const),
    ),
  );
}
