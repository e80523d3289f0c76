/*
 * Edits the weekly days off and corrects those of the previous week. Both edits follow one
 * pattern: the parent holds null until the user presses a day, then a full list that overrides
 * what the core says, and a successful save sets it back to null so that the core's own days show
 * again. The current week is there to be read. Both weeks are drawn by the same row of days, which
 * can be pressed when it is given the handlers for it.
 */
import type { CSSProperties } from 'react';
import type { Day } from '../../../../shared/days';
import { MAX_REST_DAYS_PER_WEEK, type RestDay, type TimeOffState } from '../../../../shared/progression/timeOff';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { DAY_COLORS } from '../kit/dayColors';
import { Press } from '../kit/Press';
import { useKeptFocus } from '../kit/useKeptFocus';
import type { Worked } from './marks';
import type { Anchor } from './TimeOffView';
import { useChange, useDate } from './useChange';

/** The rhythm begins on Monday in every locale, as the core's weeks do. */
const WEEK_ORDER = [1, 2, 3, 4, 5, 6, 0] as const;

/** The list without the entry, or with it, if there is room. */
function toggled<T>(chosen: readonly T[], entry: T): readonly T[] {
  // Taking out comes before the limit is looked at, so a full list can still be made shorter: 3
  // pressed in [1, 3] leaves [1].
  if (chosen.includes(entry)) return chosen.filter((other) => other !== entry);
  // At the limit the same list comes back, and the press changes nothing. The given list is never
  // altered, as it may belong to the store.
  return chosen.length < MAX_REST_DAYS_PER_WEEK ? [...chosen, entry] : chosen;
}

/** The days off that a week is to have had. On Monday another week is the last one, and can still be corrected. */
export interface Correction {
  /**
   * The first day of the corrected week, which ties the correction to that week.
   */
  week: Day;
  /**
   * The full list for the week and not the difference, as it replaces what was there.
   */
  days: readonly Day[];
}

interface RegularTabProps {
  timeOff: TimeOffState;
  worked: Worked;
  /** The days that the user has chosen and not saved yet; null while they are the core's. */
  weekdays: readonly number[] | null;
  /**
   * Null drops the choice and goes back to the saved rhythm.
   */
  setWeekdays: (weekdays: readonly number[] | null) => void;
  lastWeek: Correction | null;
  setLastWeek: (correction: Correction | null) => void;
  isShown: (at: Anchor['at']) => string;
}

/** The weekly rhythm, and the two weeks that it has just made. */
export function RegularTab(props: RegularTabProps) {
  const { timeOff, worked, weekdays, setWeekdays, lastWeek, setLastWeek, isShown } = props;
  const t = useT();
  const { busy, run } = useChange();
  const { setRestSchedule, setRestWeek } = useTovrin.getState();
  // Found by kind, so the order of the weeks does not matter here. Either can be missing, and then
  // its part is left out.
  const [previous, current] = (['previous', 'current'] as const).map((kind) =>
    timeOff.weeks.find((week) => week.kind === kind),
  );
  // The unsaved choice goes first, even if it is an empty list: that means no days off, and must
  // not fall back to the saved ones. Without a saved rhythm no day is pressed.
  const scheduled = weekdays ?? timeOff.restSchedule?.weekdays ?? [];
  // A correction begun for a week that is no longer the previous one is passed over. Its dates
  // would otherwise be saved into the wrong week.
  const corrected = lastWeek && lastWeek.week === previous?.weekStart ? lastWeek.days : null;
  // Starts from the days that the core has as rest, so that the first press changes the present
  // state and does not begin from nothing.
  const rested = corrected ?? previous?.days.filter(({ rest }) => rest).map(({ date }) => date) ?? [];
  // Tied to whether the week can be edited, since the save button goes away when it is locked.
  const kept = useKeptFocus(previous?.editable);
  return (
    <>
      <section className={`timeoff-part timeoff-anchor ${isShown('schedule')}`}>
        <h2>{t('timeoff.regular.title')}</h2>
        <p>{t('timeoff.regular.desc')}</p>
        <div className="rhythm">
          {WEEK_ORDER.map((weekday) => (
            <button
              key={weekday}
              type="button"
              aria-pressed={scheduled.includes(weekday)}
              onClick={() => setWeekdays(toggled(scheduled, weekday))}
            >
              {t(`timeoff.dow.${weekday}`)}
            </button>
          ))}
        </div>
        <footer>
          <p className="timeoff-hint flex-1">{t('timeoff.regular.cap')}</p>
          <Button
            disabled={!weekdays}
            busy={busy}
            onClick={() =>
              run(
                () => setRestSchedule(scheduled),
                () => setWeekdays(null),
              )
            }
          >
            {t('timeoff.regular.save')}
          </Button>
        </footer>
      </section>

      <section className="timeoff-part" {...kept}>
        <h2>{t('timeoff.regular.weeksTitle')}</h2>
        <p>{t('timeoff.regular.weeksHint')}</p>
        {current && (
          <>
            <h3>{t('timeoff.week.current')}</h3>
            <Week days={current.days} worked={worked} isOn={({ rest }) => rest} />
            <p className="timeoff-hint mt-1">{t('timeoff.week.currentReadonly')}</p>
          </>
        )}
        {previous && (
          <>
            {/* With its button gone, it says that the week is locked. */}
            <h3 className="outline-none" tabIndex={-1} data-next>
              {t('timeoff.week.previous')}
              {!previous.editable && <span className="chip">{t('timeoff.week.locked')}</span>}
            </h3>
            {previous.editable ? (
              <>
                <Week
                  days={previous.days}
                  worked={worked}
                  isOn={({ date }) => rested.includes(date)}
                  // A chosen day can always be taken back.
                  canPress={({ date, blocked }) => rested.includes(date) || !blocked}
                  onPress={(date) => setLastWeek({ week: previous.weekStart, days: toggled(rested, date) })}
                />
                <footer>
                  <p className="timeoff-hint flex-1">{t('timeoff.week.correctHint')}</p>
                  <Button
                    disabled={!corrected}
                    busy={busy}
                    onClick={() =>
                      run(
                        () => setRestWeek(previous.weekStart, rested),
                        () => setLastWeek(null),
                      )
                    }
                  >
                    {t('timeoff.week.saveCorrection')}
                  </Button>
                </footer>
              </>
            ) : (
              <Week days={previous.days} worked={worked} isOn={({ rest }) => rest} />
            )}
          </>
        )}
      </section>
    </>
  );
}

interface WeekProps {
  days: readonly RestDay[];
  worked: Worked;
  /**
   * Asked for each day, because a week under correction shows the chosen days and the others show
   * the core's.
   */
  isOn: (day: RestDay) => boolean;
  /**
   * Left out for a week that is only to be read: then no day can be pressed.
   */
  canPress?: (day: RestDay) => boolean;
  onPress?: (date: Day) => void;
}

/**
 * With the defaults every day is disabled. The week under correction passes both handlers, and
 * there the limit on days is kept by the parent's list and not here.
 */
function Week({ days, worked, isOn, canPress = () => false, onPress = () => {} }: WeekProps) {
  const t = useT();
  const dateOf = useDate();
  return (
    <div className="rhythm is-dated">
      {days.map((day) => {
        const { date, weekday, blocked } = day;
        // Can differ from the day's own rest while a correction is not saved yet.
        const on = isOn(day);
        // Stays empty when nothing blocks the day. Any block other than a leave is put down to
        // activity.
        const reason = blocked && t(blocked === 'leave' ? 'timeoff.week.onLeave' : 'timeoff.week.hadActivity');
        const free = worked.free.has(date);
        // Up to two marks. A day blocked by activity counts as done even if the list of work lacks
        // it, unless free focus explains the activity: then it has the free mark alone. A day
        // found in both lists has both.
        const marks = [
          (worked.done.has(date) || (blocked === 'activity' && !free)) && {
            color: DAY_COLORS.done,
            label: t('timeoff.cal.legend.done'),
          },
          free && { color: DAY_COLORS.free, label: t('timeoff.cal.legend.freeFocus') },
        ].filter((mark) => mark !== false);
        // Serves as tip and as spoken name, so the reason for a block is told in both.
        const said = reason ? `${dateOf(date)}: ${reason}` : dateOf(date);
        return (
          <Press
            key={date}
            className={!on && blocked === 'leave' ? 'is-leave' : ''}
            tip={said}
            aria-label={said}
            aria-description={marks.map(({ label }) => label).join(', ') || undefined}
            aria-pressed={on}
            disabled={!canPress(day)}
            onClick={() => onPress(date)}
          >
            <small>{t(`timeoff.dow.${weekday}` as 'timeoff.dow.0')}</small>
            <b>{Number(date.slice(8))}</b>
            <i>
              {marks.map(({ color }) => (
                <span key={color} style={{ background: color } as CSSProperties} />
              ))}
            </i>
          </Press>
        );
      })}
    </div>
  );
}
