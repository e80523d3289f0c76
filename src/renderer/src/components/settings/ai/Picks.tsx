import { Press } from '../../kit/Press';

interface PicksProps<Value extends string> {
  label: string;
  value: Value;
  options: readonly Value[];
  name: (value: Value) => string;
  onChange: (value: Value) => void;
}

/** Chooses one of a few, more quietly than a segment. */
export const Picks = <Value extends string>({ label, value, options, name, onChange }: PicksProps<Value>) => (
  <fieldset className="picks" aria-label={label}>
    {options.map((one) => (
      <Press
        key={one}
        className={`chip chip-btn ${one === value ? 'is-set' : ''}`}
        aria-pressed={one === value}
        onClick={() => onChange(one)}
      >
        <span>{name(one)}</span>
      </Press>
    ))}
  </fieldset>
);
