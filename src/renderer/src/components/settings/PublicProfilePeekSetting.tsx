import { useEffect, useRef, useState } from 'react';
import { useT } from '../../useT';
import { InfoButton } from '../kit/InfoButton';
import { Remark } from '../kit/Remark';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';

/** Whether the user sees more than the public side of those whom they only know from a public group. */
export function PublicProfilePeekSetting() {
  const t = useT();
  const [open, setOpen] = useState(false);
  const [refused, setRefused] = useState(false);
  const presses = useRef(0);
  /** What the service has, as far as it has said. */
  const known = useRef<boolean | null>(null);
  useEffect(() => {
    window.api.account.getPublicProfilePeek().then(
      (open) => {
        known.current ??= open;
        if (presses.current === 0) setOpen(open);
      },
      () => undefined,
    );
  }, []);
  const change = async (wanted: boolean) => {
    presses.current += 1;
    const press = presses.current;
    setOpen(wanted);
    setRefused(false);
    const saved = await window.api.account.setPublicProfilePeek(wanted).catch(() => false);
    if (saved) known.current = wanted;
    if (saved || press !== presses.current) return;
    setOpen(known.current ?? !wanted);
    setRefused(true);
  };
  return (
    <SettingsGroup
      title={t('publicProfiles.title')}
      meta={
        <InfoButton
          label={t('publicProfiles.help')}
          title={t('publicProfiles.help.title')}
          paragraphs={([1, 2, 3, 4] as const).map((nth) => t(`publicProfiles.p${nth}`))}
          sections={[{ paragraphs: [t('publicProfiles.p5')] }]}
        />
      }
    >
      <SettingCheck title={t('publicProfiles.label')} checked={open} onChange={change} />
      {refused && (
        <div className="card-note">
          <Remark tone="wrong">{t('error.network')}</Remark>
        </div>
      )}
    </SettingsGroup>
  );
}
