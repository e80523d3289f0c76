import { Fragment } from 'react';
import { scopeChanges } from '../../../sync/scope';
import { useT } from '../../../useT';
import { InfoButton } from '../../kit/InfoButton';
import { NotRead } from '../../kit/NotRead';
import { SettingsGroup } from '../../kit/SettingsGroup';
import type { SettingsTabProps } from '../tabs';
import { Behaviour } from './Behaviour';
import { Connection } from './Connection';
import { useAi } from './useAi';

/** How the program reaches an AI, and what that does for the user. */
export function AiSettings({ at, onArrived, showTab }: Pick<SettingsTabProps, 'at' | 'onArrived' | 'showTab'>) {
  const t = useT();
  const { ai, failed, read } = useAi();
  if (!ai) return failed ? <NotRead onRetry={read} /> : null;
  return (
    // A text that one user has typed and not kept, a key say, is not there for the next.
    <Fragment key={scopeChanges()}>
      <SettingsGroup
        title={t('ai.title')}
        meta={
          <InfoButton
            label={t('ai.explain.help')}
            title={t('ai.explain.title')}
            paragraphs={[t('ai.explain.lead'), t('ai.explain.off'), t('ai.explain.byo'), t('ai.explain.hosted')]}
          />
        }
      >
        <Connection ai={ai} onGoToAccount={() => showTab('account')} />
      </SettingsGroup>
      {ai.settings.mode !== 'off' && <Behaviour ai={ai} isAskedFor={at === 'funTouches'} onArrived={onArrived} />}
    </Fragment>
  );
}
