import { digitsIn } from '../../../../../shared/digits';
import { minutesUnit } from '../../../durations';
import { useT } from '../../../useT';
import { useTyped } from '../../kit/useTyped';

export interface Minutes {
  /** Nothing while none are typed. */
  value: number | undefined;
  /** As many as there are. */
  max: number;
  onChange: (minutes: number | undefined) => void;
}

/** Minutes of a bank that has only so many. */
export function MinutesField({ value, max, onChange, placeholder }: Minutes & { placeholder: number }) {
  const t = useT();
  const typed = useTyped(
    value === undefined ? '' : Math.min(value, max),
    (digits) => onChange(digits ? Math.min(Number(digits), max) : undefined),
    (typed) => digitsIn(typed).slice(0, 4),
  );
  return (
    <label className="field minutes">
      <input inputMode="numeric" aria-label={t('today.unsorted.minutes')} placeholder={`${placeholder}`} {...typed} />
      {minutesUnit(t)}
    </label>
  );
}
