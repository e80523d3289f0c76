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
  const tasks = useTovrin((state) => state.tasks);
  const plan = useTovrin((state) => state.sessionTasks);
  const [open, setOpen] = useState(false);
  // Items may have been deleted meanwhile, perhaps on another device.
  const [item, ...others] = plan.map((id) => findItem(tasks, id));
  const n = others.filter(Boolean).length;
  if (!item && n === 0) return null;
  const first = item ? itemTitle(item) : '…';
  const label = n > 0 ? t('focus.checklist.badge', { first, n }) : first;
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
