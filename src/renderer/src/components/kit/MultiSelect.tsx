/*
 * Shows a button with a summary that opens a list of check rows, the first of which switches all
 * options at once. The selection belongs to the parent: a toggle hands a new array to `onChange`,
 * and the list stays open for further choices.
 */
import { useRef, useState } from 'react';
import { CheckRow } from './CheckRow';
import { Icon } from './Icon';
import { Press } from './Press';
import { RollMenu } from './RollMenu';
import { usePopup } from './usePopup';

interface MultiSelectProps {
  options: readonly { value: string; label: string }[];
  selected: readonly string[];
  onChange: (selected: string[]) => void;
  /** The button's text, in place of how many are on. */
  summary?: string;
  allLabel?: string;
}

/** Chooses any of several. */
export function MultiSelect({ options, selected, onChange, summary, allLabel = 'All' }: MultiSelectProps) {
  const [open, setOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const box = useRef<HTMLDivElement>(null);
  // Closing by the button goes through `leave` too, not straight to `setOpen`.
  const { leave, walk } = usePopup(open, () => setOpen(false), { trigger, box });
  // Compares lengths only, so `selected` must hold no duplicates and no values missing from
  // `options`.
  const all = selected.length === options.length;
  // A newly chosen value goes last, whatever its place in `options`: a, c plus b gives a, c, b.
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
