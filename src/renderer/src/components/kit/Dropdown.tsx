/*
 * Draws a button that shows the current option, and a list box from which another can be taken.
 * The parent owns the value; the only state here is whether the list is wanted open. usePopup gets
 * that together with the refs of button and list, and hands back leave, which closes the list from
 * the button or after a choice, and walk, which takes the key presses in the list.
 */
import { type ReactNode, useId, useRef, useState } from 'react';
import { Icon } from './Icon';
import { Press } from './Press';
import { RollMenu } from './RollMenu';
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
  // Drops the wish while drawing, so that a list that was open when the control got disabled does
  // not spring open again once it is enabled.
  if (disabled && wanted) setWanted(false);
  const open = wanted && !disabled;
  const trigger = useRef<HTMLButtonElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const { leave, walk } = usePopup(open, () => setWanted(false), { trigger, box });

  const current = options.find((option) => option.value === value);
  // Groups stand in the order in which they first occur, and options without one share the
  // undefined entry. Options with the groups A, none, A give A and undefined, so both options of A
  // end up under one heading.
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
                      // Also runs when the current option is chosen again, so the parent has to
                      // put up with an unchanged value.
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
