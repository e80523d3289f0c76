import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { useT } from '../../useT';
import { isEnter } from './keys';
import { Tip } from './Tip';

interface EditableTextProps {
  value: string;
  /** Gets a text that is neither empty nor the old one. */
  onSave: (text: string) => void;
  /** Places the text, and the field that stands in for it. */
  className?: string;
  readOnly?: boolean;
}

/** A title that is renamed where it stands, by a double click. Screens offer the same in a menu, for the keyboard. */
export function EditableText({ value, onSave, className = '', readOnly = false }: EditableTextProps) {
  const t = useT();
  const [draft, setDraft] = useState<string | null>(null);
  const field = useRef<HTMLInputElement>(null);
  const editing = draft !== null;
  useLayoutEffect(() => {
    if (editing) field.current?.select();
  }, [editing]);

  if (!editing) {
    return (
      <Tip text={readOnly ? undefined : t('common.renameHint')} className={className}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the keyboard renames in a menu. */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: see above. */}
        <span className="editable" onClick={({ detail }) => detail === 2 && !readOnly && setDraft(value)}>
          {value}
        </span>
      </Tip>
    );
  }

  const commit = () => {
    const text = draft.trim();
    if (text && text !== value) onSave(text);
    setDraft(null);
  };
  const press = (event: KeyboardEvent) => {
    if (isEnter(event)) commit();
    else if (event.key !== 'Escape' || event.nativeEvent.isComposing) return;
    // Neither sends a form, nor closes the dialog around the text.
    event.preventDefault();
    setDraft(null);
  };
  return (
    <input
      ref={field}
      className={`editable-field ${className}`}
      aria-label={value}
      value={draft}
      onChange={({ target }) => setDraft(target.value)}
      onKeyDown={press}
      onBlur={commit}
      onClick={(event) => event.stopPropagation()}
    />
  );
}
