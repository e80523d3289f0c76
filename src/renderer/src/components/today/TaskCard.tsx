import type { Ref } from 'react';
import { isComplete } from '../../../../shared/credit';
import type { Task } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { FoldCard } from '../kit/FoldCard';
import { Grip } from '../kit/Grip';
import { Tip } from '../kit/Tip';
import type { GripHandlers } from '../kit/useOrder';
import type { ListMode } from './lists';
import { TaskBody } from './TaskBody';
import { TaskTools } from './TaskTools';
import { TickBox } from './TickBox';

export interface TaskCardProps {
  ref: Ref<HTMLLIElement>;
  task: Task;
  mode: ListMode;
  /** None while the list is sorted by a rule. */
  grip: GripHandlers | undefined;
  /** It stands at the top: the tour points at what is on it. */
  first: boolean;
  leaving: boolean;
  /** The user was led to it. */
  shown: boolean;
  moveBlocked: boolean;
  onRemove: (id: string) => void;
}

/** One task of the day. One that a template makes for tomorrow can only be looked at. */
export function TaskCard(props: TaskCardProps) {
  const { ref, task, mode, grip, first, leaving, shown, moveBlocked, onRemove } = props;
  const { id, title, chunks, color, isExample } = task;
  const t = useT();
  const open = useTovrin((state) => state.taskCollapse[id] === false);
  const { toggleTaskCollapse, renameTask, toggleTaskAndReorder, setAllChunksDone } = useTovrin.getState();
  const done = isComplete(task);
  const locked = mode === 'tomorrow' && task.templateId !== undefined;
  return (
    <FoldCard
      ref={ref}
      title={title}
      onRename={locked ? undefined : (text) => renameTask(id, text)}
      color={color}
      open={open}
      onToggle={() => toggleTaskCollapse(id)}
      done={done}
      locked={locked}
      data-todaytour={first ? 'task' : undefined}
      className={`${leaving ? 'is-leaving' : ''} ${shown ? 'is-shown' : ''}`}
      lead={
        <>
          <Grip of={title} {...(!locked && grip)} />
          <TickBox
            title={title}
            checked={done}
            mixed={!done && chunks.some((chunk) => chunk.done)}
            mode={mode}
            onChange={() => (chunks.length > 0 ? setAllChunksDone(id, !done) : toggleTaskAndReorder(id))}
          />
        </>
      }
      badge={
        isExample && (
          <Tip text={t('today.exampleHint')} className="flex flex-none">
            <span className="chip">{t('today.example')}</span>
          </Tip>
        )
      }
      end={
        <TaskTools
          task={task}
          mode={mode}
          locked={locked}
          first={first}
          moveBlocked={moveBlocked}
          onRemove={onRemove}
        />
      }
    >
      <TaskBody task={task} mode={mode} locked={locked} first={first} />
    </FoldCard>
  );
}
