/*
 * Edits an `HH:MM` text with two wheels, or three on a 12-hour clock. Each wheel shows one part of
 * the parsed `value`; when it settles on another item, that position is turned back into an hour
 * or minute, merged with the other part and reported as a whole text.
 */
import { useState } from 'react';
import { useT } from '../../useT';
import { parse, uses12h, writeTime } from './clockTime';
import { Column } from './WheelColumn';

const upTo = (count: number) => Array.from({ length: count }, (_, at) => String(at).padStart(2, '0'));

const HOURS_24 = upTo(24);
/**
 * Begins with 12 because the position is the hour modulo 12: hours 0 and 12 both stand at position
 * 0.
 */
const HOURS_12 = ['12', ...Array.from({ length: 11 }, (_, at) => String(at + 1))];
const MINUTES = upTo(60);

interface TimeWheelInlineProps {
  /** `HH:MM`, as everything that is answered. */
  value: string;
  onChange: (value: string) => void;
}

/** Chooses a time of day, on the clock that the user's system shows. */
export function TimeWheelInline({ value, onChange }: TimeWheelInlineProps) {
  const t = useT();
  const [twelve] = useState(uses12h);
  const time = parse(value);
  // The first hour of the half day, and 0 on a 24-hour clock. For 15:30 with `twelve` it is 12, so
  // the hour wheel stands at 3 and the last wheel at 1; turning that one to 0 gives 15 % 12 + 0 =
  // 3.
  const half = twelve ? 12 * Math.floor(time.hour / 12) : 0;
  const change = (changed: Partial<typeof time>) => onChange(writeTime({ ...time, ...changed }));
  return (
    <div className="wheel">
      <Column
        items={twelve ? HOURS_12 : HOURS_24}
        index={time.hour - half}
        onSettle={(at) => change({ hour: at + half })}
        ariaLabel={t('time.hour')}
      />
      <span>:</span>
      <Column
        items={MINUTES}
        index={time.minute}
        onSettle={(minute) => change({ minute })}
        ariaLabel={t('time.minute')}
      />
      {twelve && (
        <Column
          items={[t('time.am'), t('time.pm')]}
          index={half / 12}
          onSettle={(at) => change({ hour: (time.hour % 12) + 12 * at })}
          ariaLabel={t('time.ampm')}
        />
      )}
    </div>
  );
}
