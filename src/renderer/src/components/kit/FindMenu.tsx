/*
 * Offers a text field and a range of dates in a menu behind a search icon. Nothing is filtered or
 * stored here: find comes in from the parent, edits go out through onChange, and the days, the
 * active flag and the count text arrive ready-made as props. While active is true the icon is
 * highlighted, and a row with the count and a clear button stands at the end.
 */
import type { ReactNode } from 'react';
import type { Day } from '../../../../shared/days';
import { Button } from './Button';
import { DateRangePicker } from './DateRangePicker';
import { Icon } from './Icon';
import { Menu } from './Menu';
import { useKeptFocus } from './useKeptFocus';

interface Find {
  q: string;
  /** An empty end is open. */
  from: Day;
  to: Day;
}

interface FindMenuProps {
  find: Find;
  /**
   * Gets just the field that changed, such as q alone or to alone. The parent has to merge it into
   * the rest; putting it in place of the whole would lose the other two.
   */
  onChange: (changed: Partial<Find>) => void;
  /** The days that there are. */
  dates: readonly Day[];
  /** Something is looked for. */
  active: boolean;
  onClear: () => void;
  texts: Record<'title' | 'search' | 'placeholder' | 'from' | 'to' | 'count' | 'clear', string>;
  /** Further controls that narrow the search. */
  children?: ReactNode;
}

/** Finds days by words and by their dates. */
export function FindMenu({ find, onChange, dates, active, onClear, texts, children }: FindMenuProps) {
  // The clear button goes away once active turns false, perhaps while it has the focus. These
  // props sit on the element around it, which stays.
  const kept = useKeptFocus(active);
  return (
    <Menu
      label={texts.title}
      trigger={<Icon name="search" size={16} />}
      className={`icon-btn ${active ? 'text-link' : ''}`}
      width={340}
    >
      {() => (
        <div className="grid gap-2.5 p-1.5" {...kept}>
          <label className="grid gap-1">
            <span className="text-muted text-xs">{texts.search}</span>
            <span className="field">
              <input
                data-next
                placeholder={texts.placeholder}
                value={find.q}
                onChange={({ target }) => onChange({ q: target.value })}
              />
            </span>
          </label>
          <DateRangePicker
            from={find.from}
            to={find.to}
            available={dates}
            selectableInRange
            fromLabel={texts.from}
            toLabel={texts.to}
            onChange={onChange}
          />
          {children}
          {active && (
            <div className="flex items-center justify-between gap-2 text-muted text-xs">
              <span className="num" role="status">
                {texts.count}
              </span>
              <Button look="bare" size="sm" onClick={onClear}>
                {texts.clear}
              </Button>
            </div>
          )}
        </div>
      )}
    </Menu>
  );
}
