import { useT } from '../../../useT';
import { Tip } from '../../kit/Tip';

interface StepPillsProps {
  totalMinutes?: number;
  /** Of a past task: how many of them are done. */
  doneMinutes?: number;
  /** Steps done; without it only their number is said. */
  done?: number;
  total?: number;
  complete?: boolean;
}

/** The sums of a task's steps: their minutes, and how many are done. Each has its column, and keeps it free. */
export function StepPills({ totalMinutes = 0, doneMinutes, done, total = 0, complete }: StepPillsProps) {
  const t = useT();
  if (totalMinutes <= 0 && total <= 0) return null;
  const minutes = [doneMinutes, totalMinutes].filter((count) => count !== undefined);
  return (
    <>
      {totalMinutes > 0 ? (
        <Tip text={t('today.totalTime')} className="task-num">
          {minutes.map((count) => t('unit.mShort', { n: count })).join('/')}
        </Tip>
      ) : (
        <span className="task-num" />
      )}
      {total > 0 ? (
        <Tip text={t('today.stepsProgress')} className={`task-num step-count ${complete ? 'text-link' : ''}`}>
          {done === undefined ? t('templates.stepCount', { n: total }) : `${done}/${total}`}
        </Tip>
      ) : (
        <span className="slot" />
      )}
    </>
  );
}
