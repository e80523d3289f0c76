import { memo, type Ref } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import type { Friend } from '../../../store/others/friends';
import { friendPresence } from '../../../store/others/presence';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { Menu } from '../../kit/Menu';
import { useMask } from '../../kit/mask';
import { Press } from '../../kit/Press';
import { Private } from '../../kit/Private';
import { Row } from '../../kit/Row';
import { PetAvatar } from '../../pet/PetAvatar';
import { AboutRow, type FriendAction, TOGETHER } from './actions';
import { GrowthChips } from './GrowthChips';

interface FriendRowProps {
  ref?: Ref<HTMLLIElement>;
  friend: Friend;
  offline: boolean;
  leaving: boolean;
  /** Opens their profile. */
  onView: (user: Friend['user_id']) => void;
  onAct: (asked: Asked) => void;
}

/** An action with a friend, as the user has asked for it. */
export interface Asked {
  action: FriendAction;
  friend: Friend;
}

/** All friends are told of anew whenever one of them comes or goes. */
const isSame = (a: FriendRowProps, b: FriendRowProps) =>
  a.offline === b.offline && a.leaving === b.leaving && JSON.stringify(a.friend) === JSON.stringify(b.friend);

/** A friend: whether they are there, how they are doing, and what can be done together. */
export const FriendRow = memo(function FriendRow({ ref, friend, offline, leaving, onView, onAct }: FriendRowProps) {
  const t = useT();
  const view = () => onView(friend.user_id);
  const named = useMask()(friend.name);
  const { dim, focusing, tipKey } = friendPresence(friend, offline);
  const presence = tipKey && t(tipKey);
  /** There is one of each in every row. */
  const press = (action: FriendAction, tip: string) => ({
    label: `${tip}: ${named}`,
    tip,
    disabled: offline,
    onClick: () => onAct({ action, friend }),
  });
  return (
    <li ref={ref} className={`friend-row ${dim ? 'is-away' : ''} ${leaving ? 'is-leaving' : ''}`}>
      <Press
        className={`friend-home ${focusing ? 'is-focusing' : ''}`}
        tip={presence ?? t('friends.viewProfile')}
        aria-label={`${t('friends.viewProfile')}: ${named}`}
        aria-description={presence}
        disabled={offline}
        onClick={view}
      >
        <PetAvatar pet={othersPetLook(friend.pet)} name={friend.name} size={44} />
      </Press>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the pet is the button for the keyboard. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: see above. */}
      <div onClick={offline ? undefined : view}>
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
      {TOGETHER.map(({ action, icon, text }) => (
        <IconButton key={action} icon={icon} {...press(action, t(text))} />
      ))}
      {offline ? (
        <IconButton icon="more" label={`${t('friends.more')}: ${named}`} tip={t('friends.more')} disabled />
      ) : (
        <Menu label={`${t('friends.more')}: ${named}`} tip={t('friends.more')} className="icon-btn" width={200}>
          {({ close }) => {
            const about = {
              whom: friend,
              onAct(action: FriendAction) {
                close();
                onAct({ action, friend });
              },
            };
            return (
              <>
                <Row
                  icon={<Icon name="friends" size={16} />}
                  label={t('friends.viewProfile')}
                  onClick={() => {
                    close();
                    view();
                  }}
                />
                <AboutRow action="mute" {...about} />
                <AboutRow action="remove" {...about} />
                <AboutRow action="block" danger {...about} />
              </>
            );
          }}
        </Menu>
      )}
    </li>
  );
}, isSame);
