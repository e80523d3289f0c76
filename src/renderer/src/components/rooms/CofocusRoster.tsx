/*
 * Draws the other members as a row of pets that opens the full list, or a line of text where there
 * is nobody else. The test for who is the user is made here and handed to the dialog, so the row
 * and the list agree.
 */
import { useState } from 'react';
import { memberLabel, onStreamName } from '../../../../shared/memberNames';
import { othersPetLook } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import type { RoomMember } from '../../store/others/roomMembers';
import { useRoomMembers } from '../../store/others/roomMembers';
import { useT } from '../../useT';
import { useStreamerMode } from '../kit/mask';
import { Press } from '../kit/Press';
import { Tip } from '../kit/Tip';
import { OthersPet } from '../pet/OthersPet';
import { RosterDialog } from './RosterDialog';

/** So many stand in the row; the others are counted. */
const MOST = 10;

/** The others in the room, in a row. It opens the list of all. */
export function CofocusRoster({ size = 40 }: { size?: number }) {
  const t = useT();
  const { everyone, selfId } = useRoomMembers();
  const streaming = useStreamerMode();
  // An empty first name falls back to the account's name too, as it would not with a check for
  // null alone.
  const ownName = useTovrin(({ account }) => account?.firstName || account?.name || '');
  const works = useTovrin(({ activeId, sessionTasks }) => activeId !== null || sessionTasks.length > 0);
  const [open, setOpen] = useState(false);
  // The id decides where it is known, and the name only while it is null.
  const isSelf = ({ id, name }: RoomMember) => (selfId === null ? name === ownName : id === selfId);
  // A single member is taken to be the user without comparing anything.
  const others = everyone.length > 1 ? everyone.filter((member) => !isSelf(member)) : [];
  if (others.length === 0) {
    return <p className="roster-alone">{t(works ? 'focus.roster.aloneWorking' : 'focus.roster.aloneFree')}</p>;
  }
  // With 13 others, 10 pets are drawn and the chip says 3. With 10 or fewer this is zero or
  // negative, and there is no chip.
  const more = others.length - MOST;
  return (
    <>
      <Press className="roster" aria-label={t('focus.roster.openTip')} onClick={() => setOpen(true)}>
        {others.slice(0, MOST).map((member) => (
          <Tip key={member.id} text={memberLabel(member, streaming) ?? t('focus.roster.openTip')}>
            <OthersPet pet={othersPetLook(member.pet)} size={size} label={onStreamName(member, streaming) ?? ''} />
          </Tip>
        ))}
        {more > 0 && <span className="chip num">{t('focus.roster.more', { n: more })}</span>}
      </Press>
      {open && <RosterDialog everyone={everyone} isSelf={isSelf} onClose={() => setOpen(false)} />}
    </>
  );
}
