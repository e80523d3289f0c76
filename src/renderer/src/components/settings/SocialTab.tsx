import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { BlockedUsersSettings } from './BlockedUsersSettings';
import { PublicProfilePeekSetting } from './PublicProfilePeekSetting';
import { SocialSettings } from './SocialSettings';
import { whoIsHere } from './whoIsHere';

/** What other people see of the user, and the user of them. Seam: whether streams of others show their name, with streaming. */
export function SocialTab() {
  const t = useT();
  const user = useTovrin(whoIsHere);
  return (
    <>
      <h2>{t('settings.tab.social')}</h2>
      <SocialSettings />
      {user !== null && <PublicProfilePeekSetting key={user} />}
      <BlockedUsersSettings key={`blocked-${user}`} signedIn={user !== null} />
    </>
  );
}
