import { type ReactNode, useEffect, useRef, useState } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { cdp, type Locator, page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../../test/support/time';
import { ByItself } from './byItself';
import { HoldButton } from './HoldButton';
import { OriginDialog } from './OriginDialog';
import { onPressBeside } from './presses';
import { Sheet } from './Sheet';
import { useReflow } from './useReflow';
import { Column } from './WheelColumn';

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const { keyboard } = userEvent;

/** Its middle, as the browser counts. */
function middleOf(what: Locator) {
  const frame = window.frameElement?.getBoundingClientRect();
  const scale = (frame?.width ?? innerWidth) / innerWidth;
  const { left, top, width, height } = what.element().getBoundingClientRect();
  return { x: (frame?.x ?? 0) + scale * (left + width / 2), y: (frame?.y ?? 0) + scale * (top + height / 2) };
}

/** Whatever stands there; the second press of a double click has the `clickCount` 2. */
async function pressAt(place: { x: number; y: number }, clickCount = 1) {
  for (const type of ['mousePressed', 'mouseReleased'] as const) {
    await cdp().send('Input.dispatchMouseEvent', { ...place, type, button: 'left', clickCount });
  }
}

/** A double click at one place. What comes of the first press is `ready` before the second. */
async function pressTwice(what: Locator, ready: () => unknown = () => {}) {
  await what.click({ trial: true });
  const place = middleOf(what);
  await pressAt(place);
  await ready();
  await pressAt(place, 2);
}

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

test('a double click on what folds away presses it once, and nothing behind it', async () => {
  const gone = () => expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  for (const ready of [undefined, gone]) {
    const onAdd = vi.fn();
    const { unmount } = await render(
      <Page>
        <AddTime onAdd={onAdd} />
      </Page>,
    );
    await pressTwice(button('Add 10 minutes'), ready);
    await gone();
    expect(onAdd).toHaveBeenCalledOnce();
    await expect.element(button('Page 0')).toBeVisible();
    await button('Page 0').click();
    await expect.element(button('Page 1')).toBeVisible();
    await unmount();
  }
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

test('both clicks count on one control, the second not on one that has taken its place or does something else', async () => {
  await render(<Tasks />);
  const two = expect.element(page.getByText('Two'));
  await pressTwice(page.getByRole('checkbox'), () => two.toBeVisible());
  await two.toBeVisible();
  // However soon, another click is meant for what it is made on.
  await pressAt(middleOf(page.getByRole('checkbox')));
  await expect.element(page.getByText('Three')).toBeVisible();
  await pressTwice(button(/^More/));
  await expect.element(button('More: 2')).toBeVisible();
  await pressTwice(button('Archive'));
  await expect.element(button('Bring back')).toBeVisible();
  await pressTwice(button('Pause'));
  await expect.element(button('Resume')).toBeVisible();
  // What shows while it is pointed at stays.
  expect(button('Resume').element().matches(':hover')).toBe(true);
  await pressTwice(button('Not on top'));
  await expect.element(button('On top while focusing')).toBeVisible();
});

/** Where it was stopped, its length is chosen; more as soon as the pointer is down. */
function Timer() {
  const [runs, setRuns] = useState(true);
  const [minutes, setMinutes] = useState(25);
  return runs ? (
    <button type="button" onClick={() => setRuns(false)}>
      Stop
    </button>
  ) : (
    <HoldButton onStep={() => setMinutes((now) => now + 1)}>More: {minutes}</HoldButton>
  );
}

test('what acts before the pointer is up takes no second click either, and each one that is its own', async () => {
  await render(<Timer />);
  const place = middleOf(button('Stop'));
  await pressTwice(button('Stop'), () => expect.element(button('More: 25')).toBeVisible());
  await new Promise((resolve) => setTimeout(resolve, 500));
  await expect.element(button('More: 25')).toBeVisible();
  for (const clickCount of [1, 2, 3]) await pressAt(place, clickCount);
  await expect.element(button('More: 28')).toBeVisible();
});

test('however soon, no press is a second click beside the first, or where a drag began', async () => {
  const pressed: string[] = [];
  await render(
    <div className="mt-50 flex flex-col">
      {['One', 'Two'].map((name) => (
        <button key={name} type="button" className="h-3" onPointerDown={() => pressed.push(name)}>
          {name}
        </button>
      ))}
    </div>,
  );
  const [one, two] = [middleOf(button('One')), middleOf(button('Two'))];
  await pressAt(one);
  await pressAt(two);
  expect(pressed).toEqual(['One', 'Two']);

  const drag = { ...two, button: 'left', clickCount: 1 } as const;
  await cdp().send('Input.dispatchMouseEvent', { ...drag, type: 'mousePressed' });
  await cdp().send('Input.dispatchMouseEvent', { ...drag, type: 'mouseReleased', y: two.y + 60 });
  // The row has gone there, and another one lies in its place.
  (button('One').element() as HTMLElement).style.order = '1';
  await pressAt(two);
  expect(pressed).toEqual(['One', 'Two', 'Two', 'One']);
});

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

test('a row takes no press on its way, and each one from then on', async () => {
  await render(<Sorted />);
  const box = (name: string) => page.getByRole('checkbox', { name });
  const ways = () => document.getAnimations();
  const place = middleOf(box('One'));
  await pressAt(place);
  await expect.poll(ways).toHaveLength(3);
  for (const way of ways()) {
    way.pause();
    way.currentTime = 299;
  }
  await pressAt(place);
  await expect.element(box('Two')).not.toBeChecked();
  for (const way of ways()) way.finish();
  await pressAt(place);
  await expect.element(box('Two')).toBeChecked();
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
  await pressTwice(minute('05'), () => expect.poll(pointed).toBe(minute('10').element()));
  await expect.element(minute('10')).toHaveAttribute('aria-selected', 'true');
});

test('the title bar leaves the second click of a double click to the page', async () => {
  await render(
    <Page>
      <header className="drag fixed" />
    </Page>,
  );
  const region = () =>
    getComputedStyle(document.querySelector('header') as Element).getPropertyValue('-webkit-app-region');
  await expect.poll(region).toBe('drag');
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
  await button('Page 0').click();
  vi.advanceTimersByTime(499);
  expect(region()).toBe('no-drag');
  vi.advanceTimersByTime(1);
  expect(region()).toBe('drag');
});

const focus = (next: HTMLElement | null) => next?.focus();

/** Each step has a button of its own, which takes the keyboard. */
function Steps() {
  const [at, setAt] = useState(0);
  return (
    <button key={at} type="button" ref={focus} onClick={() => setAt(at + 1)}>
      Step {at}
    </button>
  );
}

test('each key presses, and one that is held only once', async () => {
  await render(<Steps />);
  await keyboard('{Enter}{Enter}');
  await expect.element(button('Step 2')).toHaveFocus();
  await keyboard('{Enter>5/}');
  await expect.element(button('Step 3')).toHaveFocus();
});

/** Opens soon after the page is pressed, and not because of that. It hears of each wish to close it, and stays. */
function Coming({ what, onClose }: { what: 'sheet' | 'dialog'; onClose: () => false }) {
  const [open, setOpen] = useState(false);
  const see = <button type="button">See it</button>;
  return (
    <>
      <button type="button" className="fixed inset-0" onClick={() => setTimeout(setOpen, 10, true)}>
        Work
      </button>
      <ByItself value={true}>
        {what === 'sheet' ? (
          <Sheet open={open} label="A new level" onClose={onClose}>
            {see}
          </Sheet>
        ) : (
          open && (
            <OriginDialog ariaLabel="A new level" beforeClose={onClose} onClose={() => {}}>
              {see}
            </OriginDialog>
          )
        )}
      </ByItself>
    </>
  );
}

test.for(['sheet', 'dialog'] as const)('a %s that comes by itself has to be seen before it closes', async (what) => {
  const onClose = vi.fn(() => false as const);
  await render(<Coming what={what} onClose={onClose} />);
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
  const ground = { x: middleOf(button('Work')).x, y: 20 };
  const close = async () => {
    await keyboard('{Escape}');
    await pressAt(ground);
    vi.advanceTimersByTime(0);
  };
  await button('Work').click();
  vi.advanceTimersByTime(10);
  // The waits of the test library would move the time on.
  while (!document.querySelector('[role="dialog"]')) await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  await keyboard('{Escape}');
  vi.advanceTimersByTime(499);
  await close();
  expect(onClose).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  await close();
  expect(onClose).toHaveBeenCalledTimes(2);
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

/** A menu that asks back is smaller than it was. */
function Shrinks({ onClose }: { onClose: () => void }) {
  const box = useRef<HTMLDivElement>(null);
  const [asks, ask] = useState(false);
  useEffect(() => onPressBeside((target) => box.current?.contains(target) === true, onClose), [onClose]);
  return (
    <div ref={box} className="fixed top-0 left-0 w-40">
      {!asks && <div className="h-60" />}
      <button type="button" onClick={() => ask(true)}>
        {asks ? 'Really?' : 'Delete'}
      </button>
    </div>
  );
}

test('a double click does not close what its first half has made smaller', async () => {
  const onClose = vi.fn();
  await render(
    <Page>
      <Shrinks onClose={onClose} />
    </Page>,
  );
  await pressTwice(button('Delete'), () => expect.element(button('Really?')).toBeVisible());
  expect(onClose).not.toHaveBeenCalled();
  await pressAt(middleOf(button(/Page/)));
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('a press that began in a menu does not close it, wherever it ends', async () => {
  const onClose = vi.fn();
  await render(
    <Page>
      <Shrinks onClose={onClose} />
    </Page>,
  );
  const press = (type: 'mousePressed' | 'mouseReleased', what: Locator) =>
    cdp().send('Input.dispatchMouseEvent', { ...middleOf(what), type, button: 'left', clickCount: 1 });
  await press('mousePressed', button('Delete'));
  await press('mouseReleased', button(/Page/));
  expect(onClose).not.toHaveBeenCalled();
  await press('mousePressed', button(/Page/));
  expect(onClose).toHaveBeenCalledTimes(1);
  await press('mouseReleased', button(/Page/));
  expect(onClose).toHaveBeenCalledTimes(1);
});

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
  await ground();
  await expect.element(asks as Locator).not.toBeInTheDocument();
  await expect.element(button('Page 0')).toBeVisible();
});
