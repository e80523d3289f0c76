/*
 * Draws the chart cards from made-up data: a year of days, the hours of a day, and two bars. The
 * numbers come from formulas and not from chance, so the picture changes only with the current
 * day, from which the year is counted back.
 */
import { addDays, type Day } from '../../../../../shared/days';
import { usePalette } from '../../../usePalette';
import { useToday } from '../../../useToday';
import { FocusCalendarCard } from '../../charts/FocusCalendarCard';
import { EnergyCard, FocusTrendCard, FocusVsRestCard, WhenFocusCard } from '../../charts/FocusCards';
import { HBars } from '../../charts/Shares';
import type { FocusDays } from '../../charts/trend';
import { Part, say } from './parts';

/** A year with quiet weeks and busy ones. */
const yearBefore = (today: Day): FocusDays =>
  Object.fromEntries(
    Array.from({ length: 365 }, (_, ago) => {
      // Every ninth day is empty. The others follow a slow wave with some jitter, between 10 and
      // 219 minutes, turned into seconds: today gives 90 minutes, so 5400, and a sixth of it, 900,
      // as break.
      const focused = ago % 9 === 4 ? 0 : 60 * Math.round(90 + 80 * Math.sin(ago / 11) + ((ago * 37) % 50));
      return [addDays(today, -ago), { focusSeconds: focused, breakSeconds: focused / 6 }];
    }),
  );

/**
 * Seconds by hour of the day. For 8, 56 % 5 is 1, which gives two hours or 7200; hours not listed
 * are left out.
 */
const HOURLY = Object.fromEntries([8, 9, 10, 11, 14, 15, 16, 20].map((hour) => [hour, 3600 * (1 + ((hour * 7) % 5))]));

export function Charts() {
  const { accent } = usePalette();
  const today = useToday();
  const days = yearBefore(today);
  return (
    <Part title="Charts" about="Of whoever they are given. On a page each has a ground, in a dialog it lies on that.">
      <div className="charts">
        <FocusCalendarCard days={days} />
        <FocusTrendCard days={days} timeOff={new Set([addDays(today, -4)])} />
        <WhenFocusCard hourly={HOURLY} days={days} their />
        <EnergyCard days={days} their />
        <FocusVsRestCard days={days} their />
        <HBars
          rows={[
            { label: say('Lea'), value: 320, color: accent },
            { label: say('Jonas'), value: 145, color: accent },
          ]}
        />
      </div>
    </Part>
  );
}
