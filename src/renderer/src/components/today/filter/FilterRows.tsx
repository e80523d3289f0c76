import type { Priority } from '../../../../../shared/tasks';
import { CheckRow } from '../../kit/CheckRow';
import { NO_COLOR } from '../../kit/labels';
import { PriorityBars } from '../../kit/PriorityBars';

export interface FilterOption<Id extends string = string> {
  id: Id;
  label: string;
  color?: string;
  /** Drawn in place of a colour. */
  priority?: Priority | 'none';
  /** Stands for what has no label at all. */
  rest?: true;
}

interface FilterRowsProps<Id extends string> {
  options: readonly FilterOption<Id>[];
  isOn: (id: Id) => boolean;
  onToggle: (id: Id) => void;
}

/** The choices that narrow a list, with a box for each. */
export const FilterRows = <Id extends string>({ options, isOn, onToggle }: FilterRowsProps<Id>) => (
  <div className="max-h-52 overflow-auto overscroll-contain">
    {options.map(({ id, label, color, priority, rest }) => (
      <CheckRow key={id} label={label} checked={isOn(id)} onToggle={() => onToggle(id)}>
        {priority ? (
          <PriorityBars priority={priority === 'none' ? undefined : priority} />
        ) : (
          !rest && <i className="dot" style={{ color: color ?? NO_COLOR }} />
        )}
      </CheckRow>
    ))}
  </div>
);
