import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { SettingsGroup } from '../kit/SettingsGroup';
import type { ImportStage } from './usePlanImport';

interface ImportGroupProps {
  stage: ImportStage;
  pasted: string;
  onPaste: (text: string) => void;
  onCheck: () => void;
  onChoose: () => void;
}

export function ImportGroup({ stage, pasted, onPaste, onCheck, onChoose }: ImportGroupProps) {
  const t = useT();
  const via = stage.kind === 'busy' && stage.via;
  return (
    <SettingsGroup title={t('plan.import.title')} subtitle={t('plan.import.desc')}>
      <div className="plan-group">
        <textarea
          className="field plan-paste"
          rows={6}
          spellCheck={false}
          autoComplete="off"
          aria-label={t('plan.paste.placeholder')}
          placeholder={t('plan.paste.placeholder')}
          value={pasted}
          onChange={({ target }) => onPaste(target.value)}
          // A pasted text is shown from its beginning.
          onPaste={({ currentTarget }) => requestAnimationFrame(() => currentTarget.scrollTo(0, 0))}
        />
        <div className="plan-line">
          <p className="plan-small">{t('plan.import.safety')}</p>
          <Button look="main" busy={via === 'paste'} disabled={Boolean(via) || !pasted.trim()} onClick={onCheck}>
            {t(via === 'paste' ? 'plan.paste.working' : 'plan.paste.button')}
          </Button>
        </div>
        <hr />
        <div className="plan-line">
          <p className="plan-small">{t('plan.import.orFile')}</p>
          <Button busy={via === 'file'} disabled={Boolean(via)} onClick={onChoose}>
            {t(via === 'file' ? 'plan.import.working' : 'plan.import.choose')}
          </Button>
        </div>
        <div role="status">{stage.kind === 'note' && <p className="plan-said">{stage.text}</p>}</div>
      </div>
    </SettingsGroup>
  );
}
