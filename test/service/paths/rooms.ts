/*
 * Keeps the focus rooms of groups and answers the calls to list, open, join and leave them and to
 * credit the time spent there. No timer runs: roomsOf clears ended rooms and silent people
 * whenever the list is read, so code that needs the present state has to go through it and not
 * through group.rooms. Routes under /rooms/:room name a room by its id, while those under /room
 * let current pick one. Both kinds work on the same rooms and seat people through enter.
 */
import { isDay } from '../../../src/shared/days';
import { finite, type Json, text } from '../../../src/shared/read';
import type { Faces } from '../faces';
import type { Group, Room } from '../group';
import type { Live } from '../live';
import type { Person } from '../people';
import { invalid, type Reply, refuse, reply } from '../router';
import type { Groups } from './groups';

/** A person who has not been heard of for so long is not in the room any more. */
const SILENT_MS = 120_000;

interface Parts {
  live: Live;
  faces: Faces;
  groups: Groups;
  /** The task that a person works on, as far as they tell. */
  workOf(person: Person): unknown;
  /** Somebody has focused in a room for so long. */
  onCredit(group: Group, person: Person, seconds: number): void;
}

/** The rooms in which the members of a group focus side by side. */
export function roomPaths({ live, faces, groups, workOf, onCredit }: Parts) {
  // Counts across all groups, so two rooms of different groups do not share an id.
  let ids = 0;

  // Null means that no clock is running, for a timeless room or a timed one that nobody has
  // entered yet; 0 means that the time is up. A room of 25 minutes that began 10 minutes ago has
  // 1500 - 600 = 900 seconds left.
  const remaining = ({ kind, minutes, began }: Room) =>
    kind === 'timed' && began !== null
      ? Math.max(0, Math.round((minutes ?? 0) * 60 - (Date.now() - began) / 1000))
      : null;

  // The new room is empty and its clock stands still until enter seats the first person. The
  // default room goes to the front of the list, others to the end.
  function open(group: Group, creator: Person, form: Pick<Room, 'name' | 'kind' | 'minutes'>, isDefault = false): Room {
    ids += 1;
    const room: Room = { ...form, id: ids, began: null, creator, isDefault, people: new Map() };
    group.rooms = isDefault ? [room, ...group.rooms] : [...group.rooms, room];
    return room;
  }

  /** The rooms that are there now: one that is always open, and those whose time has not run out. */
  function roomsOf(group: Group): Room[] {
    // Makes the default room on the first read, and again should it ever be missing from the list.
    if (!group.rooms.some(({ isDefault }) => isDefault)) {
      open(group, group.owner, { name: 'Open room', kind: 'timeless', minutes: null }, true);
    }
    // Compares with 0 exactly, because null has to survive: it marks rooms without a running
    // clock, the default one among them.
    group.rooms = group.rooms.filter((room) => remaining(room) !== 0);
    for (const { people } of group.rooms) {
      // Joining and heartbeats renew the time compared here. A Map allows the entry being visited
      // to be deleted during the loop.
      for (const [person, heard] of people) if (Date.now() - heard > SILENT_MS) people.delete(person);
    }
    return group.rooms;
  }

  // Carries no details, just word that something about the group's rooms is different.
  const changed = (group: Group) => live.toGroup(group.id, 'room');
  const asRow = (room: Room, person: Person): Json => ({
    id: room.id,
    name: room.name,
    kind: room.kind,
    minutes: room.minutes,
    remaining: remaining(room),
    participants: room.people.size,
    joined: room.people.has(person),
    isDefault: room.isDefault,
    creatorName: faces.name(room.creator),
    isCreator: room.creator === person,
  });
  const asDetail = (group: Group, room: Room, person: Person): Json => {
    // The head count is dropped from the row because the list of people takes its place.
    const { participants, ...row } = asRow(room, person);
    const people = [...room.people.keys()].map((who) => ({ ...faces.member(who), working: workOf(who) ?? null }));
    return { ...row, isOwner: groups.manages(group, person), people };
  };

  function enter(group: Group, room: Room, person: Person): void {
    // Nobody sits in two rooms.
    for (const other of groups.of(person).flatMap(({ rooms }) => rooms)) other.people.delete(person);
    // Has to follow the loop above, which also clears this very room; the other way round the
    // person would be removed again at once.
    room.people.set(person, Date.now());
    // The first to enter starts the clock and later ones leave it alone, so they share whatever
    // time is left.
    if (room.kind === 'timed') room.began ??= Date.now();
    changed(group);
  }

  // Managers may open as many as they like. Other members need the group's permission and may have
  // one room of their own at a time; since roomsOf drops ended rooms, a finished one no longer
  // counts against them.
  const mayOpen = (group: Group, person: Person) =>
    groups.manages(group, person) ||
    (group.allowMemberSessions && !roomsOf(group).some(({ creator, isDefault }) => creator === person && !isDefault));

  /** A route for one room of a group. */
  const within = (
    pattern: Parameters<Groups['inside']>[0],
    answer: (room: Room, group: Group, person: Person, body: Json) => Reply,
  ) =>
    groups.inside(pattern, (group, person, body, params) => {
      // Ended rooms are already gone from this list, so a late call gets the 410 below. The id is
      // compared as text, so '07' does not find room 7.
      const room = roomsOf(group).find(({ id }) => String(id) === params.room);
      return room ? answer(room, group, person, body) : refuse(410, 'This session is over.');
    });
  const done = () => reply(200, { ok: true });
  // Gives a refusal or undefined, which lets callers return it early or fall through to their own
  // answer with ??.
  const needsDevice = ({ device_id }: Json) =>
    text(device_id) ? undefined : invalid({ device_id: 'Say which device it is.' });

  /** The room that the group's shared session is in: the person's own, else one in which somebody focuses. */
  const current = (group: Group, person: Person) =>
    roomsOf(group).find(({ people }) => people.has(person)) ?? roomsOf(group).find(({ people }) => people.size > 0);
  // Active with joined false means that others are focusing and this person could join them.
  // Without a room the ids and times are null and the list is empty.
  const status = (group: Group, person: Person): Json => {
    const room = current(group, person);
    return {
      id: room?.id ?? null,
      active: room !== undefined,
      joined: room?.people.has(person) ?? false,
      remaining: room ? remaining(room) : null,
      participants: [...(room?.people.keys() ?? [])].map(faces.member),
      me: person.id,
    };
  };

  return {
    routes: [
      groups.inside('GET /api/groups/:id/rooms', (group, person) =>
        reply(200, {
          rooms: roomsOf(group).map((room) => asRow(room, person)),
          canCreate: mayOpen(group, person),
          isOwner: groups.manages(group, person),
        }),
      ),
      groups.inside('GET /api/groups/:id/sessions', (group, person) =>
        reply(200, { sessions: roomsOf(group).map((room) => asRow(room, person)) }),
      ),
      groups.inside('POST /api/groups/:id/rooms', (group, person, { kind, name, minutes }) => {
        // Trimmed before it is measured, so blanks around the name do not count towards the 60
        // characters.
        const title = text(name).trim();
        if (!title || title.length > 60) return invalid({ name: 'Give the session a name.' });
        if (kind !== 'timed' && kind !== 'timeless') return invalid({ kind: 'There is no such session.' });
        if (kind === 'timeless' && !groups.manages(group, person)) return refuse(403, 'Only the owner can do this.');
        // Both limits are allowed. Number.isInteger turns away 22.5 and also the text '30', so the
        // conversion further down cannot meet anything but a number.
        if (kind === 'timed' && !(Number.isInteger(minutes) && finite(minutes, 0) >= 15 && finite(minutes, 0) <= 90)) {
          return invalid({ minutes: 'Choose between 15 and 90 minutes.' });
        }
        if (!mayOpen(group, person)) return refuse(403, 'You cannot open another session now.');
        const room = open(group, person, { name: title, kind, minutes: kind === 'timed' ? Number(minutes) : null });
        changed(group);
        return reply(201, asRow(room, person));
      }),
      within('GET /api/groups/:id/rooms/:room', (room, group, person) => reply(200, asDetail(group, room, person))),
      within('PATCH /api/groups/:id/rooms/:room', (room, group, person, { name }) => {
        // Timed rooms keep the name they were opened with, even for a manager.
        if (room.kind !== 'timeless' || !groups.manages(group, person))
          return refuse(403, 'Only the owner can do this.');
        if (!text(name).trim() || text(name).length > 60) return invalid({ name: 'Choose another name.' });
        room.name = text(name).trim();
        changed(group);
        return reply(200, { name: room.name });
      }),
      within('DELETE /api/groups/:id/rooms/:room', (room, group, person) => {
        const own = groups.manages(group, person) || room.creator === person;
        // The default room stays even for the owner; other rooms may be deleted by a manager or by
        // whoever opened them.
        if (room.isDefault || !own) return refuse(403, 'This session cannot be deleted.');
        group.rooms = group.rooms.filter((each) => each !== room);
        // Names the room that vanished, which the plain 'room' message sent next does not.
        live.toGroup(group.id, 'room-deleted', { room: room.id, group: group.name });
        changed(group);
        return reply(204);
      }),
      within('POST /api/groups/:id/rooms/:room/join', (room, group, person, body) => {
        const refusal = needsDevice(body);
        if (refusal) return refusal;
        enter(group, room, person);
        return reply(200, asDetail(group, room, person));
      }),
      within('POST /api/groups/:id/rooms/:room/heartbeat', (room, _group, person, body) => {
        // Renews the time that roomsOf checks against SILENT_MS. Somebody already dropped for
        // silence is entered again by this.
        room.people.set(person, Date.now());
        return needsDevice(body) ?? done();
      }),
      within('POST /api/groups/:id/rooms/:room/leave', (room, group, person, body) => {
        room.people.delete(person);
        changed(group);
        return needsDevice(body) ?? done();
      }),
      // The time of a room that has ended meanwhile still counts.
      groups.inside('POST /api/groups/:id/rooms/:room/credit', (group, person, { seconds, date, hour }) => {
        const focused = finite(seconds, 0);
        // Accepts from one second up to a full day of 86,400 seconds; a missing length falls back
        // to 0 and is refused.
        if (focused < 1 || focused > 86_400) return invalid({ seconds: 'Say how long it was.' });
        if (!isDay(date)) return invalid({ date: 'There is no such day.' });
        if (!Number.isInteger(hour) || Number(hour) < 0 || Number(hour) > 23)
          return invalid({ hour: 'There is no such hour.' });
        groups.credit(group, person, date, focused, Number(hour));
        onCredit(group, person, focused);
        return done();
      }),

      groups.inside('GET /api/groups/:id/room', (group, person) => reply(200, status(group, person))),
      groups.inside('POST /api/groups/:id/room', (group, person, { minutes, ...body }) => {
        if (finite(minutes, 0) < 1) return invalid({ minutes: 'Say for how long.' });
        const refusal = needsDevice(body);
        if (refusal) return refusal;
        if (!mayOpen(group, person)) return refuse(403, 'You cannot open another session now.');
        const room = open(group, person, { name: faces.name(person), kind: 'timed', minutes: finite(minutes, 0) });
        // Seats the opener at once, so the clock starts with this call. A room made through POST
        // /rooms waits for somebody to join.
        enter(group, room, person);
        return reply(201, status(group, person));
      }),
      groups.inside('POST /api/groups/:id/room/join', (group, person, body) => {
        // Rooms in which nobody sits are passed over, so this answers 410 even while the empty
        // default room is open.
        const room = current(group, person);
        if (!room) return refuse(410, 'This session is over.');
        const refusal = needsDevice(body);
        if (refusal) return refusal;
        enter(group, room, person);
        return reply(200, status(group, person));
      }),
      groups.inside('POST /api/groups/:id/room/leave', (group, person, body) => {
        // Current may pick a room where only others sit; deleting somebody who is not in it
        // changes nothing there.
        current(group, person)?.people.delete(person);
        changed(group);
        return needsDevice(body) ?? done();
      }),
    ],
    /** The rooms that are open in a group. */
    of: roomsOf,
  };
}
