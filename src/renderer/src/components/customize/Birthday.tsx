import { useEffect, useState } from 'react';
import { type Day, isDay } from '../../../../shared/days';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { ageParts, fmtAge } from './age';

/** As the user's system writes it. */
const fmtBirthDate = (day: Day) =>
  new Date(day).toLocaleDateString(undefined, { year: 'numeric', month: 'short', day: 'numeric', timeZone: 'UTC' });

/** The first day on which there was a focus, on any of the user's devices. */
function useFirstFocus(): Day | undefined {
  const [first, setFirst] = useState<Day>();
  useEffect(() => {
    let gone = false;
    const find = async () => {
      const { days } = await window.api.progression.getRaw();
      const focused = Object.keys(days).filter((day) => (days[day]?.focusSeconds ?? 0) > 0);
      if (!gone) setFirst(focused.sort()[0]);
    };
    // The account knows one too.
    find().catch(() => undefined);
    return () => {
      gone = true;
    };
  }, []);
  return first;
}

/** The day since which the pet has been there, and its age. */
export function Birthday() {
  const t = useT();
  const now = useToday();
  const known = useTovrin((state) => state.account?.petBirthday);
  const [birthday = now] = [known, useFirstFocus()].filter(isDay).sort();
  return (
    <>
      <span>{fmtBirthDate(birthday)}</span>
      <small>{t('customize.ageOld', { age: fmtAge(t, ageParts(birthday, now)) })}</small>
    </>
  );
}
