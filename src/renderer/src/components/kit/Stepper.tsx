import type { ReactNode } from 'react';
import { clamp } from '../../../../shared/read';
import { useT } from '../../useT';
import { HoldButton } from './HoldButton';
import { Icon } from './Icon';

interface StepperProps {
  value: number;
  min: number;
  max: number;
  onChange: (value: number) => void;
  /** Bare in a row of settings; `soft` where it stands alone; `large` beside a large button. */
  look?: 'soft' | 'large';
  /** The names of its buttons: with `timer` also how they are held. */
  words?: 'timer' | 'common';
  /** The value in words, or the button that uses it. */
  children: ReactNode;
}

/** Less and more, held to go faster. */
export function Stepper({ value, min, max, onChange, look, words = 'timer', children }: StepperProps) {
  const t = useT();
  const step = (by: 1 | -1) => {
    const next = clamp(value + by, min, max);
    const size = look === 'large' ? 18 : 16;
    return (
      <HoldButton
        title={t(`${words}.${by > 0 ? 'more' : 'less'}`)}
        className={`icon-btn round ${look ? 'soft' : ''} ${next === value ? 'opacity-40' : ''}`}
        onStep={() => next !== value && onChange(next)}
      >
        <Icon name={by > 0 ? 'add' : 'minus'} size={size} />
      </HoldButton>
    );
  };
  return (
    <div className={`stepper ${look ? `stepper-${look}` : ''}`}>
      {step(-1)}
      <span aria-live="polite">{children}</span>
      {step(1)}
    </div>
  );
}
