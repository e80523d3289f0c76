interface TickedProps {
  label: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
}

/** A line of a form that is on or off. It acts when the form does. */
export const Ticked = ({ label, checked, onChange }: TickedProps) => (
  <label className="friend-tick">
    <input
      type="checkbox"
      className="check"
      checked={checked}
      onChange={({ currentTarget }) => onChange(currentTarget.checked)}
    />
    {label}
  </label>
);
