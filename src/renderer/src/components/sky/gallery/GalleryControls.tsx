/*
 * Draws the controls over the gallery: a way to the permissions, a menu for the number of columns,
 * and a menu that searches, filters and sorts. Nothing is remembered here. The values come in as
 * props and each choice goes back through a callback, the filter always as a whole object, so the
 * parent decides what the wall shows.
 */
import type { Day } from '../../../../../shared/days';
import { useT } from '../../../useT';
import { FindMenu } from '../../kit/FindMenu';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { Menu } from '../../kit/Menu';
import { Row } from '../../kit/Row';
import { filterActive, type GalleryFilter, NO_FILTER } from './tiles';
import { type Columns, GALLERY_COLS } from './useColumns';

interface GalleryControlsProps {
  cols: Columns;
  onCols: (count: Columns) => void;
  /**
   * The filter as it was last set, not the deferred one that the wall is picked by, so the fields
   * follow the typing at once.
   */
  filter: GalleryFilter;
  onFilter: (filter: GalleryFilter) => void;
  /** The days that have a night. */
  dates: readonly Day[];
  /**
   * All tiles that pass the filter, not just those drawn so far: with 120 tiles of which 40 match,
   * the text gets 40 and 120, however far the wall is unfolded.
   */
  shown: number;
  total: number;
  /** Leads to who can see the skies. */
  onPermissions: () => void;
}

export function GalleryControls(props: GalleryControlsProps) {
  const { cols, onCols, filter, onFilter, dates, shown, total, onPermissions } = props;
  const t = useT();
  // Lays the changed fields over the filter of this render, so picking a kind keeps the sort and
  // the search. Two calls within one render would both start from the same filter and the second
  // would undo the first: fields that change together belong in one call.
  const change = (changed: Partial<GalleryFilter>) => onFilter({ ...filter, ...changed });
  // Clearing hands over NO_FILTER whole, so kind, profile and sort are replaced along with the
  // search.
  return (
    <div className="flex flex-none gap-1">
      <IconButton label={t('constellation.gallery.permissions')} icon="shield" onClick={onPermissions} />
      <Menu
        label={t('constellation.gallery.columnsTitle')}
        trigger={<Icon name="grid" size={16} />}
        className="icon-btn"
        width={180}
      >
        {({ close }) =>
          GALLERY_COLS.map((count) => (
            <Row
              key={count}
              label={t('constellation.gallery.columnsOption', { count })}
              current={count === cols}
              onClick={() => {
                onCols(count);
                close();
              }}
            />
          ))
        }
      </Menu>
      <FindMenu
        find={filter}
        onChange={change}
        dates={dates}
        active={filterActive(filter)}
        onClear={() => onFilter(NO_FILTER)}
        texts={{
          title: t('constellation.gallery.filterTitle'),
          search: t('constellation.gallery.searchLabel'),
          placeholder: t('constellation.gallery.searchPlaceholder'),
          from: t('constellation.gallery.fromLabel'),
          to: t('constellation.gallery.toLabel'),
          count: t('constellation.gallery.count', { shown, total }),
          clear: t('constellation.gallery.clear'),
        }}
      >
        <Picks
          label={t('constellation.gallery.kindLabel')}
          value={filter.kind}
          options={{
            all: t('constellation.gallery.kindAll'),
            solo: t('profile.sky.kind.solo'),
            duo: t('profile.sky.kind.duo'),
            group: t('profile.sky.kind.group'),
          }}
          onPick={(kind) => change({ kind })}
        />
        <Picks
          label={t('constellation.gallery.profileLabel')}
          value={filter.profile}
          options={{
            all: t('constellation.gallery.kindAll'),
            shown: t('constellation.profile.shown'),
            hidden: t('constellation.profile.hidden'),
          }}
          onPick={(profile) => change({ profile })}
        />
        <Picks
          label={t('constellation.gallery.sortLabel')}
          value={filter.sort}
          options={{
            date: t('constellation.gallery.sortDate'),
            rankDesc: t('constellation.gallery.sortRankDesc'),
            rankAsc: t('constellation.gallery.sortRankAsc'),
          }}
          onPick={(sort) => change({ sort })}
        />
      </FindMenu>
    </div>
  );
}

interface PicksProps<Value extends string> {
  /**
   * Also the name of the radio group. Two lists on the page with the same label would become one
   * group to the browser, and choosing in one would clear the other.
   */
  label: string;
  value: Value;
  /**
   * Needs a text for every possible value, so a kind added to the filter does not compile until it
   * is named. The choices appear in the order in which the keys are written.
   */
  options: Readonly<Record<Value, string>>;
  onPick: (value: Value) => void;
}

/** A short list to choose one of. */
const Picks = <Value extends string>({ label, value, options, onPick }: PicksProps<Value>) => (
  <fieldset className="sky-picks">
    <legend>{label}</legend>
    {(Object.entries(options) as [Value, string][]).map(([own, text]) => (
      <label key={own} className={`chip-btn ${own === value ? 'is-set' : ''}`}>
        <input type="radio" className="sr-only" name={label} checked={own === value} onChange={() => onPick(own)} />
        {own === value && <Icon name="check" size={12} strokeWidth={2.4} />}
        {text}
      </label>
    ))}
  </fieldset>
);
