import type { CSSProperties, KeyboardEvent } from 'react';
import { Icon } from './Icon';
import type { IconName } from './icons';
import { Press } from './Press';

interface SegmentProps<Value extends string> {
  value: Value;
  options: readonly SegmentOption<Value>[];
  onChange: (value: Value) => void;
  /** Says what its parts are. */
  label?: string;
  /** It fills its line, and its parts share it. */
  wide?: boolean;
  /** Without a ground, where it stands below another one. */
  quiet?: boolean;
}

export interface SegmentOption<Value extends string> {
  value: Value;
  label: string;
  icon?: IconName;
  /** The icon's colour while its view is shown. */
  tint?: string;
  /** Why it cannot be shown now. It can still be pressed, and then leads to what it needs. */
  needs?: string | false;
  /** The number of news there. */
  count?: number;
  /** How much there is. */
  amount?: number;
  /** Explains it, where its label is not enough. */
  tip?: string;
  'data-tour'?: string;
}

/** Shows one of two to four views. Arrow keys go from one to the next. */
export function Segment<Value extends string>({ value, options, onChange, label, wide, quiet }: SegmentProps<Value>) {
  const turn = (event: KeyboardEvent<HTMLElement>) => {
    const by = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
    if (!by) return;
    event.preventDefault();
    const parts = [...event.currentTarget.children] as HTMLElement[];
    const at = (parts.indexOf(event.target as HTMLElement) + by + options.length) % options.length;
    const next = options[at];
    if (next && !next.needs) onChange(next.value);
    parts[at]?.focus();
  };
  const first = options.some((option) => option.value === value) ? value : options[0]?.value;
  return (
    <div
      className={`segment ${wide ? 'is-wide' : ''} ${quiet ? 'is-quiet' : ''}`}
      role="tablist"
      aria-label={label}
      onKeyDown={turn}
    >
      {options.map(({ value: own, label, icon, tint, needs, tip, count = 0, amount, ...rest }) => (
        <Press
          key={own}
          className={needs ? 'is-away' : undefined}
          tip={needs || tip}
          aria-description={needs || undefined}
          role="tab"
          aria-selected={own === value}
          tabIndex={own === first ? 0 : -1}
          onClick={() => onChange(own)}
          style={{ '--tint': tint } as CSSProperties}
          {...rest}
        >
          {icon && <Icon name={icon} size={14} />}
          {icon || count ? <span className="cut">{label}</span> : label}
          {amount !== undefined && <small className="num">{amount}</small>}
          {count > 0 && <span className="badge">{count > 99 ? '99+' : count}</span>}
        </Press>
      ))}
    </div>
  );
}
