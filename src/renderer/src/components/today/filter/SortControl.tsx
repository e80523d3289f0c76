import { SORTS, type Sort, type TaskView } from '../../../../../shared/taskView';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { Menu } from '../../kit/Menu';
import { Row } from '../../kit/Row';

interface SortControlProps extends Pick<TaskView, 'sort' | 'dir'> {
  onSort: (sort: Sort) => void;
  onToggleDir: () => void;
}

/** By what a list is sorted, and in which direction. The user's own order has none. */
export function SortControl({ sort, dir, onSort, onToggleDir }: SortControlProps) {
  const t = useT();
  const manual = sort === 'manual';
  const name = `${t('sort.label')} · ${t(`sort.${sort}`)}`;
  return (
    <>
      <Menu
        label={name}
        trigger={
          <>
            <Icon name="sort" size={14} />
            <span>{name}</span>
            <Icon name="chevron_down" size={12} className="transition-[rotate] in-aria-expanded:rotate-180" />
          </>
        }
        className={`chip chip-btn ${manual ? '' : 'is-set'}`}
        width={144}
        align="left"
        estHeight={180}
      >
        {({ close }) =>
          SORTS.map((one) => (
            <Row
              key={one}
              label={t(`sort.${one}`)}
              current={one === sort}
              onClick={() => {
                onSort(one);
                close();
              }}
            />
          ))
        }
      </Menu>
      <IconButton
        label={t(`sort.${dir}`)}
        className="small round"
        icon={dir === 'asc' ? 'sort_asc' : 'sort_desc'}
        disabled={manual}
        onClick={onToggleDir}
        data-next
      />
    </>
  );
}
