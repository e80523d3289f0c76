/*
 * Offers a switch whose value is held by the friends service and not by the store. The hook takes
 * the two calls below and gives back the value, whether a call was refused, and the handler. While
 * the value is undefined, the switch is mixed and disabled, so nobody changes a setting they can't
 * see yet.
 */
import { useT } from '../../useT';
import { Remark } from '../kit/Remark';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { useServiceSwitch } from './useServiceSwitch';

/**
 * Defined outside the component, so that the hook gets the same functions at every render.
 */
const read = () => window.api.friends.nameOnStream();
const save = (on: boolean) => window.api.friends.setNameOnStream(on);

/** Whether viewers of others read the user's first name. Until that is known, nothing is said of it. */
export function NameOnStreamSetting() {
  const t = useT();
  const { on, refused, change } = useServiceSwitch(read, save);
  return (
    <SettingsGroup>
      <SettingCheck
        title={t('social.nameOnStream')}
        hint={t('social.nameOnStreamHint')}
        checked={on === true}
        mixed={on === undefined}
        disabled={on === undefined}
        onChange={change}
      />
      {refused && (
        <div className="card-note">
          <Remark tone="wrong">{t('error.network')}</Remark>
        </div>
      )}
    </SettingsGroup>
  );
}
