/*
 * Shows credited time as a button in whole minutes and swaps it for a number field when pressed.
 * The draft text decides which of the two is rendered: null means the button, a string means the
 * field. Enter or leaving the field commits the draft to the store in seconds, and Escape drops
 * it.
 */
import { type KeyboardEvent, useState } from 'react';
import { digitsIn } from '../../../../shared/digits';
import { clamp } from '../../../../shared/read';
import type { Credit } from '../../../../shared/tasks';
import { minutesUnit } from '../../durations';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { isEnter } from '../kit/keys';
import { Press } from '../kit/Press';
import { useToast } from '../kit/toasts';
import { useKeptFocus } from '../kit/useKeptFocus';
import { useTyped } from '../kit/useTyped';

interface CreditEditProps {
  taskId: string;
  /** None for a task without steps. */
  chunkId?: string;
  credit: Credit;
}

/** The time that a done item was credited with, and its correction. */
export function CreditEdit({
  taskId,
  chunkId,
  credit: { manualSeconds: seconds = 0, unsortedSeconds = 0 },
}: CreditEditProps) {
  const t = useT();
  const toast = useToast();
  const [draft, setDraft] = useState<string | null>(null);
  // Keeps digits only, three at most, which matches the upper limit of 999 in commit.
  const typed = useTyped(draft ?? '', setDraft, (typed) => digitsIn(typed).slice(0, 3));
  const group = useKeptFocus(draft === null);
  // Rounded for display, so 90 seconds show as 2 minutes. The exact seconds stay in the store
  // until another number is committed.
  const minutes = Math.round(seconds / 60);

  if (draft === null) {
    const hint = t(unsortedSeconds > 0 ? 'today.credit.editBank' : 'today.credit.edit');
    return (
      <span className="credit" {...group}>
        <Press
          className={unsortedSeconds > 0 ? 'text-warning' : ''}
          tip={hint}
          aria-description={hint}
          onClick={() => setDraft(String(minutes))}
          data-next
        >
          {t('unit.mShort', { n: minutes })}
        </Press>
      </span>
    );
  }

  const commit = () => {
    setDraft(null);
    // A look alone changes nothing: the seconds beyond the minute stay. Nor does what is no number.
    if (draft === '' || draft === String(minutes)) return;
    // A typed 0 becomes 1 minute. With 60 seconds credited that gives 60 again, and the next check
    // returns without an edit.
    const next = clamp(Number(draft), 1, 999) * 60;
    if (next === seconds) return;
    const { reason } = useTovrin.getState().editCreditedTime(taskId, chunkId, next);
    if (reason === 'insufficient-bank') toast(t('today.credit.insufficient'), 'warning');
  };
  const press = (event: KeyboardEvent) => {
    // Escape during text composition belongs to the input method, so it must not close the field.
    // Other keys return early and keep their default, or typing would stop working.
    if (isEnter(event)) commit();
    else if (event.key === 'Escape' && !event.nativeEvent.isComposing) setDraft(null);
    else return;
    event.preventDefault();
  };
  return (
    <span className="credit" {...group}>
      <input
        inputMode="numeric"
        aria-label={t('today.credit.edit')}
        {...typed}
        onFocus={({ target }) => target.select()}
        onKeyDown={press}
        onBlur={commit}
        data-next
      />
      {minutesUnit(t)}
    </span>
  );
}
