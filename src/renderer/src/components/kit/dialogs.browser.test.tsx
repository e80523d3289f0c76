import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { muchLater } from '../../testing/later';
import { BackStep } from './backHandler';
import { pushBackHandler, removeBackHandler } from './backStack';
import { backOneStep, pageMenuTakesEscape } from './backStep';
import { useClickOrigin } from './clickOrigin';
import { OriginDialog, type OriginDialogProps } from './OriginDialog';
import { Question } from './Question';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const dialog = (name: string) => page.getByRole('dialog', { name });
const { keyboard } = userEvent;

/** A dialog behind a button, with a menu in it and whatever else it should hold. */
function Opener({ name, children, ...rest }: Partial<OriginDialogProps> & { name: string }) {
  const [open, setOpen] = useState(false);
  const [menu, setMenu] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Open {name}
      </button>
      {open && (
        <OriginDialog onClose={() => setOpen(false)} ariaLabel={name} {...rest}>
          <button type="button" onClick={() => setMenu(true)}>
            Menu of {name}
          </button>
          {menu && <input aria-label={`Search ${name}`} ref={(field) => field?.focus()} />}
          <BackStep active={menu} onBack={() => setMenu(false)} />
          {typeof children === 'function' ? null : children}
          <button type="button">Last of {name}</button>
        </OriginDialog>
      )}
    </>
  );
}

/** Its button is not there while it is open. */
function InPlace() {
  useClickOrigin();
  const [open, setOpen] = useState(false);
  return (
    <div>
      {open ? (
        <OriginDialog onClose={() => setOpen(false)} ariaLabel="A" />
      ) : (
        <button type="button" onClick={() => setOpen(true)}>
          Open A
        </button>
      )}
    </div>
  );
}

const open = async (...names: string[]) => {
  for (const name of names) {
    await button(`Open ${name}`).click();
    await expect.element(dialog(name)).toBeVisible();
  }
};

const stayOpen = async (...names: string[]) => {
  await muchLater();
  expect(document.querySelector('.is-folding')).toBeNull();
  for (const name of names) await expect.element(dialog(name)).toBeVisible();
};

/** From within the page, so that no busy machine is late. */
async function pressWhileFolding(): Promise<void> {
  while (!document.querySelector('.is-folding')) await new Promise(requestAnimationFrame);
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
}

afterEach(() => {
  for (const sheet of document.querySelectorAll('[data-sheet]')) sheet.remove();
});

test('Escape closes one layer after the other, and the focus goes back the way it came', async () => {
  await render(
    <Opener name="A">
      <Opener name="B" />
    </Opener>,
  );
  await open('A', 'B');
  await button('Menu of B').click();
  await expect.element(page.getByLabelText('Search B')).toHaveFocus();
  // Held down, it comes again.
  await keyboard('{Escape>3/}');
  await expect.element(button('Menu of B')).toHaveFocus();
  await stayOpen('A', 'B');
  // The second comes while B still folds, and is not meant for A.
  await Promise.all([pressWhileFolding(), keyboard('{Escape}')]);
  await expect.element(button('Open B')).toHaveFocus();
  await expect.element(dialog('A')).toBeVisible();
  await keyboard('{Escape}');
  await expect.element(button('Open A')).toHaveFocus();
  expect(document.querySelector('[data-dialog]')).toBeNull();
});

test('an Escape that somebody else takes closes no dialog', async () => {
  const menu = (event: KeyboardEvent) => pageMenuTakesEscape(event);
  const { container } = await render(
    <Opener name="A">
      <input aria-label="Editor" onKeyDown={(event) => event.preventDefault()} />
    </Opener>,
  );
  await open('A');
  await page.getByLabelText('Editor').click();
  await keyboard('{Escape}');
  await stayOpen('A');
  // A menu on the page has it while the focus is outside.
  window.addEventListener('keydown', menu);
  container.querySelector('button')?.focus();
  await keyboard('{Escape}');
  await stayOpen('A');
  await button('Last of A').click();
  await keyboard('{Escape}');
  await expect.element(dialog('A')).not.toBeInTheDocument();
  window.removeEventListener('keydown', menu);
});

test('a dialog inside another covers only that, and closes before it', async () => {
  await render(
    <Opener name="Host" z={70} className="relative h-80">
      <Opener name="Inner" inside />
    </Opener>,
  );
  await open('Host', 'Inner');
  const host = dialog('Host').element();
  const layer = dialog('Inner').element().closest('[data-dialog]') as HTMLElement;
  expect(host.contains(layer)).toBe(true);
  await expect.poll(() => layer.getBoundingClientRect().width).toBe(host.getBoundingClientRect().width);
  await userEvent.tab();
  await userEvent.tab();
  await expect.element(button('Menu of Inner')).toHaveFocus();
  await keyboard('{Escape}');
  await expect.element(dialog('Inner')).not.toBeInTheDocument();
  await expect.element(button('Open Inner')).toHaveFocus();

  await open('Inner');
  await button('Last of Inner').click();
  await expect.element(dialog('Inner')).toBeVisible();
  await userEvent.click(dialog('Inner').element().parentElement as HTMLElement, { position: { x: 40, y: 4 } });
  await expect.element(dialog('Inner')).not.toBeInTheDocument();
  await expect.element(dialog('Host')).toBeVisible();
});

test('Tab stays in the topmost dialog, the highest and not the newest', async () => {
  await render(
    <>
      <Opener name="Low" z={50} />
      <Opener name="High" z={70} wrapperClassName="fixed bottom-0 right-0 w-50">
        <div inert>
          <button type="button">Folded</button>
        </div>
      </Opener>
    </>,
  );
  await open('High');
  (button('Open Low').element() as HTMLElement).click();
  await expect.element(dialog('Low')).toBeInTheDocument();
  await expect.element(button('Menu of High')).toHaveFocus();
  await userEvent.tab();
  await expect.element(button('Last of High')).toHaveFocus();
  await userEvent.tab();
  await expect.element(button('Menu of High')).toHaveFocus();
  await userEvent.tab({ shift: true });
  await expect.element(button('Last of High')).toHaveFocus();
  (document.activeElement as HTMLElement).blur();
  await userEvent.tab();
  await expect.element(button('Menu of High')).toHaveFocus();
});

test('a dialog that must be answered holds back every other way out, also for those beneath it', async () => {
  await render(
    <Opener name="A">
      <Opener name="Must" growOnly dismissOnBackdrop={false} />
    </Opener>,
  );
  await open('A', 'Must');
  await keyboard('{Escape}');
  expect(backOneStep()).toBe(false);
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await stayOpen('A', 'Must');
});

test('a sheet with something to press takes the step from a dialog that it lies over', async () => {
  const { rerender } = await render(<Opener name="A" z={60} />);
  await open('A');
  const sheet = document.body.appendChild(document.createElement('div'));
  sheet.dataset.sheet = '';
  sheet.innerHTML = '<button>In the sheet</button>';
  const steps: string[] = [];
  const id = pushBackHandler(() => steps.push('sheet'));
  await keyboard('{Escape}');
  await muchLater();
  expect(steps).toEqual([]);
  backOneStep();
  expect(steps).toEqual(['sheet']);

  await rerender(<Opener name="A" z={80} />);
  backOneStep();
  await expect.element(dialog('A')).not.toBeInTheDocument();
  await rerender(<Opener name="A" z={60} />);
  await open('A');
  sheet.innerHTML = '';
  backOneStep();
  await expect.element(dialog('A')).not.toBeInTheDocument();
  expect(steps).toEqual(['sheet']);
  removeBackHandler(id);
});

test('a dialog grows out of what was pressed, and closes with a click beside it', async () => {
  await render(<InPlace />);
  const from = button('Open A').element().getBoundingClientRect();
  (button('Open A').element() as HTMLElement).focus();
  await keyboard('{Enter}');
  const panel = dialog('A').element() as HTMLElement;
  await Promise.all(panel.getAnimations().map(({ finished }) => finished));
  const { left, top } = panel.getBoundingClientRect();
  const [x, y] = panel.style.transformOrigin.split(' ').map(Number.parseFloat) as [number, number];
  expect(left + x).toBeCloseTo(from.left + from.width / 2, 0);
  expect(top + y).toBeCloseTo(from.top + from.height / 2, 0);

  const layer = panel.closest('[data-dialog]') as HTMLElement;
  const at = (target: Element, type: string) =>
    target.dispatchEvent(new MouseEvent(type, { bubbles: true, detail: 1 }));
  // A selection may begin in the panel and end outside.
  at(panel, 'mousedown');
  at(layer, 'click');
  await muchLater();
  expect(layer.className).not.toContain('folding');
  at(layer, 'mousedown');
  at(layer, 'click');
  // The button that opened it is gone; another stands in its place.
  await expect.element(button('Open A')).toHaveFocus();
});

test('a question stays while its answer works, and for another try when that failed', async () => {
  let settle = (_: boolean) => {};
  const closed: string[] = [];
  await render(
    <Question
      title="Cancel the other session?"
      yes="Cancel and start here"
      no="Keep waiting"
      holds
      danger
      onYes={() => new Promise((resolve) => (settle = resolve))}
      onClose={() => closed.push('closed')}
    >
      It will stop now.
    </Question>,
  );
  // The answer that loses nothing comes first, and says what it is about.
  await expect.element(button('Keep waiting')).toHaveFocus();
  await expect.element(button('Keep waiting')).toHaveAccessibleDescription('It will stop now.');
  await button('Cancel and start here').click();
  await keyboard('{Escape}');
  (button('Keep waiting').element() as HTMLElement).click();
  settle(false);
  await expect.element(button('Cancel and start here')).not.toHaveAttribute('aria-busy');
  expect(closed).toEqual([]);
  await button('Cancel and start here').click();
  settle(true);
  await expect.poll(() => closed).toEqual(['closed']);
});

test.each(['Escape', 'the cross', 'the button'])('nobody has to wait for the answer of a question: %s', async (way) => {
  const closed: string[] = [];
  await render(
    <Question
      title="Leave the group?"
      yes="Leave"
      no="Cancel"
      onYes={() => new Promise(() => {})}
      onClose={() => closed.push(way)}
    >
      You can come back.
    </Question>,
  );
  await button('Leave').click();
  await expect.element(button('Leave')).toHaveAttribute('aria-busy');
  // It cannot be cancelled any more.
  await expect.element(button('Cancel')).not.toBeInTheDocument();
  await (way === 'Escape'
    ? keyboard('{Escape}')
    : button('Close')
        .nth(way === 'the cross' ? 0 : 1)
        .click());
  await expect.poll(() => closed).toEqual([way]);
});

test('a question that must be answered is answered by its two buttons alone', async () => {
  const heard: string[] = [];
  const hear = (what: string) => () => void heard.push(what);
  const texts = { title: 'Focus is still running', yes: 'Keep focusing', no: 'Quit anyway' };
  await render(
    <Question {...texts} onYes={hear('yes')} onNo={hear('no')} onClose={hear('closed')}>
      The time won't be credited.
    </Question>,
  );
  await expect.element(button('Keep focusing')).toHaveFocus();
  await keyboard('{Escape}');
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await muchLater();
  expect(heard).toEqual([]);
  await keyboard('{Enter}');
  await button('Quit anyway').click();
  expect(heard).toEqual(['yes', 'closed', 'no']);
});
