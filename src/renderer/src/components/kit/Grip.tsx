import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import type { GripHandlers } from './useOrder';

interface GripProps extends Partial<GripHandlers> {
  /** The title of the row. The keyboard comes here first, and also from a row that is gone. */
  of?: string;
  size?: number;
}

/** The handle of a row; without handlers only a sign that keeps its place. */
export function Grip({ of, size = 14, ...handlers }: GripProps) {
  const t = useT();
  if (!handlers.onPointerDown) {
    return (
      <span className="grip is-off" data-grip>
        <Icon name="drag" size={size} />
      </span>
    );
  }
  return (
    <IconButton
      label={t('dnd.reorder')}
      aria-description={of}
      className="grip"
      aria-keyshortcuts="ArrowUp ArrowDown"
      data-grip
      {...handlers}
    >
      <Icon name="drag" size={size} />
    </IconButton>
  );
}
