/*
 * Signs in by email code, phone, Google, a new account and a password with a second step, using
 * keys for what is done in the page. `typist` finds controls by the name of the focused element:
 * `go` tabs towards one, while `answer` demands that the page has moved the focus there itself.
 * The service's letters supply the codes, and `leave` returns to the sign-in form between the
 * ways.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from '../support/app';
import { openDesk } from '../support/desk';
import { startService } from '../support/service';

/** A user without a pointer. */
function typist(page: Page) {
  const { keyboard } = page;
  // The label an element carries itself comes first, then the text of a label around it, then its
  // own text. `go` and `answer` compare this for an exact match.
  const name = () =>
    page.evaluate(() => {
      const at = document.activeElement;
      return at?.getAttribute('aria-label') ?? at?.closest('label')?.textContent ?? at?.textContent ?? '';
    });
  /** Goes to the next control of this name, however long it takes until there is one. */
  async function go(wanted: string): Promise<void> {
    await expect
      .poll(async () => {
        // At most 40 steps in one try. If the control has not been rendered yet, the poll starts
        // another round from wherever the focus is; if the focus is there already, no key is
        // pressed.
        for (let step = 0; step < 40 && (await name()) !== wanted; step++) await keyboard.press('Tab');
        return name();
      })
      .toBe(wanted);
  }
  return {
    go,
    async press(wanted: string) {
      await go(wanted);
      await keyboard.press('Enter');
    },
    async type(wanted: string, text: string) {
      await go(wanted);
      await keyboard.type(text);
    },
    /** Waits until the keyboard is led there, and then types. */
    async answer(wanted: string, text: () => string) {
      // No Tab here: if the page leaves the focus elsewhere, this fails. The text is a function so
      // that a code is looked up after its field has appeared, when it has been sent.
      await expect.poll(name).toBe(wanted);
      await keyboard.type(text());
    },
    key: (key: string) => keyboard.press(key),
  };
}

test('every way into the account, and out of it, is open to the keyboard alone', async () => {
  const service = await startService();
  const { ada } = service.people;
  // Gives Ada's account the number that she signs in with further down.
  service.account.of(ada).phone = '5550142';
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const desk = openDesk(app.folder);
  const page = await app.panel();
  const { press, type, answer, go, key } = typist(page);
  // Minimalist mode celebrates nothing in between.
  await page.evaluate(() => window.api.prefs.set({ tourSeen: true, minimalist: true }));
  // Loads the page anew, so that it starts with the preferences just set.
  await page.reload();
  await desk.openLink('tovrin://settings/devices');
  await press('Go to Account');

  const codeTo = (address: string) => () => service.letters.codeFor(address);
  const isIn = (who: string) => page.getByText(who, { exact: true }).waitFor();
  const leave = async () => {
    await press('Sign out');
    await page.getByRole('tab', { name: 'Email code' }).waitFor();
  };
  await type('Email', ada.email);
  await key('Enter');
  await answer('Digit 1', codeTo(ada.email));
  await isIn('Ada Winter');
  await leave();

  await go('Email code');
  // The ways to sign in are tabs, and the arrow keys move between them.
  await key('ArrowRight');
  await type('Phone number', '5550142');
  await press('Send code');
  await answer('Digit 1', codeTo('5550142'));
  await isIn('Ada Winter');
  await leave();

  await press('Google');
  const away = await desk.until(({ opened }) => opened.find((address) => address.includes('/desktop/auth/google')));
  // Stands in for the browser: the address that the program wanted to open is fetched, and the
  // sign-in then has to find its way back.
  await fetch(away);
  await isIn('Ada Winter');
  await leave();

  await press('Create your account');
  await answer('Email', () => 'eve@example.org');
  await key('Enter');
  await answer('Digit 1', codeTo('eve@example.org'));
  await answer('First name', () => 'Eve');
  await go('I am 18 or older and I agree to the Terms of Service and Privacy Policy.');
  // Space ticks a checkbox, which Enter does not do.
  await key('Space');
  await press('Create account');
  await isIn('Eve');

  const password = 'Eve likes tea 2';
  await press('Change two-factor');
  await press('Send code');
  await answer('6-digit code', codeTo('eve@example.org'));
  await type('New password', password);
  await type('Confirm new password', password);
  await key('Enter');
  await page.getByText('Password set.').waitFor();
  await press('Send code');
  await answer('6-digit code', codeTo('eve@example.org'));
  await key('Enter');
  // Types nothing; it checks that the focus has returned to the button that opened the dialog.
  await answer('Change two-factor', () => '');

  const eve = service.people.all.find(({ email }) => email === 'eve@example.org');
  if (!eve) throw new Error('Nobody has signed up.');
  // A second device, signed in directly at the service, gives the list something to sign out. One
  // device has to be left afterwards, the one in use.
  service.people.signIn(eve, 'Library');
  await press('Devices');
  await press('Sign out');
  await press('Sign out device');
  await expect.poll(() => service.people.devicesOf(eve)).toHaveLength(1);
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await press('Account');
  await press('Delete account');
  await press('Send code');
  await answer('Digit 1', codeTo(eve.email));
  await press('Delete my account');
  await press('Done');
  // Asking for deletion signs out every device, yet the account can still be entered below.
  expect(service.people.devicesOf(eve)).toEqual([]);

  await go('Email code');
  await key('ArrowLeft');
  await type('Email', eve.email);
  await type('Password', password);
  await key('Enter');
  // The password alone is not enough here: a code sent by email has to follow.
  await answer('6-digit code', codeTo(eve.email));
  await key('Enter');
  await isIn('Eve');
  // The banner has come by itself, and takes no key until it has been seen.
  await page.locator('button:not([data-settles] *)', { hasText: 'Cancel deletion' }).waitFor();
  await press('Cancel deletion');
  // Null means that no deletion is pending any more.
  await expect.poll(() => service.account.of(eve).deletionAt).toBeNull();
});
