import { Press, type PressProps } from './Press';
import { Spinner } from './Spinner';

export interface ButtonProps extends PressProps {
  /**
   * One `main` per screen, for what people came to do; `bare` is the way out; `danger` confirms a loss; a `link` is what else
   * one can do in a form.
   */
  look?: 'main' | 'bare' | 'danger' | 'link';
  size?: 'sm' | 'lg';
}

export function Button({ look, size, className = '', children, ...rest }: ButtonProps) {
  return (
    <Press className={`btn ${look ? `btn-${look}` : ''} ${size ? `btn-${size}` : ''} ${className}`} {...rest}>
      {rest.busy && <Spinner className="size-3.5" />}
      {children}
    </Press>
  );
}
