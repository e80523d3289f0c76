/*
 * Draws one ring for the day and one for the week from a member's commitment, each with the done
 * and the promised focus as its tip and its accessible label.
 */
import type { CSSProperties } from 'react';
import { fmtFocus } from '../../../durations';
import type { GroupMember } from '../../../store/others/groupDetail';
import { useT } from '../../../useT';
import { Tip } from '../../kit/Tip';

/** How far somebody is with what they have promised themselves for today and for this week. */
export function CommitRings({ c }: { c: NonNullable<GroupMember['commitment']> }) {
  const t = useT();
  const rings = [
    { scope: 'daily', target: c.dailyMinutes, actual: c.actualDailyMinutes },
    { scope: 'weekly', target: c.weeklyMinutes, actual: c.actualWeeklyMinutes },
  ] as const;
  return (
    <>
      {rings.map(({ scope, target, actual }) => {
        // A target of 0 draws no ring, which also keeps the division below away from 0.
        if (target === 0) return null;
        const said = `${t(`groups.member.scope.${scope}`)}: ${fmtFocus(t, actual)} / ${fmtFocus(t, target)}`;
        // The share stops at a full circle: 30 of 60 minutes give 180deg, 90 of 60 give 360deg.
        return (
          <Tip key={scope} text={said}>
            <i
              className={`is-${scope}`}
              role="img"
              aria-label={said}
              style={{ '--at': `${Math.min(1, actual / target) * 360}deg` } as CSSProperties}
            />
          </Tip>
        );
      })}
    </>
  );
}
