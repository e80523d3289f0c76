/*
 * Lets the user choose a first and a last day on two calendars side by side, while the range
 * itself stays with the parent. A picked day goes through `pick`, and the resulting patch goes to
 * `onChange`; the new `from` and `to` come back as props. The picker itself holds just the two
 * months on view and the day aimed at. Months travel as one running count, year * 12 + month, so
 * that neighbours differ by one across a new year.
 */
import { useState } from 'react';
import type { Day } from '../../../../shared/days';
import type { Month } from '../../../../shared/months';
import { withinRange } from '../../../../shared/recurrence';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { Calendar } from './Calendar';
import { DateField } from './DateField';
import { DAY_COLORS } from './dayColors';
import { countOf, type LeaveRange, leaveRules, monthAt, type Panes, type RangePatch, showMonth } from './leaveRange';

type Days = ReadonlySet<Day>;

interface LeaveRangePickerProps extends LeaveRange {
  fromLabel: string;
  toLabel: string;
  /** The reason why the taken days are taken, where that is no time off. */
  blockedLabel?: string;
  /** Days with finished work. */
  marks?: Days;
  freeFocus?: Days;
  /** Days that are always off. */
  restDays?: Days;
  onChange: (patch: RangePatch) => void;
  /** Escape. */
  onClose?: () => void;
}

const NONE: Days = new Set();

/** A range of days, chosen on two calendars. Without an end it goes on. */
export function LeaveRangePicker(props: LeaveRangePickerProps) {
  const { from, to, first, last, lockFrom, marks = NONE, freeFocus = NONE, restDays = NONE, onChange } = props;
  const t = useT();
  const { isTaken, canPick, pick, lastMonth } = leaveRules(props);
  // The upper bound is at least one month past the lower, since two panes need two different
  // months even where the allowed range lies within one.
  const bounds = [countOf(first), Math.max(countOf(lastMonth), countOf(first) + 1)] as const;
  const today = useToday();
  // Runs on the first render only: the left pane starts at `from`, else `to`, else today. The
  // right one is the next month, unless `to` lies in a later month than the left pane.
  const [panes, setPanes] = useState<Panes>(() => {
    const left = countOf(from || to || today);
    const shown = showMonth({ left, right: left + 1 }, 'left', left, bounds);
    return to && countOf(to) > shown.left ? showMonth(shown, 'right', countOf(to), bounds) : shown;
  });
  // `lastMonth` may move back when the props change. Setting state while rendering makes React
  // start over before it draws the children; this ends because `showMonth` must bring the right
  // pane within the bounds.
  if (panes.right > bounds[1]) setPanes(showMonth(panes, 'right', panes.right, bounds));
  // Shared by both panes, so a range begun in one is previewed in the other. With `from` on the
  // 10th and no end, aiming at the 14th spans 10 to 14; aiming at the 8th spans the 10th alone.
  const [aimed, aim] = useState<Day | null>(null);

  const dots = (day: Day): string[] => {
    const worked = [marks.has(day) && DAY_COLORS.done, freeFocus.has(day) && DAY_COLORS.free].filter(
      (color) => color !== false,
    );
    // The dot of a rest day gives way to those for work, and to a taken day.
    return worked.length === 0 && restDays.has(day) && !isTaken(day) ? [DAY_COLORS.regular] : worked;
  };
  const pane = (side: keyof Panes) => (
    <Pane
      key={side}
      shown={panes[side]}
      onShow={(month) => setPanes(showMonth(panes, side, month, bounds))}
      label={`${props.fromLabel} – ${props.toLabel}`}
      start={from || (withinRange(today, first, last) ? today : first)}
      chosen={[from, to]}
      span={from ? [from, to || (aimed && aimed > from ? aimed : from)] : undefined}
      years={[monthAt(bounds[0]).year, monthAt(bounds[1]).year]}
      canPick={canPick}
      canOpenMonth={({ year, month }) => {
        const count = year * 12 + month;
        // Leaves room for the other pane: with bounds 24300 to 24302, the left may open 24300 and
        // 24301, the right 24301 and 24302.
        return side === 'left' ? count >= bounds[0] && count < bounds[1] : count > bounds[0] && count <= bounds[1];
      }}
      canOpenYear={() => true}
      bounded
      taken={(day) => (isTaken(day) ? (props.blockedLabel ?? t('timeoff.irregular.alreadyOff')) : undefined)}
      dots={dots}
      onPick={(day) => onChange(pick(day))}
      onAim={aim}
      onClose={props.onClose}
    />
  );
  const inWindow = (days: Days) => [...days].some((day) => withinRange(day, first, last));
  // Explains just what can be seen between `first` and `last`. A blocked range without an end
  // counts as open on that side. Its entry has no colour, which makes the list draw the taken sign
  // instead of a dot.
  const legend = [
    inWindow(marks) && { label: t('timeoff.cal.legend.done'), color: DAY_COLORS.done },
    inWindow(freeFocus) && { label: t('timeoff.cal.legend.freeFocus'), color: DAY_COLORS.free },
    props.blocked?.some(({ from = first, to = last }) => from <= last && to >= first) && {
      label: props.blockedLabel ?? t('timeoff.tab.irregular'),
    },
    inWindow(restDays) && { label: t('timeoff.tab.regular'), color: DAY_COLORS.regular },
  ].filter((entry) => typeof entry === 'object');
  return (
    <div className="range">
      <div className="range-panes">
        <DateField
          label={props.fromLabel}
          value={from}
          onClear={lockFrom ? undefined : () => onChange({ from: '', to: '' })}
        />
        <DateField label={props.toLabel} value={to} onClear={() => onChange({ to: '' })} />
      </div>
      <div className="range-panes">
        {pane('left')}
        {pane('right')}
      </div>
      {legend.length > 0 && (
        <ul className="legend">
          {legend.map(({ label, color }) => (
            <li key={label}>
              <i className={color ? 'dot' : 'is-taken'} style={{ color }} />
              {label}
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

interface PaneProps extends Omit<React.ComponentProps<typeof Calendar>, 'month' | 'onMonth'> {
  shown: number;
  onShow: (month: number) => void;
}

/** Neither calendar moves while the user looks for a month. */
function Pane({ shown, onShow, ...calendar }: PaneProps) {
  const [browsed, browse] = useState<Month | null>(null);
  return (
    <Calendar
      {...calendar}
      month={browsed ?? monthAt(shown)}
      onMonth={(month, browsing) => {
        // While browsing, the month stays in this pane; the final choice clears it and goes up as
        // a count, so `showMonth` can set both panes.
        browse(browsing ? month : null);
        if (!browsing) onShow(month.year * 12 + month.month);
      }}
    />
  );
}
