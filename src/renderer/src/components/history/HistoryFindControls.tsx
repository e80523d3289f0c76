import type { Day } from '../../../../shared/days';
import { useT } from '../../useT';
import { FindMenu } from '../kit/FindMenu';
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
  return (
    <FindMenu
      find={find}
      onChange={(changed) => onFind({ ...find, ...changed })}
      dates={dates}
      active={findActive(find)}
      onClear={() => onFind(NO_FIND)}
      texts={{
        title: t('history.find.title'),
        search: t('history.find.searchLabel'),
        placeholder: t('history.find.searchPlaceholder'),
        from: t('history.find.fromLabel'),
        to: t('history.find.toLabel'),
        count: t('history.find.count', { shown, total: dates.length }),
        clear: t('history.find.clear'),
      }}
    />
  );
}
