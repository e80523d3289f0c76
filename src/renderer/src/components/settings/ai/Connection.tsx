import { type RefObject, useRef, useState } from 'react';
import { AI_MODES, AI_PROVIDERS } from '../../../../../shared/ai/settings';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { PrivateLine } from '../../kit/Private';
import { Remark } from '../../kit/Remark';
import { Segment } from '../../kit/Segment';
import { OwnProvider } from './OwnProvider';
import { Picks } from './Picks';
import { TestButton } from './TestButton';
import { Usage } from './Usage';
import type { Ai } from './useAi';
import { useTest } from './useTest';

interface ConnectionProps {
  ai: Ai;
  onGoToAccount: () => void;
}

/** How an AI is reached: not at all, with a key of the user's own, or through their account. */
export function Connection({ ai, onGoToAccount }: ConnectionProps) {
  const t = useT();
  const signedIn = useTovrin(({ account }) => account?.signedIn ?? false);
  const lastTestAt = useRef(Number.NEGATIVE_INFINITY);
  const [notKept, setNotKept] = useState(false);
  const { mode, provider } = ai.settings;
  const change = (patch: Parameters<Ai['change']>[0]) => {
    setNotKept(false);
    ai.change(patch);
  };
  return (
    <>
      <div className="card-part">
        <h4>{t('ai.section.connection')}</h4>
        <Segment
          wide
          label={t('ai.section.connection')}
          value={mode}
          options={AI_MODES.map((value) => ({
            value,
            label: t(`ai.mode.${value}`),
            needs: value === 'hosted' && !signedIn && t('ai.hostedDisabled'),
          }))}
          onChange={(next) => (next === 'hosted' && !signedIn ? onGoToAccount() : change({ mode: next }))}
        />
        {!signedIn && mode !== 'hosted' && <p className="text-muted text-xs">{t('ai.hostedDisabled')}</p>}
        {mode === 'off' && <p className="text-muted text-xs">{t('ai.explain.off')}</p>}
        {mode !== 'off' && (notKept || !ai.status.keychainAvailable) && (
          <Remark key={String(notKept)} tone={notKept ? 'wrong' : 'warning'}>
            {t('ai.noKeychain')}
          </Remark>
        )}
        {mode === 'hosted' && <p>{signedIn ? <Ready /> : t('ai.hostedSignIn')}</p>}
        {mode === 'byo' && (
          <>
            <p className="text-muted text-xs">{t('ai.byoDesc')}</p>
            <Picks
              label={t('ai.provider')}
              value={provider}
              options={AI_PROVIDERS}
              name={(one) => t(`ai.provider.${one}`)}
              onChange={(provider) => change({ provider })}
            />
            <OwnProvider
              key={provider}
              ai={ai}
              lastTestAt={lastTestAt}
              notKept={notKept}
              onSaved={(saved) => setNotKept(!saved)}
            />
          </>
        )}
      </div>
      {mode !== 'off' && <hr />}
      {mode === 'hosted' && <Hosted ai={ai} lastTestAt={lastTestAt} />}
      {mode === 'byo' && <Usage {...ai.status} />}
    </>
  );
}

function Ready() {
  const t = useT();
  const account = useTovrin((state) => state.account);
  return <PrivateLine render={(p) => t('ai.hostedReady', { email: p(account?.email || account?.name) })} />;
}

function Hosted({ ai, lastTestAt }: { ai: Ai; lastTestAt: RefObject<number> }) {
  const t = useT();
  const { said, busy, test } = useTest(lastTestAt);
  const { callsToday, dailyCap } = ai.status;
  return (
    <div className="card-part">
      <div className="card-line">
        <span className="num text-muted text-xs">
          {ai.isSettled && t('ai.usage', { n: callsToday, cap: dailyCap })}
        </span>
        <TestButton size="sm" ai={ai} busy={busy} onTest={test} />
      </div>
      {said && <Remark tone={said.tone}>{said.text}</Remark>}
    </div>
  );
}
