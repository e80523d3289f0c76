import { Icon } from './Icon';
import { Press, type PressProps } from './Press';

interface ButtonProps extends PressProps {
  /** One `main` per screen, for what people came to do; `bare` is the way out; `danger` confirms a loss. */
  look?: 'main' | 'bare' | 'danger';
  size?: 'sm' | 'lg';
}

export function Button({ look, size, className = '', children, ...rest }: ButtonProps) {
  return (
    <Press className={`btn ${look ? `btn-${look}` : ''} ${size ? `btn-${size}` : ''} ${className}`} {...rest}>
      {rest.busy && <Icon name="loading" size={14} strokeWidth={2.4} className="spin" />}
      {children}
    </Press>
  );
}
