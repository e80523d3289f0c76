import { useT } from '../../useT';
import { Tip } from '../kit/Tip';
import type { ListMode } from './lists';

interface TickBoxProps {
  title: string;
  checked: boolean;
  /** Some of its steps are done. */
  mixed?: boolean;
  mode: ListMode;
  onChange: () => void;
}

/** Ticks an item off; one of tomorrow only says why it cannot be. */
export function TickBox({ title, checked, mixed = false, mode, onChange }: TickBoxProps) {
  const t = useT();
  const blocked = mode === 'tomorrow' ? t('tomorrow.cantCheck') : undefined;
  return (
    <Tip text={blocked} className="grid flex-none">
      <input
        ref={(box) => {
          if (box) box.indeterminate = mixed;
        }}
        type="checkbox"
        className={`check ${mixed ? 'is-mixed' : ''} ${blocked ? 'opacity-40' : ''}`}
        aria-label={blocked ?? title}
        aria-disabled={blocked ? true : undefined}
        checked={checked}
        onChange={blocked ? () => undefined : onChange}
      />
    </Tip>
  );
}
