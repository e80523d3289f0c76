import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { Menu } from '../../kit/Menu';
import { Row } from '../../kit/Row';
import type { AllocationTarget } from './sorting';

interface TargetPickerProps {
  targets: readonly AllocationTarget[];
  target: AllocationTarget;
  onPick: (value: string) => void;
  /** Makes a task that is not there yet. */
  onNew?: () => void;
}

const nameOf = ({ parentTitle, childTitle }: AllocationTarget) =>
  childTitle === undefined ? parentTitle : `${parentTitle} › ${childTitle}`;

/** By task, in the order of the list. Two may have the same title. */
const byTask = (targets: readonly AllocationTarget[]) =>
  [...new Set(targets.map(({ task }) => task))].map((id) => targets.filter(({ task }) => task === id));

/** Chooses what unsorted focus goes to. */
export function TargetPicker({ targets, target, onPick, onNew }: TargetPickerProps) {
  const t = useT();
  const name = nameOf(target);
  return (
    <Menu
      label={`${t('today.unsorted.allocate')}: ${name}`}
      tip={name}
      className="field target"
      estHeight={280}
      trigger={
        <>
          <span className="cut">{name}</span>
          <Icon name="chevron_down" size={16} />
        </>
      }
    >
      {({ close }) => (
        <>
          <div className="targets">
            {byTask(targets).map((items) => {
              const { task, parentTitle, childTitle } = items[0] as AllocationTarget;
              const rows = items.map(({ value, childTitle = parentTitle, mins }) => (
                <Row
                  key={value}
                  label={childTitle}
                  current={value === target.value}
                  right={mins !== undefined && <span className="task-num">{t('unit.mShort', { n: mins })}</span>}
                  onClick={() => {
                    onPick(value);
                    close();
                  }}
                />
              ));
              if (childTitle === undefined) return rows;
              return (
                // biome-ignore lint/a11y/useSemanticElements: a fieldset is for a form.
                <div key={task} role="group" aria-label={parentTitle}>
                  <h4 className="cut">{parentTitle}</h4>
                  {rows}
                </div>
              );
            })}
          </div>
          {onNew && (
            <>
              <hr />
              <Row
                icon={<Icon name="add" size={14} />}
                label={t('today.unsorted.newTask')}
                tint="var(--color-link)"
                onClick={() => {
                  close();
                  onNew();
                }}
              />
            </>
          )}
        </>
      )}
    </Menu>
  );
}
