import { alarmTime } from '../../../../shared/alarms';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { formatLabel } from '../kit/clockTime';
import { Icon } from '../kit/Icon';
import { PriorityBars } from '../kit/PriorityBars';
import { ProjectPicker } from '../kit/ProjectPicker';
import { TimeInput } from '../kit/TimeInput';
import { Tip } from '../kit/Tip';
import { CreditEdit } from './CreditEdit';
import { totalMinutes } from './filter/applyTaskView';
import { StepPills } from './menus/StepPills';
import { PlayButton } from './PlayButton';
import type { TaskCardProps } from './TaskCard';
import { TaskOptions } from './TaskOptions';

type TaskToolsProps = Pick<TaskCardProps, 'task' | 'mode' | 'first' | 'moveBlocked' | 'onRemove'> & {
  locked: boolean;
};

/** The end of a task's line, in columns: a missing tool leaves its place free. */
export function TaskTools({ locked, ...props }: TaskToolsProps) {
  const t = useT();
  const { id, projectId, priority, scheduledAt } = props.task;
  const level = priority && t(`priority.${priority}`);
  return (
    <div className="task-tools" data-todaytour={props.first ? 'actions' : undefined}>
      {locked && scheduledAt && (
        <span className="num flex items-center gap-1 text-muted text-xs">
          <Icon name="clock_time" size={14} />
          {alarmTime(scheduledAt) && formatLabel(alarmTime(scheduledAt))}
        </span>
      )}
      <ProjectPicker
        projectId={projectId}
        onChange={(next) => useTovrin.getState().setTaskProject(id, next)}
        readOnly={locked}
      />
      <Tip text={level} className="bars">
        {priority && (
          <span role="img" aria-label={level}>
            <PriorityBars priority={priority} size={15} />
          </span>
        )}
      </Tip>
      <TaskTime {...props} locked={locked} />
      {locked ? <span className="slot" /> : <TaskOptions {...props} />}
    </div>
  );
}

/** The time of its steps together; without steps its own, planned or credited, and the start of a focus on it. */
function TaskTime({ task, mode, first, locked }: TaskToolsProps) {
  const { id, done, chunks, minutes } = task;
  if (chunks.length > 0) {
    const doneSteps = chunks.filter((chunk) => chunk.done).length;
    return (
      <StepPills
        totalMinutes={totalMinutes(task)}
        done={doneSteps}
        total={chunks.length}
        complete={doneSteps === chunks.length}
      />
    );
  }
  return (
    <span className="flex items-center gap-2" data-todaytour={first ? 'time' : undefined}>
      {done ? (
        <CreditEdit taskId={id} credit={task} />
      ) : (
        <TimeInput
          minutes={minutes}
          onChange={(next) => useTovrin.getState().setTaskMinutes(id, next)}
          readOnly={locked}
        />
      )}
      <span className="slot">{!done && mode === 'today' && <PlayButton id={id} minutes={minutes} />}</span>
    </span>
  );
}
