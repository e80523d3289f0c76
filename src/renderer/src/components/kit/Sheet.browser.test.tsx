/*
 * Mounts a real Sheet in a browser and checks where the focus is, what Escape and a step back
 * close, and how many open sheets the store counts. One small page serves both tests, and its
 * props choose the kind of sheet. The second test changes the kind by a rerender, so the first
 * sheet has to be gone by then.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import { muchLater } from '../../testing/later';
import { BackStep } from './backHandler';
import { backOneStep } from './backStep';
import { Sheet } from './Sheet';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const sheet = page.getByRole('dialog', { name: 'Log' });
const { keyboard } = userEvent;

/**
 * With `must` the sheet gets no onClose, which leaves Done as its way out. The menu's BackStep
 * sits inside the sheet, so Escape has two layers to close.
 */
function Drawer({ must = false, beside = false }) {
  const [open, setOpen] = useState(false);
  const [menu, setMenu] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Open
      </button>
      <input aria-label="Name" defaultValue="Miso" onFocus={({ currentTarget }) => currentTarget.select()} />
      <Sheet open={open} label="Log" beside={beside} onClose={must ? undefined : () => setOpen(false)}>
        <button type="button" onClick={() => setMenu(true)}>
          Menu
        </button>
        {menu && <i>the menu</i>}
        <BackStep active={menu} onBack={() => setMenu(false)} />
        <button type="button" onClick={() => setOpen(false)}>
          Done
        </button>
      </Sheet>
    </>
  );
}

test('a sheet takes the keyboard, closes layer by layer, and gives the keyboard back', async () => {
  await render(<Drawer />);
  await button('Open').click();
  await expect.poll(() => sheet.element().contains(document.activeElement)).toBe(true);
  expect(useTovrin.getState().bottomSheetCount).toBe(1);
  await button('Done').click({ trial: true });
  // Done is the last stop in the sheet, so Tab from here has to go round to the first one instead
  // of leaving.
  (button('Done').element() as HTMLElement).focus();
  await keyboard('{Tab}');
  expect(sheet.element().contains(document.activeElement)).toBe(true);

  await button('Menu').click();
  await keyboard('{Escape}');
  await expect.element(page.getByText('the menu')).not.toBeInTheDocument();
  await expect.element(sheet).toBeVisible();
  await keyboard('{Escape}');
  await expect.element(button('Open')).toHaveFocus();
  await expect.element(sheet).not.toBeInTheDocument();
  expect(useTovrin.getState().bottomSheetCount).toBe(0);
});

test('a sheet that must be answered holds Escape and the step back; one beside the page leaves it the keyboard', async () => {
  const { rerender } = await render(<Drawer must />);
  await button('Open').click();
  await expect.element(sheet).toBeVisible();
  // Without onClose there is no grab bar, so Menu is the first button to receive the focus.
  (page.getByLabelText('Name').element() as HTMLElement).focus();
  await expect.element(button('Menu')).toHaveFocus();
  await keyboard('{Escape}');
  backOneStep();
  // Staying open gives no change to poll for, so a late close needs time to show.
  await muchLater();
  expect(useTovrin.getState().bottomSheetCount).toBe(1);
  await button('Done').click();
  await expect.element(sheet).not.toBeInTheDocument();

  await rerender(<Drawer beside />);
  await button('Open').click();
  await expect.element(sheet).toBeVisible();
  await expect.element(button('Open')).toHaveFocus();
  backOneStep();
  await expect.element(sheet).not.toBeInTheDocument();
});
