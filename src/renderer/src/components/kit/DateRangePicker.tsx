/*
 * Lets the user set either end of a range of days through two fields and one calendar below them.
 * The range itself stays with the parent: a pick or a clearing goes up through onChange as an
 * object with just the end that changed, and comes back as props. Kept here is which end is open
 * and which was opened last. EndCalendar turns both ends and the available days into what Calendar
 * offers, and picking a day closes it and puts the focus back on the button of its field.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { type Day, today } from '../../../../shared/days';
import { monthOf } from '../../../../shared/months';
import { useT } from '../../useT';
import { Button } from './Button';
import { Calendar } from './Calendar';
import { Collapse } from './Collapse';
import { DateField } from './DateField';
import { endsOf, rangeRules } from './dateRange';

interface DateRangePickerProps {
  /** An empty end is open. */
  from: Day;
  to: Day;
  /** The days that there is something on. */
  available: readonly Day[];
  /** All days from the oldest to the newest of them can be picked, and not only they. */
  selectableInRange?: boolean;
  fromLabel: string;
  toLabel: string;
  /** Gets the end that has changed. */
  onChange: (changed: { from: Day } | { to: Day }) => void;
}

type End = 'from' | 'to';

/** A range of days: two ends, and one calendar that opens for either. */
export function DateRangePicker(props: DateRangePickerProps) {
  const { from, to, fromLabel, toLabel, onChange } = props;
  const t = useT();
  const [open, setOpen] = useState<End | null>(null);
  /** A calendar that folds away is still seen. Every opening begins anew. */
  const [last, setLast] = useState<{ end: End; nth: number } | null>(null);
  const triggers = { from: useRef<HTMLButtonElement>(null), to: useRef<HTMLButtonElement>(null) };
  const labels = { from: fromLabel, to: toLabel };
  const set = (end: End, day: Day) => onChange(end === 'from' ? { from: day } : { to: day });
  const toggle = (end: End) => {
    setOpen(open === end ? null : end);
    // Closing does not reset this, so the calendar keeps its content while it folds. The number
    // becomes the key of EndCalendar: opening one end gives 1, switching straight to the other
    // gives 2, and the new key mounts a fresh calendar that works out its start and month again.
    if (open !== end) setLast({ end, nth: (last?.nth ?? 0) + 1 });
  };
  const leave = (end: End) => {
    setOpen(null);
    triggers[end].current?.focus();
  };
  return (
    <div>
      <div className="grid grid-cols-2 gap-2">
        {(['from', 'to'] as const).map((end) => (
          <DateField
            key={end}
            ref={triggers[end]}
            label={labels[end]}
            value={props[end]}
            open={open === end}
            onToggle={() => toggle(end)}
            onClear={() => {
              set(end, '');
              // The button that cleared it goes away.
              triggers[end].current?.focus();
            }}
          />
        ))}
      </div>
      <p className="sr-only" role="status">
        {(from || to) && `${fromLabel} ${from || t('datePicker.anyDate')}, ${toLabel} ${to || t('datePicker.anyDate')}`}
      </p>
      <Collapse open={open !== null} className="mt-1.5">
        {last && (
          <EndCalendar
            key={last.nth}
            {...props}
            end={last.end}
            onPick={(day) => {
              set(last.end, day);
              leave(last.end);
            }}
            onClear={() => set(last.end, '')}
            onClose={() => leave(last.end)}
          />
        )}
      </Collapse>
    </div>
  );
}

const DOT = ['var(--color-edge)'];

interface EndCalendarProps extends DateRangePickerProps {
  end: End;
  onPick: (day: Day) => void;
  onClear: () => void;
  onClose: () => void;
}

function EndCalendar({ end, from, to, available, selectableInRange = false, ...props }: EndCalendarProps) {
  const t = useT();
  const value = end === 'from' ? from : to;
  const known = useMemo(() => new Set(available), [available]);
  const [oldest, newest] = useMemo(() => endsOf(available), [available]);
  // Taken once per mount, so a later change of value does not move it. The chosen day comes first,
  // then the newest available one, then the first of the current month: 2031-05-17 is cut to
  // 2031-05- and gets 01.
  const [start] = useState(value || newest || `${today().slice(0, 8)}01`);
  const [month, setMonth] = useState(() => monthOf(start) ?? { year: 0, month: 0 });
  const rules = useMemo(() => {
    // The other end limits this one: with from on the 10th, the calendar for to gets the 10th as
    // min and an empty max. An empty string stands for a side without a limit.
    const bounds = end === 'from' ? { min: '', max: to } : { min: from, max: '' };
    return rangeRules({ available, selectableInRange, ...bounds });
  }, [available, selectableInRange, end, from, to]);
  const box = useRef<HTMLDivElement>(null);
  const focusDay = () =>
    box.current?.querySelector<HTMLElement>('.calendar-days [tabindex="0"]')?.focus({ preventScroll: true });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a user of the keyboard goes on in the days.
  useEffect(() => {
    // Runs once per opening. The focus moves into the days only if a button holds it visibly, as
    // after a key press; otherwise it stays where it is.
    if (document.activeElement?.matches('button:focus-visible')) focusDay();
  }, []);
  const yearOf = (day: Day) => monthOf(day)?.year ?? month.year;
  return (
    <div ref={box}>
      <Calendar
        label={end === 'from' ? props.fromLabel : props.toLabel}
        month={month}
        onMonth={setMonth}
        start={start}
        chosen={[value]}
        span={from && to ? [from, to] : undefined}
        years={[yearOf(oldest), yearOf(newest)]}
        {...rules}
        dots={(day) => (known.has(day) && day !== value ? DOT : [])}
        onPick={props.onPick}
        onClose={props.onClose}
      >
        {value && (
          <Button
            look="bare"
            size="sm"
            onClick={() => {
              // Has to come before the clearing: once value is empty this button is no longer
              // drawn, and the focus would be lost with it.
              focusDay();
              props.onClear();
            }}
          >
            {t('datePicker.clearDate')}
          </Button>
        )}
      </Calendar>
    </div>
  );
}
