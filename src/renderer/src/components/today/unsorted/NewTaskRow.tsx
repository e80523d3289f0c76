import type { FormEvent } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { type Minutes, MinutesField } from './MinutesField';
import { sortOntoNew } from './sorting';

interface NewTaskRowProps {
  title: string;
  onTitle: (title: string) => void;
  /** As many minutes as the task gets. */
  amount: number;
  minutes: Minutes;
  onSorted: () => void;
  onCancel: () => void;
}

/** Makes a task for what was done without one. */
export function NewTaskRow({ title, onTitle, amount, minutes, onSorted, onCancel }: NewTaskRowProps) {
  const t = useT();
  const allocate = (event: FormEvent) => {
    event.preventDefault();
    if (!title.trim() || amount < 1) return;
    sortOntoNew(title, amount);
    onSorted();
  };
  return (
    <form className="pour" onSubmit={allocate}>
      <div className="field target">
        <input
          // biome-ignore lint/a11y/noAutofocus: a name is what was asked for.
          autoFocus
          placeholder={t('today.unsorted.newTaskPh')}
          aria-label={t('today.unsorted.newTaskPh')}
          maxLength={120}
          value={title}
          onChange={({ target }) => onTitle(target.value)}
        />
        <IconButton label={t('common.cancel')} className="small" onClick={onCancel}>
          <Icon name="close" size={14} />
        </IconButton>
      </div>
      <MinutesField {...minutes} placeholder={minutes.max} />
      <Button type="submit" look="main" disabled={!title.trim() || minutes.max < 1}>
        {t('today.unsorted.allocate')}
      </Button>
    </form>
  );
}
