import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { isComplete } from '../../../../shared/credit';
import type { Chunk, Task } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useTaskSteps } from '../ai/suggestSteps';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { isEnter } from '../kit/keys';
import { Press } from '../kit/Press';
import { Spinner } from '../kit/Spinner';
import { tasksOn } from '../today/lists';

/** Today's other tasks that could be done here. */
export function TodayTab() {
  const t = useT();
  const tasks = useTovrin((state) => state.tasks);
  const today = useTovrin((state) => state.currentDay);
  /** One at a time has steps suggested. */
  const [asking, ask] = useState<string>();
  return (
    <>
      <p className="plan-bank">{t('focus.checklist.addFrom')}</p>
      <ul>
        {tasksOn('today', tasks, today)
          .filter((task) => !isComplete(task))
          .map((task) => (
            <TaskPicks key={task.id} task={task} asking={asking} onAsk={ask} />
          ))}
      </ul>
    </>
  );
}

interface TaskPicksProps {
  task: Task;
  asking: string | undefined;
  onAsk: (task: string | undefined) => void;
}

function TaskPicks({ task, asking, onAsk }: TaskPicksProps) {
  const t = useT();
  const [open, setOpen] = useState(true);
  const suggest = useTaskSteps(task);
  const ai = (
    <IconButton
      label={t('today.suggestSteps')}
      className="small"
      busy={asking === task.id}
      disabled={asking !== undefined}
      onClick={() => {
        onAsk(task.id);
        void suggest().finally(() => onAsk(undefined));
      }}
    >
      {asking === task.id ? <Spinner /> : <Icon name="ai" size={16} />}
    </IconButton>
  );
  if (task.chunks.length === 0) return <Pick item={task}>{ai}</Pick>;
  return (
    <li className="of">
      <div>
        <Press className="fold" aria-expanded={open} onClick={() => setOpen(!open)}>
          <Icon name={open ? 'chevron_down' : 'chevron_right'} size={16} />
          <span className="what">{task.title}</span>
        </Press>
        {ai}
      </div>
      {open && (
        <ul>
          {task.chunks
            .filter(({ done }) => !done)
            .map((step) => (
              <Pick key={step.id} item={step} />
            ))}
          <li>
            <AddSubtask task={task} />
          </li>
        </ul>
      )}
    </li>
  );
}

/** Puts it at the end of the plan, or takes it out. */
function Pick({ item: { id, title, minutes }, children }: { item: Task | Chunk; children?: ReactNode }) {
  const t = useT();
  const picked = useTovrin((state) => state.sessionTasks.includes(id));
  return (
    <li className={picked ? 'is-in' : ''}>
      <label>
        <input
          type="checkbox"
          className="check"
          checked={picked}
          onChange={() => useTovrin.getState().toggleSessionPick(id)}
        />
        <span className="what">{title}</span>
        {minutes ? <span className="minutes-cell num">{t('unit.mShort', { n: minutes })}</span> : null}
      </label>
      {children}
    </li>
  );
}

/** A new step of the task, which goes into the plan too. */
function AddSubtask({ task }: { task: Task }) {
  const t = useT();
  const [text, setText] = useState<string>();
  const label = t('focus.checklist.addSubtask');
  if (text === undefined) {
    return (
      <Press className="more" onClick={() => setText('')}>
        + {label}
      </Press>
    );
  }
  const close = () => {
    useTovrin.getState().addSessionSubtask(task.id, text);
    setText(undefined);
  };
  const press = (event: KeyboardEvent) => {
    const cancels = event.key === 'Escape' && !event.nativeEvent.isComposing;
    if (!cancels && !isEnter(event)) return;
    // The dialog around it stays.
    event.preventDefault();
    event.stopPropagation();
    if (cancels) setText(undefined);
    else if (text.trim()) close();
  };
  return (
    <input
      className="field-bare"
      aria-label={label}
      placeholder={label}
      // biome-ignore lint/a11y/noAutofocus: it stands in for the button that was pressed.
      autoFocus
      value={text}
      onChange={({ target }) => setText(target.value)}
      onKeyDown={press}
      onBlur={close}
    />
  );
}
