/*
 * Stacks what belongs to a room besides its stage: the group, the switch between two ways to show
 * it, the others present, the plan and the spoken news. The group comes from the store and the way
 * to show it from the stage switch, and the roster appears only when the room is not shown as a
 * village.
 */
import './rooms.css';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { useWays } from '../panel/ways';
import { useStageSwitch } from '../village/useStageSwitch';
import { CofocusRoster } from './CofocusRoster';
import { RoomNews } from './RoomNews';
import { SessionChecklist } from './SessionChecklist';

/** Under the pets of a room: which group it is, how the room shows, and what the user has planned for it. */
export function RoomLines() {
  const t = useT();
  const group = useTovrin(({ groupRoom }) => groupRoom?.groupId);
  const name = useTovrin(({ groupRoom }) => groupRoom?.groupName ?? '');
  const { asVillage, icon, label, flip } = useStageSwitch();
  const toSocial = useWays().wayTo('social');
  // Without a group there is nowhere to go, and the same words then stand in a plain span instead
  // of a button.
  const open = group !== undefined ? () => toSocial({ group, at: 'sessions' }) : undefined;
  const where = t('focus.village.inGroup', { name });
  return (
    <div className="room-lines">
      <div className="room-pills">
        {open ? (
          <Button tip={t('focus.inGroupTip')} className="cut" onClick={open}>
            {where}
          </Button>
        ) : (
          <span className="btn cut">{where}</span>
        )}
        <Button look="bare" onClick={flip}>
          <Icon name={icon} size={14} />
          {label}
        </Button>
      </div>
      {!asVillage && <CofocusRoster />}
      <SessionChecklist />
      <RoomNews />
    </div>
  );
}
