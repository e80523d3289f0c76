import { useEffect, useState } from 'react';
import { type AiSettings, DEFAULT_AI_SETTINGS, syncedAiDefaults } from '../../../../../shared/ai/settings';
import { INTEREST_CATEGORIES } from '../../../../../shared/ai/topics';
import { sentences } from '../../../../../shared/joined';
import { useTovrin } from '../../../store/index';
import { isSyncing } from '../../../store/sync';
import { scopeTicket } from '../../../sync/scope';
import { useT } from '../../../useT';
import { Press } from '../../kit/Press';
import { SettingCheck, SettingRow } from '../../kit/SettingRow';
import { Stepper } from '../../kit/Stepper';
import { useReveal } from '../../kit/useReveal';
import { fitness } from './fitness';
import { InterestChips } from './InterestChips';
import { Refusal } from './Refusal';
import type { Ai } from './useAi';

const MAX_IN_A_DAY = 48;

/** The AI runs on this computer. Any other is told of the interests. */
const isOnThisComputer = ({ mode, provider, ollamaUrl }: AiSettings): boolean =>
  mode === 'byo' &&
  provider === 'ollama' &&
  /^(https?:\/\/)?(localhost|127\.[\d.]+|\[::1\])(:|\/|$)/i.test(ollamaUrl.trim() || DEFAULT_AI_SETTINGS.ollamaUrl);

interface FunTouchesProps {
  ai: Ai;
  isAskedFor: boolean;
  onArrived: () => void;
}

/** Whether the pet drops a playful word, what about, and how often. */
export function FunTouches({ ai, isAskedFor, onArrived }: FunTouchesProps) {
  const t = useT();
  const { settings, change } = ai;
  const [arrival, arrive] = useState<object | null>(null);
  const { list, shown } = useReveal(arrival, { afterMs: 80, untilMs: 2680 });
  useEffect(() => {
    if (!isAskedFor) return;
    arrive({});
    onArrived();
  }, [isAskedFor, onArrived]);
  return (
    <div ref={list}>
      <div className={`touches ${shown ? 'is-shown' : ''}`}>
        <SettingCheck
          title={t('ai.funContent')}
          hint={t('ai.funContentDesc')}
          checked={settings.funContent}
          onChange={(funContent) => change({ funContent })}
        />
        {settings.funContent && <Interests ai={ai} />}
      </div>
    </div>
  );
}

function Interests({ ai: { settings, change, show } }: { ai: Ai }) {
  const t = useT();
  const syncs = useTovrin(isSyncing);
  // The service keeps an account's answered cards, which may name them.
  const isGuest = useTovrin(({ account }) => !account?.signedIn);
  const [refused, setRefused] = useState('');
  const { interestCategories: liked } = settings;
  const funCap = settings.funCap || syncedAiDefaults().funCap;
  const turnCap = (funCap: number) => {
    const ticket = scopeTicket();
    show({ funCap });
    // A button that is held turns it many times.
    useTovrin.getState().saveSoon('ai', () => change({ funCap }, ticket));
  };
  return (
    <>
      <div className="card-part">
        <h4>{t('ai.interestCategoriesLabel')}</h4>
        <div className="likes">
          {INTEREST_CATEGORIES.map(({ id, emoji }) => (
            <Press
              key={id}
              className="like"
              aria-pressed={liked.includes(id)}
              onClick={() =>
                change({
                  interestCategories: liked.includes(id) ? liked.filter((other) => other !== id) : [...liked, id],
                })
              }
            >
              <i aria-hidden>{emoji}</i>
              <span>{t(`ai.interest.${id}`)}</span>
            </Press>
          ))}
        </div>
        <InterestChips
          value={settings.interests}
          onChange={(interests, ticket) => change({ interests }, ticket)}
          moderate={async (text) => {
            const found = await fitness(text);
            setRefused(found);
            return !found;
          }}
          placeholder={t('ai.interestsPlaceholder')}
          addPlaceholder={t('ai.interestAddMore')}
          removeLabel={t('ai.interestRemove')}
        />
        <p className="text-muted text-xs">
          {sentences(
            t.lang,
            t('ai.interestsHint'),
            syncs ? t('ai.interestsNoteSynced') : isGuest && isOnThisComputer(settings) && t('ai.interestsNote'),
          )}
        </p>
        {refused && <Refusal category={refused} />}
      </div>
      {settings.mode === 'byo' && (
        <SettingRow title={t('ai.funCapLabel')}>
          <Stepper words="common" value={funCap} min={1} max={MAX_IN_A_DAY} onChange={turnCap}>
            {funCap}
          </Stepper>
        </SettingRow>
      )}
    </>
  );
}
