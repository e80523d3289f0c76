import type { CSSProperties, KeyboardEvent, ReactNode } from 'react';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { Press } from './Press';

interface Choice {
  id: string;
  name: string;
  /** The level that opens it, while it is locked. */
  opensAt?: number;
  /** Why it is locked for another reason. */
  locked?: string;
  style?: CSSProperties;
  picture?: ReactNode;
}

interface ChoiceGridProps {
  label: string;
  className: string;
  /** In a row. */
  columns: number;
  choices: readonly Choice[];
  value: string;
  onPick: (id: string) => void;
}

/** Of all these, one is chosen. The keyboard stops here once; its arrows go from one to the next and choose it. */
export function ChoiceGrid({ label, className, columns, choices, value, onPick }: ChoiceGridProps) {
  const t = useT();
  const stop = choices.find(({ id }) => id === value) ?? choices[0];
  const walk = (event: KeyboardEvent<HTMLElement>) => {
    const by = { ArrowRight: 1, ArrowLeft: -1, ArrowDown: columns, ArrowUp: -columns }[event.key];
    if (!by) return;
    event.preventDefault();
    const cells = [...event.currentTarget.querySelectorAll('button')];
    const next = cells[cells.indexOf(event.target as HTMLButtonElement) + by];
    next?.focus();
    next?.click();
  };
  return (
    <div className={className} role="radiogroup" aria-label={label} onKeyDown={walk}>
      {choices.map(({ id, name, opensAt, locked = opensAt && t('customize.locked', { n: opensAt }), ...drawn }) => {
        const called = locked || name;
        return (
          <Press
            key={id}
            role="radio"
            aria-checked={id === value}
            aria-label={called}
            tip={called}
            tabIndex={id === stop?.id ? 0 : -1}
            disabled={Boolean(locked)}
            style={drawn.style}
            onClick={() => onPick(id)}
          >
            {drawn.picture}
            {locked && <Icon name="lock" size={12} />}
          </Press>
        );
      })}
    </div>
  );
}
