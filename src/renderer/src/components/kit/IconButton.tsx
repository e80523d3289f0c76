import { Icon } from './Icon';
import type { IconName } from './icons';
import { Press, type PressProps } from './Press';

interface IconButtonProps extends PressProps {
  /** Its name, and its tooltip unless `tip` says more. */
  label: string;
  icon?: IconName;
  /** Whether it is on, for a button that switches something. */
  pressed?: boolean;
}

/** A button without a word. Its drawing is an icon of 16 px, or what stands inside it. */
export function IconButton({ label, icon, pressed, className = '', children, ...rest }: IconButtonProps) {
  return (
    <Press className={`icon-btn ${className}`} tip={label} aria-label={label} aria-pressed={pressed} {...rest}>
      {icon ? <Icon name={icon} size={16} /> : children}
    </Press>
  );
}
