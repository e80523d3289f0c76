import { LegalText } from './LegalText';

interface AcceptTermsProps {
  checked: boolean;
  disabled?: boolean;
  onChange: (checked: boolean) => void;
}

/** The user is old enough, and agrees. */
export const AcceptTerms = ({ checked, disabled, onChange }: AcceptTermsProps) => (
  <label className="-mx-3 flex gap-3 rounded-md px-3 py-2.5 hover:bg-fill">
    <input
      type="checkbox"
      className="check mt-px"
      checked={checked}
      aria-disabled={disabled}
      onChange={() => disabled || onChange(!checked)}
    />
    <span>
      <LegalText line="legal.gate.checkbox" />
    </span>
  </label>
);
