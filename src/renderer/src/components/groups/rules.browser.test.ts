/*
 * Holds down the rules of groups that can be checked without rendering: orders, waiting times,
 * seats, rights, plans and the drafts of settings. Groups, details and rooms pass through their
 * readers first, so fields that a case leaves out have the readers' defaults. Results are squeezed
 * into lists or short strings of ids, which makes an order readable at a glance. Where a function
 * remembers something between calls, the order of the calls within the test is part of the case.
 */
import { expect, test } from 'vitest';
import type { Task } from '../../../../shared/tasks';
import { type Group, readGroup } from '../../store/others/group';
import { canRemoveMember, type GroupMember, manages, readDetail } from '../../store/others/groupDetail';
import { readRoom } from '../../store/others/groupRooms';
import { pressRefresh } from './detail/useRefreshing';
import { seatSaid } from './detail/useSeat';
import { typedHours } from './hours';
import { filterSortMine, MINE_ORDER } from './list/order';
import { minutesOf, orderMembers } from './members/order';
import { planOf, planOffer, toggle } from './sessions/offer';
import { ROOM_SORTS, sortRooms, windowMinutes } from './sessions/order';
import { generalOf, goalsOf, riskOf, seedDrafts } from './settings/drafts';
import { ownDraft, ownValue } from './settings/limits';
import { takeAutoOpen, weekKey } from './week';

const group = (id: number, more: Partial<Group> = {}) => readGroup({ id, name: `Group ${id}`, ...more }) as Group;

test('downwards is upwards read from the end, ties too; what has no date is the oldest', () => {
  const all = [
    group(2, { createdAt: '2026-01-05', visibility: 'public' }),
    group(9, { createdAt: '2026-01-05' }),
    group(5),
    group(7, { createdAt: '2026-03-01', members: 4 }),
  ];
  const ids = (order: Partial<typeof MINE_ORDER>) =>
    filterSortMine(all, { ...MINE_ORDER, ...order }, 'en').map(({ id }) => id);
  // 7 is from March; 9 and 2 share a day in January, and 5 has no date.
  expect(ids({})).toEqual([7, 9, 2, 5]);
  expect(ids({ dir: 'asc' })).toEqual([5, 2, 9, 7]);
  // Only 7 has a number of members. The others tie and stand in their given order 2, 9, 5 turned
  // round.
  expect(ids({ sort: 'members' })).toEqual([7, 5, 9, 2]);
  expect(ids({ show: 'public' })).toEqual([2]);
});

test('a group is refreshed three times in a minute: the fourth press waits until the first is a minute old', () => {
  let log: readonly number[] = [];
  // Counts in seconds, while `pressRefresh` takes and gives milliseconds. The log it returns has
  // to go into the next call, or earlier presses would be forgotten.
  const press = (at: number) => {
    const { goes, readyAt, log: next } = pressRefresh(log, at * 1000);
    log = next;
    return [goes, readyAt / 1000];
  };
  // At 15 the presses at 0, 5 and 10 are all younger than a minute, so it has to wait until 60. At
  // 60 the first no longer counts, and the next press may come at 65.
  expect([0, 5, 10, 15, 60].map(press)).toEqual([
    [true, 5],
    [true, 10],
    [true, 15],
    [false, 60],
    [true, 65],
  ]);
});

test('the service seats only whose own focus runs, and ends the seat with the session; timeless ones it leaves alone', () => {
  const said = { id: 4, active: true, joined: true, remaining: 600 };
  // The end is counted from now, ten minutes ahead, in line with the 600 seconds that remain in
  // `said`.
  const seat = (kind: 'timed' | 'timeless', id = 4) =>
    ({ id, kind, groupId: 1, groupName: 'Owls', endsAt: Date.now() + 600_000 }) as const;
  const [timed, timeless, elsewhere] = [seat('timed'), seat('timeless'), seat('timed', 5)];
  // What becomes of the seat `now` after an answer about group 1; `focuses` tells whether the
  // user's own focus runs.
  const next = (answer: object, now: ReturnType<typeof seat> | null, focuses = true) =>
    seatSaid(answer, 1, 'Owls', now, focuses);
  expect(next(said, null)).toMatchObject({ id: 4, groupId: 1, kind: 'timed' });
  expect(next(said, null, false)).toBeNull();
  // `toBe` asks for the very same object: an answer that changes nothing must not make a new seat.
  expect(next(said, timed)).toBe(timed);
  expect(next({ ...said, active: false }, timed)).toBeNull();
  // Not being joined does not end a seat while the session is active; the line above shows that
  // its end does.
  expect(next({ ...said, joined: false }, timed)).toBe(timed);
  expect(next({ ...said, remaining: null }, timeless)).toBe(timeless);
  // The answer is about session 4 and the seat is in 5, so it stays.
  expect(next({ ...said, joined: false }, elsewhere)).toBe(elsewhere);
  expect(next({ id: null, active: false }, timed)).toBe(timed);
});

test('the dialog of a commitment opens once for each group and week, which a rest day does not use up', () => {
  const sunday = Date.parse('2027-01-03T12:00:00Z');
  // 3 January 2027 is a Sunday, so its week is named by the Monday before, in the old year; a day
  // later the next week begins.
  expect([sunday, sunday + 86_400_000].map((day) => weekKey(day, 'UTC'))).toEqual(['2026-12-28', '2027-01-04']);
  const ask = (more: object = {}) =>
    takeAutoOpen({ groupId: 3, asked: false, tourSeen: true, restingToday: false, zone: 'UTC', now: sunday, ...more });
  // These come before the asks that succeed, to show that a refused ask leaves the week unused.
  expect([ask({ restingToday: true }), ask({ tourSeen: false }), ask({ asked: true })]).toEqual([false, false, false]);
  // The second ask is for the same group and week and gets nothing; another group and the next
  // week each open once more.
  expect([ask(), ask(), ask({ groupId: 4 }), ask({ now: sunday + 86_400_000 })]).toEqual([true, false, true, true]);
});

test('who runs a group, and whom its owner may remove', () => {
  const detail = readDetail({ group: { id: 1, actingOwner: 7 }, members: [{ id: 7 }], goals: null });
  // Goals that are missing altogether read as 0 and cannot be edited.
  expect(detail?.goals.weekly).toMatchObject({ goalMinutes: 0, editable: false });
  // The acting owner is 7. Without a known user, as with null, nobody manages the group.
  expect([7, 8, null].map((id) => detail && manages(detail.group, id))).toEqual([true, false, false]);
  expect(readDetail({ message: 'No' })).toBeUndefined();
  // Each case lays its own fields over the one member that was read above.
  const member = (more: Partial<GroupMember>) => ({ ...detail?.members[0], ...more }) as GroupMember;
  expect(canRemoveMember(false, member({}))).toBe(false);
  expect(canRemoveMember(true, member({ isOwner: true }))).toBe(false);
  // Somebody who rests stays, even for the owner, unless `restRemovable` is set as in the next
  // case.
  expect(canRemoveMember(true, member({ timeOff: true }))).toBe(false);
  expect(canRemoveMember(true, member({ timeOff: true, restRemovable: true }))).toBe(true);
});

test('a limit that is left empty follows the service, 0 is none', () => {
  // Blank text gives null, which is different from 0. Below 0 and without a number it is 0, and "7
  // days" counts by its leading 7.
  expect(['', ' ', '-3', '7 days', 'x', '0'].map(ownValue)).toEqual([null, null, 0, 7, 0, 0]);
  // The way back into the field: undefined is shown as empty, while 0 must stay visible as "0".
  expect([undefined, 0, 30].map(ownDraft)).toEqual(['', '0', '30']);
});

/**
 * Joins the ids into one string, so that a whole order is compared at once.
 */
const ids = (all: readonly { id: unknown }[]) => all.map(({ id }) => id).join('');

test('members by what they have done: equal ones keep their order both ways, and who rests comes last by name', () => {
  // Zoe has the highest week but rests, so her 900 must not lift her above anybody active.
  const said = [
    { id: 1, name: 'Ada', weekly: 30, joinedAt: '2026-03-01' },
    { id: 2, name: 'Cleo', weekly: 30, joinedAt: '2026-02-01' },
    { id: 3, name: 'Ben', weekly: 90, allTime: 150, activeDays: 0 },
    { id: 4, name: 'Zoe', weekly: 900, timeOff: true },
    { id: 5, name: 'Fay', timeOff: true },
  ];
  const members = readDetail({ group: { id: 1 }, members: said })?.members ?? [];
  const order = (...[sort, dir, chill = false]: ['weekly' | 'name' | 'joined', 'asc' | 'desc', boolean?]) =>
    ids(orderMembers(members, { sort, dir }, chill, 'en'));
  // Ben leads with 90, and Ada and Cleo tie at 30 in their given order. Fay and Zoe rest and
  // follow by name.
  expect(order('weekly', 'desc')).toBe('31254');
  expect(order('weekly', 'asc')).toBe('12354');
  // Ben has no joining date and comes first upwards, then February, then March.
  expect(order('joined', 'asc')).toBe('32154');
  // In a calm group neither `weekly` nor `desc` has an effect: Ada, Ben, Cleo, then those who
  // rest.
  expect(order('weekly', 'desc', true)).toBe('13254');
  // 150 minutes over 0 active days are divided by 1.
  expect(minutesOf(members[2] as GroupMember, 'avgDaily')).toBe(150);
});

test('sessions by their time, and how long the focus is that joining starts', () => {
  const rooms = [
    { id: 'A', name: 'b', kind: 'timeless', participants: 1 },
    { id: 'B', name: 'c', kind: 'timed', minutes: 25, remaining: 600, participants: 3 },
    { id: 'C', name: 'a', kind: 'timed', minutes: 45 },
  ].flatMap((room) => readRoom(room) ?? []);
  // For `members` the rooms have 3, 1 and no participants; for `total` 45 and 25 minutes come
  // before the timeless one.
  expect(ROOM_SORTS.map((sort) => `${sort} ${ids(sortRooms(rooms, sort, 'en'))}`)).toEqual([
    'default ACB',
    'remaining CBA',
    'members BAC',
    'total CBA',
    'kind ABC',
    'name CAB',
  ]);
  const timed = (remaining?: number, minutes?: number) => ({ kind: 'timed', remaining, minutes }) as const;
  // Seconds are rounded to minutes, but never below 1: 89 gives 1, 90 gives 2, 760 gives 13.
  // Without `remaining` the length of the session counts, and without either it is 25.
  expect(
    [timed(20), timed(89), timed(90), timed(760), timed(undefined, 45), timed()].map((room) => windowMinutes(room)),
  ).toEqual([1, 1, 2, 13, 45, 25]);
  // 240,000 milliseconds are taken off the 600 seconds, which leaves 360 seconds or 6 minutes.
  expect(windowMinutes(timed(600), 240_000)).toBe(6);
  expect(windowMinutes({ kind: 'timeless' })).toBeUndefined();
});

test('a plan is made of what is open; a task takes the steps that are missing, and then gives back all', () => {
  const step = (id: string, more = {}) => ({ id, title: id, done: false, ...more });
  const task = (id: string, more = {}): Task => ({ ...step(id), createdAt: '', chunks: [], ...more });
  // "Call" has no steps and stands alone, "Essay" offers its two open steps, and "Old" offers
  // nothing because its only step is done.
  const offer = planOffer([
    task('Call', { minutes: 5 }),
    task('Essay', { chunks: [step('Outline', { minutes: 20 }), step('Draft'), step('Notes', { done: true })] }),
    task('Old', { chunks: [step('Past', { done: true })] }),
  ]);
  expect([ids(offer.groups.flatMap(({ steps }) => steps)), ids(offer.singles)]).toEqual(['OutlineDraft', 'Call']);
  const steps = ['Outline', 'Draft'];
  // "Draft" is already chosen, so only "Outline" is added, at the end. With both chosen the next
  // call takes both out and leaves "Call".
  expect(toggle(['Draft', 'Call'], steps)).toEqual(['Draft', 'Call', 'Outline']);
  expect(toggle(['Draft', 'Call', 'Outline'], steps)).toEqual(['Call']);
  // "Gone" is not on offer and drops out; the others keep the order in which they were chosen.
  // "Draft" has no minutes, so 20 and 5 make 25.
  expect(planOf(offer, ['Draft', 'Gone', 'Outline', 'Call'])).toEqual({
    ids: ['Draft', 'Outline', 'Call'],
    minutes: 25,
  });
});

test('a goal goes to the service as the minutes that were typed or seeded; a comma is a point, a locked goal stays', () => {
  // A second point is left out, as are letters and spaces, and the text ends after six characters.
  expect(['1,5', '1.2.5', '2 h', '1234567', ','].map(typedHours)).toEqual(['1.5', '1.25', '2', '123456', '.']);
  const period = { goalMinutes: 100, editable: true };
  const detail = readDetail({
    group: { id: 1 },
    goals: { daily: period, weekly: period, monthly: { goalMinutes: 60 } },
  });
  if (!detail) throw new Error('No group');
  const drafts = seedDrafts(detail);
  // Minutes become hours with at most two decimals: 100 / 60 is shown as 1.67.
  expect(drafts.goals).toEqual({ daily: '1.67', weekly: '1.67', monthly: '1' });
  // 1.67 hours would be 100.2 minutes, yet an untouched goal goes out as 100. The monthly goal is
  // not editable and is not sent.
  expect(goalsOf(drafts, detail.goals)).toEqual({ goal_daily_minutes: 100, goal_weekly_minutes: 100 });
  const changed = { ...drafts, goals: { daily: '1.5', weekly: '', monthly: '9' } };
  // 1.5 hours are 90 minutes and an emptied field is sent as null; the 9 typed for the locked
  // month is ignored.
  expect(goalsOf(changed, detail.goals)).toEqual({ goal_daily_minutes: 90, goal_weekly_minutes: null });
});

test('in public nobody reports their own focus, in private there is no region; of two risks the lasting one is asked', () => {
  const detail = readDetail({ group: { id: 1, mode: 'chill', selfReport: true, region: 'IE' } });
  if (!detail) throw new Error('No group');
  const drafts = seedDrafts(detail);
  const open = { ...drafts, visibility: 'public', mode: 'hardcore' } as const;
  // The draft still holds IE, but while the group is private `global` is sent in its place; the
  // public draft sends IE.
  expect(generalOf(drafts)).toMatchObject({ self_report: true, region: 'global', invite_link_max_joins: null });
  expect(generalOf(open)).toMatchObject({ self_report: false, region: 'IE' });
  // The second draft changes both visibility and mode, and `public` is the one that is named;
  // `hardcore` is named only when it stands alone.
  expect([drafts, open, { ...drafts, mode: 'hardcore' } as const].map((each) => riskOf(detail, each))).toEqual([
    undefined,
    'public',
    'hardcore',
  ]);
});
