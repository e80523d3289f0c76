import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { ProgressionView } from '../../../../shared/progression/view';
import { useTovrin } from '../../store/index';
import type { CustomizeTarget } from '../../store/places';
import { type FakeCore, fakeCore } from '../../testing/fakeCore';
import { CustomizeView } from './CustomizeView';

const { keyboard } = userEvent;
const button = (name: string) => page.getByRole('button', { name, exact: true });
const choice = (name: string) => page.getByRole('radio', { name, exact: true });
const name = page.getByRole('textbox', { name: 'Pet name' });
const store = () => useTovrin.getState();

let core: FakeCore;
const open = (scrollTo?: CustomizeTarget) => render(<CustomizeView onClose={() => {}} scrollTo={scrollTo} />);

beforeEach(async () => {
  await page.viewport(620, 768);
  core = fakeCore({
    prefs: { set: () => ({}) as never },
    progression: { getRaw: () => ({ days: { '2026-03-02': {}, '2026-03-04': { focusSeconds: 60 } } }) as never },
  });
  useTovrin.setState({ progression: { overallLevel: 3 } as ProgressionView, petName: 'Miso' });
});

test('a look is tried on with the keyboard, taken back, and worn once it is saved', async () => {
  useTovrin.setState({ mouth: 'wavy' });
  await open();
  await expect.element(button('Save')).toHaveAttribute('aria-disabled', 'true');
  await choice('Default').first().click();
  // The fourth is still to be earned: it says so, and the pet keeps the third.
  await keyboard('{ArrowRight}{ArrowRight}{ArrowRight}');
  await expect.element(choice('Oval')).toHaveAttribute('aria-checked', 'true');
  await expect.element(choice('Reach level 4 to unlock').first()).toHaveFocus();
  // A look that is worn stays open at any level.
  await expect.element(choice('Wavy')).not.toHaveAttribute('aria-disabled');
  expect(store().eyes).toBe('default');

  await button('Undo changes').click();
  await expect.element(page.getByText('Unsaved')).not.toBeInTheDocument();
  await choice('Mint').click();
  await button('Save').click();
  expect(store()).toMatchObject({ blobColor: 'mint', eyes: 'default', blobSkin: 'free' });
  await expect.element(button('Save')).toHaveAttribute('aria-disabled', 'true');
  expect(core.sent('petIcon.generate')).toHaveLength(1);
});

test('the other skin is chosen with a name that is still being typed; one that is refused stops both', async () => {
  const { rerender } = await open({ skin: 'free' });
  await rerender(<CustomizeView onClose={() => {}} scrollTo={{ skin: 'plus' }} />);
  await choice('Crown').click();
  await button('Edit name').click();
  await name.fill('kill yourself');
  await button('Choose as pet').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Please pick a friendlier name.');
  await expect.element(name).toHaveFocus();
  expect(store()).toMatchObject({ blobSkin: 'free', petName: 'Miso' });

  await name.fill(' Mochi ');
  await button('Choose as pet').click();
  await expect.element(button('Currently chosen as pet')).toBeVisible();
  expect(store()).toMatchObject({ blobSkin: 'plus', plusHat: 'crown', petName: 'Mochi' });
  await expect.element(name).not.toBeInTheDocument();
});

test('the field’s own buttons leave it open for the keyboard; whoever goes on drops the name', async () => {
  await open();
  await button('Random name').click();
  const drawn = (name.element() as HTMLInputElement).value;
  expect(drawn).not.toBe('Miso');
  await keyboard('{Tab}{Enter}');
  expect((name.element() as HTMLInputElement).value).not.toBe(drawn);
  await keyboard('{Tab}{Tab}');
  await expect.element(name).not.toBeInTheDocument();
  expect(store().petName).toBe('Miso');

  await button('Edit name').click();
  await keyboard('{Backspace}{Enter}');
  expect(store().petName).toBe('Tovrin');
  await expect.element(button('Edit name')).toHaveFocus();
  // Nothing but the name is new.
  await button('Edit name').click();
  await keyboard('Olive');
  await button('Save').click();
  expect(store().petName).toBe('Olive');
  await expect.element(button('Save')).toHaveAttribute('aria-disabled', 'true');
  expect(core.sent('petIcon.generate')).toEqual([]);
  // From another device meanwhile.
  useTovrin.setState({ petName: 'Pip' });
  await choice('Mint').click();
  await button('Save').click();
  expect(store().petName).toBe('Pip');
});

test('each colour says what it is for, and the header has a ground before anything comes under it', async () => {
  await open({ skin: 'plus' });
  await expect.element(button('Head: Color')).toBeVisible();
  await expect.element(button('Others: Color')).toBeVisible();
  const header = document.querySelector('.page-pinned') as Element;
  const ground = () => Number(getComputedStyle(header, '::before').opacity);
  expect(ground()).toBe(0);
  document.querySelector('.page-scroller')?.scrollTo(0, 16);
  await expect.poll(ground).toBe(1);
  // In a window so high that nothing can be scrolled, the sky goes on behind it.
  await page.viewport(620, 2000);
  await expect.poll(ground).toBe(0);
});

test('the pet was born with the first focus, or with the account when that is older', async () => {
  await open();
  await expect.element(page.getByText('Mar 4, 2026')).toBeVisible();
});
