/*
 * Draws a small round button with a cross, shown as pressed while `chosen` is true; the parent
 * keeps that state and changes it in `onChoose`.
 */
import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';

interface NoColorProps {
  chosen: boolean;
  onChoose: () => void;
}

/** Stands beside a `ColorField` whose colour may be none. */
export function NoColor({ chosen, onChoose }: NoColorProps) {
  const t = useT();
  return (
    <IconButton label={t('taskColor.none')} className="round small no-color" pressed={chosen} onClick={onChoose}>
      <Icon name="close" size={12} />
    </IconButton>
  );
}
