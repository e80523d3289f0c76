import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { Task } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { detailOf, type GroupMember, readDetail } from './detail/detail';
import { GroupPage } from './detail/GroupPage';
import { minutesOf, orderMembers } from './members/order';
import { planOf, planOffer, toggle } from './sessions/offer';
import { ROOM_SORTS, sortRooms, windowMinutes } from './sessions/order';
import { readRoom } from './sessions/rooms';

const { keyboard } = userEvent;
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const ids = (all: readonly { id: unknown }[]) => all.map(({ id }) => id).join('');

const MEMBERS = [
  { id: 1, name: 'Ada', weekly: 30, joinedAt: '2026-03-01', isOwner: true },
  { id: 2, name: 'Cleo', weekly: 30, joinedAt: '2026-02-01' },
  { id: 3, name: 'Ben', weekly: 90, allTime: 150, activeDays: 0 },
  { id: 4, name: 'Zoe', weekly: 900, timeOff: true },
  { id: 5, name: 'Fay', timeOff: true },
];

test('members by what they have done: equal ones keep their order both ways, and who rests comes last by name', () => {
  const members = readDetail({ group: { id: 1 }, members: MEMBERS })?.members ?? [];
  const order = (...[sort, dir, chill = false]: ['weekly' | 'name' | 'joined', 'asc' | 'desc', boolean?]) =>
    ids(orderMembers(members, { sort, dir }, chill));
  expect(order('weekly', 'desc')).toBe('31254');
  expect(order('weekly', 'asc')).toBe('12354');
  expect(order('joined', 'asc')).toBe('32154');
  expect(order('weekly', 'desc', true)).toBe('13254');
  expect(minutesOf(members[2] as GroupMember, 'avgDaily')).toBe(150);
});

test('sessions by their time, and how long the focus is that joining starts', () => {
  const rooms = [
    { id: 'A', name: 'b', kind: 'timeless', participants: 1 },
    { id: 'B', name: 'c', kind: 'timed', minutes: 25, remaining: 600, participants: 3 },
    { id: 'C', name: 'a', kind: 'timed', minutes: 45 },
  ].flatMap((room) => readRoom(room) ?? []);
  expect(ROOM_SORTS.map((sort) => `${sort} ${ids(sortRooms(rooms, sort))}`)).toEqual([
    'default ACB',
    'remaining CBA',
    'members BAC',
    'total CBA',
    'kind ABC',
    'name CAB',
  ]);
  const timed = (remaining?: number, minutes?: number) => ({ kind: 'timed', remaining, minutes }) as const;
  expect(
    [timed(20), timed(89), timed(90), timed(760), timed(undefined, 45), timed()].map((room) => windowMinutes(room)),
  ).toEqual([1, 1, 2, 13, 45, 25]);
  expect(windowMinutes(timed(600), 240_000)).toBe(6);
  expect(windowMinutes({ kind: 'timeless' })).toBeUndefined();
});

const step = (id: string, more = {}) => ({ id, title: id, done: false, ...more });
const task = (id: string, more = {}): Task => ({ ...step(id), createdAt: '', chunks: [], ...more });
const TASKS = [
  task('Call', { minutes: 5 }),
  task('Essay', { chunks: [step('Outline', { minutes: 20 }), step('Draft'), step('Notes', { done: true })] }),
  task('Old', { chunks: [step('Past', { done: true })] }),
];

test('a plan is made of what is open; a task takes the steps that are missing, and then gives back all', () => {
  const offer = planOffer(TASKS);
  expect([ids(offer.groups.flatMap(({ steps }) => steps)), ids(offer.singles)]).toEqual(['OutlineDraft', 'Call']);
  const steps = ['Outline', 'Draft'];
  expect(toggle(['Draft', 'Call'], steps)).toEqual(['Draft', 'Call', 'Outline']);
  expect(toggle(['Draft', 'Call', 'Outline'], steps)).toEqual(['Call']);
  expect(planOf(offer, ['Draft', 'Gone', 'Outline', 'Call'])).toEqual({
    ids: ['Draft', 'Outline', 'Call'],
    minutes: 25,
  });
});

beforeEach(() => {
  // Nothing is left of the user before.
  beginScopeChange()();
  useTovrin.setState({ lang: 'en', tasks: TASKS, account: anAccount({ signedIn: true, id: 1 }), groupRoom: null });
});

const INSIDE = { group: { id: 1, name: 'Owls', mode: 'hardcore', isOwner: true }, members: MEMBERS };
const ROOMS = [
  { id: 7, name: 'Reading room', kind: 'timeless', isDefault: true },
  { id: 8, name: 'Sprint', kind: 'timed', minutes: 45, remaining: 1500, participants: 2 },
  { id: 9, name: 'Evening', kind: 'timed', minutes: 25 },
];

async function openInside(tab: 'members' | 'sessions', answers: Answers['groups'] = {}) {
  const service = { rooms: ROOMS };
  const core = fakeCore({
    groups: {
      show: () => INSIDE,
      room: () => ({ active: false }),
      rooms: () => ({ rooms: service.rooms, canCreate: true, isOwner: true }),
      deleteRoom(_group, id) {
        service.rooms = service.rooms.filter((room) => room.id !== id);
      },
      ...answers,
    },
    social: { invalidate: () => undefined },
  });
  await detailOf(1).read();
  const went: string[] = [];
  await render(
    <GroupPage
      id={1}
      tab={tab}
      onTab={() => {}}
      refreshing={{ busy: false, blocked: false, refresh() {} }}
      leaving={false}
      onRefused={() => {}}
      takeFresh={(answer) => {
        const detail = readDetail(answer);
        if (detail) detailOf(1).take(detail);
      }}
      back={() => went.push('back')}
      toFocus={() => went.push('focus')}
    />,
  );
  return { core, went };
}

test('who owns a group removes a member; a refusal is said in the question, which stays', async () => {
  const refusals = [new Error('HTTP422::Not today.')];
  const { core } = await openInside('members', {
    removeMember() {
      const refusal = refusals.shift();
      if (refusal) throw refusal;
      return { ...INSIDE, members: MEMBERS.filter(({ id }) => id !== 3) };
    },
  });
  await expect.element(named('Member options: Ada')).not.toBeInTheDocument();
  await named('Member options: Ben').click();
  await named('Remove from group').click();
  const yes = page.getByRole('dialog').getByRole('button', { name: 'Remove from group' });
  await yes.click();
  await expect.element(page.getByText('Not today.')).toBeVisible();
  await yes.click();
  await expect.element(named('View profile: Ben')).not.toBeInTheDocument();
  expect(core.sent('groups.removeMember')).toEqual([
    [1, 3],
    [1, 3],
  ]);
});

test('joining with a plan, in the order of choice; a refusal keeps the plan, and a join ends at the timer', async () => {
  const joins: unknown[] = [];
  const refusals = [new Error('HTTP410::This session is over.')];
  useTovrin.setState({
    async joinGroupRoom(room, plan) {
      joins.push([room.roomId, room.minutes, plan]);
      const refusal = refusals.shift();
      if (refusal) throw refusal;
      return true;
    },
  });
  const { went } = await openInside('sessions');
  await named('Join: Sprint').click();
  await page.getByRole('tab', { name: 'Targeted focus' }).click();
  await page.getByRole('checkbox', { name: 'Call' }).click();
  await page.getByRole('checkbox', { name: 'Essay' }).click();
  await named('Draft: Edit time').click();
  await keyboard('1500{Enter}');
  const join = named('Focus on 3 · 115m');
  await join.click();
  await expect.element(page.getByText('This session is over.')).toBeVisible();
  expect(went).toEqual([]);
  await join.click();
  await expect.poll(() => went).toEqual(['focus']);
  const plan = ['Call', 'Outline', 'Draft'];
  expect(joins).toEqual([
    [8, 25, plan],
    [8, 25, plan],
  ]);
});

test('an empty session goes at once; where people focus it is asked first, and the one that is always there stays', async () => {
  const { core } = await openInside('sessions');
  await expect.element(named('Delete: Reading room')).not.toBeInTheDocument();
  await named('Delete: Evening').click();
  await expect.element(named('Evening')).not.toBeInTheDocument();
  await named('Delete: Sprint').click();
  await expect.element(page.getByText(/^2 focusing in “Sprint” right now/)).toBeVisible();
  expect(core.sent('groups.deleteRoom')).toEqual([[1, 9]]);
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect.element(named('Sprint')).not.toBeInTheDocument();
});
