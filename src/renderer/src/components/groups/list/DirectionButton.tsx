import { useT } from '../../../useT';
import { IconButton } from '../../kit/IconButton';
import type { Direction } from './order';

interface DirectionButtonProps {
  dir: Direction;
  onChange: (dir: Direction) => void;
}

/** Turns an order round. */
export const DirectionButton = ({ dir, onChange }: DirectionButtonProps) => (
  <IconButton
    label={useT()(`groups.discover.${dir}`)}
    className="small"
    onClick={() => onChange(dir === 'asc' ? 'desc' : 'asc')}
  >
    {dir === 'asc' ? '↑' : '↓'}
  </IconButton>
);
