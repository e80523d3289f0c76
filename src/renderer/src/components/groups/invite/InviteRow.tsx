import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CopyButton } from '../../kit/CopyButton';
import { Icon } from '../../kit/Icon';
import { useStreamerMode } from '../../kit/mask';
import { Private } from '../../kit/Private';
import { useOpenGroup } from '../detail/openGroup';

/** How others come into the group: with its code, its link, or because a member asks them. */
export function InviteRow() {
  const t = useT();
  const onAir = useStreamerMode();
  const { detail, wayTo } = useOpenGroup();
  const { canInvite, joinCode, inviteLink } = detail.group;
  const toFriends = wayTo('addFriend');
  if (!canInvite) return null;
  return (
    <div className="group-invite" data-grouptour="invite">
      {joinCode && (
        <span>
          <code>
            <Private value={joinCode} />
          </code>
          <CopyButton size="sm" look="bare" text={joinCode} copied={t('groups.copied')}>
            {t('groups.copy')}
          </CopyButton>
        </span>
      )}
      <span>
        {inviteLink && (
          <CopyButton
            size="sm"
            look="bare"
            tip={onAir ? undefined : inviteLink}
            text={inviteLink}
            copied={t('groups.copied')}
          >
            {t('groups.copyLink')}
          </CopyButton>
        )}
        <Button size="sm" onClick={() => toFriends(undefined)}>
          <Icon name="add_friend" size={14} />
          {t('groups.addFriend')}
        </Button>
      </span>
    </div>
  );
}
