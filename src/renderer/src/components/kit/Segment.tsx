import type { CSSProperties, KeyboardEvent } from 'react';
import { Icon } from './Icon';
import type { IconName } from './icons';

interface SegmentProps<Value extends string> {
  value: Value;
  options: readonly SegmentOption<Value>[];
  onChange: (value: Value) => void;
  /** Says what its parts are. */
  label?: string;
  /** It fills its line, and its parts share it. */
  wide?: boolean;
}

export interface SegmentOption<Value extends string> {
  value: Value;
  label: string;
  icon?: IconName;
  /** The icon's colour while its view is shown. */
  tint?: string;
  'data-tour'?: string;
}

/** Shows one of two to four views. Arrow keys go from one to the next. */
export function Segment<Value extends string>({ value, options, onChange, label, wide }: SegmentProps<Value>) {
  const turn = (event: KeyboardEvent<HTMLElement>) => {
    const by = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
    if (!by) return;
    event.preventDefault();
    const at = (options.findIndex((option) => option.value === value) + by + options.length) % options.length;
    const next = options[at];
    if (next) onChange(next.value);
    (event.currentTarget.children[at] as HTMLElement).focus();
  };
  return (
    <div className={`segment ${wide ? 'is-wide' : ''}`} role="tablist" aria-label={label} onKeyDown={turn}>
      {options.map(({ value: own, label, icon, tint, ...rest }) => (
        <button
          key={own}
          type="button"
          role="tab"
          aria-selected={own === value}
          tabIndex={own === value ? 0 : -1}
          onClick={() => onChange(own)}
          style={{ '--tint': tint } as CSSProperties}
          {...rest}
        >
          {icon && <Icon name={icon} size={14} />}
          {icon ? <span className="cut">{label}</span> : label}
        </button>
      ))}
    </div>
  );
}
