import type { PlanDone } from '../../../../shared/plan/commit';
import { PLAN_LIBRARY_CAP } from '../../../../shared/plan/format';
import { useT } from '../../useT';
import { type CountedKind, countText } from './counts';

interface ArrivedProps {
  done: PlanDone;
  /** The kinds that have a line. Without any, one line says that nothing has changed. */
  kinds: readonly CountedKind[];
}

/** The gains of an import, and remarks on it. */
export function Arrived({ done: { preview, droppedProjects, droppedTags }, kinds }: ArrivedProps) {
  const t = useT();
  const limit = PLAN_LIBRARY_CAP;
  return (
    <>
      <dl className="plan-counts">
        {kinds.map((counts) => {
          const text = countText(t, counts);
          return (
            <div key={counts.kind}>
              <dt>{t(`plan.row.${counts.kind}`)}</dt>
              <dd className={text ? '' : 'muted'}>{text ?? t('plan.count.none')}</dd>
            </div>
          );
        })}
      </dl>
      {kinds.length === 0 && <p>{t('plan.count.none')}</p>}
      {preview.recurring.create > 0 && <p>{t('plan.done.tomorrow')}</p>}
      {droppedProjects > 0 && <p>{t('plan.done.droppedProjects', { n: droppedProjects, limit })}</p>}
      {droppedTags > 0 && <p>{t('plan.done.droppedTags', { n: droppedTags, limit })}</p>}
    </>
  );
}
