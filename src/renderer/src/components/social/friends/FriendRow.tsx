import type { Ref } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { Menu } from '../../kit/Menu';
import { useMask } from '../../kit/mask';
import { Private } from '../../kit/Private';
import { Row } from '../../kit/Row';
import { Tip } from '../../kit/Tip';
import { PetAvatar } from '../../pet/PetAvatar';
import type { FriendAction } from './FriendDialog';
import type { Friend } from './friends';
import { GrowthChips } from './GrowthChips';
import { muteLevel } from './mutes';
import { friendPresence } from './presence';

interface FriendRowProps {
  ref?: Ref<HTMLLIElement>;
  friend: Friend;
  offline: boolean;
  leaving: boolean;
  onAct: (action: FriendAction) => void;
}

const MUTED = ['', 'text-warning', 'text-danger'];

/** A friend: whether they are there, how they are doing, and what can be done together. */
export function FriendRow({ ref, friend, offline, leaving, onAct }: FriendRowProps) {
  const t = useT();
  const named = useMask()(friend.name);
  const { dim, focusing, tipKey } = friendPresence(friend, offline);
  const presence = tipKey && t(tipKey);
  /** There is one of each in every row. */
  const press = (action: FriendAction, tip: string) => ({
    label: `${tip}: ${named}`,
    tip,
    disabled: offline,
    onClick: () => onAct(action),
  });
  return (
    <li ref={ref} className={`friend-row ${dim ? 'is-away' : ''} ${leaving ? 'is-leaving' : ''}`}>
      <Tip text={presence} className="friend-tip">
        <span
          className={`friend-home ${focusing ? 'is-focusing' : ''}`}
          {...(presence ? { role: 'img', 'aria-label': presence } : { 'aria-hidden': true })}
        >
          <PetAvatar pet={othersPetLook(friend.pet)} name={friend.name} size={44} />
        </span>
      </Tip>
      <div>
        <span className="friend-name">
          <Private value={friend.name} className="cut" />
          {focusing && (
            <span className="friend-now">
              <span className="dot" />
              {t('friends.focusing')}
            </span>
          )}
        </span>
        <GrowthChips {...friend} />
      </div>
      <IconButton icon="cheer" {...press('cheer', t('friends.cheer'))} />
      <IconButton icon="coop_sky" {...press('sky', t('coop.askForSky'))} />
      {offline ? (
        <IconButton icon="more" label={`${t('friends.more')}: ${named}`} tip={t('friends.more')} disabled />
      ) : (
        <Menu label={`${t('friends.more')}: ${named}`} tip={t('friends.more')} className="icon-btn" width={200}>
          {({ close }) => {
            const act = (action: FriendAction) => () => {
              close();
              onAct(action);
            };
            return (
              <>
                <Row
                  icon={<Icon name="mute_friend" size={16} className={MUTED[muteLevel(friend.friendship_id)]} />}
                  label={t('friends.mute')}
                  onClick={act('mute')}
                />
                <Row
                  icon={<Icon name="remove_friend" size={16} />}
                  label={t('friends.remove')}
                  onClick={act('remove')}
                />
                <Row
                  icon={<Icon name="block" size={16} />}
                  label={t('friends.block')}
                  tint="var(--color-danger)"
                  onClick={act('block')}
                />
              </>
            );
          }}
        </Menu>
      )}
    </li>
  );
}
