import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { BlockedUsersSettings } from './BlockedUsersSettings';
import { NameOnStreamSetting } from './NameOnStreamSetting';
import { PublicProfilePeekSetting } from './PublicProfilePeekSetting';
import { SocialSettings } from './SocialSettings';
import { whoIsHere } from './whoIsHere';

/** The settings for other people's view of the user, and the user's of them. */
export function SocialTab() {
  const t = useT();
  const user = useTovrin(whoIsHere);
  return (
    <>
      <h2>{t('settings.tab.social')}</h2>
      <SocialSettings />
      {user !== null && <PublicProfilePeekSetting key={user} />}
      {user !== null && <NameOnStreamSetting key={`name-${user}`} />}
      <BlockedUsersSettings key={`blocked-${user}`} signedIn={user !== null} />
    </>
  );
}
