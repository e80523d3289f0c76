import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import type { GripHandlers } from './useOrder';

/** The handle of a row; without handlers only a sign that keeps its place. */
export function Grip({ size = 14, ...handlers }: Partial<GripHandlers> & { size?: number }) {
  const t = useT();
  if (!handlers.onPointerDown) {
    return (
      <span className="grip is-off" data-grip>
        <Icon name="drag" size={size} />
      </span>
    );
  }
  return (
    <IconButton label={t('dnd.reorder')} className="grip" aria-keyshortcuts="ArrowUp ArrowDown" data-grip {...handlers}>
      <Icon name="drag" size={size} />
    </IconButton>
  );
}
