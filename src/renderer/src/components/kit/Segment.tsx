import type { KeyboardEvent } from 'react';

interface SegmentProps<Value extends string> {
  value: Value;
  options: readonly { value: Value; label: string; 'data-tour'?: string }[];
  onChange: (value: Value) => void;
}

/** Shows one of two to four views. Arrow keys go from one to the next. */
export function Segment<Value extends string>({ value, options, onChange }: SegmentProps<Value>) {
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
    <div className="segment" role="tablist" onKeyDown={turn}>
      {options.map(({ value: own, label, ...rest }) => (
        <button
          key={own}
          type="button"
          role="tab"
          aria-selected={own === value}
          tabIndex={own === value ? 0 : -1}
          onClick={() => onChange(own)}
          {...rest}
        >
          {label}
        </button>
      ))}
    </div>
  );
}
