import { type KeyboardEvent, type ReactNode, useId, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { searchable } from '../../../../shared/letters';
import { Icon } from './Icon';
import { Press } from './Press';
import { RollMenu } from './RollMenu';
import { useAnchoredMenu } from './useAnchoredMenu';
import { usePopup } from './usePopup';

export interface Choice<Value extends string = string> {
  value: Value;
  label: string;
  /** Before the label: a flag … */
  flag?: string;
  /** … or a number, in a column of its own. */
  figure?: string;
  /** At the end. */
  code?: string;
  /** All that finds it, as `searchable` makes it. */
  words: string;
}

interface FinderProps<Value extends string> {
  /** Names the button, together with what is chosen, and the list. */
  label: string;
  chosen: string;
  value: Value;
  /** Asked when the list opens, and at every drawing from then on: keep what takes time. */
  choices: () => readonly Choice<Value>[];
  /** Stands before all others, whatever is searched. */
  first?: Omit<Choice<Value>, 'words'>;
  /** `query` is as `searchable` makes it. */
  finds?: (choice: Choice, query: string) => boolean;
  onChange: (value: Value) => void;
  placeholder: string;
  /** Said in place of choices, of what was typed. */
  none: (query: string) => string;
  width: number;
  /** The edges that meet: the right ones, unless it says otherwise. */
  align?: 'left';
  className?: string;
  /** The content of the button, before its chevron. */
  children: ReactNode;
}

const HEIGHT = 380;

const hasWords = ({ words }: Choice, query: string): boolean => words.includes(query);

/** A button with a long list to search and choose from. A search that led to no choice is still there the next time. */
export function Finder<Value extends string>({
  label,
  chosen,
  value,
  width,
  align,
  className = 'choose',
  children,
  onChange,
  ...list
}: FinderProps<Value>) {
  const id = useId();
  const [open, setOpen] = useState(false);
  const [query, setQuery] = useState('');
  /** Each opening begins in the field. */
  const [opened, setOpened] = useState(0);
  const picked = useRef(false);
  const { pos, place, btnRef, menuRef } = useAnchoredMenu(open, width, HEIGHT, align);
  const { leave, walk } = usePopup(open, () => setOpen(false), { trigger: btnRef, box: menuRef });
  const toggle = () => {
    if (open) return leave();
    if (picked.current) setQuery('');
    picked.current = false;
    place();
    setOpen(true);
    setOpened(opened + 1);
  };
  const pick = (value: Value) => {
    leave();
    picked.current = true;
    onChange(value);
  };
  return (
    <>
      <Press
        ref={btnRef}
        className={className}
        aria-label={`${label}: ${chosen}`}
        aria-haspopup="listbox"
        aria-expanded={open}
        aria-controls={open ? id : undefined}
        onClick={toggle}
      >
        {children}
        <Icon name={open ? 'chevron_up' : 'chevron_down'} size={14} />
      </Press>
      {createPortal(
        <RollMenu
          ref={menuRef}
          open={open}
          className="menu is-anchored finder"
          style={pos ?? undefined}
          data-collapse-ignore
          onKeyDown={walk}
        >
          <Found
            key={opened}
            {...list}
            id={id}
            label={label}
            value={value}
            query={query}
            onQuery={setQuery}
            onPick={pick}
          />
        </RollMenu>,
        document.body,
      )}
    </>
  );
}

interface FoundProps<Value extends string>
  extends Pick<FinderProps<Value>, 'label' | 'value' | 'choices' | 'first' | 'finds' | 'placeholder' | 'none'> {
  id: string;
  query: string;
  onQuery: (query: string) => void;
  onPick: (value: Value) => void;
}

/** The keyboard stays in the field, and leads through the list from there. */
function Found<Value extends string>({
  id,
  label,
  value,
  choices,
  first,
  finds = hasWords,
  query,
  onQuery,
  onPick,
  placeholder,
  none,
}: FoundProps<Value>) {
  const all = choices();
  const found = useMemo(() => {
    const wanted = searchable(query);
    return wanted ? all.filter((choice) => finds(choice, wanted)) : all;
  }, [all, query, finds]);
  const rows = first ? [first, ...found] : found;

  /** The row that Enter takes. */
  const [at, setAt] = useState(() => rows.findIndex((choice) => choice.value === value));
  const field = useRef<HTMLInputElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const idOf = (nth: number) => `${id}-${nth}`;

  useLayoutEffect(() => {
    field.current?.focus({ preventScroll: true });
    const { current: box } = list;
    const row = box?.querySelector<HTMLElement>('[aria-selected="true"]');
    if (box && row) box.scrollTop = row.offsetTop - (box.clientHeight - row.offsetHeight) / 2;
  }, []);

  const search = (text: string) => {
    onQuery(text);
    setAt(first ? 1 : 0);
    list.current?.scrollTo(0, 0);
  };
  const lead = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    const by = { ArrowDown: 1, ArrowUp: -1, PageDown: 8, PageUp: -8 }[event.key];
    if (by && rows.length > 0) {
      event.preventDefault();
      const far = Math.abs(by) > 1;
      const next = far ? Math.min(Math.max(at + by, 0), rows.length - 1) : (at + by + rows.length) % rows.length;
      setAt(next);
      document.getElementById(idOf(next))?.scrollIntoView({ block: 'nearest' });
    }
    const row = rows[at];
    if (event.key === 'Enter') {
      event.preventDefault();
      if (row) onPick(row.value);
    }
  };

  const option = (choice: Omit<Choice<Value>, 'words'>, nth: number) => {
    const current = choice.value === value;
    return (
      <button
        key={choice.value}
        id={idOf(nth)}
        type="button"
        role="option"
        tabIndex={-1}
        className={`menu-row ${nth === at ? 'is-at' : ''}`}
        aria-selected={current}
        onClick={() => onPick(choice.value)}
      >
        {choice.flag && <i className="finder-flag">{choice.flag}</i>}
        {choice.figure && <small className="finder-figure">{choice.figure}</small>}
        <span className="cut">{choice.label}</span>
        {choice.code && <small>{choice.code}</small>}
        {current && <Icon name="check" size={14} strokeWidth={2.2} />}
      </button>
    );
  };
  return (
    <>
      <div className="field">
        <Icon name="search" size={14} />
        <input
          ref={field}
          role="combobox"
          aria-expanded
          aria-autocomplete="list"
          aria-controls={id}
          aria-activedescendant={rows[at] && idOf(at)}
          aria-label={placeholder}
          placeholder={placeholder}
          spellCheck={false}
          value={query}
          onChange={({ target }) => search(target.value)}
          onKeyDown={lead}
        />
      </div>
      <div id={id} role="listbox" aria-label={label}>
        {first && option(first, 0)}
        {first && <hr />}
        <div ref={list} className="finder-list" role="presentation">
          {found.map((choice, nth) => option(choice, nth + (first ? 1 : 0)))}
          {found.length === 0 && <p className="muted">{none(query)}</p>}
        </div>
      </div>
    </>
  );
}
