import { NON_TAG_ID } from '../../../../../shared/tags';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { projectLabel } from '../../kit/labels';
import { Menu } from '../../kit/Menu';
import { Row } from '../../kit/Row';
import { type FilterOption, FilterRows } from './FilterRows';
import type { FilterSelection } from './passesFilter';

interface FilterBarProps {
  value: FilterSelection;
  onChange: (selection: FilterSelection) => void;
}

/** Above a page of past or recurring tasks: whose it shows. */
export function FilterBar({ value, onChange }: FilterBarProps) {
  const t = useT();
  const projects = useTovrin((state) => state.projects);
  const tags = useTovrin((state) => state.tags);
  return (
    <div className="mb-3 grid grid-cols-2 gap-2">
      <DropdownPanel
        kind="projects"
        options={projects.map((project) => ({ ...project, label: projectLabel(t, project) }))}
        hidden={value.hiddenProjects}
        onChange={(hiddenProjects) => onChange({ ...value, hiddenProjects })}
      />
      <DropdownPanel
        kind="tags"
        options={[
          { id: NON_TAG_ID, label: t('filterBar.nonTagged'), rest: true },
          ...tags.map((tag) => ({ ...tag, label: tag.name })),
        ]}
        hidden={value.hiddenTags}
        onChange={(hiddenTags) => onChange({ ...value, hiddenTags })}
      />
    </div>
  );
}

interface DropdownPanelProps {
  kind: 'projects' | 'tags';
  options: readonly FilterOption[];
  hidden: ReadonlySet<string>;
  onChange: (hidden: ReadonlySet<string>) => void;
}

function DropdownPanel({ kind, options, hidden, onChange }: DropdownPanelProps) {
  const t = useT();
  const total = options.length;
  const shown = options.filter(({ id }) => !hidden.has(id)).length;
  const all = shown === total;
  const count = `${shown} / ${total}`;
  const label = t(`filterBar.${kind}`);
  const summary = all ? t('filterBar.all') : shown === 0 ? t('filterBar.none') : count;
  const toggle = (id: string) => {
    const next = new Set(hidden);
    if (!next.delete(id)) next.add(id);
    onChange(next);
  };
  return (
    <Menu
      label={`${label}: ${summary}`}
      trigger={
        <>
          <Icon name={kind} size={14} />
          <span className="cut flex-1 text-left">{label}</span>
          <span className="num text-muted">{summary}</span>
          <Icon name="chevron_down" size={14} className="transition-[rotate] in-aria-expanded:rotate-180" />
        </>
      }
      className="field"
      estHeight={288}
    >
      {() =>
        total === 0 ? (
          <p className="p-2 text-muted">{t('filterBar.empty')}</p>
        ) : (
          <>
            <Row
              label={t(all ? 'filterBar.deselectAll' : 'filterBar.selectAll')}
              right={<span className="num text-muted">{count}</span>}
              onClick={() => onChange(new Set(all ? options.map(({ id }) => id) : []))}
            />
            <hr />
            <FilterRows options={options} isOn={(id) => !hidden.has(id)} onToggle={toggle} />
          </>
        )
      }
    </Menu>
  );
}
