import { memo } from 'react';
import { isComplete } from '../../../../shared/credit';
import { useNear } from '../kit/useNear';
import { TaskCard, type TaskCardProps } from './TaskCard';

interface TaskRowProps extends TaskCardProps {
  /** It is in view when the list opens, or the keyboard comes to it from outside. */
  early: boolean;
}

/**
 * A task in its list. Of long lists only what is near the window is drawn whole; every other row has its place and its
 * title, so that the list can be read, searched and ordered from end to end.
 */
export const TaskRow = memo(function TaskRow({ early, ...card }: TaskRowProps) {
  const { near, ref } = useNear(early || card.shown);
  if (near) return <TaskCard {...card} />;
  const { title } = card.task;
  return (
    <li ref={card.ref} className={`task ${isComplete(card.task) ? 'is-done' : ''}`}>
      <div ref={ref} className="task-line">
        <span className="task-title pl-16">{title}</span>
      </div>
    </li>
  );
});
