/*
 * Draws the people of a session as rows with pet, name and task, or a single sentence when there
 * is nobody. The user's own id and title come from the store, the rest from the prop.
 */
import { othersPetLook } from '../../../../../shared/pet/look';
import { useTovrin } from '../../../store/index';
import { type RoomPerson, withOwnWorking } from '../../../store/others/groupRooms';
import { workingTitle } from '../../../store/publicProfile';
import { useT } from '../../../useT';
import { Private, PrivateLine } from '../../kit/Private';
import { PetAvatar } from '../../pet/PetAvatar';

/** The people in a session, and their tasks. */
export function GroupSessionPeople({ people }: { people: readonly RoomPerson[] }) {
  const t = useT();
  const myId = useTovrin((state) => state.account?.id);
  // Subscribing to the title here redraws the list when the user's own task changes, without
  // another reading of the room.
  const working = useTovrin(workingTitle);
  // This has to stay below the hooks: React needs the same ones when the list turns from empty to
  // filled.
  if (people.length === 0) return <p className="session-nobody">{t('groups.session.empty')}</p>;
  return (
    <ul className="room-people">
      {withOwnWorking(people, myId, working).map((person) => (
        <li key={person.id}>
          <PetAvatar pet={othersPetLook(person.pet)} name={person.name} size={28} />
          <span className="min-w-0">
            <b className="cut">
              <PrivateLine streamName={person.streamName} render={(hidden) => hidden(person.name)} />
            </b>
            <small className="cut">
              {person.working ? <Private value={person.working} /> : t('groups.session.freeFocus')}
            </small>
          </span>
        </li>
      ))}
    </ul>
  );
}
