import { useT } from '../../useT';
import type { TierState } from './ladder';

interface TierChipProps {
  state: TierState;
  /** Names the person who is there. */
  here: string;
}

/** Where somebody stands with a tier. */
export function TierChip({ state, here }: TierChipProps) {
  const t = useT();
  const text = { done: t('journey.doneBadge'), current: here, locked: t('journey.lockedBadge') };
  return (
    <span className={`chip tier-chip is-${state}`}>
      <span>{text[state]}</span>
    </span>
  );
}
