/**
 * Draws an on/off button that keeps no state of its own: a click hands the opposite of `checked`
 * to `onChange`.
 */
interface SwitchProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  ariaLabel: string;
  'data-next'?: true;
}

/** Acts at once. */
export const Switch = ({ checked, onChange, ariaLabel, ...rest }: SwitchProps) => (
  <button
    type="button"
    className="switch"
    role="switch"
    aria-checked={checked}
    aria-label={ariaLabel}
    onClick={() => onChange(!checked)}
    {...rest}
  />
);
