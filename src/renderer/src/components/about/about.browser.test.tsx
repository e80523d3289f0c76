/*
 * Drives the whole about page in a real browser, with a fake core in place of the main process.
 * The first test follows one report through picking, pasting, removing, two failed sends and a
 * successful one. The second changes the account under an unfinished draft and checks whose words
 * remain. Both work through the page and the shared store, so they cover the form and the feedback
 * store together.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { AboutView } from './AboutView';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const field = page.getByRole('textbox');

/** The makers answer when the test says so. */
async function open() {
  // Does nothing until a report is submitted, when the promise below puts its own resolve here.
  // Each new submit replaces it.
  let answer = (_taken: boolean) => {};
  const core = fakeCore({
    app: { getVersion: () => '2.4.1' },
    bugReports: { submit: () => new Promise((resolve) => (answer = resolve)) },
  });
  useTovrin.setState({ account: anAccount({ signedIn: true }) });
  const view = await render(
    <div className="fixed inset-0">
      <AboutView onClose={() => {}} />
    </div>,
  );
  onTestFinished(() => view.unmount());
  // Wrapped in a function so that the current resolve is looked up at the call. Returning the
  // variable itself would hand out the first, empty one.
  return { core, answer: (taken: boolean) => answer(taken) };
}

/**
 * The default of 1536 bytes is one and a half kilobytes, which the list rounds up to 2 KB.
 */
const picture = (name: string, size = 1536) => new File([new Uint8Array(size)], name, { type: 'image/png' });

/**
 * Returns what dispatchEvent does: false if the form took the paste for itself, true if it left it
 * to the browser. Called without files, it pastes plain words.
 */
function paste(...files: File[]) {
  const data = new DataTransfer();
  for (const file of files) data.items.add(file);
  if (files.length === 0) data.setData('text/plain', 'words');
  const event = new ClipboardEvent('paste', { clipboardData: data, bubbles: true, cancelable: true });
  return field.element().dispatchEvent(event);
}

/**
 * Name and size run together here, as textContent puts no space between the two elements.
 */
const attached = () =>
  page
    .getByRole('listitem')
    .elements()
    .map(({ textContent }) => textContent);

test('feedback goes out with its first ten pictures, and stays when it could not be sent', async () => {
  const { core, answer } = await open();
  await expect.element(page.getByText('Version 2.4.1')).toBeVisible();
  const picker = document.querySelector<HTMLInputElement>('input[type="file"]');
  await userEvent.upload(picker as HTMLInputElement, [picture('a.png'), picture('b.png', 500), picture('c.png')]);
  await expect.poll(attached).toEqual(['a.png2 KB', 'b.png0 KB', 'c.png2 KB']);
  // Three files are there already, so eight more make eleven and the last is cut off. The plain
  // words must pass untouched, hence true before false.
  expect([paste(), paste(...Array.from({ length: 8 }, (_, n) => picture(`pasted ${n}.png`)))]).toEqual([true, false]);
  await expect.poll(attached).toHaveLength(10);
  // The second file goes, so the third moves up to its place.
  await button('Remove').nth(1).click();
  expect(attached().slice(0, 2)).toEqual(['a.png2 KB', 'c.png2 KB']);
  // Eight files are left after this. The button that had the focus is gone with its row, so the
  // text field must take it.
  await button('Remove').last().click();
  await expect.element(field).toHaveFocus();

  await field.fill('   ');
  await expect.element(button('Send')).toHaveAttribute('aria-disabled');
  await field.fill('  The list jumps. ');
  await button('Send').click();
  // A report on its way cannot be changed any more.
  await expect.element(button('Sending…')).toHaveAttribute('aria-disabled');
  // Arrives while the report is being sent, so the count checked next must still be eight.
  paste(picture('late.png'));
  expect([field.element(), attached().length]).toEqual([expect.objectContaining({ readOnly: true }), 8]);
  answer(false);
  await expect.element(page.getByRole('alert')).toHaveTextContent("Couldn't send. Check your connection");
  // The same refusal is now explained differently, because the store looks at whether the user is
  // signed in once the answer is there.
  useTovrin.setState({ account: anAccount() });
  await button('Send').click();
  answer(false);
  await expect.element(page.getByRole('alert')).toHaveTextContent('Sign in to Tovrin first.');
  await button('Send').click();
  answer(true);
  await expect.element(button('Submit another')).toHaveFocus();
  // The last of three submits. Its text has lost the spaces around it, and its files have survived
  // both failures.
  const [report] = core.sent('bugReports.submit').at(-1) as [{ message: string; files: { name: string }[] }];
  expect(report).toMatchObject({ message: 'The list jumps.', appVersion: '2.4.1', files: { length: 8 } });
  await userEvent.keyboard('{Enter}');
  await expect.element(field).toHaveValue('');
  expect(attached()).toEqual([]);
});

test('what a guest has written goes along into the sign-in, and is gone for the next user', async () => {
  await open();
  // Without an id this makes a guest, with one a signed-in user.
  const become = (id?: number) => useTovrin.setState({ account: anAccount({ id, signedIn: id !== undefined }) });
  const written = () => [(field.element() as HTMLTextAreaElement).value, ...attached()];
  become();
  // The field is read-only while the stored draft is being read, so waiting for this keeps the
  // test from typing too early.
  await expect.element(field).not.toHaveAttribute('readonly');
  paste(picture('list.png'));
  await field.fill('The list jumps.');
  await expect.poll(written).toEqual(['The list jumps.', 'list.png2 KB']);
  // The steps build on each other: signing in keeps the guest's draft, signing out empties it, and
  // signing in again does not bring it back.
  for (const [id, words] of [
    [1, ['The list jumps.', 'list.png2 KB']],
    [undefined, ['']],
    [1, ['']],
  ] as const) {
    become(id);
    await expect.element(field).not.toHaveAttribute('readonly');
    await expect.poll(written).toEqual(words);
  }
  await field.fill('It is slow.');
  // As at a start, until it is known who is here.
  useTovrin.setState({ account: null });
  // Gives the page a frame with no known account, in which the draft must be left alone. The same
  // user then returns, and the words must still be there.
  await new Promise(requestAnimationFrame);
  become(1);
  await expect.element(field).not.toHaveAttribute('readonly');
  expect(written()).toEqual(['It is slow.']);
});
