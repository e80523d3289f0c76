/*
 * Shows one session in a dialog and keeps it current while it is open. When roomsPulse in the
 * store moves on, the room is read again, and an answer that it no longer exists ends in onGone.
 * The owner of a timeless session can also rename it here, in a run that belongs to this dialog.
 * Joining and deleting are left to the caller, whose page run supplies their busy state and their
 * error text.
 */
import '../../rooms/rooms.css';
import { type FormEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTovrin } from '../../../store/index';
import {
  canDelete,
  type GroupRoom,
  type RoomDetail,
  readRoom,
  readRoomDetail,
  roomsOf,
} from '../../../store/others/groupRooms';
import { isRoomGone } from '../../../store/rooms';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CloseButton } from '../../kit/CloseButton';
import { OriginDialog } from '../../kit/OriginDialog';
import { Remark } from '../../kit/Remark';
import { TextField } from '../../kit/TextField';
import { useOpenGroup } from '../detail/openGroup';
import { type Run, useRun } from '../useRun';
import { SESSION_NAME_MAX } from './CreateSession';
import { GroupSessionPeople } from './SessionPeople';
import { SessionRing } from './SessionRing';
import { JoinOrHere, Origin, useNamed } from './SessionSigns';

interface SessionDialogProps {
  /** As it was when it was opened. */
  first: RoomDetail;
  /** Runs the actions that the list has too. */
  page: Run;
  onJoin: (room: GroupRoom) => void;
  onDelete: (room: GroupRoom) => void;
  /** It is over. */
  onGone: () => void;
  onClose: () => void;
}

/** A session, and who is in it. */
export function SessionDialog({ first, page, onJoin, onDelete, onGone, onClose }: SessionDialogProps) {
  const t = useT();
  const { id: groupId } = useOpenGroup().detail.group;
  // The prop only seeds this state, so a different room needs a new mount; SessionsTab sees to
  // that by using the room's id as key.
  const [known, setRoom] = useState(first);
  // The label for an unnamed session is added on the way to the screen, not in the state. Renaming
  // such a session therefore starts with that label in the field.
  const room = useNamed()(known);
  // Undefined means that nobody is renaming. An empty string is a field that was cleared: the form
  // stays, with its button disabled.
  const [draft, setDraft] = useState<string>();
  const { run, busy, said, forget } = useRun({ fields: ['name'] });
  const pulse = useTovrin((state) => state.roomsPulse);
  // The pulse at mounting, which is not updated later. The room was read just before, so the first
  // pass of the effect has nothing to ask for.
  const heard = useRef(pulse);
  // SessionsTab passes a new function with each render. As a dependency of the effect it would
  // cause a new request each time.
  const leave = useEffectEvent(onGone);
  // Follows people who come and go meanwhile.
  useEffect(() => {
    if (heard.current === pulse) return;
    // The cleanup clears this at the next pulse and on closing, so a slow older answer can neither
    // replace a newer one nor call leave too late.
    let shown = true;
    window.api.groups.roomDetail(groupId, first.id).then(
      (answer) => {
        // An answer that cannot be read leaves the last known room on screen, and so does an error
        // other than the room being gone.
        const next = readRoomDetail(answer);
        if (shown && next) setRoom(next);
      },
      (error) => shown && isRoomGone(error) && leave(),
    );
    return () => {
      shown = false;
    };
  }, [pulse, groupId, first.id]);

  const rename = (event: FormEvent) => {
    event.preventDefault();
    const name = draft?.trim();
    if (!name) return;
    void run(async () => {
      // The known id goes in first, so readRoom finds one even when the answer has none; an id in
      // the answer would win.
      const answer = readRoom({
        id: room.id,
        ...((await window.api.groups.renameRoom(groupId, room.id, name)) as object),
      });
      // Only the name is merged into the state of this moment, because a pulse may have brought
      // other people while the request ran.
      setRoom((now) => ({ ...now, name: answer?.name || name }));
      setDraft(undefined);
      // The list behind the dialog has its own reading, which would show the old name until its
      // next refresh.
      void roomsOf(groupId).refresh();
    });
  };
  const canRename = room.kind === 'timeless' && room.isOwner;
  const wrong = said('name') ?? said();
  return (
    <OriginDialog onClose={onClose} z={60} ariaLabel={room.name} className="room-dialog session-dialog">
      {(close) => (
        <>
          <header>
            <SessionRing room={room} />
            {draft === undefined ? (
              <div className="session-what">
                <h2>{room.name}</h2>
                <p className="session-marks">
                  <Origin {...room} />
                  {canRename && (
                    <Button
                      size="sm"
                      look="bare"
                      onClick={() => {
                        forget();
                        setDraft(room.name);
                      }}
                    >
                      {t('groups.session.rename')}
                    </Button>
                  )}
                </p>
              </div>
            ) : (
              <form className="session-what field-line found-line" onSubmit={rename}>
                <TextField
                  label={t('groups.session.namePlaceholder')}
                  value={draft}
                  onChange={setDraft}
                  maxLength={SESSION_NAME_MAX}
                  error={wrong}
                  autoFocus
                  autoComplete="off"
                />
                <Button type="submit" busy={busy} disabled={!draft.trim()}>
                  {t('groups.save')}
                </Button>
              </form>
            )}
            <CloseButton onClick={close} />
          </header>
          <GroupSessionPeople people={room.people} />
          {page.said() && <Remark tone="wrong">{page.said()}</Remark>}
          <footer>
            {canDelete(room, room.isOwner) && (
              <Button look="bare" className="text-danger" disabled={page.busy} onClick={() => onDelete(room)}>
                {t('groups.session.del')}
              </Button>
            )}
            <JoinOrHere room={room} main busy={page.busy} onJoin={() => onJoin(room)} />
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
