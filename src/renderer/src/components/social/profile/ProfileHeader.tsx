/*
 * Draws the head of the profile: the pet under a sky of stars, the name, the presence and the
 * present focus, with the actions beside them. Before the profile is there it makes do with the
 * shown facts and leaves out the pet's line and the buttons of the relation. Answering, asking and
 * unblocking go to the service through change, while actions that need a dialog are handed to
 * onAct.
 */
import type { Translate } from '../../../../../i18n/translate';
import { initialOf } from '../../../../../shared/letters';
import type { PetLook } from '../../../../../shared/pet/look';
import type { Id } from '../../../../../shared/read';
import { useT } from '../../../useT';
import { CloseButton } from '../../kit/CloseButton';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import type { IconName } from '../../kit/icons';
import { Menu } from '../../kit/Menu';
import { useMask } from '../../kit/mask';
import { Private, PrivateLine } from '../../kit/Private';
import { Row } from '../../kit/Row';
import { Tip } from '../../kit/Tip';
import { useToast } from '../../kit/toasts';
import { drawStars } from '../../panel/stars';
import { PetAvatar } from '../../pet/PetAvatar';
import { AboutRow, type FriendAction, TOGETHER } from '../friends/actions';
import { muteLevel } from '../friends/mutes';
import type { PetAge, UserProfile } from './profile';

interface ProfileHeaderProps {
  userId: Id;
  /** The known facts of them, before the profile is there too. */
  shown: { name?: string; pet?: PetLook; online?: boolean };
  /**
   * Undefined until it is read. The menu is there even so, with its row to refresh.
   */
  profile: UserProfile | undefined;
  offline: boolean;
  /**
   * Disables the buttons of the relation and the actions in the menu, so that no second change is
   * started from here during the first. Refreshing has its own flag.
   */
  busy: boolean;
  /**
   * The second argument is for what goes with a change besides the reread, such as a toast or
   * closing. Unblocking passes none.
   */
  change: (operation: () => Promise<unknown>, done?: () => void) => Promise<unknown>;
  onAct: (action: FriendAction) => void;
  refreshing: boolean;
  onRefresh: () => void;
  close: () => void;
}

/**
 * Drawn once as the module loads, so the sky stays the same from render to render and from one
 * profile to the next.
 */
const { stars, lines } = drawStars();
const PET_PX = 84;
/** Things that hang down from a pet stay in the picture. */
const BELOW_PET = 20;

/** The person under their own sky, and the actions with them. */
export function ProfileHeader(props: ProfileHeaderProps) {
  const { shown, profile, offline, close } = props;
  const t = useT();
  const mask = useMask();
  const { name = '', pet } = shown;
  // Offline, the presence is unknown and not false: undefined leaves out the dot and its text, and
  // the sky is not dimmed as away. False shows the dot with the text for offline.
  const online = offline ? undefined : shown.online;
  const focusing = !offline && profile?.focusing === true;
  const presence = online === undefined ? undefined : t(online ? 'groups.online' : 'groups.offline');
  // Focus goes before absence: a profile that says focusing gets is-focusing even when online is
  // false.
  const sky = focusing ? 'is-focusing' : online === false ? 'is-away' : '';
  return (
    <header className={`profile-head ${sky}`}>
      <svg viewBox="0 180 1000 310" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
        <path className="profile-lines" d={lines.join('')} />
        <path d={stars} />
      </svg>
      <span className="profile-ground" />
      <span className="profile-pet" aria-hidden="true">
        {pet ? (
          <PetAvatar pet={pet} name={name} size={PET_PX} extraBottom={BELOW_PET} />
        ) : (
          <b>{initialOf(mask(name), t.lang) || '?'}</b>
        )}
      </span>
      <div>
        <h2>
          <Tip text={mask(name)} className="cut">
            <Private value={name} className="cut" />
          </Tip>
          {presence && (
            <Tip text={presence}>
              <span className={`profile-dot ${online ? 'is-online' : ''}`} role="img" aria-label={presence} />
            </Tip>
          )}
        </h2>
        {profile && <PetLine {...profile} />}
        {(focusing || profile?.relation === 'pending') && (
          <p className="profile-now">
            {focusing && (
              <span className="chip">
                <span className="dot is-running" />
                {t('profile.focusingNow')}
              </span>
            )}
            {focusing && profile.working && (
              <span className="chip">
                <Private value={profile.working} className="cut" />
              </span>
            )}
            {profile?.relation === 'pending' && <span className="chip">{t('profile.requestPending')}</span>}
          </p>
        )}
      </div>
      <nav>
        {profile && <Ways {...props} profile={profile} />}
        <More {...props} />
        <CloseButton onClick={close} />
      </nav>
    </header>
  );
}

/** "1y 4mo", and "0d" of a pet that is new. */
function petAgeText(t: Translate, { years, months, days }: PetAge): string {
  // A count of 0 is falsy and dropped by the filter, so 0 years and 4 months leave the months
  // alone.
  const parts = [years && t('profile.ageY', { n: years }), months && t('profile.ageMo', { n: months })].filter(Boolean);
  // Days of 0 are left out beside a larger unit, but not when they are all there is: 1 year, 0
  // months and 5 days give the year and the days, and three zeros give "0d".
  if (days || parts.length === 0) parts.push(t('profile.ageD', { n: days }));
  return parts.join(' ');
}

/**
 * Joins the pet's name and age. With one of them missing the other stands without the separator,
 * and with neither there is no line at all. The name goes through PrivateLine, while an age alone
 * is plain text.
 */
function PetLine({ petName, petAge }: UserProfile) {
  const t = useT();
  if (!petName && !petAge) return null;
  const age = petAge && t('profile.ageOld', { age: petAgeText(t, petAge) });
  return <p>{petName ? <PrivateLine render={(p) => [p(petName), age].filter(Boolean).join(' · ')} /> : age}</p>;
}

/** The actions with them, as the two stand to each other now. */
function Ways({ userId, profile, busy, change, close, onAct }: ProfileHeaderProps & { profile: UserProfile }) {
  const t = useT();
  const toast = useToast();
  const { friends } = window.api;
  const { relation, friendshipId: id, canRequest } = profile;
  // The icon serves as the key too, so the buttons in one list need different icons.
  const button = (icon: IconName, label: string, onClick: () => void) => (
    <IconButton key={icon} icon={icon} label={label} disabled={busy} onClick={onClick} />
  );
  // Relations without a case, such as self, pending and blockedBy, end in the default and get no
  // button.
  switch (relation) {
    case 'friend':
      // Nothing is sent from here: onAct makes the parent open the dialog for the action.
      return TOGETHER.map(({ action, icon, text }) => button(icon, t(text), () => onAct(action)));
    case 'incoming':
      // Both answers name the request by its friendship id, so without one neither button can work
      // and none is shown. An id of 0 would pass, as the test is for undefined.
      if (id === undefined) return null;
      return (
        <>
          {button('remove_friend', t('profile.rejectRequest'), () => change(() => friends.remove(id), close))}
          {button('check', t('profile.acceptRequest'), () => change(() => friends.accept(id), close))}
        </>
      );
    // Having no relation is not enough: canRequest must hold too. After asking, the profile stays
    // open with a toast, whereas answering a request closes it.
    case 'none':
      return (
        canRequest &&
        button('add_friend', t('profile.addFriend'), () =>
          change(
            () => friends.friendRequest(userId),
            () => toast(t('profile.requestSent'), 'success'),
          ),
        )
      );
    // Unblocking goes by the user's id, not by the friendship's. The reread in change then brings
    // the new relation, and with it other buttons.
    case 'blocked':
      return button('undo', t('profile.unblock'), () => change(() => friends.unblock(userId)));
    default:
      return null;
  }
}

/** There is nothing to block, or it is done. */
const NOT_BLOCKABLE: readonly string[] = ['self', 'blocked', 'blockedBy'];

/**
 * The close used in here is the menu's own. The props carry the dialog's under the same name, and
 * it is left out of the destructuring.
 */
function More({ userId, profile, busy, onAct, refreshing, onRefresh }: ProfileHeaderProps) {
  const t = useT();
  return (
    <Menu label={t('friends.more')} className="icon-btn" width={200}>
      {({ close }) => {
        // Built without a profile too, with an empty name and no friendship id. The rows that take
        // it need a relation, so they are not drawn then.
        const whom = { ...profile, name: profile?.name ?? '', user_id: userId, friendship_id: profile?.friendshipId };
        const about = {
          whom,
          disabled: busy,
          // Shuts the menu before the action is passed on, so that it is not left open behind the
          // dialog that the action brings up.
          onAct(action: FriendAction) {
            close();
            onAct(action);
          },
        };
        // Without a friendship id there is no level to look up, and the person counts as not
        // muted. Any level above 0 turns the label into the one for unmuting.
        const isMuted = whom.friendship_id !== undefined && muteLevel(whom.friendship_id) > 0;
        return (
          <>
            {profile?.relation === 'friend' && (
              <>
                <AboutRow action="mute" label={t(isMuted ? 'profile.unmute' : 'profile.mute')} {...about} />
                <AboutRow action="remove" danger {...about} />
              </>
            )}
            {profile?.relation && !NOT_BLOCKABLE.includes(profile.relation) && (
              <AboutRow action="block" danger {...about} />
            )}
            <Row
              icon={
                <span className={refreshing ? 'is-turning' : ''}>
                  <Icon name="refresh" size={16} />
                </span>
              }
              label={t('friends.refresh')}
              disabled={refreshing}
              onClick={() => {
                close();
                onRefresh();
              }}
            />
          </>
        );
      }}
    </Menu>
  );
}
