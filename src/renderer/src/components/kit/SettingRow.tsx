import { type ReactNode, useId } from 'react';

interface SettingWords {
  title: string;
  /** Explains the setting. */
  hint?: string;
  /** A further remark. */
  note?: string;
}

interface SettingRowProps extends SettingWords {
  /** The control of the setting, at the end. */
  children: ReactNode;
}

/** A row of a card: a setting and what changes it. */
export function SettingRow({ title, hint, note, children }: SettingRowProps) {
  const id = useId();
  return (
    <fieldset className="row" aria-labelledby={id}>
      <div className="row-text">
        <span id={id}>{title}</span>
        {hint && <small>{hint}</small>}
        {note && <small>{note}</small>}
      </div>
      {children}
    </fieldset>
  );
}

interface SettingCheckProps extends SettingWords {
  checked: boolean;
  /** Some of what it stands for is on. */
  mixed?: boolean;
  /** Why it does not do what it should. */
  warning?: string;
  disabled?: boolean;
  onChange: (checked: boolean) => void;
  /** Between the words and the box. */
  children?: ReactNode;
}

/** A row of a card that is on or off. Its words press its box. */
export function SettingCheck({
  title,
  hint,
  note,
  checked,
  mixed = false,
  warning,
  disabled,
  onChange,
  children,
}: SettingCheckProps) {
  const id = useId();
  return (
    <div className="row">
      <label className="row-text" htmlFor={id}>
        {title}
        <span id={`${id}-more`}>
          {hint && <small>{hint}</small>}
          {note && <small>{note}</small>}
          {warning && <small className="text-warning">{warning}</small>}
        </span>
      </label>
      {children}
      <input
        ref={(box) => {
          if (box) box.indeterminate = mixed;
        }}
        id={id}
        type="checkbox"
        className={`check ${mixed ? 'is-mixed' : ''}`}
        aria-label={title}
        aria-describedby={hint || note || warning ? `${id}-more` : undefined}
        checked={checked}
        disabled={disabled}
        onChange={() => onChange(!checked)}
      />
    </div>
  );
}

interface SettingChoiceProps extends SettingWords {
  /** One of a group is chosen. */
  group: string;
  checked: boolean;
  onChoose: () => void;
}

/** A row of a card that excludes the others of its group. Arrow keys lead from one to the next. */
export function SettingChoice({ title, hint, group, checked, onChoose }: SettingChoiceProps) {
  const id = useId();
  return (
    <label className="row is-choice">
      <input
        type="radio"
        className="radio"
        name={group}
        aria-label={title}
        aria-describedby={id}
        checked={checked}
        onChange={onChoose}
      />
      <span className="row-text">
        {title}
        <small id={id}>{hint}</small>
      </span>
    </label>
  );
}
