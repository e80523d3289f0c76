/*
 * Plays whole visits to the account panels in a real browser: typing, clicking, and then reading
 * the alerts, the focus and the store. `fakeCore` answers the requests, and most answers come from
 * `let` variables in the test, so changing one between two steps changes what the next request
 * gets. `core.sent` tells afterwards what was asked, which also proves that something was not
 * asked. The store is shared by the tests, so `be` puts a known account into it before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type {
  AccountView,
  DeletionCode,
  DeletionResult,
  Device,
  DeviceList,
  SignupStep,
} from '../../../../shared/account';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { DevicesSettings } from './DevicesSettings';
import { DeleteAccountDialog } from './deletion/DeleteAccountDialog';
import { AccountSecurity } from './security/AccountSecurity';
import { SignUpPanel } from './signUp/SignUpPanel';

const { keyboard } = userEvent;
/**
 * The name must match in full: otherwise "Sign out" would also find "Sign out device".
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const box = (n: number) => page.getByLabelText(`Digit ${n}`);
const field = (name: string) => page.getByRole('textbox', { name });
/**
 * A locator is looked up anew at each assertion, so this one constant serves whatever alert is on
 * the page at the time.
 */
const said = page.getByRole('alert');

const guest = anAccount();
const ada = anAccount({ signedIn: true, email: 'ada@example.org' });

const be = (account: AccountView) =>
  useTovrin.setState({
    account,
    // Stands in for the store's own action and does nothing but keep the account, so a test can
    // read from the store what the page has passed on.
    async setAccount(account) {
      useTovrin.setState({ account });
    },
  });
// A test that needs somebody else calls `be` again before it renders.
beforeEach(() => be(ada));

test('a newcomer is told what is wrong where it stands, and keeps what was typed', async () => {
  be(guest);
  // Both answers are read when a request comes in, not when the fake is made, so the steps below
  // can replace them.
  let sending: SignupStep = { ok: true };
  let creating: object = { ok: false, signupCode: 'name', message: 'A name has letters.' };
  const core = fakeCore({
    account: {
      signupRequestEmail: () => sending,
      // Every code but 407163 is used up at the first try, which reaches the locked state without
      // a row of wrong tries.
      signupVerifyEmail: (_, code) =>
        code === '407163' ? { ok: true, signupToken: 'ticket' } : { ok: false, code: 'usedUp' },
      signupComplete: () => creating as never,
    },
  });
  let wantsBack = 0;
  await render(<SignUpPanel onBackToSignIn={() => wantsBack++} />);
  // Nothing is clicked before typing: the email field has to have the focus as soon as the panel
  // is drawn.
  await keyboard('eve@example{Enter}');
  await expect.element(said).toHaveTextContent('That doesn’t look like an email address.');
  await keyboard('.org{Enter}');
  await expect.element(box(1)).toHaveFocus();
  // No button is pressed here: the sixth digit sends the code by itself.
  await keyboard('000000');
  await expect.element(said).toHaveTextContent('Too many wrong tries for this code.');
  await expect.element(button('Verify')).not.toBeInTheDocument();

  // Asked for once more, the address may be refused after all.
  const later = Date.now() + 61_000;
  // Puts the clock 61 seconds ahead, past the minute that has to go by before a new code can be
  // asked for, so that the test need not wait for it.
  vi.spyOn(Date, 'now').mockImplementation(() => later);
  // A clock that is only mocked fires nothing on the page, so the event is sent by hand.
  document.dispatchEvent(new Event('visibilitychange'));
  sending = { ok: false, code: 'exists' };
  await button('Resend code').click();
  // An address that already has an account brings an offer to sign in. The callback here only
  // counts, so the panel stays mounted and the test goes on with it.
  await button('Sign in').click();
  expect(wantsBack).toBe(1);
  sending = { ok: false, code: 'invalid', message: 'This address takes no mail.' };
  await button('Send code').click();
  await expect.element(said).toHaveTextContent('This address takes no mail.');
  sending = { ok: true };
  await button('Send code').click();
  await keyboard('407163');

  await expect.element(field('First name')).toHaveFocus();
  // A lone space is no name: the text is trimmed before it is judged.
  await keyboard(' {Enter}');
  await expect.element(said).toHaveTextContent('Enter your first name.');
  await keyboard('Eve{Enter}');
  // The name is sound by now but the box is not ticked, so Enter must not have sent anything.
  expect(core.sent('account.signupComplete')).toEqual([]);
  await page.getByRole('checkbox').click();
  await button('Create account').click();
  await expect.element(said).toHaveTextContent('A name has letters.');
  // With the signup itself expired there is nothing left to complete. The panel goes back to the
  // address, which it has kept.
  creating = { ok: false, signupCode: 'expired' };
  await button('Create account').click();
  await expect.element(said).toHaveTextContent('That took too long');
  await expect.element(field('Email')).toHaveValue('eve@example.org');
});

test('the account is deleted with a code, and the dialog outlives it', async () => {
  let code: DeletionCode = { ok: false, reason: 'noContact', message: 'Confirm an address first.' };
  let answer: DeletionResult = { ok: false, reason: 'codeWrong', account: ada };
  // Lets the pending deletion answer. It is replaced on each request, so that the test can look at
  // the dialog for as long as the request is under way.
  let letGo = () => {};
  const core = fakeCore({
    account: {
      deleteAccountCode: () => code,
      async deleteAccount() {
        await new Promise<void>((resolve) => {
          letGo = resolve;
        });
        return answer;
      },
    },
  });
  let closed = 0;
  await render(<DeleteAccountDialog onClose={() => closed++} />);
  await button('Send code').click();
  await expect.element(said).toHaveTextContent('Confirm an address first.');
  code = { ok: true, channel: 'phone', expiresInMinutes: 10 };
  await button('Send code').click();
  await expect.element(page.getByText('It expires in 10 minutes.')).toBeVisible();

  // Sends the code and presses Escape while the answer is still awaited. The dialog has to ignore
  // that key, which the count of `closed` shows at the end.
  const confirm = async (next: DeletionResult) => {
    answer = next;
    await button('Delete my account').click();
    await expect.element(button('Deleting…')).toBeVisible();
    await keyboard('{Escape}');
    letGo();
  };
  // Six digits alone must not delete an account: unlike at signup, nothing is sent until the
  // button is pressed.
  await keyboard('111111');
  expect(core.sent('account.deleteAccount')).toEqual([]);
  await confirm({ ok: false, reason: 'codeWrong', account: ada });
  await expect.element(said).toHaveTextContent('That code is incorrect or expired.');
  // 111111 is still in the boxes and has just been refused, so it cannot be sent a second time.
  await expect.element(button('Delete my account')).toHaveAttribute('aria-disabled', 'true');
  await expect.element(box(1)).toHaveFocus();
  await keyboard('222222');
  await confirm({ ok: false, reason: 'codeUsedUp', account: ada });
  await expect.element(said).toHaveTextContent('Too many wrong tries for this code.');
  // One answer of `codeUsedUp` empties the boxes but does not lock them, so another code can be
  // typed and sent.
  await keyboard('333333');
  await confirm({ ok: true, scheduledFor: '2026-04-03T10:00:00Z', graceDays: 30, account: guest });
  await expect.element(page.getByText('It will be deleted for good on April 3, 2026.')).toBeVisible();
  // The store already holds the signed-out guest, and yet the dialog is still there to tell the
  // date.
  expect(useTovrin.getState().account).toEqual(guest);
  expect(closed).toBe(0);
  await button('Done').click();
  // The dialog may call `onClose` some time after the click, so the count is waited for.
  await vi.waitFor(() => expect(closed).toBe(1));
});

test('a deletion whose answer was lost is not denied', async () => {
  const planned = { ...ada, scheduledForDeletionAt: '2026-04-03T10:00:00Z' };
  fakeCore({
    account: {
      deleteAccountCode: () => ({ ok: true, channel: 'email', expiresInMinutes: 10 }),
      // The account in this answer knows of no deletion. Only `refresh` does, so the test passes
      // only if the page asks again after the failure.
      deleteAccount: () => ({ ok: false, reason: 'network', account: ada }),
      refresh: () => planned,
    },
  });
  await render(<DeleteAccountDialog onClose={() => {}} />);
  await button('Send code').click();
  await keyboard('407163');
  await button('Delete my account').click();
  await expect.element(page.getByText('already scheduled for deletion on April 3, 2026')).toBeVisible();
  // The button that was pressed is gone together with its step, and the focus must not be lost
  // with it.
  await expect.element(button('Close')).toHaveFocus();
  expect(useTovrin.getState().account).toEqual(planned);
});

test('who has no password sets one first, and is led on to the second step', async () => {
  const newcomer = { ...ada, security: { ...ada.security, hasUsablePassword: false, twoFactorChannels: ['email'] } };
  be(newcomer);
  // The account as the service holds it. The fakes change it, and `refresh` hands it out.
  let now = newcomer;
  const core = fakeCore({
    account: {
      requestSetPasswordCode: () => ({ ok: true, channel: 'email' }),
      setPassword(code) {
        if (code !== '407163') return { ok: false, codeRefused: true, message: 'That code is wrong.' };
        now = { ...now, security: { ...now.security, hasUsablePassword: true } };
        return { ok: true };
      },
      requestTwoFactorCode: () => ({ ok: true }),
      enableTwoFactor() {
        now = { ...now, security: { ...now.security, twoFactorEnabled: true } };
        // The answer is lost, not the request.
        return { ok: false, messageKey: 'account.error.networkShort' };
      },
      refresh: () => now,
    },
  });
  await render(<AccountSecurity>{null}</AccountSecurity>);
  // Without a usable password, this opens the form that sets one instead of the one for
  // two-factor.
  await button('Change two-factor').click();
  await button('Send code').click();
  await expect.element(field('6-digit code')).toHaveFocus();
  // Exactly 12 characters with both cases and a digit, so it just meets the rules. The first
  // confirmation differs only in its first letter.
  await page.getByLabelText('New password', { exact: true }).fill('Blauer Tee 9');
  await page.getByLabelText('Confirm new password').fill('blauer Tee 9');
  await expect.element(page.getByText("Passwords don't match")).toBeVisible();
  await keyboard('{Enter}');
  expect(core.sent('account.setPassword')).toEqual([]);
  await page.getByLabelText('Confirm new password').fill('Blauer Tee 9');
  // Sends 123450 to 123454. The fake calls each of them merely wrong, so it is the page that
  // counts and gives up at the fifth.
  for (let wrong = 0; wrong < 5; wrong++) {
    await field('6-digit code').fill(`12345${wrong}`);
    await keyboard('{Enter}');
    await expect.element(said).toHaveTextContent(wrong < 4 ? 'That code is wrong.' : 'Too many wrong tries');
  }
  await expect.element(button('Set password')).not.toBeInTheDocument();
  await button('Send a new code').click();
  await expect.element(field('6-digit code')).toHaveFocus();
  // Only the code is typed again: both passwords have to have outlived the request for a new one.
  await keyboard('407163{Enter}');

  await expect.element(page.getByText('Password set.')).toBeVisible();
  await button('Send code').click();
  // The fake takes any code, turns two-factor on and then reports a network error. The row closes
  // as after a success, because the refreshed account shows the change.
  await keyboard('290518{Enter}');
  await expect.element(button('Change two-factor')).toHaveFocus();
  expect(useTovrin.getState().account?.security.twoFactorEnabled).toBe(true);
});

test('cloud sync that cannot be turned on can be tried again', async () => {
  // The draft starts as off and the switch turns it on, so saving does call `syncNow`, which
  // fails. The row must leave its editing state all the same.
  useTovrin.setState({ syncOn: false, syncNow: () => Promise.reject(new Error('No')) });
  await render(<AccountSecurity>{null}</AccountSecurity>);
  await button('Change cloud sync').click();
  await page.getByRole('switch').click();
  await button('Save').click();
  await expect.element(button('Change cloud sync')).toHaveFocus();
});

test('a device that is gone is signed out, whatever became of the answer', async () => {
  const aDevice = (id: number, name: string, current = false): Device => ({
    ...{ id, name, current, platform: 'win', lastUsedAt: null },
  });
  let devices = [aDevice(1, 'Desk', true), aDevice(2, 'Library'), aDevice(3, 'Phone')];
  // While this is set, it is the answer instead of the devices.
  let list: DeviceList | undefined;
  const core = fakeCore({
    account: {
      devices: () => list ?? { ok: true, devices },
      signOutDevice: () => ({ ok: false, reason: 'offline' }),
    },
  });
  list = { ok: false, reason: 'offline' };
  await render(<DevicesSettings onGoToAccount={() => {}} />);
  await expect.element(page.getByText("Couldn't load your devices.")).toBeVisible();
  list = undefined;
  await button('Try again').click();
  await expect.element(page.getByText('Library')).toBeVisible();

  // The first such button belongs to Library, whose id is 2; the current device has none.
  await button('Sign out').first().click();
  // It has signed in anew meanwhile.
  devices = [aDevice(1, 'Desk', true), aDevice(3, 'Phone'), aDevice(4, 'Library')];
  // Id 2 is gone, but a device of the same name is there as id 4. That is not taken for a success.
  await button('Sign out device').click();
  await expect.element(said).toHaveTextContent("Couldn't sign that device out.");
  // Leaves Desk and Phone. The request fails as before, but now nothing in the list speaks against
  // the device being gone.
  devices = devices.slice(0, 2);
  await button('Sign out device').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await expect.element(page.getByText('Library')).not.toBeInTheDocument();
  expect(core.sent('account.signOutDevice')).toEqual([[2], [2]]);

  useTovrin.setState({ streamerMode: true });
  // Phone's button is the only one left. In streamer mode its name must show neither in the dialog
  // nor in the list behind it.
  await button('Sign out').click();
  await expect.element(page.getByRole('dialog', { name: 'Sign out ••••••••?' })).toBeVisible();
  await expect.element(page.getByText('Phone')).not.toBeInTheDocument();
});
