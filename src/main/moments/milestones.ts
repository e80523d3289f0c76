import type { MomentInput } from '../../shared/moments';
import { ASPECTS } from '../../shared/progression/document';
import type { GrowthLevels } from '../progression/levels';

/** The moments that a rise in level is worth. Their ids are fixed: a level that is lost and reached again counts once. */
export function diffMilestones(before: GrowthLevels, after: GrowthLevels): MomentInput[] {
  const milestones: MomentInput[] = [];
  if (after.overall > before.overall) {
    const level = after.overall;
    milestones.push({ type: 'levelUp', id: `levelUp:${level}`, meta: { level } });
  }
  for (const aspect of ASPECTS) {
    const level = after.tracks[aspect];
    if (level <= before.tracks[aspect]) continue;
    milestones.push({ type: 'aspectMilestone', id: `aspectMilestone:${aspect}:${level}`, meta: { aspect, level } });
  }
  return milestones;
}
