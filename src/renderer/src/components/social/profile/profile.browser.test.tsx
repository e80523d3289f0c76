/*
 * Opens the profile dialog in a real browser against a fake core and checks what a user sees and
 * what the core is asked. `openProfile` renders the dialog for user 2 and hands back `service`,
 * whose answer a test can swap between reads, and `told`, which notes the dialog's callbacks.
 * Stores outlive a single test, so they are set back before each one. A test that needs other
 * state has to set it before it opens the profile.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ACHIEVEMENTS } from '../../../../../shared/progression/achievements';
import { useTovrin } from '../../../store/index';
import { beginScopeChange } from '../../../sync/scope';
import { type Answers, fakeCore } from '../../../testing/fakeCore';
import { anAccount, aView } from '../../../testing/fixtures';
import { aProfile } from '../../../testing/profile';
import { MASK } from '../../kit/mask';
import { ToastHost } from '../../kit/ToastHost';
import { useToasts } from '../../kit/toasts';
import { ProfileDialog } from './ProfileDialog';

/**
 * `exact` keeps a name such as "More" from also matching longer labels that contain it.
 */
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const tab = (name: string) => page.getByRole('tab', { name, exact: true });
const toasts = () => useToasts.getState().items.map(({ message }) => message);

beforeEach(() => {
  beginScopeChange()();
  localStorage.clear();
  // Toasts live in a store and not in the rendered tree, so one left by an earlier test would
  // upset the exact lists compared below.
  useToasts.setState({ items: [] });
  const track = { key: 'mind' as const, label: '', emoji: '', active: true, level: 40, intoLevel: 1, span: 2 };
  useTovrin.setState({
    lang: 'en',
    streamerMode: false,
    account: anAccount({ signedIn: true, id: 1, email: 'ada@x.org' }),
    progression: aView({ tracks: [track] }),
  });
});

/** The answer of the service can be changed; an error is a refusal. */
async function openProfile(more: object = {}, answers: Answers['friends'] = {}) {
  // Kept in an object so that a test can replace the answer after rendering; the next read then
  // gets the new one.
  const service: { profile: object } = { profile: more instanceof Error ? more : aProfile(more) };
  // Both callbacks write to one list, so a test can also prove that one of them was not called.
  const told: string[] = [];
  const core = fakeCore({
    friends: {
      profile() {
        if (service.profile instanceof Error) throw service.profile;
        // A copy for each read, so that nothing the dialog holds is the same object as the one a
        // test keeps.
        return structuredClone(service.profile);
      },
      skies: () => ({}),
      cheerHistory: () => ({ history: [] }),
      ...answers,
    },
    social: { invalidate: () => undefined },
  });
  const screen = await render(
    <>
      <ProfileDialog userId={2} onClose={() => told.push('closed')} onChanged={() => told.push('changed')} />
      <ToastHost />
    </>,
  );
  return { service, core, told, screen };
}

test.each([
  ['friend', ['Cheer them on', 'Focus together', 'Discovery expedition'], ['Mute', 'Unfriend', 'Block', 'Refresh']],
  ['incoming', ['Reject friend request', 'Accept friend request'], ['Block', 'Refresh']],
  ['pending', [], ['Block', 'Refresh']],
  ['none', ['Add friend'], ['Block', 'Refresh']],
  ['blocked', ['Unblock'], ['Refresh']],
  ['blockedBy', [], ['Refresh']],
  ['self', [], ['Refresh']],
  ['of a newer service', [], ['Block', 'Refresh']],
])('what can be done with somebody: %s', async (relation, buttons, entries) => {
  // `canRequest` is true in every row, so the buttons differ by the relation alone: "Add friend"
  // turns up for `none` and not for `friend`.
  await openProfile({ relation, canRequest: true });
  await expect.element(page.getByRole('heading', { name: /Noa Brandt/ })).toBeVisible();
  // Buttons that show only an icon have no text to compare, so the ARIA label goes first.
  const labels = (root: Element) => [...root.querySelectorAll('button')].map((one) => one.ariaLabel ?? one.textContent);
  const head = page.getByRole('dialog').element().querySelector('nav') as Element;
  expect(labels(head)).toEqual([...buttons, 'More', 'Close']);
  // The entries exist only in the menu, which is a dialog of its own named "More"; the head has to
  // be read before it opens.
  await named('More').click();
  expect(labels(page.getByRole('dialog', { name: 'More' }).element())).toEqual(entries);
  // Checks both ways: the sentence has to be there for `blockedBy` and missing for every other
  // relation.
  expect(document.body.textContent?.includes('This person isn’t available.')).toBe(relation === 'blockedBy');
});

test('a profile shows what its owner shares, and says what they keep', async () => {
  // Only the charts are kept back. Sky hangs on `general`, so one lock in the row is expected, not
  // two.
  await openProfile({ can: { general: true, growth: true, achievements: true, charts: false } });
  await expect.element(page.getByText('Pomelo · 1y 4mo old')).toBeVisible();
  await expect.element(page.getByText('Statistics')).toBeVisible();
  const text = () => page.getByRole('dialog').element().textContent ?? '';
  for (const figure of ['2.5h', '4 / 6', '40d', '1.5h', '31']) expect(text()).toContain(figure);
  expect(
    page
      .getByRole('tab')
      .elements()
      .filter((one) => one.querySelector('svg')),
  ).toHaveLength(1);
  await tab('Charts').click();
  await expect.element(page.getByText('This part of their profile is private.')).toBeVisible();

  await tab('Growth').click();
  const shape = () =>
    document.querySelector('.spider polygon[stroke-width="1.5"]:not([stroke-dasharray])')?.getAttribute('points');
  // The selector takes the solid outline, which is theirs. Comparing adds a dashed one, and must
  // not rescale or move the first.
  const before = shape();
  await page.getByRole('checkbox', { name: 'Compare with mine' }).click();
  await expect.poll(() => document.querySelector('.spider [stroke-dasharray]')).toBeTruthy();
  expect(shape()).toBe(before);

  await tab('Glories').click();
  await expect.element(page.getByText(`Earned 1 of ${ACHIEVEMENTS.length}`)).toBeVisible();
  // Relies on the earned badge standing before those still under way.
  const [earned, next] = page
    .getByRole('button')
    .elements()
    .filter((one) => one.matches('.badge-tile'));
  expect(earned?.ariaDescription).toBe('Earned');
  expect(next?.ariaDescription).toMatch(/^\d+% there$/);
  await userEvent.hover(next as Element);
  await expect.poll(() => document.querySelector('.badge-tip')?.textContent).toContain('% there');
  // The click opens a second dialog over the profile, and the tip from hovering must not stay
  // behind.
  await userEvent.click(next as Element);
  await expect.element(page.getByRole('dialog').nth(1)).toBeVisible();
  expect(document.querySelector('.badge-tip')).toBeNull();
});

test('who cannot be read is said so, who has gone too; what was shown stays', async () => {
  const { service } = await openProfile();
  await expect.element(page.getByText('Noa Brandt')).toBeVisible();
  const refresh = async () => {
    await named('More').click();
    await named('Refresh').click();
  };
  // A failed refresh keeps the last profile on the page and tells of the failure in a toast only.
  service.profile = new Error('fetch failed');
  await refresh();
  await expect.poll(toasts).toEqual([expect.stringMatching(/Could not reach/)]);
  await expect.element(page.getByText('Noa Brandt')).toBeVisible();
  // Unlike a lost connection, a 404 replaces the profile even though one was shown before.
  service.profile = new Error('HTTP404::Not found.');
  await refresh();
  await expect.element(page.getByText('This account no longer exists.')).toBeVisible();
});

test('too many questions are no news; the next try shows the profile', async () => {
  // The first read fails, so there is no profile to fall back on: the notice fills the body and
  // every tab has a lock.
  const { service } = await openProfile(new Error('HTTP429::Easy there.'));
  await expect.element(page.getByText(/Just a moment, catching up/)).toBeVisible();
  expect(
    page
      .getByRole('tab')
      .elements()
      .every((one) => one.querySelector('svg')),
  ).toBe(true);
  // The notice on the page already says it; a toast would say it twice.
  expect(toasts()).toEqual([]);
  service.profile = aProfile();
  await named('Try again').click();
  await expect.element(page.getByText('All-time stats')).toBeVisible();
});

test('whoever parts is asked first, and sees at once how the two stand now', async () => {
  const { service, core, told } = await openProfile(
    {},
    {
      // The answer changes only when the core is asked to remove, so "Add friend" can appear only
      // after a new read.
      remove() {
        service.profile = aProfile({ relation: 'none', friendshipId: null, canRequest: true });
      },
    },
  );
  await named('More').click();
  await named('Unfriend').click();
  // The profile and the question both bear the person's name; the question is the second match.
  const question = page.getByRole('dialog', { name: 'Noa Brandt' }).nth(1);
  await question.getByRole('button', { name: 'Unfriend' }).click();
  await expect.element(named('Add friend')).toBeVisible();
  // One call with the single argument 12, which is the friendship and not the user id 2.
  expect(core.sent('friends.remove')).toEqual([[12]]);
  const order = core.calls.map(([name]) => name).filter((name) => /remove|invalidate|profile/.test(name));
  // The kept answer has to be dropped between the removal and the read, or the old relation would
  // come back. Only the last three count, because opening the dialog has already logged a read.
  expect(order.slice(-3)).toEqual(['friends.remove', 'social.invalidate', 'friends.profile']);
  // No "closed" here: the dialog stays open to show the new relation.
  expect(told).toEqual(['changed']);
});

test('an accepted request closes the profile; a refused one leaves it', async () => {
  // The first call takes the refusal out of the list; the second finds it empty and succeeds.
  const refusals = [new Error('HTTP409::This request is gone.')];
  const { told } = await openProfile(
    { relation: 'incoming' },
    {
      accept() {
        const refusal = refusals.shift();
        if (refusal) throw refusal;
      },
    },
  );
  await named('Accept friend request').click();
  await expect.poll(toasts).toEqual(['This request is gone.']);
  expect(told).toEqual([]);
  await named('Accept friend request').click();
  // Sorted, since the order of the two callbacks is not part of what is promised.
  await expect.poll(() => told.toSorted()).toEqual(['changed', 'closed']);
});

test('on air nothing private of them can be read', async () => {
  useTovrin.setState({ streamerMode: true });
  await openProfile();
  await expect.element(page.getByRole('dialog', { name: MASK })).toBeVisible();
  await expect.element(page.getByText('All-time stats')).toBeVisible();
  await tab('Sky').click();
  await expect.element(page.getByText(/no constellations/)).toBeVisible();
  // The whole markup is searched, so a name left in an attribute such as a label fails the test
  // too.
  expect(document.documentElement.outerHTML).not.toMatch(/Noa|Pomelo|Statistics/);
});
