import { useEffect, useId, useState } from 'react';
import type { UpdateMode, UpdateStatus } from '../../../../bridge/updater';
import { useT } from '../../useT';
import { useUpdateStatus } from '../global/clientCompat';
import { Button } from '../kit/Button';
import { SettingChoice } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { useBusy } from '../kit/useBusy';
import { useVersion } from '../useVersion';
import { checkedText, stateText } from './updateTexts';

const MODES = ['auto', 'notify', 'off'] as const;

/** How the program gets new versions, and what is known of them. */
export function UpdateSettings() {
  const t = useT();
  const group = useId();
  const version = useVersion();
  const status = useUpdateStatus();
  const [mode, setMode] = useMode();
  const { busy: checking, run } = useBusy();
  const supported = status?.supported ?? false;
  const ready = status?.state === 'downloaded';
  // The status tells of a failure.
  const check = () => run(window.api.updater.check);
  return (
    <SettingsGroup
      title={t('update.title')}
      subtitle={t('update.desc')}
      meta={<small className="muted num">{version && t('update.version', { v: version })}</small>}
    >
      <div role="radiogroup" aria-label={t('update.desc')}>
        {MODES.map((one) => (
          <SettingChoice
            key={one}
            group={group}
            title={t(`update.${one}`)}
            hint={t(`update.${one}Desc`)}
            checked={one === mode}
            onChoose={() => setMode(one)}
          />
        ))}
      </div>
      <footer className="update-state">
        <div role="status">
          {supported && status ? <Status {...status} /> : t('update.devNote')}
          {status?.state === 'downloading' && (
            <div className="progress">
              <i style={{ width: `${status.percent ?? 0}%` }} />
            </div>
          )}
        </div>
        {ready ? (
          <Button look="main" onClick={() => window.api.updater.install()}>
            {t('update.restart')}
          </Button>
        ) : (
          <Button size="sm" disabled={mode === 'off' || !supported || checking} onClick={check}>
            {t(checking ? 'update.checking' : 'update.check')}
          </Button>
        )}
      </footer>
    </SettingsGroup>
  );
}

function useMode(): [UpdateMode, (mode: UpdateMode) => void] {
  const [mode, setMode] = useState<UpdateMode>('auto');
  useEffect(() => {
    window.api.updater.getMode().then(setMode, () => undefined);
  }, []);
  const change = (mode: UpdateMode) => {
    setMode(mode);
    window.api.updater.setMode(mode).catch(() => undefined);
  };
  return [mode, change];
}

function Status(status: UpdateStatus) {
  const t = useT();
  const state = stateText(t, status);
  const checked = status.lastCheckedAt === undefined ? undefined : checkedText(t, Date.now() - status.lastCheckedAt);
  if (status.state === 'downloaded') {
    return (
      <p>
        <b>{state}</b>
        {checked}
      </p>
    );
  }
  return <p>{[state, checked].filter(Boolean).join(' · ')}</p>;
}
