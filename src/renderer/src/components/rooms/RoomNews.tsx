import { listed } from '../../../../shared/joined';
import { onStreamName } from '../../../../shared/memberNames';
import { useRoomMembers, useRoomNews } from '../../store/others/roomMembers';
import { useT } from '../../useT';
import { useStreamerMode } from '../kit/mask';

/** Says who is in the room to those who do not see the pets, and again whenever somebody comes or goes. */
export function RoomNews() {
  const t = useT();
  const streaming = useStreamerMode();
  useRoomNews();
  const { everyone, selfId } = useRoomMembers();
  const names = everyone.flatMap((member) => (member.id === selfId ? [] : (onStreamName(member, streaming) ?? [])));
  return (
    <p className="sr-only" role="status">
      {names.length > 0 && t('focus.withMembers', { names: listed(names, t.lang) })}
    </p>
  );
}
