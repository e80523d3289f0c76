import { memo } from 'react';
import { sentences } from '../../../../shared/joined';
import { fold } from '../../../../shared/letters';
import { badgeOf, isApplied, type PlanIntent, unclearableFields } from '../../../../shared/plan/draft';
import type { PlanEdit } from '../../../../shared/plan/emit';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { type Labelled, projectLabel } from '../kit/labels';
import { Tip } from '../kit/Tip';
import { PlanBadge } from './PlanBadge';
import { PlanSaid } from './PlanSaid';
import { useRowEdit } from './useRowEdit';

type EntityKind = 'projects' | 'tags';

interface PlanEntityRowProps {
  kind: EntityKind;
  intent: PlanIntent<EntityKind>;
  /** The name of the default project after the import. */
  defaultLabel: string;
  onEdit: (edit: PlanEdit) => void;
  /** Opens the dialog that changes it. */
  onOpen: (kind: EntityKind, key: string) => void;
}

/** A project or tag of an import. */
export const PlanEntityRow = memo(({ kind, intent, defaultLabel, onEdit, onOpen }: PlanEntityRowProps) => {
  const t = useT();
  const { row: place, change } = useRowEdit(onEdit);
  const { key, base, draft, docIndex, problems, dropConsequences: n = 0 } = intent;
  const isProject = kind === 'projects';
  const isDefault = isProject && key === DEFAULT_PROJECT_ID;
  const isOut = !isApplied(intent);
  const badge = badgeOf(kind, intent);
  const labelOf = (row: Labelled) => (isProject ? projectLabel(t, row) : row.name);
  const name = labelOf(draft);

  const left = t(`plan.drop.${isProject ? 'project' : 'tag'}${base ? '' : 'New'}`, { name });
  const more = isProject ? t('plan.drop.movedToDefault', { n, default: defaultLabel }) : t('plan.drop.lostTag', { n });
  const lines = [
    isOut && sentences(t.lang, left, n > 0 && more),
    isDefault && t('plan.row.isDefault'),
    base && fold(base.name) !== fold(draft.name) && t('plan.row.wasNamed', { name: labelOf(base) }),
    !base && docIndex === undefined && t('plan.row.viaRecurring'),
    badge === 'archived' && t('plan.row.archiveCascade'),
    badge === 'active' && t('plan.row.activeCascade'),
    isDefault && draft.name !== 'Default' && t('plan.row.defaultRenamed'),
    unclearableFields(intent) && t('plan.row.cantClear'),
  ];
  return (
    <li className={`plan-entity ${isOut ? 'is-out' : ''}`} ref={place} data-row={key} tabIndex={-1}>
      <div>
        <i className={`plan-paint ${draft.color ? '' : 'is-plain'}`} style={{ color: draft.color }}>
          <Icon name="customize" size={16} />
        </i>
        <Tip text={name} className="cut">
          {name}
        </Tip>
        <PlanBadge badge={badge} />
        <span className="plan-tools">
          {!isOut && <IconButton label={t('plan.row.edit')} icon="edit" onClick={() => onOpen(kind, key)} />}
          {isDefault ? (
            <Tip text={t('plan.row.isDefault')} className="plan-lock">
              <Icon name="lock" size={14} />
            </Tip>
          ) : isOut ? (
            <Button look="bare" size="sm" onClick={() => change({ kind, key, op: 'restore' })}>
              {t('plan.row.putBack')}
            </Button>
          ) : (
            <IconButton label={t('plan.row.delete')} icon="close" onClick={() => change({ kind, key, op: 'drop' })} />
          )}
        </span>
      </div>
      <PlanSaid {...{ problems, lines }} />
    </li>
  );
});
