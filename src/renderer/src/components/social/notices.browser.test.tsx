/*
 * Runs the social page in a browser against a fake core and checks what the user sees together
 * with what was sent. Most tests go through openNotices, which renders the tab of notices and
 * returns a service object: a test changes that object, calls reread, and the screen has to
 * follow. The store, the toasts and localStorage are shared by the tests, so they are set anew
 * before each one. Since reading and rendering are asynchronous, the checks of the screen wait,
 * while checks of sent calls often stand right after such a wait.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { served } from '../../../../bridge/index';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { onlyScreens } from '../../testing/screens';
import { PageAnimContext } from '../kit/ModalShell';
import { ToastHost } from '../kit/ToastHost';
import { useToasts } from '../kit/toasts';
import { NO_WAYS, WaysContext } from '../panel/ways';
import { FriendsView } from './friends/FriendsView';
import { NotificationsView } from './notices/NotificationsView';
import { SocialView } from './SocialView';

const { keyboard } = userEvent;
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Time as the service writes it, counted back from now: ago(5) is five minutes ago.
 */
const ago = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

interface Told {
  id: number;
  type: string;
  at: string;
  read: boolean;
  actorName: string | null;
  data: object;
}
/**
 * A higher id makes a newer notice: id 3 lies 997 minutes back, id 9 only 991. So the order by id
 * and the order by time agree. The fields in more win over the defaults.
 */
const aNotice = (id: number, type = 'friend_accepted', more: Partial<Told> = {}): Told => ({
  ...{ id, type, at: ago(1000 - id), read: false, actorName: `Friend ${id}`, data: {} },
  ...more,
});

beforeEach(() => {
  // The first call begins the change and the second runs the function it returns, both before the
  // state below is set.
  beginScopeChange()();
  localStorage.clear();
  useToasts.setState({ items: [] });
  useTovrin.setState({
    ...{ lang: 'en', streamerMode: false, shown: true, groupInvites: [], linkInvite: null, unseenNews: 4 },
    account: anAccount({ signedIn: true, id: 1, email: 'ada@x.org' }),
  });
});

/**
 * The size of a page in the fake service. The counts in the test of older notices rest on it.
 */
const PAGE = 20;

/** The tab of notices of a user to whom the service tells this. Its answers can be changed. */
async function openNotices(notices: Told[] = [], answers: { [Area in keyof Answers]?: Answers[Area] } = {}) {
  // The fake answers look into this object at the time of each call, so a test can assign a new
  // list to a field after the rendering and the next reading finds it.
  const service = { notices, cheers: [] as object[], incoming: [] as object[], asking: [] as object[] };
  // Newest first, and only ids below the given one; without one, the first page. Of 30 older
  // notices it gives 20 and has_more true, of 10 it gives all and has_more false.
  const pageBefore = (before = Number.POSITIVE_INFINITY) => {
    const older = service.notices.filter(({ id }) => id < before).sort((a, b) => b.id - a.id);
    // A deep copy, so the program never holds the very objects that a test may change later.
    return structuredClone({ notifications: older.slice(0, PAGE), unread: 0, has_more: older.length > PAGE });
  };
  // Answers of a test are spread after the defaults and replace them method by method: a test that
  // gives its own list keeps the default for seen. Groups and mail have no defaults.
  const core = fakeCore({
    coop: { state: () => ({ incoming: service.asking }), ...answers.coop },
    friends: {
      list: () => ({ friends: [], incoming: service.incoming }),
      cheerNotifications: () => ({ notifications: service.cheers }),
      cheerMarkSeen: () => undefined,
      ...answers.friends,
    },
    notifications: {
      list: () => pageBefore(),
      more: (before) => pageBefore(Number(before)),
      seen: () => undefined,
      ...answers.notifications,
    },
    social: { invalidate: () => undefined },
    deepLink: { peek: () => ({ kind: 'group-invite', code: 'AB12' }), clear: () => true },
    groups: answers.groups,
    mail: answers.mail,
  });
  const { socialTabs } = onlyScreens({ socialTabs: { friends: FriendsView, notifications: NotificationsView } });
  // The number tells the page that it was asked for. Rendering again with 2 instead of 1, as
  // askAnew does, stands for being led here a second time.
  const shown = (asked: number) => (
    <div style={{ height: '700px' }}>
      <WaysContext value={{ ...NO_WAYS, socialTabs }}>
        <PageAnimContext value={{ anim: null, asked }}>
          <SocialView onClose={() => {}} scrollTo="notifications" />
        </PageAnimContext>
      </WaysContext>
      <ToastHost />
    </div>
  );
  const { rerender } = await render(shown(1));
  // The tests call reread after changing the service, because the change alone tells the program
  // nothing.
  return { core, service, reread: () => useTovrin.getState().refreshSocialNow(), askAnew: () => rerender(shown(2)) };
}

const toasts = () => useToasts.getState().items.map(({ message }) => message);
/**
 * Rows of the feed itself. The requests above it are in lists of their own and do not count.
 */
const rows = () => [...document.querySelectorAll('.feed > li')];

test('what is shown is seen; what could not be read, or nobody looks at, is not', async () => {
  // Read at each call of list, so turning it changes how the next reading ends.
  let refused = true;
  const { core, reread } = await openNotices([aNotice(3)], {
    notifications: {
      list() {
        if (refused) throw new Error('HTTP500::');
        return { notifications: [aNotice(3)], unread: 1 };
      },
      seen: () => undefined,
    },
  });
  const seen = () => core.sent('notifications.seen').length;
  await expect.element(named('Try again')).toBeVisible();
  await expect.element(page.getByText(/^Nothing yet/)).not.toBeInTheDocument();
  // The failed reading has shown no notice, so none may be reported as seen, and the count stays
  // at the 4 set before the test.
  expect([seen(), useTovrin.getState().unseenNews]).toEqual([0, 4]);

  refused = false;
  // The window counts as hidden before the notice arrives. It is then drawn but not reported,
  // until shown turns true.
  useTovrin.setState({ shown: false });
  await reread();
  await expect.element(page.getByText('You and Friend 3 are now friends')).toBeVisible();
  expect(seen()).toBe(0);
  useTovrin.setState({ shown: true });
  await expect.poll(() => useTovrin.getState().unseenNews).toBe(0);
  expect(seen()).toBe(1);

  // A later reading that fails must not take away the notices that are already on the screen.
  refused = true;
  await reread();
  await expect.poll(() => core.sent('notifications.list').length).toBeGreaterThan(3);
  await expect.element(page.getByText('You and Friend 3 are now friends')).toBeVisible();
});

test('older notices follow while their place is in view, also where the filter shows few of them', async () => {
  // Ids 1 to 70. Only the oldest is a cheer, so with the filter on cheers all four pages have to
  // be read before one row shows.
  const notices = Array.from({ length: 70 }, (_, at) => aNotice(at + 1));
  notices[0] = aNotice(1, 'cheer_ignored');
  // The first call for older notices takes this error out and fails; the next finds the list empty
  // and succeeds.
  const refusals = [new Error('fetch failed')];
  const { core, service } = await openNotices(notices, {
    notifications: {
      // The first page holds ids 70 to 51. The slice is a copy, so reversing it leaves the list
      // itself in order.
      list: () => ({ notifications: notices.slice(50).reverse(), has_more: true }),
      more(before) {
        const refusal = refusals.shift();
        if (refusal) throw refusal;
        const older = service.notices.filter(({ id }) => id < Number(before)).reverse();
        return { notifications: older.slice(0, PAGE), has_more: older.length > PAGE };
      },
      seen: () => undefined,
    },
  });
  await expect.poll(() => rows().length).toBe(20);
  // With all 20 rows shown the end of the list is out of view, so nothing older is asked for yet.
  expect(core.sent('notifications.more')).toEqual([]);
  await named('All: All').click();
  await page.getByRole('option', { name: 'Cheers' }).click();
  await named('Try again').click();
  await expect.element(page.getByText(/^Friend 1 saw your cheer/)).toBeVisible();
  // The refused call and its repeat both ask below 51. The answer ends at 31, the next at 11, and
  // the last brings ids 10 to 1 with has_more false.
  expect(core.sent('notifications.more')).toEqual([[51], [51], [31], [11]]);
});

test('who asks is answered once at a time, and a refusal says why', async () => {
  // The text after the status is what the toast has to show.
  const refusals = [new Error('HTTP422::They have too many friends.')];
  const { core, service, reread } = await openNotices([], {
    friends: {
      accept() {
        const refusal = refusals.shift();
        if (refusal) throw refusal;
        service.incoming = [];
      },
    },
    groups: {
      invites: () => ({ invites: [] }),
      acceptInvite: () => undefined,
      publicPreview() {
        throw new Error('HTTP404::');
      },
    },
  });
  service.incoming = [{ friendship_id: 5, user_id: 2, name: 'Noa' }];
  // The button to view a group is there only when was_public is true.
  const invite = { group_id: 8, group_name: 'Readers', inviter_name: 'Emre', was_public: true };
  useTovrin.setState({ groupInvites: [{ invite_id: 6, ...invite }] });
  await reread();
  await named('Accept: Noa').click();
  await expect.poll(toasts).toEqual(['They have too many friends.']);
  await expect.element(named('Accept: Noa')).toBeEnabled();
  await named('Accept: Noa').click();
  await expect.element(page.getByText('wants to be your friend')).not.toBeInTheDocument();
  // The friendship_id of the request, not the user_id, is what is remembered as seen.
  expect(localStorage.getItem('tovrin.notif.seenRequests')).toBe('[5]');

  // The preview fails with 404, which ends in a warning. The invite stays and can still be
  // accepted.
  await named('View: Readers').click();
  await expect.poll(toasts).toContainEqual(expect.stringMatching(/gone private/));
  await named('Accept: Readers').click();
  await expect.element(page.getByText('invited you to')).not.toBeInTheDocument();
  // The invite is answered by its own id, 6, and not by that of the group, 8.
  expect(core.sent('groups.acceptInvite')).toEqual([[6]]);
});

test('a link into a group is followed, or says why not', async () => {
  // There is one answer: the look that follows the refused joining finds the group full.
  const states = [{ state: 'full', group: { id: 4, name: 'Readers' } }];
  const { core, askAnew } = await openNotices([], {
    groups: {
      join() {
        throw new Error('HTTP422::It has just become full.');
      },
      invitePreview: () => states.shift(),
    },
  });
  useTovrin.setState({
    linkInvite: { code: 'AB12', state: 'pending', group: { id: 4, name: 'Readers', isPublic: true } },
  });
  // The filter on cheers hides the link without dropping it from the store, so it can come back
  // below.
  await named('All: All').click();
  await page.getByRole('option', { name: 'Cheers' }).click();
  await expect.element(named('Accept')).not.toBeInTheDocument();
  // The link leads here once more.
  await askAnew();
  await named('Accept').click();
  await expect.poll(toasts).toEqual(['It has just become full.']);
  await expect.element(page.getByText('Readers is full right now.')).toBeVisible();
  await named('Dismiss').first().click();
  await expect.element(page.getByText(/^Nothing yet/)).toBeVisible();
  // Sent once, by the dismissal. Neither the hiding nor the refused joining has cleared the link.
  expect(core.sent('deepLink.clear')).toEqual([['AB12']]);
});

test('a friend who asks to fill a sky is answered while they wait', async () => {
  // The notice names challenge 9. It can be answered only while the state of coop lists a request
  // with that id, which is not so at first.
  const { service, reread } = await openNotices([aNotice(3, 'coop_duo_request', { data: { challenge_id: 9 } })], {
    coop: {
      accept() {
        // The request is gone by the time the refusal comes, so the reading after it has to take
        // the button away. The refusal carries a key for a text instead of the text.
        service.asking = [];
        throw new Error('HTTP409::I18N::coop.refusal.unavailable');
      },
    },
  });
  await expect.element(page.getByText('Friend 3 invited you on a discovery expedition')).toBeVisible();
  await expect.element(named("I'm in")).not.toBeInTheDocument();
  service.asking = [{ id: 9, category: 'duo' }];
  await reread();
  await named("I'm in").click();
  await expect.element(page.getByText(/not available for a discovery expedition at this moment/)).toBeVisible();
  await expect.element(named("I'm in")).not.toBeInTheDocument();
});

test('a cheer is read again, and answered once', async () => {
  const cheer = { id: 1, from: 'Noa', message_id: 'enc1', at: ago(5), deliver_in_person: true, status: 'queued' };
  const { core, service, reread } = await openNotices([], {
    friends: {
      // Stores the reply as the service would, so the next reading finds the cheer responded with
      // the chosen reply_id.
      cheerRespond(_, reply_id) {
        service.cheers = [{ ...cheer, status: 'responded', reply_id }];
      },
    },
  });
  service.cheers = [cheer];
  await reread();
  await named('Short message').click();
  await expect.element(page.getByRole('dialog')).toHaveFocus();
  await named(/^Thanks/).click();
  await expect.element(page.getByText(/^You replied: Thanks/)).toBeVisible();
  expect(core.sent('friends.cheerRespond')).toEqual([[1, 'thanks']]);
  // Opened once more, the cheer shows the reply that was given and offers no other.
  await named('Full message').click();
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/You replied: Thanks/);
  await expect.element(named(/^On it/)).not.toBeInTheDocument();
  await keyboard('{Escape}');
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

test('a mail is read in the program; its addresses open outside, the review of devices inside', async () => {
  const { core } = await openNotices([aNotice(3, 'mail_copy', { data: { mail_id: 7, subject: 'New device' } })], {
    mail: {
      show: () => ({
        ...{ subject: 'New device', sentTo: 'ada@x.org' },
        blocks: [
          { t: 'p', spans: [{ text: 'See https://x.example/a or ' }, { text: 'this', href: 'javascript:alert(1)' }] },
          { t: 'hologram', text: 'Nobody knows' },
          { t: 'button', href: 'https://x.example/devices/review/', text: 'Review' },
        ],
      }),
    },
  });
  await named('Read it').click();
  await page.getByRole('link', { name: 'https://x.example/a' }).click();
  expect(core.sent('app.openExternal')).toEqual([['https://x.example/a']]);
  // Only the address written in the text has become a link. The span with a script for its address
  // has not, and the block of an unknown kind has not kept the others from being drawn.
  expect(page.getByRole('link').elements()).toHaveLength(1);
  await named('Review').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  // The button's address is not opened outside: it closes the dialog and asks for the tab of
  // devices in the settings.
  expect(useTovrin.getState().pageRequest).toEqual({ page: 'settings', target: { tab: 'devices' } });
});

test('on air no name and no mail can be read, and nothing of one user stays for the next', async () => {
  useTovrin.setState({ streamerMode: true });
  const told = [
    aNotice(9, 'cofocus_started', { data: { invite_id: 4 } }),
    aNotice(8, 'cofocus_invite', { data: { invite_id: 4 } }),
    aNotice(7, 'mail_copy', { data: { mail_id: 7, subject: 'Secret' } }),
  ];
  // The secret words are in the subject, the address and the body, so a leak from any of them
  // would be found.
  const { service, reread } = await openNotices(told, {
    mail: { show: () => ({ subject: 'Secret', sentTo: 'secret@x.org', text: 'Secret' }) },
  });
  service.incoming = [{ friendship_id: 5, user_id: 2, name: 'Friend 5' }];
  await reread();
  await expect.element(page.getByText('wants to be your friend')).toBeVisible();
  await named('Read it').click();
  await expect.element(page.getByText(/If a reply is needed/)).toBeVisible();
  // Looks through the whole markup and not just the text, so a name in a label or a title counts
  // too. The wait before it makes sure that the mail is open by then.
  expect(document.documentElement.outerHTML).not.toMatch(/Friend \d|[Ss]ecret/);
  await keyboard('{Escape}');

  // Changes the object in place, since the fake answers hold on to this one.
  Object.assign(service, { notices: [aNotice(2)], incoming: [] });
  useTovrin.setState({ streamerMode: false });
  beginScopeChange()();
  await expect.element(page.getByText('You and Friend 2 are now friends')).toBeVisible();
  // Just the one notice of the next user, and none of the three from before.
  expect(rows()).toHaveLength(1);
});

test('a guest is told of the group that a link of theirs leads to', async () => {
  useTovrin.setState({ account: anAccount({ signedIn: false }), streamerMode: true });
  // The first look finds no link and the second finds one; after that the answer is null. So the
  // page starts without a link and learns of it from the event below.
  const links: ({ kind: 'group-invite'; code: string } | null)[] = [null, { kind: 'group-invite', code: 'AB12CD' }];
  const core = fakeCore({ deepLink: { peek: () => links.shift() ?? null } });
  await render(<SocialView onClose={() => {}} />);
  await expect.element(page.getByText('Focus together, grow together')).toBeVisible();
  core.tell(served.deepLink.onArrived, { kind: 'group-invite', code: 'AB12CD' });
  await expect.element(page.getByText('Someone invited you to a study group.')).toBeVisible();
  // The user is on air, so the code must not be readable.
  expect(document.body.textContent).not.toContain('AB12CD');
  // The guest has not answered, so the link has to be kept.
  expect(core.sent('deepLink.clear')).toEqual([]);
});
