import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import type { IconName } from '../../kit/icons';
import { Menu } from '../../kit/Menu';
import { Press } from '../../kit/Press';
import { type FilterOption, FilterRows } from './FilterRows';

interface MultiFilterProps<Id extends string> {
  label: string;
  icon: IconName;
  options: readonly FilterOption<Id>[];
  /** Null while nothing is filtered, which is the same as all. */
  selected: readonly Id[] | null;
  onChange: (selected: readonly Id[] | null) => void;
}

/** A chip that narrows a list, with the number of what it lets through. */
export function MultiFilter<Id extends string>({ label, icon, options, selected, onChange }: MultiFilterProps<Id>) {
  const t = useT();
  const name = selected ? `${label} · ${selected.length}` : label;
  const face = (
    <>
      <Icon name={icon} size={14} />
      <span>{name}</span>
      <Icon name="chevron_down" size={12} className="transition-[rotate] in-aria-expanded:rotate-180" />
    </>
  );
  if (options.length === 0) {
    return (
      <Press className="chip chip-btn" disabled>
        {face}
      </Press>
    );
  }
  const toggle = (id: Id) => {
    const on = selected ?? options.map((option) => option.id);
    const next = on.includes(id) ? on.filter((other) => other !== id) : [...on, id];
    onChange(options.every((option) => next.includes(option.id)) ? null : next);
  };
  return (
    <Menu
      label={name}
      trigger={face}
      className={`chip chip-btn ${selected ? 'is-set' : ''}`}
      width={176}
      align="left"
      estHeight={256}
    >
      {() => (
        <>
          <div className="flex flex-wrap justify-between">
            <Button look="bare" size="sm" className="px-2" onClick={() => onChange(null)}>
              {t('filterBar.selectAll')}
            </Button>
            <Button look="bare" size="sm" className="px-2" onClick={() => onChange([])}>
              {t('filterBar.deselectAll')}
            </Button>
          </div>
          <FilterRows options={options} isOn={(id) => selected?.includes(id) ?? true} onToggle={toggle} />
        </>
      )}
    </Menu>
  );
}
