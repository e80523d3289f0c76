import { type ReactNode, useState } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { cdp, type Locator, page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../../test/support/time';
import { seen } from '../../testing/seen';
import { ByItself } from './byItself';
import { OriginDialog } from './OriginDialog';
import { Sheet } from './Sheet';
import { useReflow } from './useReflow';
import { Column } from './WheelColumn';

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const { keyboard } = userEvent;

/** Its middle, as the browser counts. */
function placeOf(what: Locator) {
  const frame = window.frameElement?.getBoundingClientRect();
  const scale = (frame?.width ?? innerWidth) / innerWidth;
  const { left, top, width, height } = what.element().getBoundingClientRect();
  return { x: (frame?.x ?? 0) + scale * (left + width / 2), y: (frame?.y ?? 0) + scale * (top + height / 2) };
}

/**
 * Two presses of one pointer, the second where `next` stands before the first. So many milliseconds lie between them, also
 * where the machine is late, or has to be `ready` for the second.
 */
async function pressTwice(what: Locator, apart: number, next = what, ready = async () => {}) {
  await what.click({ trial: true });
  const places = [what, next].map(placeOf);
  const begin = Date.now();
  for (const [nth, at] of places.entries()) {
    await wait(begin + nth * apart - Date.now());
    if (nth === 1) await ready();
    for (const type of ['mousePressed', 'mouseReleased'] as const) {
      const timestamp = (begin + nth * apart) / 1000;
      await cdp().send('Input.dispatchMouseEvent', { ...at, type, timestamp, button: 'left', clickCount: nth + 1 });
    }
  }
}
const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const GAPS = [50, 200, 450];

/** It fills the window, and counts its presses. */
function Page({ children }: { children?: ReactNode }) {
  const [count, setCount] = useState(0);
  return (
    <>
      <button type="button" className="fixed inset-0" onClick={() => setCount(count + 1)}>
        Page {count}
      </button>
      {children}
    </>
  );
}

function AddTime({ onAdd }: { onAdd: () => void }) {
  const [open, setOpen] = useState(true);
  return (
    open && (
      <OriginDialog ariaLabel="Add time" onClose={() => setOpen(false)}>
        {(close) => (
          <button
            type="button"
            onClick={() => {
              onAdd();
              close();
            }}
          >
            Add 10 minutes
          </button>
        )}
      </OriginDialog>
    )
  );
}

test.for(GAPS)('what folds away is pressed once, and nothing behind it, %i ms later', async (apart) => {
  let added = 0;
  await render(
    <Page>
      <AddTime onAdd={() => added++} />
    </Page>,
  );
  await pressTwice(button('Add 10 minutes'), apart);
  expect(added).toBe(1);
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await expect.element(button('Page 0')).toBeVisible();
  // One that has been seen is there for the next press.
  await button('Page 0').click();
  await expect.element(button('Page 1')).toBeVisible();
});

const PINS = ['Not on top', 'On top', 'On top while focusing'];

/** Each task that is done makes room for the next one. */
function Tasks() {
  const [left, setLeft] = useState(['One', 'Two', 'Three']);
  const [count, setCount] = useState(0);
  const [archived, setArchived] = useState(false);
  const [running, setRunning] = useState(true);
  const [pin, setPin] = useState(0);
  return (
    <>
      {left.slice(0, 1).map((name) => (
        <label key={name} className="block">
          <input type="checkbox" onChange={() => setLeft(left.slice(1))} />
          {name}
        </label>
      ))}
      <button type="button" onClick={() => setCount(count + 1)}>
        More: {count}
      </button>
      <button type="button" aria-label={archived ? 'Bring back' : 'Archive'} onClick={() => setArchived(!archived)}>
        X
      </button>
      <button type="button" onClick={() => setRunning(!running)}>
        {running ? 'Pause' : 'Resume'}
      </button>
      <button type="button" aria-pressed={pin > 0} aria-label={PINS[pin]} onClick={() => setPin((pin + 1) % 3)}>
        Y
      </button>
    </>
  );
}

test.for(GAPS)(
  'quick presses on one button all count, not those on what has taken its place, %i ms later',
  async (apart) => {
    await render(<Tasks />);
    await pressTwice(page.getByRole('checkbox'), apart);
    await expect.element(page.getByText('Two')).toBeVisible();
    await page.getByText('Two').click();
    await expect.element(page.getByText('Three')).toBeVisible();
    await pressTwice(button(/^More/), apart);
    await expect.element(button('More: 2')).toBeVisible();
    await pressTwice(button('Archive'), apart);
    await expect.element(button('Bring back')).toBeVisible();
    await button('Bring back').click();
    await expect.element(button('Archive')).toBeVisible();
    await pressTwice(button('Pause'), apart);
    await expect.element(button('Resume')).toBeVisible();
    await pressTwice(button('Not on top'), apart);
    await expect.element(button('On top while focusing')).toBeVisible();
  },
);

/** What is done goes to the end. */
function Sorted() {
  const [names, setNames] = useState(['One', 'Two', 'Three']);
  const row = useReflow();
  return names.map((name) => (
    <label key={name} ref={row(name)} className="block">
      <input type="checkbox" onChange={() => setNames([...names.filter((other) => other !== name), name])} />
      {name}
    </label>
  ));
}

test.for(GAPS)('a row that has just moved takes no press meant for the one before, %i ms later', async (apart) => {
  await render(<Sorted />);
  const box = (name: string) => page.getByRole('checkbox', { name });
  await pressTwice(box('One'), apart, box('Two'));
  await expect.element(box('One')).toBeChecked();
  await box('Two').click();
  await expect.element(box('Two')).toBeChecked();
  await expect.element(box('Three')).not.toBeChecked();
});

function Wheel() {
  const [at, setAt] = useState(0);
  return <Column ariaLabel="Minute" items={['00', '05', '10', '15']} index={at} onSettle={setAt} />;
}

test('a wheel turns with each press, however quick', async () => {
  await render(<Wheel />);
  const minute = (name: string) => page.getByRole('option', { name });
  const { x, y, width, height } = minute('05').element().getBoundingClientRect();
  const pointed = () => document.elementFromPoint(x + width / 2, y + height / 2);
  await pressTwice(minute('05'), 300, minute('05'), () => expect.poll(pointed).toBe(minute('10').element()));
  await expect.element(minute('10')).toHaveAttribute('aria-selected', 'true');
});

function Opening() {
  const [open, setOpen] = useState(false);
  return open ? (
    <section aria-label="Long page" className="fixed inset-0 overflow-auto">
      <p className="h-[5000px]">Text</p>
    </section>
  ) : (
    <button type="button" className="fixed inset-0" onClick={() => setOpen(true)}>
      Open
    </button>
  );
}

test('a page that a press has opened scrolls at once', async () => {
  await render(<Opening />);
  await button('Open').click();
  const long = page.getByRole('region', { name: 'Long page' });
  await expect.element(long).toBeVisible();
  await wait(50);
  const turned = { ...placeOf(long), yDistance: -300, gestureSourceType: 'mouse' } as const;
  await cdp().send('Input.synthesizeScrollGesture', turned);
  await expect.poll(() => long.element().scrollTop).toBeGreaterThan(200);
});

const focus = (next: HTMLElement | null) => next?.focus();

/** Each step has a button of its own, which takes the keyboard. */
function Steps() {
  const [at, setAt] = useState(0);
  const [count, setCount] = useState(0);
  return (
    <>
      <button key={at} type="button" ref={focus} onClick={() => setAt(at + 1)}>
        Step {at}
      </button>
      <button type="button" onClick={() => setCount(count + 1)}>
        More: {count}
      </button>
    </>
  );
}

test('a key presses what it was meant for, once', async () => {
  await render(<Steps />);
  await keyboard('{Enter}{Enter}');
  await expect.element(button('Step 1')).toHaveFocus();
  await seen();
  await keyboard('{Enter>5/}');
  await expect.element(button('Step 2')).toHaveFocus();
  await keyboard('{Tab}{Enter}{Enter} ');
  await expect.element(button('More: 3')).toBeVisible();
});

/** Rises as soon as the page is pressed, and not because of that. */
function Rising({ onClose }: { onClose: () => void }) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <button type="button" className="fixed inset-0" onClick={() => setTimeout(setOpen, 10, true)}>
        Work
      </button>
      <ByItself value={true}>
        <Sheet
          open={open}
          label="A new level"
          onClose={() => {
            onClose();
            setOpen(false);
          }}
        >
          <button type="button">See it</button>
        </Sheet>
      </ByItself>
    </>
  );
}

test.for(GAPS)('what rises by itself closes with no press that was meant for the page, %i ms later', async (apart) => {
  let closed = 0;
  await render(<Rising onClose={() => closed++} />);
  await pressTwice(button('Work'), apart);
  await expect.element(page.getByRole('dialog', { name: 'A new level' })).toBeVisible();
  expect(closed).toBe(0);
});

test('nor does it close with such a key', async () => {
  let closed = 0;
  await render(<Rising onClose={() => closed++} />);
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
  await button('Work').click();
  vi.advanceTimersByTime(10);
  // The waits of the test library would move the time on.
  while (!document.querySelector('.sheet')) await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  await keyboard('{Escape}');
  vi.advanceTimersByTime(499);
  await keyboard('{Escape}');
  expect(closed).toBe(0);
  vi.advanceTimersByTime(1);
  await keyboard('{Escape}');
  expect(closed).toBe(1);
});

function Both() {
  const [asks, setAsks] = useState(true);
  const [says, setSays] = useState(false);
  return (
    <Page>
      <Sheet open={asks} label="How was it?" onClose={() => setAsks(false)}>
        <input aria-label="Comment" />
        <button type="button" onClick={() => setSays(true)}>
          Send
        </button>
      </Sheet>
      <Sheet open={says} label="No connection" beside onClose={() => setSays(false)}>
        <button type="button">Try again</button>
      </Sheet>
    </Page>
  );
}

test('a press or Escape closes the topmost thing alone', async () => {
  await render(<Both />);
  const [asks, says] = ['How was it?', 'No connection'].map((name) => page.getByRole('dialog', { name }));
  const ground = () => userEvent.click(document.body, { position: { x: 9, y: 9 } });
  for (const close of [ground, () => keyboard('{Escape}')]) {
    await button('Send').click();
    await expect.element(says as Locator).toBeVisible();
    await close();
    await expect.element(says as Locator).not.toBeInTheDocument();
    await expect.element(asks as Locator).toBeVisible();
  }
  await seen();
  await ground();
  await expect.element(asks as Locator).not.toBeInTheDocument();
  await expect.element(button('Page 0')).toBeVisible();
});
