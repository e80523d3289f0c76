import { useEffect, useId, useState } from 'react';
import { type AiStatus, type AiUsageSummary, USAGE_PERIODS, type UsagePeriod } from '../../../../../shared/ai/settings';
import { useT } from '../../../useT';
import { Collapse } from '../../kit/Collapse';
import { Icon } from '../../kit/Icon';
import { Press } from '../../kit/Press';
import { Picks } from './Picks';

/** The uses of the user's own key, unfolded on demand. */
export function Usage({ callsToday, dailyCap }: Pick<AiStatus, 'callsToday' | 'dailyCap'>) {
  const t = useT();
  const id = useId();
  const [open, setOpen] = useState(false);
  return (
    <>
      <Press className="row" aria-expanded={open} aria-controls={id} onClick={() => setOpen(!open)}>
        <span className="row-text">
          {t('ai.usageHistory')} <span className="muted num">({t('ai.usage', { n: callsToday, cap: dailyCap })})</span>
        </span>
        <Icon name={open ? 'chevron_down' : 'chevron_right'} size={14} />
      </Press>
      <div id={id}>
        <Collapse open={open}>{open && <UsageTable />}</Collapse>
      </div>
    </>
  );
}

const FIRST = ['chunk', 'encourage', 'reflect', 'profile'] as const;
const NAMED = [...FIRST, 'fun'] as const;

/** Each with its calls; those without a name of their own are counted together. */
function rowsOf({ byFeature }: AiUsageSummary) {
  const rest = Object.keys(byFeature).filter((feature) => !(FIRST as readonly string[]).includes(feature));
  const calls = new Map<(typeof NAMED)[number] | 'unknown', number>();
  for (const feature of [...FIRST, ...rest]) {
    const name = NAMED.find((known) => known === feature) ?? 'unknown';
    calls.set(name, (calls.get(name) ?? 0) + (byFeature[feature] ?? 0));
  }
  return [...calls].filter(([, count]) => count > 0);
}

function UsageTable() {
  const t = useT();
  const [period, setPeriod] = useState<UsagePeriod>('day');
  const [summary, setSummary] = useState<AiUsageSummary | null>(null);
  useEffect(() => {
    let wanted = true;
    window.api.ai.usageSummary(period).then(
      (answer) => wanted && setSummary(answer),
      () => undefined,
    );
    return () => {
      wanted = false;
    };
  }, [period]);
  return (
    <div className="card-part">
      <Picks
        label={t('ai.usageSummary')}
        value={period}
        options={USAGE_PERIODS}
        name={(one) => t(`ai.usageSummary.period.${one}`)}
        onChange={setPeriod}
      />
      {!summary && <p className="text-muted text-xs">…</p>}
      {summary?.total === 0 && <p className="text-muted text-xs">{t('ai.usageSummary.empty')}</p>}
      {summary && summary.total > 0 && (
        <dl className="sum num">
          {rowsOf(summary).map(([feature, calls]) => (
            <div key={feature}>
              <dt>{t(`ai.usageSummary.feature.${feature}`)}</dt>
              <dd>{calls}</dd>
            </div>
          ))}
          <div>
            <dt>{t('ai.usageSummary.total')}</dt>
            <dd>{summary.total}</dd>
          </div>
        </dl>
      )}
    </div>
  );
}
