/*
 * Shows a label with its words, and turns them into a field when somebody presses them. All state
 * lives in the useEditInPlace result passed as words: typing goes to write, the button and Enter
 * to save, Escape to cancel. A single line and a long text share the same field properties and
 * differ in the element and in what the keys do.
 */
import { type KeyboardEvent, type ReactNode, useId } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { isEnter } from '../../kit/keys';
import { Press } from '../../kit/Press';
import { Remark } from '../../kit/Remark';
import { useKeptFocus } from '../../kit/useKeptFocus';
import type { useEditInPlace } from './useEditInPlace';

interface WordsProps {
  label: string;
  placeholder: string;
  /** Names the button that opens the field. */
  editLabel: string;
  words: ReturnType<typeof useEditInPlace>;
  /** Several lines. */
  long?: boolean;
  maxLength?: number;
  /** Nothing can be typed now. */
  locked?: boolean;
  /** Under the open field, before its button. */
  children?: ReactNode;
}

/** The name of a sky or a note on it: words to read, and a field once somebody wants to change them. */
export function Words(props: WordsProps) {
  const { label, placeholder, editLabel, words, long = false, maxLength, locked = false, children } = props;
  const { draft, changed, editing, outcome, busy, save, edit, write, cancel } = words;
  const t = useT();
  const id = useId();
  const kept = useKeptFocus(editing);
  // 'unfit' and 'failed' both mark the field, but with different remarks. Typing clears the
  // outcome in write, and the mark goes with it.
  const wrong = outcome === 'unfit' || outcome === 'failed';
  // Enter saves a single line, but in a long text it must stay a line break. Escape is left alone
  // during composition, where it belongs to the input method. Keys not handled here return early,
  // since preventDefault would stop them from typing.
  const press = (event: KeyboardEvent) => {
    // A long text is not thrown away with one key.
    if (event.key === 'Escape' && !event.nativeEvent.isComposing && !(long && changed)) cancel();
    else if (!long && isEnter(event)) void save();
    else return;
    event.preventDefault();
  };
  // Busy or locked makes the field read-only rather than disabled, so it keeps its focus and its
  // text can still be selected. The description is set just when the remark is rendered, so the id
  // never points to nothing.
  const field = {
    id,
    'data-next': true,
    placeholder,
    maxLength,
    value: draft,
    readOnly: busy || locked,
    'aria-invalid': wrong || undefined,
    'aria-describedby': wrong ? `${id}-remark` : undefined,
    onKeyDown: press,
  };
  // The footer also shows for children alone, so a note can say that it was saved after the field
  // has closed. The save button needs an open field and a changed draft.
  return (
    <div className="sky-words" {...kept}>
      {editing ? (
        <>
          <label htmlFor={id}>{label}</label>
          {long ? (
            <textarea className="field" rows={3} {...field} onChange={({ target }) => write(target.value)} />
          ) : (
            <span className={`field ${wrong ? 'is-wrong' : ''}`}>
              <input {...field} onChange={({ target }) => write(target.value)} />
            </span>
          )}
          {wrong && (
            <Remark tone="wrong" id={`${id}-remark`}>
              {t(outcome === 'unfit' ? 'constellation.nameProfanity' : 'coop.refusal.generic')}
            </Remark>
          )}
        </>
      ) : (
        <>
          <small>{label}</small>
          <Press className="sky-said" tip={editLabel} aria-description={editLabel} onClick={edit} data-next>
            <span>{draft}</span>
            <Icon name="edit" size={14} />
          </Press>
        </>
      )}
      {(children || (editing && changed)) && (
        <footer>
          {children}
          {editing && changed && (
            <Button look="main" size="sm" busy={busy} disabled={locked} onClick={save}>
              {t('constellation.saveAction')}
            </Button>
          )}
        </footer>
      )}
    </div>
  );
}
