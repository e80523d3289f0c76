import type { ComponentProps } from 'react';
import type { Id } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { coop } from '../../store/others/coop';
import type { CoopState } from '../../store/others/coopState';
import { useFresh } from '../../store/reading';
import { useT } from '../../useT';
import { Question } from '../kit/Question';

/** The losses when the user leaves: their part in the sky that the group fills, and their seat in its session. */
function leaveNotes(state: Pick<CoopState, 'challenges'> | undefined, groupId: Id, inRoomOfGroup?: Id) {
  return {
    expedition:
      state?.challenges.some(
        (sky) => sky.category === 'group' && sky.studyGroupId === groupId && !sky.abandoned && sky.state === 'active',
      ) ?? false,
    room: inRoomOfGroup === groupId,
  };
}

function LeaveGroupText({ id: groupId, name }: LeaveQuestionProps['group']) {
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

interface LeaveQuestionProps extends Pick<ComponentProps<typeof Question>, 'error' | 'onClose'> {
  group: { id: Id; name: string };
  /** As the `onYes` of a question. */
  leave: ComponentProps<typeof Question>['onYes'];
}

/** Asks whether to leave, and says what ends with it. */
export function LeaveQuestion({ group: { id, name }, error, leave, onClose }: LeaveQuestionProps) {
  const t = useT();
  return (
    <Question
      title={t('groups.leave')}
      yes={t('groups.leave')}
      no={t('groups.back')}
      danger
      z={60}
      error={error}
      onYes={leave}
      onClose={onClose}
    >
      <LeaveGroupText id={id} name={name} />
    </Question>
  );
}
