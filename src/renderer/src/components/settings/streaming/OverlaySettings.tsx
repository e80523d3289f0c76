import { useState } from 'react';
import type { OverlayLayout, OverlayStatus } from '../../../../../shared/stream';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { ChoiceGrid } from '../../kit/ChoiceGrid';
import { CopyButton } from '../../kit/CopyButton';
import { Private } from '../../kit/Private';
import { Question } from '../../kit/Question';
import { Remark } from '../../kit/Remark';
import { SettingCheck } from '../../kit/SettingRow';
import { SettingsGroup } from '../../kit/SettingsGroup';
import { LayoutPicture } from './LayoutPicture';

export interface OverlayCardProps {
  /** Undefined until the core has answered. */
  state: OverlayStatus | undefined;
  busy: boolean;
  change: (request: () => Promise<OverlayStatus>) => void;
}

/** The picture for streaming software: on or off, and the address that shows it. */
export function OverlaySettings({ state: status, busy, change }: OverlayCardProps) {
  const t = useT();
  return (
    <SettingsGroup title={t('overlay.title')} subtitle={t('overlay.body')}>
      <SettingCheck
        title={t('overlay.enable')}
        checked={status?.enabled === true}
        // While an earlier press is at work the box stays within reach of the keyboard.
        disabled={!status}
        onChange={(on) => change(() => window.api.streamOverlay.setEnabled(on))}
      />
      {status?.enabled && <Addresses status={status} busy={busy} change={change} />}
    </SettingsGroup>
  );
}

const LAYOUTS = [
  { id: 'pet-timer', label: 'overlay.layout.petTimer' },
  { id: 'pet', label: 'overlay.layout.pet' },
  { id: 'bar', label: 'overlay.layout.bar' },
  { id: 'group', label: 'overlay.layout.group' },
] as const;

interface AddressesProps extends Omit<OverlayCardProps, 'state'> {
  status: OverlayStatus;
}

function Addresses({ status, busy, change }: AddressesProps) {
  const t = useT();
  const [layout, setLayout] = useState<OverlayLayout>('pet-timer');
  const [renewing, setRenewing] = useState(false);
  const address = status.urls[layout];
  return (
    <>
      <div className="stream-part">
        <Showing {...status} />
        <ChoiceGrid
          className="faces stream-layouts"
          label={t('overlay.layout')}
          columns={LAYOUTS.length}
          value={layout}
          onPick={(id) => setLayout(id as OverlayLayout)}
          choices={LAYOUTS.map(({ id, label }) => ({
            id,
            name: t(label),
            picture: (
              <>
                <LayoutPicture layout={id} />
                <span>{t(label)}</span>
              </>
            ),
          }))}
        />
        <div className="stream-line stream-address">
          <Private className="stream-code" value={address} />
          <CopyButton size="sm" text={address} copied={t('overlay.copied')} disabled={!status.running}>
            {t('overlay.copy')}
          </CopyButton>
          <Button size="sm" look="bare" busy={busy} onClick={() => setRenewing(true)}>
            {t('overlay.newUrl')}
          </Button>
        </div>
        <p>{t('overlay.localOnly')}</p>
      </div>
      {renewing && (
        <Question
          title={t('overlay.newUrlTitle')}
          yes={t('overlay.newUrlConfirm')}
          no={t('overlay.newUrlCancel')}
          onYes={() => change(() => window.api.streamOverlay.newUrl())}
          onClose={() => setRenewing(false)}
        >
          {t('overlay.newUrlBody')}
        </Question>
      )}
    </>
  );
}

/** Whether it runs, and how many places show it. */
function Showing({ error, port, viewers }: OverlayStatus) {
  const t = useT();
  if (error) {
    return <Remark tone="wrong">{error === 'in-use' ? t('overlay.inUse', { port }) : t('overlay.failed')}</Remark>;
  }
  return (
    <p className={`stream-live ${viewers > 0 ? 'is-live' : ''}`} role="status">
      <span className="dot" />
      {viewers > 0 ? t('overlay.running', { n: viewers }) : t('overlay.runningNone')}
    </p>
  );
}
