import type { Day } from '../../../../shared/days';
import { writeDay } from '../../../../shared/months';
import type { TimeOffState } from '../../../../shared/progression/timeOff';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { apiErrorText } from '../kit/apiError';
import { useToast } from '../kit/toasts';
import { useBusy } from '../kit/useBusy';

/** Runs one change at a time. A failed one has no effect, and the user hears of it. */
export function useChange() {
  const t = useT();
  const toast = useToast();
  const { busy, run } = useBusy();
  return {
    busy,
    run: (change: () => Promise<TimeOffState>, done?: (answer: TimeOffState) => void) =>
      run(change, done, (error) => toast(apiErrorText(t, error), 'error')),
  };
}

/** "Wed, Mar 4". */
export function useDate() {
  const lang = useTovrin((state) => state.lang);
  return (day: Day) => writeDay(day, lang, { weekday: 'short', day: 'numeric', month: 'short' });
}
