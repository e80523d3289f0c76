/*
 * Tries the menu, the dropdown and the choice of several in a real browser, by keyboard, by
 * pointer and by place on the screen. Options is the menu that the first three tests open, alone
 * or in a dialog: its rows either close it or lead to a panel with a field. The two choosers share
 * one list of options, in which the members of a group do not stand together.
 */
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { backOneStep } from './backStep';
import { Dropdown } from './Dropdown';
import { Menu } from './Menu';
import { MultiSelect } from './MultiSelect';
import { OriginDialog } from './OriginDialog';
import { Row } from './Row';
import { SubHeader } from './SubHeader';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const menu = page.getByRole('dialog', { name: 'Options' });
const { keyboard } = userEvent;

// A height left on the root would shrink the room of the tests that follow.
afterEach(() => document.documentElement.removeAttribute('style'));

const Options = () => (
  <Menu
    label="Options"
    width={200}
    panels={{
      rename: ({ back }) => (
        <>
          <SubHeader title="Rename" onBack={back} />
          <input aria-label="Name" />
        </>
      ),
    }}
  >
    {({ show, close }) => (
      <>
        <Row label="Duplicate" onClick={close} />
        <Row label="Rename" onClick={() => show('rename')} />
        <Row label="Move" title="Tomorrow is time off." onClick={close} disabled />
      </>
    )}
  </Menu>
);

test('a menu works with the keyboard: a row leads to a panel, Escape back and then out', async () => {
  await render(
    <>
      <Options />
      <button type="button">After</button>
    </>,
  );
  await button('Options').click();
  await expect.element(button('Duplicate')).toHaveFocus();
  await keyboard('{ArrowDown}{Enter}');
  await expect.element(page.getByLabelText('Name')).toHaveFocus();
  await keyboard('{Escape}');
  await expect.element(button('Rename')).toHaveFocus();
  // One that is off can be reached, and says why, and does nothing.
  await keyboard('{ArrowDown}{Enter}');
  // Its click would close the menu, so the row still being here shows that Enter did nothing.
  await expect.element(button('Move')).toHaveAccessibleDescription('Tomorrow is time off.');
  await keyboard('{Escape}');
  await expect.element(menu).not.toBeInTheDocument();
  await expect.element(button('Options')).toHaveFocus();
  // Tab leaves it as if it stood at its button.
  await keyboard('{Enter}{End}{Tab}');
  await expect.element(button('After')).toHaveFocus();
  await expect.element(menu).not.toBeInTheDocument();
});

test('a menu in a dialog closes alone; a press elsewhere closes it, but for the one that steps back', async () => {
  await render(
    <OriginDialog onClose={() => {}} ariaLabel="Plan">
      <p>Elsewhere</p>
      <Options />
    </OriginDialog>,
  );
  await button('Options').click();
  await keyboard('{Escape}');
  await expect.element(menu).not.toBeInTheDocument();
  await button('Options').click();
  // The right button is left to the step back: if the press closed the menu too, the step would go
  // on to the dialog.
  await page.getByText('Elsewhere').click({ button: 'right' });
  await expect.element(menu).toBeVisible();
  backOneStep();
  await expect.element(menu).not.toBeInTheDocument();
  await button('Options').click();
  await page.getByText('Elsewhere').click();
  await expect.element(menu).not.toBeInTheDocument();
  await expect.element(page.getByRole('dialog', { name: 'Plan' })).toBeVisible();
  // The dialog's onClose does nothing, so one that had begun to close could still be in place; the
  // class is looked for as well.
  expect(document.querySelector('.is-folding')).toBeNull();
});

/** A button 24 px high at that height, in a menu of 100 px that was taken for 360. */
test.each<[name: string, top: (room: number) => number, want: (room: number, height: number) => number]>([
  ['below its button', () => 100, () => 128],
  ['above it, where there is more room', (room) => room - 200, (room, height) => room - 200 - 4 - height],
  ['in the room that the title bar leaves', () => 10, () => 56],
])('a menu opens %s', async (_, top, want) => {
  document.documentElement.style.setProperty('--music-bar-h', '60px');
  // The 60 px of the music bar are no room for a menu. A button at 100 ends at 124, and a gap of 4
  // px gives 128; under a button at 10 the menu would begin at 38, but it is held at 56.
  const room = window.innerHeight - 60;
  await render(
    <div style={{ position: 'fixed', left: 300, top: top(room) }}>
      <Options />
    </div>,
  );
  await button('Options').click();
  const box = () => document.querySelector('.menu') as HTMLElement;
  // offsetTop leaves transforms out, so a menu that is still scaling or sliding in already gives
  // its final place.
  await expect.poll(() => box()?.offsetTop).toBe(want(room, box().offsetHeight));
  // The right edges meet: a button 24 px wide at 300 ends at 324, and the menu is 200 wide.
  expect(box().offsetLeft).toBe(300 + 24 - 200);
});

const CHEERS = [
  { value: 'a', label: 'Wave', group: 'A' },
  { value: 'b', label: 'Nod' },
  { value: 'c', label: 'Clap', group: 'B' },
  { value: 'd', label: 'Smile' },
  { value: 'e', label: 'Bow', group: 'A' },
];

test('choices stand under their headings, and the one that holds can be chosen again', async () => {
  const chosen: string[] = [];
  await render(<Dropdown value="c" options={CHEERS} onChange={(value) => chosen.push(value)} ariaLabel="Cheer" />);
  await button('Cheer: Clap').click();
  const options = page.getByRole('option');
  // Groups come in the order in which they first appear, so Bow, the last option, stands next to
  // Wave, and the two without a group are together.
  expect(options.elements().map((option) => option.textContent)).toEqual(['Wave', 'Bow', 'Nod', 'Smile', 'Clap']);
  await expect.element(page.getByRole('option', { selected: true })).toHaveTextContent('Clap');
  await page.getByRole('option', { selected: true }).click();
  expect(chosen).toEqual(['c']);
  await expect.element(options.first()).not.toBeInTheDocument();
});

function Cheers() {
  // Not in the order of the options, so that the output tells where a new choice is put.
  const [selected, setSelected] = useState(['c', 'a']);
  return (
    <>
      <MultiSelect options={CHEERS.slice(0, 3)} selected={selected} onChange={setSelected} />
      <output>{selected.join()}</output>
    </>
  );
}

test('several are chosen one by one or all at once', async () => {
  await render(<Cheers />);
  const toggle = async (name: string) => {
    await page.getByRole('checkbox', { name }).click();
    return page.getByRole('status').element().textContent;
  };
  await button('2 / 3').click();
  expect(await toggle('Nod')).toBe('c,a,b');
  await expect.element(page.getByRole('checkbox', { name: 'All' })).toBeChecked();
  // With all chosen the same box empties the choice; from nothing it takes them in the order of
  // the options, and the earlier c, a, b is gone.
  expect(await toggle('All')).toBe('');
  expect(await toggle('All')).toBe('a,b,c');
  expect(await toggle('Wave')).toBe('b,c');
});
