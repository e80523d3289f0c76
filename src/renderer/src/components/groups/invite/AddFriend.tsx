import { searchable } from '../../../../../shared/letters';
import { othersPetLook } from '../../../../../shared/pet/look';
import type { Id } from '../../../../../shared/read';
import { type Friend, friends } from '../../../store/others/friends';
import { useFresh } from '../../../store/reading';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { useMask } from '../../kit/mask';
import { OriginDialog } from '../../kit/OriginDialog';
import { Private } from '../../kit/Private';
import { Remark } from '../../kit/Remark';
import { SkeletonRows } from '../../kit/Skeleton';
import { TextField } from '../../kit/TextField';
import { useLong } from '../../kit/useLong';
import { PetAvatar } from '../../pet/PetAvatar';
import type { GroupDialogProps } from '../detail/dialogs';
import { useOpenGroup } from '../detail/openGroup';
import { useKept } from '../useKept';
import { useRun } from '../useRun';

const GROUPS_EACH = 10;

/** The friends who can be asked into a group. Two people may have one name: a member is known by their id. */
function invitable(all: readonly Friend[], members: readonly { id: Id }[], search: string): Friend[] {
  const inside = new Set(members.map(({ id }) => id));
  const wanted = searchable(search);
  return all.filter(({ user_id, name }) => !inside.has(user_id) && searchable(name).includes(wanted));
}

/** Asks friends into the group, one by one. */
export function AddFriend({ onClose }: GroupDialogProps) {
  const t = useT();
  const { detail } = useOpenGroup();
  const { id } = detail.group;
  const [search, setSearch] = useKept('friend', '');
  const [invited, setInvited] = useKept<readonly Id[]>(`invited:${id}`, []);
  const { run, busy, said } = useRun();
  useFresh(friends);
  const { value, failed, error } = friends.use();
  const shown = value && invitable(value.friends, detail.members, search);
  const invite = async ({ friendship_id }: Friend) => {
    if (await run(() => window.api.groups.invite(id, friendship_id))) setInvited([...invited, friendship_id]);
  };
  return (
    <OriginDialog onClose={onClose} z={60} title={t('groups.addFriend')} className="group-dialog">
      <div className="group-dialog-search">
        <TextField
          label={t('groups.invite.search')}
          value={search}
          onChange={setSearch}
          start={<Icon name="search" size={16} />}
          clears
          isPrivate
          autoComplete="off"
        />
        {said() && <Remark tone="wrong">{said()}</Remark>}
      </div>
      <div className="group-dialog-body">
        {!shown && (failed ? <ApiErrorNotice error={error} onRetry={friends.refresh} /> : <Waiting />)}
        {shown?.length === 0 && <p className="groups-empty">{t('groups.invite.none')}</p>}
        {shown && shown.length > 0 && (
          <ul className="group-friends">
            {shown.map((friend) => (
              <FriendLine
                key={friend.friendship_id}
                friend={friend}
                invited={invited.includes(friend.friendship_id)}
                busy={busy}
                onInvite={() => void invite(friend)}
              />
            ))}
          </ul>
        )}
      </div>
    </OriginDialog>
  );
}

const Waiting = () => useLong() && <SkeletonRows height={44} />;

interface FriendLineProps {
  friend: Friend;
  invited: boolean;
  busy: boolean;
  onInvite: () => void;
}

function FriendLine({ friend, invited, busy, onInvite }: FriendLineProps) {
  const t = useT();
  const mask = useMask();
  const { name, pet, at_group_limit } = friend;
  const limit = at_group_limit ? t('groups.invite.limit', { n: GROUPS_EACH }) : undefined;
  const text = t(invited ? 'groups.invite.invited' : 'groups.invite.send');
  return (
    <li>
      <span aria-hidden>
        <PetAvatar pet={othersPetLook(pet)} name={name} size={28} />
      </span>
      <div>
        <Private value={name} className="cut" />
        {limit && <small className="text-warning">{limit}</small>}
      </div>
      <Button
        size="sm"
        look={invited ? 'bare' : undefined}
        aria-label={`${text}: ${mask(name)}`}
        blocked={limit}
        disabled={invited || busy}
        onClick={onInvite}
      >
        {invited && <Icon name="check" size={14} />}
        {text}
      </Button>
    </li>
  );
}
