/*
 * Offers a switch for a setting that the account service holds, with a help button that explains
 * it. The hook calls read and save and gives back the value, the handler and whether a call was
 * refused, which puts a remark under the switch.
 */
import { useT } from '../../useT';
import { InfoButton } from '../kit/InfoButton';
import { Remark } from '../kit/Remark';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { useServiceSwitch } from './useServiceSwitch';

const read = () => window.api.account.getPublicProfilePeek();
/**
 * The service answers whether it saved, not what the setting now is. A negative answer becomes an
 * error, so it reaches the hook just as a failed call does; otherwise the wanted value is returned
 * as the new one.
 */
async function save(open: boolean): Promise<boolean> {
  if (!(await window.api.account.setPublicProfilePeek(open))) throw new Error('Not saved');
  return open;
}

/** Whether the user sees more than the public side of those whom they only know from a public group. */
export function PublicProfilePeekSetting() {
  const t = useT();
  // Until the value is known, it is drawn as off.
  const { on = false, refused, change } = useServiceSwitch(read, save);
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
      <SettingCheck title={t('publicProfiles.label')} checked={on} onChange={change} />
      {refused && (
        <div className="card-note">
          <Remark tone="wrong">{t('error.network')}</Remark>
        </div>
      )}
    </SettingsGroup>
  );
}
