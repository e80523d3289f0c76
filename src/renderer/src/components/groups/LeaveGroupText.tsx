import type { Id } from '../../store/company';
import { useTovrin } from '../../store/index';
import { useFresh } from '../../store/reading';
import { useT } from '../../useT';
import { coop } from '../sky/shared/coop';
import type { CoopState } from '../sky/shared/state';

interface LeaveGroupTextProps {
  groupId: Id;
  name: string;
}

/** What leaving ends: the user's part in the sky that the group fills, and their seat in its session. */
export function leaveNotes(state: Pick<CoopState, 'challenges'> | undefined, groupId: Id, inRoomOfGroup?: Id) {
  return {
    expedition:
      state?.challenges.some(
        (sky) => sky.category === 'group' && sky.studyGroupId === groupId && !sky.abandoned && sky.state === 'active',
      ) ?? false,
    room: inRoomOfGroup === groupId,
  };
}

/** Asks whether to leave, and says what ends with it. */
export function LeaveGroupText({ groupId, name }: LeaveGroupTextProps) {
  const t = useT();
  useFresh(coop);
  const { value } = coop.use();
  const { expedition, room } = leaveNotes(
    value,
    groupId,
    useTovrin((state) => state.groupRoom?.groupId),
  );
  return (
    <span className="leave-text">
      <span>{t('groups.leaveConfirm', { name })}</span>
      {expedition && <span>{t('groups.leaveConfirmSky')}</span>}
      {room && <span>{t('groups.leaveConfirmRoom')}</span>}
    </span>
  );
}
