/*
 * Lists the sessions of the open group and holds the state of the three dialogs above it: details,
 * joining and deleting. The rooms come from the reading that roomsOf gives for the group, which
 * the dialogs can refresh or change as well. One run, page, serves opening errors and direct
 * deletion and is handed to the detail dialog too. Its error text therefore appears in that dialog
 * while it is open, and above the list otherwise.
 */
import { type Ref, useRef, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import {
  canDelete,
  type GroupRoom,
  loseRoom,
  type RoomDetail,
  readRoomDetail,
  roomsOf,
} from '../../../store/others/groupRooms';
import { useFresh } from '../../../store/reading';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Button } from '../../kit/Button';
import { Dropdown } from '../../kit/Dropdown';
import { Icon } from '../../kit/Icon';
import { Press } from '../../kit/Press';
import { Remark } from '../../kit/Remark';
import { SkeletonRows } from '../../kit/Skeleton';
import { useLong } from '../../kit/useLong';
import { useReflow } from '../../kit/useReflow';
import { useOpenGroup } from '../detail/openGroup';
import { useKept } from '../useKept';
import { useRun } from '../useRun';
import { DeleteSession } from './DeleteSession';
import { JoinDialog } from './JoinDialog';
import { ROOM_SORTS, type RoomSort, sortRooms } from './order';
import { SessionDialog } from './SessionDialog';
import { SessionRing } from './SessionRing';
import { JoinOrHere, Origin, useNamed } from './SessionSigns';

/** Events there are told live; the time that is left is not. */
const EVERY_MS = 15_000;

/** The sessions in which members focus side by side now. */
export function SessionsTab() {
  const t = useT();
  const { detail, wayTo } = useOpenGroup();
  const { id: groupId } = detail.group;
  const reading = roomsOf(groupId);
  useFresh(
    { refresh: reading.refresh },
    useTovrin((state) => state.roomsPulse),
    EVERY_MS,
  );
  const { value: known, failed, error } = reading.use();
  const [sort, setSort] = useKept<RoomSort>('rooms', 'default');
  const page = useRun({ fades: true });
  const [opened, setOpened] = useState<RoomDetail>();
  const [joining, join] = useState<GroupRoom>();
  const [deleting, ask] = useState<GroupRoom>();
  // While a timer runs, nothing invites to stop it.
  const invites = useTovrin(({ timer, groupRoom }) => timer?.kind !== 'focus' && !groupRoom);

  // Counts the presses. It is a ref because a new number needs no redraw and must be readable by
  // requests that are still under way.
  const last = useRef(0);
  /** The one that was pressed last opens. */
  const open = async (id: Id) => {
    last.current += 1;
    // Each request remembers its own number. If A is pressed as 1 and B as 2, a late answer for A
    // finds 2 in the ref and is dropped.
    const nth = last.current;
    try {
      const room = readRoomDetail(await window.api.groups.roomDetail(groupId, id));
      // The dialog opens only with the answer in hand, so it has people to show from its first
      // render.
      if (nth === last.current) setOpened(room);
    } catch (error) {
      // An error of a press that was overtaken stays silent. The list is refreshed either way,
      // since a failure can mean that its row is out of date.
      if (nth === last.current) page.refuse(error);
      void reading.refresh();
    }
  };
  const row = useReflow();
  const named = useNamed();
  // Shared by direct deletion, the delete dialog and the detail dialog. The id is compared with
  // what is open at this moment, because another session may have been opened while the request
  // ran.
  const gone = (id: Id) => {
    setOpened((now) => (now?.id === id ? undefined : now));
    loseRoom(groupId, id);
  };
  /** A session with people in it needs a yes; an empty one just goes. */
  const remove = (room: GroupRoom) => {
    // The count is the one last heard of: that of the row, or that of the detail dialog when the
    // press comes from there.
    if (room.participants > 0) return ask(room);
    void page.run(async () => {
      // The room leaves the list only after this has succeeded. A refusal throws, skips gone and
      // is left to page.
      await window.api.groups.deleteRoom(groupId, room.id);
      gone(room.id);
    });
  };
  // Undefined until the first answer. Names are filled in before sorting, so that sorting by name
  // follows the labels on screen.
  const shown = known && sortRooms(known.rooms.map(named), sort, t.lang);
  const create = wayTo('createSession');
  return (
    <>
      <div className="groups-tools">
        <Dropdown
          size="sm"
          ariaLabel={t('groups.discover.sortBy')}
          value={sort}
          options={ROOM_SORTS.map((value) => ({ value, label: t(`groups.session.sort.${value}`) }))}
          onChange={(next) => setSort(next as RoomSort)}
        />
        {known?.canCreate && (
          <Button size="sm" className="ml-auto" onClick={() => create(undefined)}>
            <Icon name="add" size={14} />
            {t('groups.session.create')}
          </Button>
        )}
      </div>
      {page.said() && !opened && <Remark tone="wrong">{page.said()}</Remark>}
      {!known && (failed ? <ApiErrorNotice error={error} onRetry={reading.refresh} /> : <Waiting />)}
      {shown?.length === 0 && <p className="groups-empty">{t('groups.session.none')}</p>}
      <ul className="sessions">
        {shown?.map((room, at) => (
          <SessionRow
            key={room.id}
            ref={row(String(room.id))}
            room={room}
            main={invites && at === 0}
            busy={page.busy}
            onOpen={() => open(room.id)}
            onJoin={() => join(room)}
            onDelete={canDelete(room, known?.isOwner) ? () => remove(room) : undefined}
          />
        ))}
      </ul>
      {opened && (
        <SessionDialog
          key={opened.id}
          first={opened}
          page={page}
          onJoin={join}
          onDelete={remove}
          onGone={() => gone(opened.id)}
          onClose={() => setOpened(undefined)}
        />
      )}
      {deleting && <DeleteSession room={deleting} onDeleted={() => gone(deleting.id)} onClose={() => ask(undefined)} />}
      {joining && <JoinDialog room={joining} onClose={() => join(undefined)} />}
    </>
  );
}

/**
 * Draws nothing as long as useLong is false, so a wait does not have to flash a skeleton at once.
 */
const Waiting = () => useLong() && <SkeletonRows count={3} height={76} gap={8} />;

interface SessionRowProps {
  ref: Ref<HTMLLIElement>;
  room: GroupRoom;
  /**
   * True for the first row at most, and only while no focus timer runs and the user is in no group
   * session.
   */
  main: boolean;
  /**
   * Disables joining and deleting, but not opening.
   */
  busy: boolean;
  onOpen: () => void;
  onJoin: () => void;
  /**
   * Left out when the user may not delete this session; the row then has no such button.
   */
  onDelete?: () => void;
}

function SessionRow({ ref, room, main, busy, onOpen, onJoin, onDelete }: SessionRowProps) {
  const t = useT();
  // A timed session without remaining has not begun. The kind is checked as well, because a
  // timeless one may lack remaining without waiting for anything.
  const waits = room.kind === 'timed' && room.remaining === undefined;
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: its name is a button, whose press arrives here too.
    <li ref={ref} className={`session ${room.participants > 0 ? 'is-live' : ''}`} onClick={onOpen}>
      <SessionRing room={room} />
      <div className="session-what">
        <p className="session-title">
          <Press className="cut">{room.name}</Press>
          <Origin {...room} />
        </p>
        <p className="group-count">
          {t('groups.session.focusingN', { n: room.participants })}
          {waits && ` · ${t('groups.session.notStarted')}`}
        </p>
      </div>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: only keeps the presses of its buttons from the row. */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: see above. */}
      <div className="session-do" onClick={(event) => event.stopPropagation()}>
        <JoinOrHere {...{ room, main, busy, onJoin }} />
        {onDelete && (
          <Button
            size="sm"
            look="bare"
            aria-label={`${t('groups.session.del')}: ${room.name}`}
            disabled={busy}
            onClick={onDelete}
          >
            {t('groups.session.del')}
          </Button>
        )}
      </div>
    </li>
  );
}
