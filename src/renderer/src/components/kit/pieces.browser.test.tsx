import { useState } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ownTime } from '../../../../../test/support/time';
import { muchLater } from '../../testing/later';
import { announce } from './announce';
import { Button } from './Button';
import { Collapse } from './Collapse';
import { EditableText } from './EditableText';
import { IconButton } from './IconButton';
import { NotRead } from './NotRead';
import { OriginDialog } from './OriginDialog';
import { Segment } from './Segment';
import { Stepper } from './Stepper';
import { TabSwitch } from './TabSwitch';
import { TimeInput } from './TimeInput';
import { ToastRow } from './ToastHost';
import { isClipped } from './tooltip';
import { useKeptFocus } from './useKeptFocus';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const { keyboard } = userEvent;

test('a blocked button stays within reach and says why, and takes no press', async () => {
  const pressed: string[] = [];
  await render(
    <form onSubmit={() => pressed.push('form')}>
      <Button type="submit" blocked="Finish it there first." onClick={() => pressed.push('button')}>
        Start
      </Button>
      <IconButton label="Settings" icon="settings" onClick={() => pressed.push('settings')} />
    </form>,
  );
  await userEvent.tab();
  await expect.element(button('Start')).toHaveFocus();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Finish it there first.');
  await keyboard('{Enter} ');
  await expect.element(page.getByRole('tooltip')).not.toBeInTheDocument();
  await button('Settings').click();
  expect(pressed).toEqual(['settings']);
});

test('a list that could not be read again either is asked for once more', async () => {
  let asked = 0;
  const read = async () => {
    asked += 1;
    throw new Error('not now');
  };
  await render(<NotRead onRetry={read} />);
  await button('Try again').click();
  await button('Try again').click();
  expect(asked).toBe(2);
});

function Steps() {
  const [at, go] = useState(0);
  const kept = useKeptFocus(at);
  return (
    <>
      {at === 1 && <input ref={(it) => it?.focus()} aria-label="Task" onKeyDown={() => go(2)} />}
      <footer {...kept}>
        <Button key={at} onClick={() => go(at + 1)} data-next>
          Continue
        </Button>
      </footer>
    </>
  );
}

test('the keyboard stays in a group whose buttons change, until it has gone on elsewhere', async () => {
  await render(<Steps />);
  await userEvent.tab();
  await keyboard('{Enter}');
  await expect.element(page.getByLabelText('Task')).toHaveFocus();
  await keyboard('a');
  await expect.element(page.getByLabelText('Task')).not.toBeInTheDocument();
  await expect.element(button('Continue')).not.toHaveFocus();
});

test('what was announced to a screen reader is gone after a while', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const said = () => document.querySelector('.sr-only[role="status"]')?.textContent;
  announce('Saved');
  vi.advanceTimersByTime(1000);
  expect(said()).toBe('Saved');
  vi.advanceTimersByTime(10_000);
  expect(said()).toBe('');
});

test('a tooltip repeats a text only where that is cut off', async () => {
  ownTime();
  const name = 'Biology, chapter 10';
  await render(
    <>
      <Button tip="Short">Short</Button>
      <Button tip={name} className="cut w-20">
        {name}
      </Button>
    </>,
  );
  await button('Short').hover();
  await muchLater();
  await expect.element(page.getByRole('tooltip')).not.toBeInTheDocument();
  await button(name).hover();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent(name);
});

test('a long word without a break stays inside tooltips and toasts', async () => {
  const word = 'Donaudampfschifffahrtsgesellschaft'.repeat(5);
  await render(
    <>
      <Button tip={word}>Ship</Button>
      <ToastRow id={1} type="info" message={word} onDismiss={() => {}} />
    </>,
  );
  await button('Ship').hover();
  for (const text of [page.getByRole('tooltip'), page.getByRole('paragraph')]) {
    await expect.element(text).toHaveTextContent(word);
    expect(isClipped(text.element())).toBe(false);
  }
});

function Minutes() {
  const [value, setValue] = useState(89);
  return (
    <Stepper value={value} min={1} max={90} onChange={setValue}>
      {value} min
    </Stepper>
  );
}

test('a stepper works with pointer and keyboard, stops at its end, and leaves the focus where it was', async () => {
  await render(
    <>
      <input aria-label="Elsewhere" />
      <Minutes />
    </>,
  );
  await page.getByLabelText('Elsewhere').click();
  const more = button('More (hold to go faster)');
  await more.click();
  await expect.element(page.getByText('90 min')).toBeVisible();
  await more.click();
  await expect.element(page.getByText('90 min')).toBeVisible();
  await expect.element(page.getByLabelText('Elsewhere')).toHaveFocus();
  await userEvent.tab();
  await keyboard('{Enter} ');
  await expect.element(page.getByText('88 min')).toBeVisible();
});

function Planned({ emitted }: { emitted: unknown[] }) {
  const [minutes, setMinutes] = useState<number | undefined>(5);
  const change = (next: number | undefined) => {
    emitted.push(next);
    setMinutes(next);
  };
  return <TimeInput minutes={minutes} onChange={change} />;
}

test('typed minutes are whole and within their bounds', async () => {
  const emitted: unknown[] = [];
  await render(<Planned emitted={emitted} />);
  const field = page.getByLabelText('Minutes');
  const last = async (keys: string) => {
    await field.click();
    await keyboard(keys);
    return emitted.at(-1);
  };
  expect(await last('0')).toBe(1);
  expect(await last('25')).toBe(25);
  await userEvent.wheel(field, { delta: { y: 100 } });
  await expect.element(field).toHaveValue('25');
  expect(await last('120')).toBe(90);
  expect(await last('2.5')).toBe(3);
  expect(await last('{Backspace}')).toBe(undefined);
  await expect.element(field).toHaveValue('');
  expect(await last('{ArrowUp}{ArrowUp}')).toBe(2);
  expect(await last('.5')).toBe(1);
  expect(await last('{Backspace}.{ArrowUp}{ArrowUp}')).toBe(2);
});

test('a letter typed into a number leaves its digits, the caret and what is selected', async () => {
  await render(<Planned emitted={[]} />);
  const field = page.getByLabelText('Minutes');
  await field.click();
  await keyboard('x');
  await expect.element(field).toHaveValue('5');
  await keyboard('{ArrowLeft}x4');
  await expect.element(field).toHaveValue('45');
  // A digit of another script is taken, and the caret goes on behind it.
  await keyboard('{ArrowLeft}{Delete}৬{Backspace}');
  await expect.element(field).toHaveValue('5');
});

test('a number that an input method composes is read once it is whole, also by a press elsewhere', async () => {
  const emitted: unknown[] = [];
  await render(
    <>
      <Planned emitted={emitted} />
      <Button>Elsewhere</Button>
    </>,
  );
  const field = page.getByLabelText('Minutes');
  const compose = (text: string) =>
    cdp().send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await field.click();
  await compose('６');
  await compose('６０');
  await expect.element(field).toHaveValue('６０');
  expect(emitted).toEqual([]);
  await cdp().send('Input.insertText', { text: '６０' });
  await expect.element(field).toHaveValue('60');
  await field.click();
  await compose('４５');
  await button('Elsewhere').click();
  await expect.element(field).toHaveValue('45');
  expect(emitted).toEqual([60, 45]);
});

test('a title is renamed in place', async () => {
  const saved: string[] = [];
  const closed: string[] = [];
  await render(
    <OriginDialog onClose={() => closed.push('dialog')} ariaLabel="Task">
      <EditableText value="Essay" onSave={(text) => saved.push(text)} />
    </OriginDialog>,
  );
  const rename = async (text: string) => {
    await page.getByText('Essay').dblClick();
    await keyboard(text);
    await expect.element(page.getByRole('textbox')).not.toBeInTheDocument();
  };
  await rename('  Essay {Enter}');
  await rename('{Backspace}{Enter}');
  await rename('Draft{Escape}');
  expect(saved).toEqual([]);
  await rename(' Draft {Enter}');
  expect(saved).toEqual(['Draft']);

  // The Enter that ends a composition leaves the field open.
  await page.getByText('Essay').dblClick();
  const field = page.getByRole('textbox').element();
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', isComposing: true, bubbles: true }));
  await expect.element(page.getByRole('textbox')).toHaveFocus();
  expect(closed).toEqual([]);

  await keyboard('Kept');
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await expect.poll(() => closed).toEqual(['dialog']);
  expect(saved).toEqual(['Draft', 'Kept']);
});

test('what is folded cannot be reached, and shows outside its box only once it stands open', async () => {
  const { container, rerender } = await render(
    <Collapse open={false} durationMs={150}>
      <button type="button">Inside</button>
    </Collapse>,
  );
  container.querySelector('button')?.focus();
  expect(document.activeElement).toBe(document.body);
  expect(container.getBoundingClientRect().height).toBe(0);
  const inner = container.querySelector('.collapse-box > div') as HTMLElement;
  const overflow = () => getComputedStyle(inner).overflow;
  await rerender(
    <Collapse open durationMs={150}>
      <button type="button">Inside</button>
    </Collapse>,
  );
  expect(overflow()).toBe('hidden');
  await expect.poll(overflow).toBe('visible');
  await rerender(
    <Collapse open={false} durationMs={150}>
      <button type="button">Inside</button>
    </Collapse>,
  );
  expect(overflow()).toBe('hidden');
});

const DAYS = (['Focus', 'Today', 'Tomorrow'] as const).map((value) => ({ value, label: value }));

function Tabs() {
  const [tab, setTab] = useState<'Focus' | 'Today' | 'Tomorrow'>('Focus');
  return (
    <>
      <Segment value={tab} options={DAYS} onChange={setTab} />
      <TabSwitch activeKey={tab} order={DAYS.map(({ value }) => value)}>
        {tab} page
      </TabSwitch>
    </>
  );
}

test('arrow keys change the tab, and its content comes from its side', async () => {
  await render(<Tabs />);
  await page.getByRole('tab', { name: 'Focus' }).click();
  const side = (text: string) => page.getByText(text).element().className;
  await keyboard('{ArrowLeft}');
  await expect.element(page.getByRole('tab', { name: 'Tomorrow' })).toHaveFocus();
  expect(side('Tomorrow page')).toContain('forward');
  await keyboard('{ArrowLeft}');
  expect(side('Today page')).toContain('backward');
});
