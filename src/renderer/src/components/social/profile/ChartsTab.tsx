/*
 * Turns the minutes of focus and rest in a profile into the seconds that the chart cards take. Two
 * memoised records come out of it: one by day, which all five cards share, and one by hour, for
 * the card on when they focus.
 */
import { useMemo } from 'react';
import { useT } from '../../../useT';
import { FocusCalendarCard } from '../../charts/FocusCalendarCard';
import { EnergyCard, FocusTrendCard, FocusVsRestCard, WhenFocusCard } from '../../charts/FocusCards';
import type { UserProfile } from './profile';

const inSeconds = (minutes: Readonly<Record<string, number>>) =>
  Object.fromEntries(Object.entries(minutes).map(([at, amount]) => [at, amount * 60]));

/** Their focus, as they share it: in minutes, and without their days off. */
export function ChartsTab({ profile: { dailyFocus, dailyBreak, hourlyFocus } }: { profile: UserProfile }) {
  const t = useT();
  // A date counts if either record has it. With 30 minutes of focus and no entry for rest, the
  // default in seconds() gives { focusSeconds: 1800, breakSeconds: 0 }.
  const days = useMemo(() => {
    const dates = new Set([...Object.keys(dailyFocus), ...Object.keys(dailyBreak)]);
    const seconds = (minutes = 0) => minutes * 60;
    return Object.fromEntries(
      [...dates].map((date) => [
        date,
        { focusSeconds: seconds(dailyFocus[date]), breakSeconds: seconds(dailyBreak[date]) },
      ]),
    );
  }, [dailyFocus, dailyBreak]);
  const hourly = useMemo(() => inSeconds(hourlyFocus), [hourlyFocus]);
  return (
    <>
      <FocusCalendarCard days={days} />
      <FocusTrendCard days={days} />
      <WhenFocusCard hourly={hourly} days={days} title={t('profile.whenTheyFocus')} their />
      <EnergyCard days={days} their />
      <FocusVsRestCard days={days} their />
    </>
  );
}
