import type { ReactNode } from 'react';
import { Icon } from './Icon';
import { Press } from './Press';
import { Tip } from './Tip';

interface RowProps {
  icon?: ReactNode;
  label: string;
  /** The colour of label and icon. */
  tint?: string;
  /** At the end: a chevron to a panel, a switch, the time that is set. */
  right?: ReactNode;
  /** Of several rows the one that holds. */
  current?: boolean;
  onClick: () => void;
  disabled?: boolean;
  /** The tooltip: for a disabled row, why it is that. */
  title?: string;
}

/** A row of a menu. */
export const Row = ({ icon, label, tint, right, current, onClick, disabled, title }: RowProps) => (
  <Press
    className={`menu-row ${tint ? 'is-tinted' : ''}`}
    style={{ color: tint }}
    tip={title}
    blocked={disabled && title}
    disabled={disabled}
    aria-pressed={current}
    onClick={onClick}
  >
    {icon && <i className="menu-icon">{icon}</i>}
    <Tip text={label} className="cut">
      {label}
    </Tip>
    {right}
    {current && <Icon name="check" size={14} strokeWidth={2.2} />}
  </Press>
);
