/*
 * Wraps the shared add field with the wording of the list it stands in, and hands each entered
 * title to the store.
 */
import type { Day } from '../../../../shared/days';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { AddField } from '../kit/AddField';
import type { ListMode } from './lists';

interface AddTaskProps {
  mode: ListMode;
  /** Empty while it is not known. */
  tomorrow: Day;
}

/**
 * A task gets a planned day only in tomorrow mode with a known date; in today mode, or with an
 * empty date, plannedFor is undefined.
 */
export function AddTask({ mode, tomorrow }: AddTaskProps) {
  const t = useT();
  return (
    <AddField
      placeholder={t(mode === 'today' ? 'today.add' : 'tomorrow.add')}
      label={t('today.addBtn')}
      hint={t('today.addBtnHint')}
      clearsBlanks
      onAdd={(title) =>
        useTovrin.getState().addTask(title, { plannedFor: (mode === 'tomorrow' && tomorrow) || undefined })
      }
      className="mt-2.5"
      data-todaytour="add"
    />
  );
}
