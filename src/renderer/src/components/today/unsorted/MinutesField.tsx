import { minutesUnit } from '../../../durations';
import { useT } from '../../../useT';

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
  return (
    <label className="field minutes">
      <input
        inputMode="numeric"
        aria-label={t('today.unsorted.minutes')}
        placeholder={`${placeholder}`}
        value={value === undefined ? '' : Math.min(value, max)}
        onChange={({ target }) => {
          const digits = target.value.replace(/\D/g, '').slice(0, 4);
          onChange(digits ? Math.min(Number(digits), max) : undefined);
        }}
      />
      {minutesUnit(t)}
    </label>
  );
}
