import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import { readGroup } from '../../store/others/group';
import { readDetail } from '../../store/others/groupDetail';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { ToastHost } from '../kit/ToastHost';
import { useToasts } from '../kit/toasts';
import { type OpenGroup, OpenGroupContext } from './detail/openGroup';
import { GroupsView } from './GroupsView';
import { PublicGroupDialog } from './list/PublicGroupDialog';
import { SelfReport } from './report/SelfReport';

/** A group is run and shared: what its dialogs send, and what they say and keep when the service refuses. */

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const field = (name: string | RegExp) => page.getByRole('textbox', { name, exact: true });
const tab = (name: string) => page.getByRole('tab', { name, exact: true });
const dialog = (name: string) => page.getByRole('dialog', { name, exact: true });

const MEMBERS = [
  { id: 1, name: 'Ada', isOwner: true, allTime: 90 },
  { id: 2, name: 'Anna', allTime: 45 },
];
const OWLS = {
  id: 1,
  name: 'Owls',
  mode: 'chill',
  visibility: 'private',
  isOwner: true,
  canInvite: true,
  canDeleteGroup: true,
  privateCap: 12,
  publicCap: 200,
  joinCode: 'AB12CD',
  inviteLink: 'https://example.org/g/AB12CD',
  commitment: { asked: true, appReminder: true, emailReminder: true, hasEmail: false },
  notifications: { weeklySummaryEmail: true },
};

beforeEach(() => {
  beginScopeChange()();
  useToasts.setState({ items: [] });
  useTovrin.setState({
    lang: 'en',
    groupGone: null,
    groupRoom: null,
    groupsTourSeen: true,
    groupDetailTourSeen: true,
    account: anAccount({ signedIn: true, id: 1 }),
  });
});

const refuse = (said: string) => () => {
  throw new Error(said);
};

/** Opens the group from inside. It answers to each change as it then is. */
async function openOwls(more: object = {}, answers: Answers['groups'] = {}, friends: object[] = []) {
  const service = { group: { ...OWLS, ...more }, members: MEMBERS, goals: {} };
  const core = fakeCore({
    groups: {
      list: () => ({ groups: [service.group] }),
      show: () => structuredClone(service),
      room: () => ({ active: false }),
      settings(_id, { name }) {
        if (typeof name === 'string') service.group.name = name;
        return structuredClone(service);
      },
      ...answers,
    },
    friends: { list: () => ({ friends }) },
    coop: { state: () => ({}), groupHistory: () => ({ data: [] }) },
    social: { invalidate: () => undefined },
  });
  const target = { group: 1, at: 'members' } as const;
  await render(
    <>
      <GroupsView
        adding={false}
        onAdded={() => {}}
        resets={0}
        showTab={() => {}}
        onClose={() => {}}
        scrollTo={target}
      />
      <ToastHost />
    </>,
  );
  await expect.element(page.getByRole('heading', { name: 'Owls' })).toBeVisible();
  return { core, service };
}

test('a refused name is said under it, and what was typed stays through news; Cancel takes all of it back', async () => {
  const answers = [refuse('HTTP422::name@@Somebody has this name.'), refuse('HTTP429::Slow down')];
  const { core, service } = await openOwls({}, { settings: () => (answers.shift() ?? (() => service))() });
  await button('Settings').click();
  await field('Rename').fill('Larks');
  await button('Save & close').click();
  await expect.element(field('Rename')).toHaveAccessibleDescription('Somebody has this name.');
  await button('Save').click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  service.group.name = 'Night owls';
  useTovrin.getState().bumpPulse('roomsPulse');
  await expect.element(page.getByText('Night owls')).toBeInTheDocument();
  await expect.element(field('Rename')).toHaveValue('Larks');
  await button('Cancel').click();
  await expect.element(field('Rename')).toHaveValue('Night owls');
  await field('Rename').fill('  ');
  await button('Save & close').click();
  await expect.element(dialog('Settings')).not.toBeInTheDocument();
  expect(core.sent('groups.settings').at(-1)).toEqual([1, { icon: 'book', icon_color: 'red', profile_text: null }]);
});

test('who takes a group into the public is asked first, and may go back to what was chosen', async () => {
  const { core } = await openOwls({ selfReport: true });
  await button('Settings').click();
  await tab('General').click();
  await tab('Public').click();
  await button('Save & close').click();
  await expect.element(page.getByText(/self-reported focus \(2h 15m across 2 members\)/)).toBeVisible();
  await button('Back').last().click();
  await expect.element(tab('Public')).toHaveAttribute('aria-selected', 'true');
  expect(core.sent('groups.settings')).toEqual([]);
  await button('Save & close').click();
  await button('Go public & clear').click();
  await expect.element(dialog('Settings')).not.toBeInTheDocument();
  expect(core.sent('groups.settings')).toMatchObject([[1, { visibility: 'public', self_report: false }]]);
});

test('"Save & close" saves each tab that was changed, and shows one that is refused', async () => {
  const answers = [undefined, refuse('HTTP422::Too many hours.')];
  const { core, service } = await openOwls(
    { selfReport: true },
    { settings: () => (answers.shift() ?? (() => structuredClone(service)))() },
  );
  service.goals = { weekly: { editable: true } };
  useTovrin.getState().bumpPulse('roomsPulse');
  await button('Settings').click();
  await field('Rename').fill('Larks');
  await tab('Goals').click();
  await field('Weekly').fill('2');
  await tab('General').click();
  await tab('Public').click();
  await tab('Cosmetics').click();
  await button('Save & close').click();
  await expect.element(tab('Goals')).toHaveAttribute('aria-selected', 'true');
  await expect.element(page.getByText('Too many hours.')).toBeVisible();
  await button('Save & close').click();
  await button('Go public & clear').click();
  await expect.element(dialog('Settings')).not.toBeInTheDocument();
  const goal = { goal_weekly_minutes: 120 };
  const sent = core.sent('groups.settings').map(([, payload]) => payload);
  expect(sent).toMatchObject([{ name: 'Larks' }, goal, goal, { visibility: 'public' }]);
});

test('a refused heir is not shown; who leaves hands the group to the one that the service knows', async () => {
  const answers = [refuse('HTTP422::They are away.')];
  const { core, service } = await openOwls(
    {},
    {
      setFallbackOwner(_id, fallbackOwnerId) {
        answers.shift()?.();
        Object.assign(service.group, { fallbackOwnerId });
        return service;
      },
      leave: () => undefined,
    },
  );
  await button('Settings').click();
  await tab('Danger').click();
  const choose = async () => {
    await button(/^Hand ownership/).click();
    await page.getByRole('option', { name: 'Anna' }).click();
  };
  await choose();
  await expect.element(page.getByText('They are away.')).toBeVisible();
  await expect.element(button(/^Hand ownership.*: Auto/)).toBeVisible();
  await choose();
  await expect.element(button(/^Hand ownership.*: Anna/)).toBeVisible();
  await button('Delete group').click();
  await userEvent.keyboard('{Escape}');
  await button('Leave').click();
  await expect.element(dialog('Settings')).not.toBeInTheDocument();
  expect(core.sent('groups.leave')).toEqual([[1, 2]]);
});

test('friends are asked in by who they are, not by name, and once for each group; a full one says why not', async () => {
  const friend = (id: number, name: string, more: object = {}) => ({ friendship_id: id, user_id: id, name, ...more });
  const invite = vi.fn(refuse('HTTP422::This group is full.'));
  const all = [friend(2, 'Anna'), friend(3, 'Anna'), friend(4, 'Bob', { at_group_limit: true })];
  const { core } = await openOwls({}, { invite }, all);
  await button('Add a friend').click();
  await expect.element(button('Invite: Bob')).toHaveAccessibleDescription(/That’s the limit/);
  await button('Invite: Anna').click();
  await expect.element(page.getByText('This group is full.')).toBeVisible();
  invite.mockImplementation((() => undefined) as never);
  await button('Invite: Anna').click();
  await expect.element(button('Invited: Anna')).toBeVisible();
  expect(core.sent('groups.invite').at(-1)).toEqual([1, 3]);
  await userEvent.keyboard('{Escape}');
  await expect.element(dialog('Add a friend')).not.toBeInTheDocument();
  await button('Add a friend').click();
  await expect.element(button('Invited: Anna')).toBeVisible();
});

test('without an address no mail is asked for; a save that failed half way says so', async () => {
  const answers = [refuse('HTTP500::')];
  const { core, service } = await openOwls(
    {},
    { commitReminder: () => answers.shift()?.(), notificationPrefs: () => service },
  );
  await button('Notifications').click();
  await expect.element(page.getByRole('checkbox', { name: 'Email reminder' })).toBeDisabled();
  await button('Save & close').click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  expect(core.sent('groups.notificationPrefs')).toEqual([]);
  await button('Save & close').click();
  await expect.element(dialog('Notifications')).not.toBeInTheDocument();
  expect(core.sent('groups.commitReminder').at(-1)).toEqual([1, { app: true, email: false }]);
  expect(core.sent('groups.notificationPrefs')).toMatchObject([
    [1, { weeklySummaryEmail: false, memberJoinedApp: true, coopApp: true }],
  ]);
});

test('only what was copied is called so; a new code is shown at once, and a refusal keeps the old one', async () => {
  const copy = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('No')).mockResolvedValue();
  const answers = [refuse('HTTP422::Not so often.')];
  const { service } = await openOwls(
    {},
    {
      regenerateCode() {
        answers.shift()?.();
        Object.assign(service.group, { joinCode: 'ZZ99' });
        return service;
      },
    },
  );
  await button('Copy').click();
  await expect.element(page.getByText('Something went wrong', { exact: false })).toBeVisible();
  expect(button('Copied!').query()).toBeNull();
  await button('Copy link').click();
  await expect.element(button('Copied!')).toBeVisible();
  expect(copy).toHaveBeenLastCalledWith(OWLS.inviteLink);

  await button('Settings').click();
  await tab('General').click();
  const regenerate = async () => {
    await dialog('Settings').getByRole('button', { name: 'Regenerate' }).click();
    await dialog('Regenerate the invite link?').getByRole('button', { name: 'Regenerate' }).click();
  };
  await regenerate();
  await expect.element(page.getByText('Not so often.')).toBeVisible();
  await expect.element(page.getByText('AB12CD').first()).toBeInTheDocument();
  await regenerate();
  await expect.element(page.getByText('ZZ99').last()).toBeVisible();
});

test('focus is given up to what the bank holds; what was refused stays typed, what was given shows', async () => {
  const answers = [refuse('HTTP422::minutes@@Too late for today.')];
  const bank = { availableMinutes: 135, givenToday: 0 };
  const after = { group: { ...OWLS, name: 'After' } };
  const reads = [refuse('HTTP500::')];
  const core = fakeCore({
    groups: {
      bank() {
        reads.shift()?.();
        return bank;
      },
      allocate(_id, minutes) {
        answers.shift()?.();
        return { availableMinutes: 135 - minutes, givenToday: minutes, detail: after };
      },
    },
  });
  const takeFresh = vi.fn();
  const open = { detail: readDetail({ group: OWLS }), takeFresh } as unknown as OpenGroup;
  await render(
    <OpenGroupContext value={open}>
      <SelfReport target={undefined} onClose={() => {}} />
    </OpenGroupContext>,
  );
  await button('Try again').click();
  // Half an hour is never taken for five.
  await field('h').fill('0,5');
  await field('m').fill('5');
  await expect.element(button('Add')).not.toHaveAttribute('aria-disabled', 'true');
  await field('h').fill('1');
  await field('m').fill('76');
  await expect.element(page.getByText("That's more than your available focus bank.")).toBeVisible();
  await expect.element(button('Add')).toHaveAttribute('aria-disabled', 'true');
  await button(/Available/).click();
  await expect.element(field('h')).toHaveValue('2');
  await expect.element(field('m')).toHaveValue('15');
  await button('Add').click();
  await expect.element(page.getByText('Too late for today.')).toBeVisible();
  await expect.element(field('h')).toHaveValue('2');
  await button('Add').click();
  await expect.element(field('h')).toHaveValue('');
  await expect.element(button(/Available/)).toHaveAttribute('aria-disabled', 'true');
  expect(core.sent('groups.allocate')).toEqual([
    [1, 135],
    [1, 135],
  ]);
  expect(takeFresh).toHaveBeenCalledWith(after);
});

test('a public group is looked into before joining: what cannot be read or joined says why', async () => {
  // The second is what a hotel's network makes of it.
  const shows = [refuse('HTTP500::'), () => ({})];
  const joins = [refuse('HTTP422::This group is full.')];
  const detail = { group: OWLS, members: [{ id: 2, name: 'Anna', weekly: 90 }] };
  fakeCore({
    groups: {
      show: () => shows.shift()?.() ?? detail,
      joinPublic() {
        joins.shift()?.();
        return detail;
      },
    },
    social: { invalidate: () => undefined },
  });
  const joined = vi.fn();
  const card = readGroup({ ...OWLS, members: 1, cap: 2 });
  if (!card) throw new Error('No group');
  const screen = await render(<PublicGroupDialog card={card} onClose={() => {}} onJoined={joined} />);
  await button('Try again').click();
  await expect.element(page.getByText(/^Could not reach Tovrin/)).toBeVisible();
  await button('Try again').click();
  await expect.element(page.getByText('1.5h')).toBeVisible();
  await button('Join').click();
  await expect.element(page.getByText('This group is full.')).toBeVisible();
  expect(joined).not.toHaveBeenCalled();
  await button('Join').click();
  await expect.poll(() => joined.mock.calls).toEqual([[detail]]);
  await screen.rerender(<PublicGroupDialog card={{ ...card, members: 2 }} onClose={() => {}} onJoined={joined} />);
  await expect.element(button('Full')).toHaveAttribute('aria-disabled', 'true');
});
