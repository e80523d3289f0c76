import { useT } from '../../useT';
import { Tip } from '../kit/Tip';

interface CountBadgeProps {
  /** As many recurring tasks … */
  recurring: number;
  /** … and as many past ones. */
  history: number;
  /** The past days have been read. */
  ready: boolean;
  'data-projtour'?: string;
}

/** How much a tag or project is used. */
export function CountBadge({ recurring, history, ready, ...tour }: CountBadgeProps) {
  const t = useT();
  const said = t('counts.tooltip', { recurring, history });
  return (
    <Tip text={said} className="entry-count num">
      <span className="sr-only">{said}</span>
      <span aria-hidden {...tour}>
        <b>{recurring}</b>
        {ready && ` · ${history}`}
      </span>
    </Tip>
  );
}
