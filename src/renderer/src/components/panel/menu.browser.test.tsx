import { useState } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import type { TargetOf } from '../../store/places';
import { beginScopeChange } from '../../sync/scope';
import { coreWithTimer } from '../../testing/fakeTimer';
import { anAccount, aTimeOff } from '../../testing/fixtures';
import { onlyScreens } from '../../testing/screens';
import { runBack } from '../kit/backStack';
import { ModalShell } from '../kit/ModalShell';
import { PageOver } from './PageOver';
import { PanelView } from './PanelView';
import type { PageProps } from './ways';

const { keyboard } = userEvent;
const opener = page.getByRole('button', { name: 'Menu' });
const menu = page.getByRole('menu', { name: 'Menu' });
const entries = () =>
  menu
    .getByRole('menuitem')
    .elements()
    .map(({ textContent }) => textContent);
const dot = () => document.querySelector('.news-dot');

const Social = ({ scrollTo }: PageProps<TargetOf<'social'>>) => <ModalShell>Others: {String(scrollTo)}</ModalShell>;

const SCREENS = onlyScreens({
  tabs: { focus: () => 'The timer', today: () => 'The list', tomorrow: () => 'The plan' },
  pages: {
    social: Social,
    settings: () => (
      <ModalShell>
        <h1>All settings</h1>
      </ModalShell>
    ),
  },
});

test('the menu leads everywhere, by keyboard too', async () => {
  coreWithTimer();
  await render(<PanelView screens={SCREENS} />);
  await opener.click();
  expect(entries()).toHaveLength(19);
  await keyboard('{ArrowUp}{Enter}');
  await expect.element(page.getByRole('region', { name: 'All settings' })).toHaveFocus();
  await expect.element(menu).not.toBeInTheDocument();
  await opener.click();
  await keyboard('{Escape}');
  await expect.element(opener).toHaveFocus();
  await keyboard(`{Enter}${'{ArrowUp}'.repeat(6)}{Enter}`);
  await expect.element(page.getByText('Others: groups')).toBeVisible();
  await opener.click();
  useTovrin.getState().goToPage('settings');
  await expect.element(menu).not.toBeInTheDocument();

  useTovrin.setState({ timeOff: aTimeOff({ timeOffDays: [aTimeOff().today] }) });
  await opener.click();
  await expect.element(menu.getByRole('menuitem', { name: "Today's tasks" })).toHaveAttribute('aria-disabled');
  await menu.getByRole('menuitem', { name: "Tomorrow's tasks" }).click();
  await expect.element(page.getByText('The plan')).toBeVisible();
});

test('it counts what is new, and says when a room opens, to whom it is news', async () => {
  const rooms = [1, 2].map((id) => ({ id, name: `Group ${id}`, roomActive: true }));
  const core = coreWithTimer({
    friends: { list: () => ({ unseen_cheers: 1, incoming: [{ friendship_id: 4 }, { friendship_id: 5 }] }) },
    notifications: { list: () => ({ unread: 8 }) },
    groups: { list: () => ({ groups: rooms.map((room) => ({ ...room })) }) },
  });
  localStorage.setItem('tovrin.notif.seenRequests', '[5]');
  const { bumpPulse } = useTovrin.getState();
  useTovrin.setState({ account: anAccount({ signedIn: true }) });
  await render(<PanelView screens={SCREENS} />);
  await expect.poll(dot).not.toBeNull();
  await opener.click();
  await expect.poll(entries).toEqual(expect.arrayContaining(['Study groups2', 'Notifications9+', 'Settings']));
  expect(dot()).toBeNull();
  await keyboard('{Escape}');

  const told = () => core.sent('app.notify').map(([, body]) => body);
  rooms.push({ id: 3, name: 'Readers', roomActive: true });
  bumpPulse('roomsPulse');
  await expect.poll(told).toEqual(['Readers just started focusing together. Join them!']);
  // Somebody who works alone there has had a break.
  const readers = rooms.pop();
  useTovrin.setState({ roomsPulse: 3 });
  await expect.poll(() => useTovrin.getState().liveRooms).toBe(2);
  if (readers) rooms.push(readers);
  useTovrin.setState({ roomsPulse: 4 });
  await expect.poll(() => useTovrin.getState().liveRooms).toBe(3);
  expect(told()).toHaveLength(1);
  // Nobody is called away from a focus.
  useTovrin.setState({ timer: { kind: 'focus', remaining: 60, total: 60, isRunning: true } });
  rooms.push({ id: 8, name: 'Larks', roomActive: true });
  bumpPulse('roomsPulse');
  await expect.poll(() => useTovrin.getState().liveRooms).toBe(4);
  expect(told()).toHaveLength(1);
  rooms.pop();
  useTovrin.setState({ timer: null });
  // A day off is quiet, and what came up meanwhile is no news after it.
  const { today } = aTimeOff();
  useTovrin.setState({ timeOff: aTimeOff({ timeOffDays: [today] }) });
  rooms.push({ id: 6, name: 'Early birds', roomActive: true });
  bumpPulse('roomsPulse');
  await expect.poll(() => useTovrin.getState().liveRooms).toBe(4);
  expect(told()).toHaveLength(1);
  useTovrin.setState({ workOverrideDay: today });
  // Somebody else comes, whose rooms are open already.
  rooms.push({ id: 4, name: 'Writers', roomActive: true });
  const settle = beginScopeChange();
  useTovrin.setState({ petName: 'Momo' });
  await expect.element(page.getByText('Momo')).toBeVisible();
  settle();
  await expect.poll(() => useTovrin.getState().liveRooms).toBe(5);
  useTovrin.setState({ streamerMode: true });
  rooms.push({ id: 5, name: 'Secret', roomActive: true });
  useTovrin.setState({ roomsPulse: 9 });
  await expect.poll(told).toHaveLength(2);
  expect(told().at(-1)).toBe('Your study group just started focusing together. Join them!');
  // The computer sleeps while that room is open, and hears the next morning that it has closed.
  onTestFinished(() => void vi.useRealTimers());
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 });
  const secret = rooms.pop();
  useTovrin.setState({ roomsPulse: 10 });
  await expect.poll(() => useTovrin.getState().liveRooms).toBe(5);
  if (secret) rooms.push(secret);
  useTovrin.setState({ roomsPulse: 11 });
  await expect.poll(told).toHaveLength(3);

  useTovrin.setState({ minimalist: true });
  await expect.poll(dot).toBeNull();
  rooms.push({ id: 7, name: 'Night owls', roomActive: true });
  useTovrin.setState({ roomsPulse: 12 });
  await expect.poll(() => useTovrin.getState().liveRooms).toBe(7);
  expect(told()).toHaveLength(3);
  useTovrin.setState({ minimalistShow: { ...useTovrin.getState().minimalistShow, notifDot: true } });
  expect(dot()).toBeNull();
  useTovrin.setState({ linkInvite: { code: 'abc', state: 'full' } });
  await expect.poll(dot).not.toBeNull();
});

function Growth() {
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <PageOver over={open ? <ModalShell onBack={close}>On top</ModalShell> : null} onClose={close}>
      <ModalShell>
        <button type="button" onClick={() => setOpen(true)}>
          Tell me more
        </button>
      </ModalShell>
    </PageOver>
  );
}

test('a page over another gives the keyboard back when it goes; who is led on leaves both', async () => {
  coreWithTimer();
  await render(<PanelView screens={{ ...SCREENS, pages: { ...SCREENS.pages, growth: Growth } }} />);
  useTovrin.getState().goToPage('growth');
  const more = page.getByText('Tell me more');
  const top = page.getByText('On top');
  await more.click();
  await expect.element(top).toBeVisible();
  expect(more.element().closest('[inert]')).not.toBeNull();
  await page.getByRole('button', { name: 'Close' }).last().click();
  await expect.element(more).toHaveFocus();
  await expect.element(top).not.toBeInTheDocument();
  // While it slides out, a second step back is none.
  await more.click();
  await expect.element(top).toBeVisible();
  runBack();
  await expect.poll(() => more.element().closest('[inert]')).toBeNull();
  runBack();
  await expect.element(top).not.toBeInTheDocument();
  await expect.element(more).toBeVisible();
  // Asked for from the menu, the page below is meant.
  await more.click();
  await expect.element(top).toBeVisible();
  useTovrin.getState().goToPage('growth');
  await expect.element(top).not.toBeInTheDocument();
  await more.click();
  useTovrin.getState().goToPage('settings');
  await expect.element(page.getByText('All settings')).toBeVisible();
  await expect.element(top).not.toBeInTheDocument();
});
