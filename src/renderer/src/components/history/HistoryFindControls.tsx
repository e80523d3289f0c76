import type { Day } from '../../../../shared/days';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { Menu } from '../kit/Menu';
import { useKeptFocus } from '../kit/useKeptFocus';
import { DateRangePicker } from './DateRangePicker';
import { findActive, type HistoryFind, NO_FIND } from './pastDays';

interface HistoryFindControlsProps {
  find: HistoryFind;
  onFind: (find: HistoryFind) => void;
  /** The days that there are. */
  dates: readonly Day[];
  /** How many of them are found. */
  shown: number;
}

/** Finds past days by what was done on them, and by their dates. */
export function HistoryFindControls({ find, onFind, dates, shown }: HistoryFindControlsProps) {
  const t = useT();
  const active = findActive(find);
  const kept = useKeptFocus(active);
  const change = (changed: Partial<HistoryFind>) => onFind({ ...find, ...changed });
  return (
    <Menu
      label={t('history.find.title')}
      trigger={<Icon name="search" size={16} />}
      className={`icon-btn ${active ? 'text-link' : ''}`}
      width={340}
    >
      {() => (
        <div className="grid gap-2.5 p-1.5" {...kept}>
          <label className="grid gap-1">
            <span className="text-muted text-xs">{t('history.find.searchLabel')}</span>
            <span className="field">
              <input
                data-next
                placeholder={t('history.find.searchPlaceholder')}
                value={find.q}
                onChange={({ target }) => change({ q: target.value })}
              />
            </span>
          </label>
          <DateRangePicker
            from={find.from}
            to={find.to}
            available={dates}
            selectableInRange
            fromLabel={t('history.find.fromLabel')}
            toLabel={t('history.find.toLabel')}
            onChange={change}
          />
          {active && (
            <div className="flex items-center justify-between gap-2 text-muted text-xs">
              <span className="num" role="status">
                {t('history.find.count', { shown, total: dates.length })}
              </span>
              <Button look="bare" size="sm" onClick={() => onFind(NO_FIND)}>
                {t('history.find.clear')}
              </Button>
            </div>
          )}
        </div>
      )}
    </Menu>
  );
}
