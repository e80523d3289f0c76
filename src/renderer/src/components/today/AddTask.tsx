import { type FormEvent, useState } from 'react';
import type { Day } from '../../../../shared/days';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { Press } from '../kit/Press';
import type { ListMode } from './lists';

interface AddTaskProps {
  mode: ListMode;
  /** Empty while it is not known. */
  tomorrow: Day;
}

export function AddTask({ mode, tomorrow }: AddTaskProps) {
  const t = useT();
  const [title, setTitle] = useState('');
  const blank = !title.trim();
  const add = (event: FormEvent) => {
    event.preventDefault();
    useTovrin.getState().addTask(title, { plannedFor: (mode === 'tomorrow' && tomorrow) || undefined });
    setTitle('');
  };
  return (
    <form className="field mt-2.5 pr-1" onSubmit={add} data-todaytour="add">
      <input
        placeholder={t(mode === 'today' ? 'today.add' : 'tomorrow.add')}
        aria-label={t('today.addBtn')}
        value={title}
        onChange={({ target }) => setTitle(target.value)}
        data-next
      />
      <Press
        type="submit"
        className="icon-btn"
        tip={t(blank ? 'today.addBtnHint' : 'today.addBtn')}
        aria-label={t('today.addBtn')}
        // It takes the press all the same: a field of blanks is cleared.
        aria-disabled={blank || undefined}
      >
        <Icon name="add" size={18} />
      </Press>
    </form>
  );
}
