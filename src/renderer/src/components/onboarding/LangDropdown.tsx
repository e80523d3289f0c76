/*
 * Shows the current language's flag as a button that opens a list of languages. The choice goes to
 * onChange; only whether the list is open is kept here. The popup hook gives leave, which the
 * trigger and the rows use to close, and walk, which handles the list's keys.
 */
import { useRef, useState } from 'react';
import type { Lang } from '../../../../i18n/languages';
import type { LangOption } from '../../../../i18n/options';
import { Icon } from '../kit/Icon';
import { Press } from '../kit/Press';
import { RollMenu } from '../kit/RollMenu';
import { usePopup } from '../kit/usePopup';

interface LangDropdownProps {
  value: Lang;
  onChange: (code: Lang) => void;
  options: readonly LangOption[];
  /** The name of its button. */
  label: string;
}

/** A flag that unrolls the languages. */
export function LangDropdown({ value, onChange, options, label }: LangDropdownProps) {
  const [open, setOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const { leave, walk } = usePopup(open, () => setOpen(false), { trigger, box });
  // A value that isn't among the options falls back to English, then to the first option. With no
  // options this is undefined, hence the optional chaining below.
  const current = options.find(({ code }) => code === value) ?? options.find(({ code }) => code === 'en') ?? options[0];
  return (
    <span className="lang-flag">
      <Press
        ref={trigger}
        className="icon-btn"
        tip={current?.label}
        aria-label={label}
        aria-haspopup="listbox"
        aria-expanded={open}
        onClick={() => (open ? leave() : setOpen(true))}
      >
        {current?.flag}
      </Press>
      <RollMenu ref={box} open={open} className="menu" role="listbox" aria-label={label} onKeyDown={walk}>
        {options.map(({ code, label, flag }) => (
          <Press
            key={code}
            className="menu-row"
            role="option"
            aria-selected={code === value}
            onClick={() => {
              // An entry for "system" only closes the menu; onChange isn't called for it.
              if (code !== 'system') onChange(code);
              leave();
            }}
          >
            <i aria-hidden>{flag}</i>
            <span>{label}</span>
            {code === value && <Icon name="check" size={14} strokeWidth={2.2} />}
          </Press>
        ))}
      </RollMenu>
    </span>
  );
}
