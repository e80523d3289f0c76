import type { Day } from '../../../../shared/days';
import { weekdayNames } from '../../../../shared/months';
import type { Recurrence } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { phrase } from '../kit/phrase';
import { Segment } from '../kit/Segment';
import { Stepper } from '../kit/Stepper';
import { TabSwitch } from '../kit/TabSwitch';
import { REC_ORDER, ruleOf, toggleWeekday } from './rules';
import { TimesOfDay } from './TimesOfDay';

interface RecurrenceEditorProps {
  recurrence: Recurrence;
  /** The user's own day. */
  today: Day;
  /** Gets the whole new rule at every change. */
  onChange: (recurrence: Recurrence) => void;
}

/** On which days a recurring task lands in Today, and at which times it reminds. */
export function RecurrenceEditor({ recurrence, today, onChange }: RecurrenceEditorProps) {
  const t = useT();
  const { type } = recurrence;
  const labels = {
    daily: t('rec.daily'),
    everyNDays: t('rec.everyN'),
    weekly: t('rec.weekly'),
    monthly: t('rec.monthly'),
  };
  return (
    <>
      <section>
        <Segment
          value={type}
          options={REC_ORDER.map((value) => ({ value, label: labels[value] }))}
          onChange={(next) => next !== type && onChange(ruleOf(next, recurrence, today))}
        />
        <TabSwitch activeKey={type} order={REC_ORDER}>
          <Rule recurrence={recurrence} onChange={onChange} />
        </TabSwitch>
      </section>
      <TimesOfDay times={recurrence.times ?? []} onChange={(times) => onChange({ ...recurrence, times })} />
    </>
  );
}

function Rule({ recurrence, onChange }: Omit<RecurrenceEditorProps, 'today'>) {
  const t = useT();
  switch (recurrence.type) {
    case 'everyNDays':
      return (
        <div className="rule">
          {phrase(t, 'recl.everyN', {
            count: recurrence.n,
            n: (
              <Stepper
                value={recurrence.n}
                min={2}
                max={60}
                onChange={(n) => onChange({ ...recurrence, n })}
                look="soft"
              >
                {recurrence.n}
              </Stepper>
            ),
          })}
        </div>
      );
    case 'weekly':
      return <Weekdays weekdays={recurrence.weekdays} onChange={(weekdays) => onChange({ ...recurrence, weekdays })} />;
    case 'monthly':
      return (
        <div className="rule">
          {phrase(t, 'rec.onDayN', {
            n: (
              <Stepper
                value={recurrence.day}
                min={1}
                max={31}
                onChange={(day) => onChange({ ...recurrence, day })}
                look="soft"
              >
                {recurrence.day}
              </Stepper>
            ),
          })}
        </div>
      );
    default:
      return null;
  }
}

interface WeekdaysProps {
  weekdays: readonly number[];
  onChange: (weekdays: number[]) => void;
}

/** Sunday is always the first. */
const WEEK = [0, 1, 2, 3, 4, 5, 6] as const;

function Weekdays({ weekdays, onChange }: WeekdaysProps) {
  const t = useT();
  const names = weekdayNames(
    useTovrin((state) => state.lang),
    0,
  );
  return (
    <div>
      {WEEK.map((day) => (
        <button
          key={day}
          type="button"
          className="weekday"
          aria-label={names[day]}
          aria-pressed={weekdays.includes(day)}
          onClick={() => {
            const next = toggleWeekday(weekdays, day);
            if (next !== weekdays) onChange([...next]);
          }}
        >
          {t(`wd.${day}`)}
        </button>
      ))}
    </div>
  );
}
