/*
 * Draws the top of a group's page from the open group: its tile, name, marks, counts and a row of
 * buttons. The buttons for settings, leaving and notifications only open dialogs through wayTo,
 * while the state of a refresh and the way to start one come in as a prop. A second component adds
 * a line while somebody acts for the owner.
 */
import { useOffline } from '../../../store/reading';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { PrivateLine } from '../../kit/Private';
import { GroupModeBadge, GroupTile, VisibilityMark } from '../marks';
import { useOpenGroup } from './openGroup';

/** Asking how the group is now: not too often. */
export interface Refreshing {
  /**
   * A request is running; the icon turns meanwhile.
   */
  busy: boolean;
  /**
   * Also true for a while after the request. In useRefreshing that is 5 seconds from a press that
   * goes; after presses at 0, 5 and 10 seconds, a fourth at 15 is held until 60.
   */
  blocked: boolean;
  refresh: () => void;
}

/** The group's name and face, how many are there, and the user's actions. */
export function Head({ refreshing }: { refreshing: Refreshing }) {
  const t = useT();
  const { detail, isManager, wayTo, back } = useOpenGroup();
  const { group, members } = detail;
  // Without a connection, who is there now cannot be known, so the tile stays unlit and the live
  // counts are left out; the number of members remains.
  const offline = useOffline();
  // Counted from the members, whereas the number online comes with the group.
  const inFocus = members.filter((member) => member.inFocus).length;
  const toSettings = wayTo('settings');
  const toNotifications = wayTo('notifications');
  // Offered only to those who do not manage the group; a manager finds the settings in its place.
  const toLeave = wayTo('leave');
  return (
    <header className="group-head">
      <GroupTile {...group} size={26} lit={!offline && inFocus > 0} />
      <div>
        <h2 className="cut">{group.name}</h2>
        <p className="group-marks" data-grouptour="visibility">
          <VisibilityMark {...group} />
          <GroupModeBadge {...group} size="md" />
        </p>
        <p className="group-count">
          {t('groups.membersCap', { n: members.length, cap: group.memberCap })}
          {!offline &&
            ` · ${t('groups.onlineCount', { n: group.online })} · ${t('groups.focusingCount', { n: inFocus })}`}
        </p>
      </div>
      <div className="group-acts">
        {isManager ? (
          <IconButton icon="settings" label={t('groups.settings')} onClick={() => toSettings(undefined)} />
        ) : (
          <IconButton
            icon="logout"
            label={t('groups.leave')}
            className="text-danger"
            onClick={() => toLeave(undefined)}
          />
        )}
        <IconButton
          icon="notifications"
          label={t('groups.notifications.button')}
          onClick={() => toNotifications(undefined)}
        />
        <IconButton
          icon="refresh"
          label={t('friends.refresh')}
          className={refreshing.busy ? 'is-turning' : ''}
          busy={refreshing.busy}
          disabled={refreshing.blocked}
          onClick={refreshing.refresh}
        />
        <IconButton icon="back" label={t('groups.back')} onClick={back} />
      </div>
      <ActingOwner />
      {group.profileText && <p className="group-about">{group.profileText}</p>}
    </header>
  );
}

/** While the owner is on time off, somebody stands in for them. */
function ActingOwner() {
  const t = useT();
  const { detail, isManager } = useOpenGroup();
  const { group, members } = detail;
  // Nobody stands in, so there is no line.
  if (group.actingOwner === undefined) return null;
  // May find nobody; the line then says someone instead of a name.
  const who = members.find(({ id }) => id === group.actingOwner)?.name;
  // Three readers get three texts: the one standing in reads self, the owner you and the others
  // note. The first is chosen below, before this key is used.
  const key = group.isOwner ? 'you' : 'note';
  return (
    <p className="group-acting">
      <Icon name="coffee" size={14} />
      {isManager && !group.isOwner ? (
        t('groups.actingOwner.self')
      ) : (
        <PrivateLine
          render={(p) => t(`groups.actingOwner.${key}`, { name: who ? p(who) : t('groups.actingOwner.someone') })}
        />
      )}
    </p>
  );
}
