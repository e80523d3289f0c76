import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { itemTitle } from '../../store/settlement';
import { findItem } from '../../store/taskList';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { Press } from '../kit/Press';
import { ChecklistDialog } from './ChecklistDialog';

/** The user's plan for their time in the room, in a line. It opens the plan. */
export function SessionChecklist() {
  const t = useT();
  const count = useTovrin((state) => state.sessionTasks.length);
  const first = useTovrin(({ tasks, sessionTasks: [id] }) => {
    const item = findItem(tasks, id ?? null);
    return item ? itemTitle(item) : '…';
  });
  const [open, setOpen] = useState(false);
  if (count === 0) return null;
  const label = count > 1 ? t('focus.checklist.badge', { first, n: count - 1 }) : first;
  return (
    <>
      <Press className="room-plan" tip={label} aria-haspopup="dialog" onClick={() => setOpen(true)}>
        <Icon name="done_circle" size={14} />
        <span className="cut">{label}</span>
      </Press>
      {open && <ChecklistDialog onClose={() => setOpen(false)} />}
    </>
  );
}
