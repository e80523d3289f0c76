/*
 * Shows the range picker with a chosen range, blocked stretches and marked days, within bounds of
 * about a year. The range lives in the component, and each change from the picker is merged into
 * it.
 */
import { useState } from 'react';
import { LeaveRangePicker } from '../LeaveRangePicker';
import { Part, say } from './parts';

/**
 * Turns day numbers into a set of October dates: `days(1, 12)` holds "2026-10-01" and
 * "2026-10-12". Without the padding, single digits would not match the ISO form used for the
 * range.
 */
const days = (...of: number[]) => new Set(of.map((day) => `2026-10-${String(day).padStart(2, '0')}`));

export function Ranges() {
  const [range, setRange] = useState({ from: '2026-10-15', to: '2026-10-20' });
  return (
    <Part
      title="Ranges"
      about="Two calendars choose a start and an end, with what the days already hold. Without an end, it goes on."
    >
      <div style={{ maxWidth: 540 }}>
        <LeaveRangePicker
          {...range}
          first="2026-10-01"
          last="2027-10-14"
          blocked={[
            { from: '2026-10-05', to: '2026-10-06' },
            { from: '2026-10-24', to: '2026-11-01' },
          ]}
          marks={days(1, 2, 3, 7, 8, 12, 13)}
          freeFocus={days(2, 7, 12)}
          restDays={days(4, 11, 18)}
          fromLabel={say('From')}
          toLabel={say('To')}
          onChange={(patch) => setRange((range) => ({ ...range, ...patch }))}
        />
      </div>
    </Part>
  );
}
