import { type RefObject, useState } from 'react';
import { DEFAULT_AI_SETTINGS } from '../../../../../shared/ai/settings';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { isEnter } from '../../kit/keys';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { DailyCapField } from './DailyCapField';
import { ModelPicker, useModels } from './ModelPicker';
import { TestButton } from './TestButton';
import type { Ai } from './useAi';
import { useTest } from './useTest';

interface OwnProviderProps {
  ai: Ai;
  lastTestAt: RefObject<number>;
  /** The key that is typed could not be kept. */
  notKept: boolean;
  onSaved: (saved: boolean) => void;
}

/** The settings of one provider: a key or an address, a model, and how often it may be asked. */
export function OwnProvider({ ai, lastTestAt, notKept, onSaved }: OwnProviderProps) {
  const t = useT();
  const { settings, status, isSettled, change } = ai;
  const { said, busy, test, clear } = useTest(lastTestAt);
  const models = useModels(isSettled && status.hasKey);
  const hasAddress = settings.provider === 'ollama';

  const tryOut = async (...meanwhile: Parameters<typeof test>) => {
    // Models that could not be listed before can be by now.
    if ((await test(...meanwhile)) && models.message) models.reload();
  };
  const save = async (key: string): Promise<boolean> => {
    const { saved, ...status } = await window.api.ai.setKey(settings.provider, key);
    ai.setStatus(status);
    onSaved(saved);
    if (!saved) return false;
    models.reload();
    void tryOut({ tone: 'good', text: t('ai.saved') });
    return true;
  };
  const remove = async () => {
    clear();
    onSaved(true);
    ai.setStatus(await window.api.ai.clearKey(settings.provider));
  };
  return (
    <>
      {hasAddress ? (
        <TextField
          label={t('ai.ollamaUrl')}
          type="url"
          spellCheck={false}
          placeholder={DEFAULT_AI_SETTINGS.ollamaUrl}
          value={settings.ollamaUrl}
          onChange={(ollamaUrl) => change({ ollamaUrl })}
        />
      ) : (
        isSettled && <Key hasKey={status.hasKey} notKept={notKept} onChanging={clear} onSave={save} onRemove={remove} />
      )}
      <ModelPicker ai={ai} models={models} said={said?.text}>
        <TestButton ai={ai} busy={busy} onTest={tryOut} />
      </ModelPicker>
      {said && <Remark tone={said.tone}>{said.text}</Remark>}
      <DailyCapField value={settings.dailyCap} cap={status.dailyCap} onChange={(dailyCap) => change({ dailyCap })} />
    </>
  );
}

interface KeyProps {
  hasKey: boolean;
  notKept: boolean;
  onChanging: () => void;
  /** Whether it is kept. */
  onSave: (key: string) => Promise<boolean>;
  onRemove: () => void;
}

/** The key itself is only ever seen here while it is typed. */
function Key({ hasKey, notKept, onChanging, onSave, onRemove }: KeyProps) {
  const t = useT();
  const [draft, setDraft] = useState('');
  const [changing, setChanging] = useState(false);
  if (!hasKey && changing) setChanging(false);
  const isTyped = !hasKey || changing;
  const kept = useKeptFocus(isTyped);
  const end = () => {
    setChanging(false);
    setDraft('');
  };
  const save = async () => {
    const key = draft.trim();
    // The typed key goes only when it is safe.
    if (!key || (await onSave(key))) end();
  };
  return (
    <div {...kept} className="card-line">
      {isTyped ? (
        <>
          <TextField
            label={t('ai.keyPlaceholder')}
            type="password"
            autoComplete="off"
            autoFocus={changing}
            data-next
            value={draft}
            invalid={notKept}
            onChange={setDraft}
            onKeyDown={(event) => isEnter(event) && save()}
          />
          {hasKey && (
            <Button look="bare" onClick={end}>
              {t('ai.cancel')}
            </Button>
          )}
          <Button disabled={!hasKey && !draft.trim()} onClick={save}>
            {t('ai.save')}
          </Button>
        </>
      ) : (
        <>
          <p>{t('ai.haveKey')}</p>
          <Button size="sm" look="bare" onClick={onRemove}>
            {t('ai.clear')}
          </Button>
          <Button
            size="sm"
            data-next
            onClick={() => {
              onChanging();
              setChanging(true);
            }}
          >
            {t('ai.changeKey')}
          </Button>
        </>
      )}
    </div>
  );
}
