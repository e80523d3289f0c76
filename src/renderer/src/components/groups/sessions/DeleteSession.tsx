import type { GroupRoom } from '../../../store/others/groupRooms';
import { useT } from '../../../useT';
import { Question } from '../../kit/Question';
import { useOpenGroup } from '../detail/openGroup';
import { useRun } from '../useRun';

interface DeleteSessionProps {
  room: GroupRoom;
  onDeleted: () => void;
  onClose: () => void;
}

/** Those who focus there are put out. */
export function DeleteSession({ room, onDeleted, onClose }: DeleteSessionProps) {
  const t = useT();
  const { id: groupId } = useOpenGroup().detail.group;
  const { run, said } = useRun();
  const { id, name, participants } = room;
  const remove = async () => {
    const done = await run(() => window.api.groups.deleteRoom(groupId, id));
    if (done) onDeleted();
    return done;
  };
  return (
    <Question
      title={t('groups.session.delConfirmTitle')}
      yes={t('groups.session.del')}
      no={t('groups.cancel')}
      danger
      z={70}
      error={said()}
      onYes={remove}
      onClose={onClose}
    >
      {t('groups.session.delConfirmBody', { n: participants, name })}
    </Question>
  );
}
