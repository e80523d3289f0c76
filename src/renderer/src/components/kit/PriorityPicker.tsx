/*
 * Shows a priority as bars and lets it be changed from a menu. The choice goes up through the
 * handler and comes back as a prop, since nothing here keeps it. The rows are a component of their
 * own, so that another menu can hold them too.
 */
import type { Priority } from '../../../../shared/tasks';
import { useT } from '../../useT';
import { Menu } from './Menu';
import { PriorityBars } from './PriorityBars';
import { Row } from './Row';
import { Tip } from './Tip';

/**
 * The undefined is a choice like the others: picking it hands undefined to the handler.
 */
const LEVELS = [undefined, 'low', 'medium', 'high'] as const;

interface PriorityOptionsProps {
  priority: Priority | undefined;
  onChange: (priority: Priority | undefined) => void;
}

/** The rows of a menu that chooses a priority. */
export function PriorityOptions({ priority, onChange }: PriorityOptionsProps) {
  const t = useT();
  return LEVELS.map((level) => (
    <Row
      key={level ?? ''}
      icon={<PriorityBars priority={level} size={15} />}
      label={t(`priority.${level ?? 'none'}`)}
      current={level === priority}
      onClick={() => onChange(level)}
    />
  ));
}

interface PriorityPickerProps extends Partial<PriorityOptionsProps> {
  readOnly?: boolean;
}

export function PriorityPicker({ priority, onChange, readOnly }: PriorityPickerProps) {
  const t = useT();
  const label = t(`priority.${priority ?? 'none'}`);
  // No menu button names the bars here, so the span around them does.
  if (readOnly) {
    return (
      <Tip text={label} className="muted">
        <span role="img" aria-label={label}>
          <PriorityBars priority={priority} />
        </span>
      </Tip>
    );
  }
  return (
    <Menu
      label={t('priority.set')}
      tip={priority && label}
      trigger={<PriorityBars priority={priority} />}
      width={150}
      estHeight={150}
    >
      {({ close }) => (
        <PriorityOptions
          priority={priority}
          onChange={(level) => {
            // The handler may be absent; the menu closes all the same.
            onChange?.(level);
            close();
          }}
        />
      )}
    </Menu>
  );
}
