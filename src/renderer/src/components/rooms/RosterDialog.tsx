/*
 * Lists everybody in a room with their pets and hides names while the user streams. The caller's
 * isSelf steers the order, how a name is shown and the note beside it.
 */
import { byName } from '../../../../shared/locale';
import './rooms.css';
import { onStreamName } from '../../../../shared/memberNames';
import { othersPetLook } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import type { RoomMember } from '../../store/others/roomMembers';
import { useT } from '../../useT';
import { MASK, useStreamerMode } from '../kit/mask';
import { OriginDialog } from '../kit/OriginDialog';
import { OthersPet } from '../pet/OthersPet';

interface RosterDialogProps {
  everyone: readonly RoomMember[];
  isSelf: (member: RoomMember) => boolean;
  onClose: () => void;
}

/** Everybody in the room: the user first, then the others by name. */
export function RosterDialog({ everyone, isSelf, onClose }: RosterDialogProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const streaming = useStreamerMode();
  // Sorts a copy, as the list is readonly. If a is the user and b is not, 0 - 1 puts a first;
  // between two others the difference is 0, and the names decide in the user's language.
  const rows = everyone.toSorted((a, b) => Number(isSelf(b)) - Number(isSelf(a)) || byName(lang)(a.name, b.name));
  const title = t('focus.roster.title', { n: everyone.length });
  return (
    <OriginDialog onClose={onClose} z={70} title={title} className="room-dialog">
      <ul className="room-people">
        {rows.map((member) => {
          const self = isSelf(member);
          // The mask stands in where no name may be shown. The bold line prefers the pet's name,
          // but not while streaming, and an empty one falls through to this.
          const shown = onStreamName(member, streaming, self) ?? MASK;
          return (
            <li key={member.id}>
              <OthersPet pet={othersPetLook(member.pet)} size={30} label="" />
              <span className="min-w-0">
                <b className="cut">{(!streaming && member.petName) || shown}</b>
                {(self || (!streaming && member.petName)) && (
                  <small className="cut">{self ? t('focus.roster.you') : shown}</small>
                )}
              </span>
            </li>
          );
        })}
      </ul>
    </OriginDialog>
  );
}
