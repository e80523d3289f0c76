/*
 * Runs GroupsView in a browser against a faked core, and checks what the user sees and which
 * requests were sent. Tests arrange the service in two ways: they replace service.groups, or they
 * hand openGroups answers of their own. Promises that a test resolves itself put late answers in a
 * chosen order. The store and the toasts are shared by all tests, so beforeEach sets them back
 * first.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import type { GroupTarget } from '../../store/places';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { ToastHost } from '../kit/ToastHost';
import { useToasts } from '../kit/toasts';
import { GroupsView } from './GroupsView';

const { keyboard } = userEvent;
/**
 * The name must match as a whole, so 'Owls' does not also find 'View: Owls' or 'Leave: Owls'.
 */
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const titled = (name: string) => page.getByRole('heading', { name });

interface Said {
  id: number;
  name: string;
  [more: string]: unknown;
}
const OWLS = { id: 1, name: 'Owls', members: 2, cap: 12, visibility: 'private', mode: 'chill' };
const LARKS = { id: 2, name: 'Larks', members: 3, cap: 12, visibility: 'private', mode: 'chill' };
/**
 * The answer for one group seen from inside, which show, create and join give alike.
 */
const insideOf = (group: Said) => ({
  group: { ...group, commitment: { asked: true } },
  members: [{ id: 1, name: 'Ada' }],
  goals: {},
});

beforeEach(() => {
  // Nothing is left of the user before.
  beginScopeChange()();
  // One test counts the toasts, so those of an earlier test must not remain.
  useToasts.setState({ items: [] });
  useTovrin.setState({
    lang: 'en',
    groupGone: null,
    groupsTourSeen: true,
    groupDetailTourSeen: true,
    account: anAccount({ signedIn: true, id: 1 }),
  });
});

/**
 * Renders the view with the given groups. The answers passed in are spread after the defaults and
 * so replace them by name.
 */
async function openGroups(groups: Said[] = [OWLS, LARKS], answers: Answers['groups'] = {}) {
  const service = { groups };
  const core = fakeCore({
    groups: {
      // A copy, so that the view never holds the very objects that the tests share.
      list: () => structuredClone(service),
      // The array is searched at each call, so a test takes a group away by replacing
      // service.groups; from then on, opening that group is refused.
      show(id) {
        const group = service.groups.find((each) => each.id === id);
        if (!group) throw new Error('HTTP404::This group is gone.');
        return insideOf(group);
      },
      // Without an active session, looking at a group seats nobody, unless a test gives another
      // answer.
      room: () => ({ active: false }),
      ...answers,
    },
    coop: { state: () => ({}), groupHistory: () => ({ data: [] }) },
    social: { invalidate: () => undefined },
  });
  let closed = 0;
  // A function, so that a test can render the same view again with another target to scroll to.
  const shown = (scrollTo?: GroupTarget) => (
    <>
      <GroupsView
        adding={false}
        onAdded={() => {}}
        resets={0}
        showTab={() => {}}
        onClose={() => {
          closed += 1;
        }}
        scrollTo={scrollTo}
      />
      <ToastHost />
    </>
  );
  const screen = await render(shown());
  const asked = (operation: string) => core.sent(`groups.${operation}`).length;
  // closed is handed out as a function, because the number itself would stay at the 0 it has here.
  return { service, core, screen, shown, asked, closed: () => closed };
}

/** An answer that comes when the test wants it. */
function later<T>() {
  // A placeholder until the promise is made. Its executor runs at once, so come is already the
  // real resolver when it is returned.
  let come = (_: T) => {};
  const answer = new Promise<T>((resolve) => {
    come = resolve;
  });
  return { answer, come };
}

test('a group is founded, or joined with a code; a refusal is said there, and what was typed stays', async () => {
  // A queue of one: the first join is refused, the second finds it empty and succeeds. Of this
  // message, only the words after the @@ are expected on the page.
  const refusals = [new Error("Error invoking remote method 'x': Error: HTTP422::code@@No group has this code.")];
  const { core, asked } = await openGroups([], {
    create: (name) => insideOf({ ...OWLS, name }),
    join() {
      const refusal = refusals.shift();
      if (refusal) throw refusal;
      return insideOf(LARKS);
    },
  });
  const name = page.getByRole('textbox', { name: 'Group name…' });
  const code = page.getByRole('textbox', { name: /^Paste an invite link/ });
  await name.fill('  ');
  await keyboard('{Enter}');
  // A name of nothing but spaces sends no request.
  expect(asked('create')).toBe(0);
  await code.fill('ab12');
  await keyboard('{Enter}');
  await expect.element(page.getByText('No group has this code.')).toBeVisible();
  await expect.element(code).toHaveValue('ab12');
  // The code is still in its field, so pressing Enter again is enough to send it a second time.
  await keyboard('{Enter}');
  await expect.element(titled('Larks')).toBeVisible();

  await named('Back').click();
  await name.fill('Night owls');
  await page.getByRole('tab', { name: 'Hardcore' }).click();
  await named('Create').click();
  await expect.element(titled('Night owls')).toBeVisible();
  // Only the mode was picked, so 'private' is what the form sends by itself.
  expect(core.sent('groups.create')).toEqual([['Night owls', { visibility: 'private', mode: 'hardcore' }]]);
  await named('Back').click();
  // After a success the field is empty again, unlike the code that stayed after its refusal.
  await expect.element(name).toHaveValue('');
});

test('of two groups the one that was pressed last opens; whoever comes back goes on from it', async () => {
  // The answer for Owls is held back while Larks answers at once, so the answers arrive in the
  // opposite order to the clicks.
  const slow = later<unknown>();
  await openGroups(undefined, { show: (id) => (id === 1 ? slow.answer : insideOf(LARKS)) });
  await named('View: Owls').click();
  await named('View: Larks').click();
  await expect.element(titled('Larks')).toBeVisible();
  // This late answer belongs to a group that is no longer wanted, and must not replace Larks.
  slow.come(insideOf(OWLS));
  await expect.element(titled('Owls')).not.toBeInTheDocument();
  await named('Back').click();
  await expect.element(named('Larks')).toHaveFocus();
});

test('whoever is taken out of a group sees the list at once, without it; a refusal to show it means the same', async () => {
  const { service, asked } = await openGroups();
  await named('Owls').click();
  await expect.element(titled('Owls')).toBeVisible();
  // The list that the service has kept still holds it.
  useTovrin.getState().noteGroupGone(1, '', 'removed');
  await expect.element(page.getByText('You were removed from Owls.')).toBeVisible();
  await expect.element(named('Larks')).toBeVisible();
  // The first request came with opening the view; a second one shows that the list was asked for
  // again after the removal.
  await expect.poll(() => asked('list')).toBeGreaterThan(1);
  await expect.element(named('Owls')).not.toBeInTheDocument();

  await named('Larks').click();
  await expect.element(titled('Larks')).toBeVisible();
  // From here on the service refuses to show Larks and lists no groups. The higher roomsPulse
  // below makes the view look again and find that out.
  service.groups = [];
  useTovrin.setState({ roomsPulse: useTovrin.getState().roomsPulse + 1 });
  await expect.element(page.getByText(/^You're not in any group yet/)).toBeVisible();
  // Two groups have gone by now, but only one toast is there.
  expect(useToasts.getState().items).toHaveLength(1);
});

test('opened again soon, the list asks nothing; a group that a story has led to leads back there', async () => {
  const { screen, shown, asked, closed } = await openGroups();
  await expect.element(named('Owls')).toBeVisible();
  await screen.unmount();
  const again = await render(shown());
  await expect.element(named('Owls')).toBeVisible();
  // The second view shows the list with no request of its own: the count is still the 1 of the
  // first view.
  expect(asked('list')).toBe(1);
  await again.rerender(shown({ group: 2, at: 'sky', fromStory: true }));
  await expect.element(titled('Larks')).toBeVisible();
  await named('Back').click();
  // Back has called onClose, since the group was opened from a story and not from the list.
  expect(closed()).toBe(1);
});

test('who is taken out while another page is open does not find the group in the list; offline, the public ones say so', async () => {
  const { screen, shown } = await openGroups();
  await expect.element(named('Owls')).toBeVisible();
  await screen.unmount();
  // Noted while no view is mounted. The faked service still lists Owls, so only this note can keep
  // it out of the view that is rendered next.
  useTovrin.getState().noteGroupGone(1, 'Owls', 'removed');
  useTovrin.setState({ account: anAccount({ signedIn: true, id: 1, offline: true }) });
  await render(shown());
  await expect.element(page.getByText('Larks')).toBeVisible();
  await expect.element(page.getByText('Owls')).not.toBeInTheDocument();
  await page.getByRole('tab', { name: 'Public groups' }).click();
  await expect.element(named('Try again')).toBeVisible();
});

test('whoever has left a session is not put back by looking at its group before the service knows', async () => {
  const gone = later<undefined>();
  const { asked } = await openGroups(undefined, {
    // For seatSaid this is a user who sits in a running session with 600 seconds left, so asking
    // too early would seat them again.
    room: () => ({ id: 4, active: true, joined: true, remaining: 600 }),
    leaveSession: () => gone.answer,
  });
  // The focus timer matters: seatSaid gives no seat to a user without one, and the test would then
  // prove nothing.
  const timer = { kind: 'focus', total: 1500, remaining: 1500, isRunning: true } as const;
  const groupRoom = { id: 4, groupId: 1, groupName: 'Owls', endsAt: Date.now() + 600_000, kind: 'timed' } as const;
  useTovrin.setState({ groupRoom, timer });
  // Not awaited, as the service's answer is held back. Until it comes the move is still under way,
  // and useSeat does not ask about the room while seatMoves is above 0.
  const left = useTovrin.getState().leaveGroupRoom();
  await named('Owls').click();
  await expect.element(titled('Owls')).toBeVisible();
  expect([asked('room'), useTovrin.getState().groupRoom]).toEqual([0, null]);
  gone.come(undefined);
  await left;
  expect(useTovrin.getState().seatMoves).toBe(0);
  useTovrin.setState({ timer: null });
});

test('leaving takes the card away, and brings it back when the service refuses', async () => {
  // Taken one for each attempt: the first is refused, the second goes through.
  const results = [new Error('HTTP500::'), undefined];
  const { core } = await openGroups(undefined, {
    leave() {
      const result = results.shift();
      if (result) throw result;
    },
  });
  const leave = async () => {
    await named('Leave: Owls').click();
    await page.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  };
  await leave();
  await expect.element(page.getByText(/server-related issue/)).toBeVisible();
  await expect.element(named('Owls')).toBeVisible();
  await leave();
  await expect.element(named('Owls')).not.toBeInTheDocument();
  // Two requests for two confirmed dialogs: the refused one was not sent again by itself.
  expect(core.sent('groups.leave')).toEqual([
    [1, undefined],
    [1, undefined],
  ]);
});

test('of two searches the last one shows; one that fails says so, and full groups take nobody', async () => {
  const slow = later<unknown>();
  // Read at each call, so that switching it changes the answers from then on.
  let fails = false;
  const found = (...groups: object[]) => ({ groups, page: 1, totalPages: 1 });
  await openGroups([], {
    discover(query) {
      if (fails) throw new Error('HTTP503::');
      if (query?.q === 'slow') return slow.answer;
      // 12 members meet the cap of 12 in OWLS, which makes the group full.
      return found({ ...OWLS, visibility: 'public', members: 12 });
    },
  });
  await page.getByRole('tab', { name: 'Public groups' }).click();
  await expect.element(named('Full: Owls')).toHaveAttribute('aria-disabled', 'true');
  const search = page.getByRole('textbox', { name: 'Search public groups…' });
  const look = async (text: string) => {
    await search.fill(text);
    await keyboard('{Enter}');
  };
  await look('slow');
  await look('owl');
  // The first search answers last. Its Larks must not take the place of what the second one found.
  slow.come(found(LARKS));
  await expect.element(named('Full: Owls')).toBeVisible();
  fails = true;
  await look('none');
  await expect.element(named('Try again')).toBeVisible();
  // A failed search must not look like one that found nothing.
  await expect.element(page.getByText('No public groups found.')).not.toBeInTheDocument();
  fails = false;
  await named('Try again').click();
  await expect.element(named('Full: Owls')).toBeVisible();
});
