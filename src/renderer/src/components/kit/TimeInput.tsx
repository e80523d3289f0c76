/*
 * Edits an optional length in minutes, or shows it as plain text when `readOnly`. The caller holds
 * the value: typed text becomes a number and goes through `whole` with the two limits before it
 * reaches `onChange`, and an emptied field reports `undefined`.
 */
import { whole } from '../../../../shared/read';
import { minutesUnit } from '../../durations';
import { MAX_FOCUS_MINUTES, MIN_MINUTES } from '../../store/preferences';
import { useT } from '../../useT';
import { NumberInput } from './NumberInput';
import { Tip } from './Tip';

interface TimeInputProps {
  /** Nothing while no length is planned. */
  minutes: number | undefined;
  onChange: (minutes: number | undefined) => void;
  readOnly?: boolean;
}

/** The planned length beside a task. */
export function TimeInput({ minutes, onChange, readOnly }: TimeInputProps) {
  const t = useT();
  if (readOnly) {
    // The span stays even when there is nothing to say: 0 and `undefined` both leave it empty.
    return <span className="task-num">{minutes !== undefined && minutes > 0 && t('unit.mShort', { n: minutes })}</span>;
  }
  return (
    <Tip text={t('time.minutes')} className="time-input">
      <NumberInput
        min={MIN_MINUTES}
        max={MAX_FOCUS_MINUTES}
        placeholder="–"
        aria-label={t('time.minutes')}
        value={minutes ?? ''}
        onChange={(typed) =>
          onChange(typed ? whole(Number(typed), MIN_MINUTES, MAX_FOCUS_MINUTES, MIN_MINUTES) : undefined)
        }
      />
      {minutesUnit(t)}
    </Tip>
  );
}
