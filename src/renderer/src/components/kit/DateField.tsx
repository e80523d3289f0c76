import type { Ref } from 'react';
import type { Day } from '../../../../shared/days';
import { formatShort } from '../../../../shared/months';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';

interface DateFieldProps {
  /** Of the button that opens the calendar. */
  ref?: Ref<HTMLButtonElement>;
  label: string;
  /** Empty where any date will do. */
  value: Day;
  /** Whether its calendar is open. */
  open?: boolean;
  /** Without it the calendar is always there, and the field only shows the day. */
  onToggle?: () => void;
  /** Without it the day is fixed. */
  onClear?: () => void;
}

/** One end of a range of days, which a calendar sets. */
export function DateField({ ref, label, value, open, onToggle, onClear }: DateFieldProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const text = value ? formatShort(value, lang) : t('datePicker.anyDate');
  const shown = (
    <>
      <Icon name="calendar" size={14} className="text-muted" />
      <span className="cut num">{text}</span>
    </>
  );
  const look = `flex h-9.5 min-w-0 flex-1 items-center gap-1.5 pl-2.5 ${value ? '' : 'text-muted'}`;
  return (
    <div className="grid min-w-0 grid-cols-1 gap-1">
      <span className="text-muted text-xs">{label}</span>
      <span className="field gap-0 p-0">
        {onToggle ? (
          <button
            ref={ref}
            type="button"
            className={`${look} focus-visible:outline-none`}
            aria-label={`${label}: ${text}`}
            aria-expanded={open}
            onClick={onToggle}
          >
            {shown}
          </button>
        ) : (
          <span className={look}>{shown}</span>
        )}
        {value && onClear && (
          <IconButton label={t('datePicker.clearDate')} className="small mr-1.5" onClick={onClear}>
            <Icon name="close" size={12} />
          </IconButton>
        )}
      </span>
    </div>
  );
}
