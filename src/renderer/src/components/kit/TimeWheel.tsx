import { formatLabel } from './clockTime';
import { Menu } from './Menu';
import { TimeWheelInline } from './TimeWheelInline';
import { COL_H } from './WheelColumn';

interface TimeWheelProps {
  value: string;
  /** Called whenever a wheel comes to rest. */
  onChange: (value: string) => void;
  ariaLabel: string;
}

/** A time of day, and the wheel that changes it. */
export const TimeWheel = ({ ariaLabel, ...time }: TimeWheelProps) => (
  <Menu
    label={`${ariaLabel}: ${formatLabel(time.value)}`}
    tip=""
    trigger={formatLabel(time.value)}
    className="btn btn-sm num"
    width={160}
    align="left"
    estHeight={COL_H + 16}
  >
    {() => <TimeWheelInline {...time} />}
  </Menu>
);
