import { type KeyboardEvent, useRef, useState } from 'react';
import { digitsIn } from '../../../../shared/digits';
import { clamp } from '../../../../shared/read';
import { MAX_FOCUS_MINUTES, MIN_MINUTES } from '../../store/preferences';
import { useT } from '../../useT';
import { isEnter } from './keys';
import { Press } from './Press';
import { useTyped } from './useTyped';

interface MinutesCellProps {
  /** The purpose of the minutes, for screen readers. */
  label: string;
  /** Undefined while nobody has said. */
  minutes: number | undefined;
  onChange: (minutes: number | undefined) => void;
}

/** The minutes of a task or a step in a row: a press edits them where they stand, and never presses the row. */
export function MinutesCell({ label, minutes, onChange }: MinutesCellProps) {
  const t = useT();
  const [draft, setDraft] = useState<string>();
  const typed = useTyped(draft ?? '', setDraft, (typed) => digitsIn(typed).slice(0, 3));
  /** After Enter and Escape the keyboard goes on from here. */
  const returns = useRef(false);
  if (draft === undefined) {
    return (
      <Press
        ref={(button) => {
          if (returns.current) button?.focus();
          returns.current = false;
        }}
        className="minutes-cell"
        tip={t('groups.session.editTime')}
        aria-label={`${label}: ${minutes ? t('unit.mShort', { n: minutes }) : t('groups.session.editTime')}`}
        onClick={(event) => {
          event.stopPropagation();
          setDraft(String(minutes ?? ''));
        }}
      >
        {minutes ? t('unit.mShort', { n: minutes }) : `+ ${t('groups.session.min')}`}
      </Press>
    );
  }
  const commit = () => {
    const next = draft ? clamp(Number(draft), MIN_MINUTES, MAX_FOCUS_MINUTES) : undefined;
    if (next !== minutes) onChange(next);
    setDraft(undefined);
  };
  const press = (event: KeyboardEvent) => {
    event.stopPropagation();
    const cancels = event.key === 'Escape' && !event.nativeEvent.isComposing;
    if (!cancels && !isEnter(event)) return;
    // Neither sends a form, nor closes the dialog around it.
    event.preventDefault();
    returns.current = true;
    if (cancels) setDraft(undefined);
    else commit();
  };
  return (
    <input
      className="minutes-cell"
      aria-label={label}
      inputMode="numeric"
      // biome-ignore lint/a11y/noAutofocus: it stands in for the button that was pressed.
      autoFocus
      onFocus={({ currentTarget }) => currentTarget.select()}
      {...typed}
      onClick={(event) => event.stopPropagation()}
      onKeyDown={press}
      onBlur={commit}
    />
  );
}
