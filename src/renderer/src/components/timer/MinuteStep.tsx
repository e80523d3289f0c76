/*
 * Renders a round button that moves the next focus by one minute through the timer it is given,
 * and keeps no state of its own.
 */
import { useT } from '../../useT';
import { HoldButton } from '../kit/HoldButton';
import { Icon } from '../kit/Icon';
import type { FocusTimer } from './useFocusTimer';

interface MinuteStepProps {
  by: 1 | -1;
  timer: FocusTimer;
  className?: string;
  size?: number;
}

/** One minute less or more for the next focus. */
export function MinuteStep({ by, timer, className = '', size = 16 }: MinuteStepProps) {
  const t = useT();
  // Reaching a limit only dims the button. A press there still calls timer.step, whose clamp
  // leaves the minutes as they are.
  const atEnd = by > 0 ? !timer.canMore : !timer.canLess;
  return (
    <HoldButton
      title={t(by > 0 ? 'timer.more' : 'timer.less')}
      onStep={() => timer.step(by)}
      className={`icon-btn round ${atEnd ? 'opacity-40' : ''} ${className}`}
    >
      <Icon name={by > 0 ? 'add' : 'minus'} size={size} />
    </HoldButton>
  );
}
