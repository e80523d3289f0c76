import { type FormEvent, useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';

/** Seam: the button that has steps suggested stands at the end of this row. */
export function AddStep({ taskId, tour }: { taskId: string; tour: string | undefined }) {
  const t = useT();
  const [title, setTitle] = useState('');
  const add = (event: FormEvent) => {
    event.preventDefault();
    useTovrin.getState().addChunk(taskId, title);
    setTitle('');
  };
  return (
    <form className="step step-add" onSubmit={add} data-todaytour={tour}>
      <IconButton type="submit" label={t('today.addStep')} className="small" aria-disabled={!title.trim() || undefined}>
        <Icon name="add" size={14} />
      </IconButton>
      <input
        placeholder={t('today.addStep')}
        aria-label={t('today.addStep')}
        value={title}
        onChange={({ target }) => setTitle(target.value)}
      />
    </form>
  );
}
