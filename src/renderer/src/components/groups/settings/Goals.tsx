/*
 * Lets the group's goals be edited as hours, one field for each period, with what members have
 * pledged shown above once there is a pledge. The group's detail decides whether a field is
 * locked, while the text comes from the shared drafts. Nothing is sent from here: typing goes up
 * through `change`, and the dialog saves it.
 */
import { fmtFocus, fmtSpan, minsUntil } from '../../../durations';
import { PERIODS } from '../../../store/others/group';
import { useT } from '../../../useT';
import { TextField } from '../../kit/TextField';
import { useOpenGroup } from '../detail/openGroup';
import { typedHours } from '../hours';
import type { SettingsProps } from './drafts';

/** The form of the group's goals. */
export function Goals({ drafts, change }: SettingsProps) {
  const t = useT();
  const { group, goals } = useOpenGroup().detail;
  const {
    committed = 0,
    dailyCommitted = 0,
    weeklyMinutesTotal = 0,
    dailyMinutesTotal = 0,
  } = group.commitmentSummary ?? {};
  const unit = t('groups.hoursPlaceholder');
  return (
    <>
      <b>{t('groups.goalsLabel')}</b>
      <p className="group-hint">{t('groups.goalCooldownHint')}</p>
      {committed + dailyCommitted > 0 && (
        <p className="group-hint">
          {t('groups.goals.pledged', {
            weekly: fmtFocus(t, weeklyMinutesTotal),
            daily: fmtFocus(t, dailyMinutesTotal),
            n: committed,
          })}
        </p>
      )}
      {PERIODS.map((period) => {
        // Whether a goal is locked comes from the stored group, not the drafts, so typing cannot
        // unlock it.
        const { editable, editableAgainAt } = goals[period];
        const name = t(`groups.goal.${period}`);
        // `change` merges only the top level of the drafts, so an edit has to spread the other
        // periods back in. With daily "2" and weekly "10", a patch of weekly alone would lose the
        // daily text.
        const hours = drafts.goals[period];
        return (
          <div key={period} className="group-aim">
            <span>
              {name}
              {!editable && <small>{t('goals.lockedUntil', { time: fmtSpan(t, minsUntil(editableAgainAt)) })}</small>}
            </span>
            <TextField
              label={name}
              placeholder={unit}
              inputMode="decimal"
              autoComplete="off"
              disabled={!editable}
              value={hours}
              end={hours && <span className="text-muted text-xs">{unit}</span>}
              read={typedHours}
              onChange={(hours) => change({ goals: { ...drafts.goals, [period]: hours } })}
            />
          </div>
        );
      })}
    </>
  );
}
