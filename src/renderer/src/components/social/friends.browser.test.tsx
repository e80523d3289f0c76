import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { keepTimeStill } from '../../../../../test/support/time';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { onlyScreens } from '../../testing/screens';
import { MASK } from '../kit/mask';
import { ToastHost } from '../kit/ToastHost';
import { useToasts } from '../kit/toasts';
import { NO_WAYS, WaysContext } from '../panel/ways';
import { FriendsView } from './friends/FriendsView';
import { SocialView } from './SocialView';

const { keyboard } = userEvent;
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const NOA = { friendship_id: 12, user_id: 2, name: 'Noa', online: true, locale: 'en' };
const EMRE = { friendship_id: 13, user_id: 3, name: 'Emre', online: false, locale: 'de' };

beforeEach(() => {
  // Nothing is left of the user before.
  beginScopeChange()();
  localStorage.clear();
  useToasts.setState({ items: [] });
  useTovrin.setState({
    lang: 'en',
    streamerMode: false,
    account: anAccount({ signedIn: true, id: 1, email: 'ada@x.org' }),
  });
});

/** The page of a user with these friends. The answers of the `service` can be changed. */
async function openFriends(people: object[] = [NOA, EMRE], answers: Answers['friends'] = {}) {
  const service = { friends: people, incoming: [] as object[], outgoing: [] as object[], invite_code: 'ADA7K2Q' };
  const core = fakeCore({
    friends: { list: () => structuredClone(service), cheerHistory: () => ({ history: [] }), ...answers },
    social: { invalidate: () => undefined },
  });
  const { socialTabs } = onlyScreens({ socialTabs: { friends: FriendsView, notifications: () => 'The notices' } });
  const shown = () => (
    <>
      <WaysContext value={{ ...NO_WAYS, socialTabs }}>
        <SocialView onClose={() => {}} />
      </WaysContext>
      <ToastHost />
    </>
  );
  const screen = await render(shown());
  return { service, core, screen, shown, reads: () => core.sent('friends.list').length };
}

const toasts = () => useToasts.getState().items.map(({ message }) => message);

test('a friend is added by code: never by the own one, and what was refused stays typed', async () => {
  const results: unknown[] = [
    new Error('HTTP404::Nobody has this code.'),
    { status: 'pending' },
    { status: 'accepted' },
  ];
  const { core, service } = await openFriends([], {
    add() {
      const result = results.shift();
      if (result instanceof Error) throw result;
      return result;
    },
  });
  const field = page.getByRole('textbox', { name: "Enter a friend's code" });
  const add = async (code: string) => {
    await field.fill(code);
    await keyboard('{Enter}');
  };
  await expect.element(page.getByText('ADA7K2Q')).toBeVisible();
  await add('  ');
  await add(' ada7k2q ');
  await expect.element(page.getByText(/That is your own code/)).toBeVisible();
  expect(core.sent('friends.add')).toEqual([]);

  await add('ben1');
  await expect.element(page.getByText('Nobody has this code.')).toBeVisible();
  await expect.element(field).toHaveValue('ben1');
  await keyboard('{Enter}');
  await expect.element(page.getByText('Request sent!')).toBeVisible();
  await expect.element(field).toHaveValue('');
  service.friends = [NOA];
  await add('noa1');
  await expect.element(page.getByText('Noa')).toBeVisible();
});

test('a friend who comes while the user looks at the invitation can be invited', async () => {
  const { service } = await openFriends([{ ...NOA, invitable: false }], {
    cofocusHistory: () => ({ items: [], page: 1, last_page: 1, total: 0 }),
  });
  await named('Focus together: Noa').click();
  await expect.element(named('Send invite')).toBeDisabled();
  service.friends = [{ ...NOA, invitable: true }];
  useTovrin.getState().bumpPulse('socialPulse');
  await expect.element(named('Send invite')).toBeEnabled();
});

test('the requests of others wait among the notices; the own ones are taken back', async () => {
  const { core, service } = await openFriends([], {
    remove() {
      service.outgoing = [];
    },
  });
  service.incoming = [{ friendship_id: 5, user_id: 2, name: 'Noa' }];
  service.outgoing = [{ friendship_id: 6, user_id: 3, name: 'Emre' }];
  useTovrin.getState().bumpPulse('socialPulse');
  await named('Cancel: Emre').click();
  await expect.element(page.getByText('Emre')).not.toBeInTheDocument();
  expect(core.sent('friends.remove')).toEqual([[6]]);
  await expect.element(page.getByText('Noa')).not.toBeInTheDocument();
  await named('View').click();
  await expect.element(page.getByText('The notices')).toBeVisible();
});

test('whoever cannot be removed comes back; whoever is blocked goes', async () => {
  const { core, service } = await openFriends([NOA, EMRE], {
    remove() {
      throw new Error('HTTP500::');
    },
    block(id) {
      service.friends = service.friends.filter((friend) => (friend as typeof NOA).user_id !== id);
    },
  });
  const choose = async (name: string, entry: string) => {
    await named(`More: ${name}`).click();
    await named(entry).click();
    await expect.element(page.getByRole('dialog', { name })).toBeVisible();
    await named(entry).click();
  };
  await choose('Noa', 'Unfriend');
  await expect.element(page.getByText(/server-related issue/)).toBeVisible();
  await expect.element(named('Cheer them on: Noa')).toBeVisible();
  await choose('Emre', 'Block');
  await expect.element(page.getByText('Emre')).not.toBeInTheDocument();
  expect(core.sent('friends.block')).toEqual([[3]]);
});

test('a cheer goes with the face of its message, or with none; the next one has to wait', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  keepTimeStill();
  const refusals = [new Error("Error invoking remote method 'x': Error: HTTP422::friend@@Give them a moment.")];
  const { core, service } = await openFriends([NOA, EMRE], {
    cheer() {
      const refusal = refusals.shift();
      if (refusal) throw refusal;
      service.friends = [{ ...NOA, cheer_available_at: new Date(Date.now() + 65_000).toISOString() }, EMRE];
    },
  });
  await named('Cheer them on: Noa').click();
  await expect.element(page.getByText(/in their own language/)).not.toBeInTheDocument();
  await page.getByRole('checkbox').click();
  await named(/^Tovrin's face on arrival/).click();
  await page.getByRole('option', { name: 'Sad' }).click();
  await named(/^Send Noa a cheer/).click();
  // Those of the other menu go as it closes.
  await expect.poll(() => page.getByRole('option').elements()).toHaveLength(18);
  await page.getByRole('option', { name: /^Your tasks called/ }).click();
  await named('Send cheer').click();
  await expect.poll(toasts).toEqual(['Give them a moment.']);
  await named('Send cheer').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(core.sent('friends.cheer')[1]).toEqual([12, { messageId: 'hum1', deliver: true, face: 'laugh' }]);
  expect(core.sent('moments.append')).toEqual([[{ type: 'cheerSent', meta: { friendName: 'Noa' } }]]);

  await named('Cheer them on: Noa').click();
  await expect.element(named(/^Next cheer available in 1m 0\ds$/)).toHaveAttribute('aria-disabled', 'true');
  await keyboard('{Escape}');
  await named('Cheer them on: Emre').click();
  await expect.element(page.getByText('Emre will receive your message in their own language: Deutsch.')).toBeVisible();
  await named('Send cheer').click();
  await expect.poll(() => core.sent('friends.cheer').at(-1)).toEqual([13, { messageId: 'fun1', deliver: false }]);
});

test('what two friends have sent each other is told from where the user stands', async () => {
  const cheer = { message_id: 'fun1', at: new Date(Date.now() - 3 * 3_600_000).toISOString() };
  await openFriends([NOA], {
    cheerHistory: () => ({
      history: [
        { ...cheer, id: 4, direction: 'sent', reply_id: 'thanks', status: 'ignored' },
        { ...cheer, id: 3, direction: 'received', status: 'ignored' },
        { ...cheer, id: 2, direction: 'received', status: 'queued' },
        { ...cheer, id: 1, direction: 'sent', message_id: 'new1', status: 'queued' },
        'broken',
      ],
    }),
  });
  await named('Cheer them on: Noa').click();
  await named('Previous cheers (4)').click();
  const rows = () =>
    page
      .getByRole('dialog')
      .getByRole('listitem')
      .elements()
      .map((row) => row.querySelector('small')?.textContent);
  await expect
    .poll(rows)
    .toEqual([
      'Noa replied: Thanks! 🙏',
      "You didn't respond",
      "You haven't responded yet",
      'Waiting for Noa to respond',
    ]);
  await expect.element(page.getByText(/^3h ago \(\d{4}-\d\d-\d\d \d\d:\d\d\)$/).first()).toBeVisible();
});

test('a mute counts once the service has taken it', async () => {
  const refusals = [new Error('fetch failed')];
  const { core } = await openFriends([NOA], {
    setMute() {
      const refusal = refusals.shift();
      if (refusal) throw refusal;
    },
  });
  const open = async () => {
    await named('More: Noa').click();
    await named('Mute').click();
  };
  const cheers = page.getByRole('checkbox', { name: 'Mute cheers' });
  await open();
  await cheers.click();
  await named('Save').click();
  await expect.element(page.getByText(/Could not reach Tovrin/)).toBeVisible();
  expect(localStorage.getItem('tovrin.friends.mutes')).toBeNull();
  await named('Save').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(core.sent('friends.setMute').at(-1)).toEqual([12, { cheers: true, cofocus: false }]);
  await open();
  await expect.element(cheers).toBeChecked();
});

test('the page asks again for news, once for a burst of them, and not when it is opened again at once', async () => {
  const { screen, shown, reads, service } = await openFriends([NOA]);
  await expect.element(page.getByText('Noa')).toBeVisible();
  await screen.rerender(<ToastHost />);
  await screen.rerender(shown());
  await expect.element(page.getByText('Noa')).toBeVisible();
  expect(reads()).toBe(1);

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  for (let nth = 0; nth < 20; nth++) useTovrin.getState().bumpPulse('socialPulse');
  // The last of them said so.
  service.friends = [EMRE];
  vi.advanceTimersByTime(5_000);
  vi.useRealTimers();
  await expect.element(page.getByText('Emre')).toBeVisible();
  expect(reads()).toBe(2);
});

test('on air no name and no code can be read, and nothing of one user stays for the next', async () => {
  useTovrin.setState({ streamerMode: true });
  const { service } = await openFriends([NOA]);
  await expect.element(named(`Cheer them on: ${MASK}`)).toBeVisible();
  await named('Add a friend').click();
  await expect.element(page.getByRole('dialog')).toBeVisible();
  expect(document.documentElement.outerHTML).not.toMatch(/Noa|ADA7K2Q/);
  await keyboard('{Escape}');

  useTovrin.setState({ streamerMode: false });
  await named('Cheer them on: Noa').click();
  service.friends = [EMRE];
  beginScopeChange()();
  await expect.element(page.getByText('Emre')).toBeVisible();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  useTovrin.setState({ account: anAccount({ signedIn: false }) });
  await expect.element(page.getByText('Focus together, grow together')).toBeVisible();
});
