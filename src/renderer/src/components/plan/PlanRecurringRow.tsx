import { memo } from 'react';
import type { Day } from '../../../../shared/days';
import { fold } from '../../../../shared/letters';
import { badgeOf, effectiveRow, isApplied, type PlanIntent, unclearableFields } from '../../../../shared/plan/draft';
import type { PlanEdit } from '../../../../shared/plan/emit';
import { recurrenceLabel } from '../../../../shared/recurrence';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { IconButton } from '../kit/IconButton';
import { useNear } from '../kit/useNear';
import { type CardLibrary, TemplateCardView } from '../templates/TemplateCardView';
import { wordsOf } from '../templates/Week';
import { PlanBadge } from './PlanBadge';
import { PlanSaid } from './PlanSaid';
import { useRowEdit } from './useRowEdit';

interface PlanTaskProps {
  intent: PlanIntent<'recurring'>;
  /** The project that the import archives, and the task with it. */
  archivedBy: string | undefined;
  library: CardLibrary;
  today: Day;
  open: boolean;
  /** Opens it, or closes all. */
  onOpen: (key: string | undefined) => void;
  onEdit: (edit: PlanEdit) => void;
}

/** A recurring task of an import. `early`: it is in view when the list opens. Of a long list only what is near is drawn whole. */
export const PlanRecurringRow = memo(({ early, ...props }: PlanTaskProps & { early: boolean }) => {
  const { near, ref } = useNear(early || props.open, true);
  if (near) return <PlanTask {...props} />;
  return (
    <li ref={ref} className="plan-task">
      <ul>
        <li className="task">
          <div className="task-line">
            <span className="task-title pl-9">{effectiveRow(props.intent).title}</span>
          </div>
        </li>
      </ul>
    </li>
  );
});

function PlanTask({ intent, archivedBy, library, today, open, onOpen, onEdit }: PlanTaskProps) {
  const t = useT();
  const { row: place, change } = useRowEdit(onEdit);
  const { key, base, problems, archivedByProject } = intent;
  const row = effectiveRow(intent);
  const isOut = !isApplied(intent);
  const badge = badgeOf('recurring', intent);
  const edit = { kind: 'recurring', key } as const;
  const project = archivedBy;
  // A new task in a project that was archived before is archived too.
  const whyArchived = archivedByProject
    ? project
      ? t('plan.row.archivedByProject', { project })
      : t('templates.unarchiveInArchived.title')
    : undefined;
  const hasOverrides = row.periods?.some(({ recurrence, minutes, priority }) => recurrence || minutes || priority);

  const lines = [
    isOut && t(base ? 'plan.drop.recurring' : 'plan.drop.recurringNew', { name: row.title }),
    recurrenceLabel(row.recurrence, wordsOf(t)),
    base && fold(base.title) !== fold(row.title) && t('plan.row.wasNamed', { name: base.title }),
    badge === 'new' && !row.archived && t('plan.row.startsTomorrow'),
    whyArchived,
    row.chunks.length > 0 && row.minutes !== undefined && t('plan.row.stepMinutes'),
    unclearableFields(intent) && t('plan.row.cantClear'),
  ];
  return (
    <li className={`plan-task ${isOut ? 'is-out' : ''}`} ref={place} data-row={key} tabIndex={-1}>
      <ul>
        <TemplateCardView
          template={row}
          archived={row.archived === true}
          showArchivedBadge={false}
          archivedGlyphTitle={t('plan.row.archiveToggle')}
          library={library}
          today={today}
          onPatch={(value) => change({ ...edit, op: 'patch', value })}
          onArchiveToggle={(next) => change({ ...edit, op: 'patch', value: { archived: next || undefined } })}
          archiveBlocked={archivedByProject}
          archiveBlockedReason={whyArchived}
          addStepLabel={t('plan.row.addStep')}
          open={open && !isOut}
          onOpenChange={(next) => onOpen(next ? key : undefined)}
          toggleDisabled={isOut}
          readOnly={isOut}
          headerMeta={
            <span>
              <PlanBadge badge={badge} />
            </span>
          }
          headerActions={
            isOut ? (
              <Button look="bare" size="sm" onClick={() => change({ ...edit, op: 'restore' })}>
                {t('plan.row.putBack')}
              </Button>
            ) : (
              <IconButton
                label={t('plan.row.delete')}
                icon="close"
                className="small"
                onClick={() => change({ ...edit, op: 'drop' })}
              />
            )
          }
          footerExtras={
            <>
              {hasOverrides && <p className="plan-small">{t('plan.row.periodOverrides')}</p>}
              {project && (
                <Button
                  size="sm"
                  className="justify-self-start"
                  onClick={() =>
                    change({
                      kind: 'projects',
                      key: row.projectId ?? DEFAULT_PROJECT_ID,
                      op: 'patch',
                      value: { archived: undefined },
                    })
                  }
                >
                  {t('plan.row.keepProjectActive', { project })}
                </Button>
              )}
            </>
          }
        />
      </ul>
      <div className="plan-said-of">
        <PlanSaid {...{ problems, lines }} />
      </div>
    </li>
  );
}
