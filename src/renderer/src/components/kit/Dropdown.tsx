import { type ReactNode, useId, useRef, useState } from 'react';
import { Icon } from './Icon';
import { Press } from './Press';
import { RollMenu } from './RollMenu';
import { Tip } from './Tip';
import { usePopup } from './usePopup';

interface Option {
  value: string;
  label: string;
  /** Before the label: a dot of colour, a picture. */
  preview?: ReactNode;
  /** The heading that it stands under. */
  group?: string;
}

interface DropdownProps {
  value: string;
  options: readonly Option[];
  onChange: (value: string) => void;
  ariaLabel: string;
  disabled?: boolean;
  size?: 'md' | 'sm';
  className?: string;
}

/** Chooses one of several. */
export function Dropdown({
  value,
  options,
  onChange,
  ariaLabel,
  disabled = false,
  size = 'md',
  className = '',
}: DropdownProps) {
  const id = useId();
  const [wanted, setWanted] = useState(false);
  if (disabled && wanted) setWanted(false);
  const open = wanted && !disabled;
  const trigger = useRef<HTMLButtonElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const { leave, walk } = usePopup(open, () => setWanted(false), { trigger, box });

  const current = options.find((option) => option.value === value);
  const groups = [...new Set(options.map(({ group }) => group))];
  return (
    <span className={`dropdown is-${size}`}>
      <Press
        ref={trigger}
        className={`field ${className}`}
        tip={current?.label}
        aria-label={current ? `${ariaLabel}: ${current.label}` : ariaLabel}
        aria-haspopup="listbox"
        aria-expanded={open}
        aria-controls={open ? id : undefined}
        disabled={disabled}
        onClick={() => (open ? leave() : setWanted(true))}
      >
        {current?.preview}
        <span className="cut">{current?.label}</span>
        <Icon name="chevron_down" size={size === 'sm' ? 13 : 16} />
      </Press>
      <RollMenu
        ref={box}
        open={open}
        id={id}
        className="menu dropdown-list"
        role="listbox"
        aria-label={ariaLabel}
        data-collapse-ignore
        onKeyDown={walk}
      >
        {groups.map((group) => (
          // biome-ignore lint/a11y/useSemanticElements: a fieldset is no part of a list box.
          <div key={group ?? ''} role="group" aria-label={group}>
            {group && <h4>{group}</h4>}
            {options.map(
              (option) =>
                option.group === group && (
                  <Press
                    key={option.value}
                    className="menu-row"
                    tip={option.label}
                    role="option"
                    aria-selected={option === current}
                    onClick={() => {
                      onChange(option.value);
                      leave();
                    }}
                  >
                    {option.preview && <i>{option.preview}</i>}
                    <span className="line-clamp-2">{option.label}</span>
                    {option === current && <Icon name="check" size={14} strokeWidth={2.2} />}
                  </Press>
                ),
            )}
          </div>
        ))}
      </RollMenu>
    </span>
  );
}

interface MultiSelectProps {
  options: readonly { value: string; label: string }[];
  selected: readonly string[];
  onChange: (selected: string[]) => void;
  /** What the button says, in place of how many are on. */
  summary?: string;
  allLabel?: string;
}

/** Chooses any of several. */
export function MultiSelect({ options, selected, onChange, summary, allLabel = 'All' }: MultiSelectProps) {
  const [open, setOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const { leave, walk } = usePopup(open, () => setOpen(false), { trigger, box });
  const all = selected.length === options.length;
  const toggle = (value: string) =>
    onChange(selected.includes(value) ? selected.filter((one) => one !== value) : [...selected, value]);
  return (
    <span className="dropdown">
      <Press
        ref={trigger}
        className="field"
        aria-haspopup="dialog"
        aria-expanded={open}
        onClick={() => (open ? leave() : setOpen(true))}
      >
        <span className="cut">{summary ?? `${selected.length} / ${options.length}`}</span>
        <Icon name="chevron_down" size={16} />
      </Press>
      <RollMenu ref={box} open={open} className="menu dropdown-list is-multi" data-collapse-ignore onKeyDown={walk}>
        <CheckRow
          label={allLabel}
          checked={all}
          onToggle={() => onChange(all ? [] : options.map(({ value }) => value))}
        />
        <hr />
        {options.map(({ value, label }) => (
          <CheckRow key={value} label={label} checked={selected.includes(value)} onToggle={() => toggle(value)} />
        ))}
      </RollMenu>
    </span>
  );
}

interface CheckRowProps {
  label: string;
  checked: boolean;
  onToggle: () => void;
  /** Between the box and the label. */
  children?: ReactNode;
}

/** A row of a menu that is on or off. */
export const CheckRow = ({ label, checked, onToggle, children }: CheckRowProps) => (
  <Press className="menu-row" role="checkbox" aria-checked={checked} onClick={onToggle}>
    <i className={`tick ${checked ? 'is-on' : ''}`}>{checked && <Icon name="check" size={12} strokeWidth={2.4} />}</i>
    {children}
    <Tip text={label} className="cut">
      {label}
    </Tip>
  </Press>
);
