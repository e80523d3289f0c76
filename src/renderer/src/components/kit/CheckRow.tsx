import type { ReactNode } from 'react';
import { Icon } from './Icon';
import { Press } from './Press';
import { Tip } from './Tip';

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
