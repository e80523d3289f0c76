import { type ReactNode, useEffect, useState } from 'react';
import { MODEL_DEFAULTS } from '../../../../../shared/ai/settings';
import { useT } from '../../../useT';
import { Dropdown } from '../../kit/Dropdown';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import type { Ai } from './useAi';
import { outcomeText } from './useTest';

interface Models {
  ids: readonly string[];
  /** Why there are none. */
  message: string;
  loading: boolean;
  reload(): void;
}

/** The models of the provider, asked for as soon as it can be asked. */
export function useModels(canAsk: boolean): Models {
  const t = useT();
  const [listed, setListed] = useState({ ids: [] as readonly string[], message: '' });
  const [loading, setLoading] = useState(false);
  const [times, setTimes] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a list is not asked for again because of another language.
  useEffect(() => {
    setListed({ ids: [], message: '' });
    setLoading(canAsk);
    if (!canAsk) return;
    let wanted = true;
    const take = (ids: readonly string[], message: string) => {
      if (!wanted) return;
      setListed({ ids, message });
      setLoading(false);
    };
    window.api.ai.listModels().then(
      (answer) => take(answer.models, answer.ok ? '' : outcomeText(t, answer)),
      () => take([], t('ai.models.loadFailed')),
    );
    return () => {
      wanted = false;
    };
  }, [canAsk, times]);
  return { ...listed, loading, reload: () => setTimes((times) => times + 1) };
}

interface ModelPickerProps {
  ai: Ai;
  models: Models;
  /** Already said below. */
  said: string | undefined;
  /** Beside the model: the button that tries it. */
  children: ReactNode;
}

/** The provider's model: one of its list, or its name where there is no list. Empty is the usual one. */
export function ModelPicker({
  ai: { settings, change },
  models: { ids, message, loading },
  said,
  children,
}: ModelPickerProps) {
  const t = useT();
  const { provider } = settings;
  const usual = MODEL_DEFAULTS[provider];
  const stored = settings[`${provider}Model`];
  const value = stored === usual ? '' : stored;
  const set = (model: string) => change({ [`${provider}Model`]: model });
  // One that the provider no longer lists can still be kept.
  const offered = [...new Set([value, ...ids])].filter((id) => id && id !== usual);
  return (
    <div className="near">
      <h4>{t('ai.model')}</h4>
      <div className="card-line">
        {ids.length > 0 ? (
          <Dropdown
            ariaLabel={t('ai.model')}
            value={value}
            options={[{ value: '', label: usual }, ...offered.map((id) => ({ value: id, label: id }))]}
            disabled={loading}
            onChange={set}
          />
        ) : (
          <TextField
            label={t('ai.model')}
            placeholder={loading ? t('ai.loadingModels') : usual}
            spellCheck={false}
            disabled={loading}
            value={value}
            onChange={set}
          />
        )}
        {children}
      </div>
      {message && message !== said && <Remark tone="warning">{message}</Remark>}
    </div>
  );
}
