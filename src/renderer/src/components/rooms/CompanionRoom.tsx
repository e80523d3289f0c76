import './rooms.css';
import { useTovrin } from '../../store/index';
import { useRoomMembers } from '../../store/others/roomMembers';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';
import { useWindowSize } from '../kit/useWindowSize';
import { RoomVillage } from '../village/RoomVillage';
import { useStageSwitch } from '../village/useStageSwitch';
import { CofocusRoster } from './CofocusRoster';
import { RoomNews } from './RoomNews';

/** Above the stage is the music, below it the row with the group's name. */
const AROUND = 40 + 30;

/** The user's room on the desktop. */
export function CompanionRoom() {
  const { width, height } = useWindowSize();
  const { everyone, selfId } = useRoomMembers();
  return (
    <div className="companion-room">
      <RoomVillage
        members={everyone}
        meId={selfId}
        maxHeight={Math.max(120, height - AROUND)}
        maxWidth={Math.max(160, width - 12)}
      />
    </div>
  );
}

/** Which room it is, who else is there, and the other way to show it. */
export function CompanionRoomRow({ shown }: { shown: boolean }) {
  const t = useT();
  const name = useTovrin(({ groupRoom }) => groupRoom?.groupName ?? '');
  const { asVillage, icon, label, flip } = useStageSwitch();
  return (
    <div className={`companion-room-row ${shown ? '' : 'is-hidden'}`}>
      <div className="float">
        <span className="cut">{t('focus.village.inGroup', { name })}</span>
        <IconButton label={label} icon={icon} className="round" onClick={flip} />
      </div>
      {!asVillage && <CofocusRoster size={28} />}
      <RoomNews />
    </div>
  );
}
