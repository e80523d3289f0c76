/*
 * Mounts the code input in a browser under a parent that holds its value, and works it with keys,
 * presses, pastes and a filled box. The outcome is read in three places: the digits in the output
 * element, the box that has the focus, and a list that grows each time the input reports a full
 * code. Each test makes its own list and hands it down, so it outlives renders and can show a
 * report too many.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { OtpInput } from './OtpInput';

const { keyboard } = userEvent;

/**
 * Holds the value as a form would. An output element has the role `status` by itself, which is how
 * the tests find the joined digits.
 */
function Code({
  start = '',
  complete,
  ...rest
}: {
  start?: string;
  complete: string[];
  disabled?: boolean;
  invalid?: boolean;
}) {
  const [code, setCode] = useState(start);
  return (
    <>
      <OtpInput value={code} onChange={setCode} onComplete={(code) => complete.push(code)} {...rest} />
      <output>{code}</output>
    </>
  );
}

const box = (n: number) => page.getByLabelText(`Digit ${n}`);

/**
 * Goes to whatever has the focus, so a box must have it first. The event bubbles because React
 * listens at the root. A browser inserts no text for an event made by script: what changes is the
 * component's own doing.
 */
function paste(text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text', text);
  document.activeElement?.dispatchEvent(
    new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
  );
}

/** In each, `at` is the box that is pressed first, and `focus` the one that has the keyboard in the end. */
const CASES: Record<string, { start?: string; at?: number; keys: string; code: string; focus: number }> = {
  'digits go from box to box': { keys: '407', code: '407', focus: 4 },
  'digits of any keyboard count': { keys: '４০٧', code: '407', focus: 4 },
  'a letter is no digit': { keys: '4x0', code: '40', focus: 3 },
  'a full code keeps what stands before the digit that is typed': {
    start: '123456',
    at: 3,
    keys: '9',
    code: '129',
    focus: 4,
  },
  'there is never a gap': { start: '12', at: 5, keys: '9', code: '129', focus: 4 },
  'a digit is typed over': { start: '1234', at: 2, keys: '9', code: '1934', focus: 3 },
  'a letter over a digit takes it away': { start: '123', at: 2, keys: 'x', code: '13', focus: 2 },
  'Backspace takes the digit of its box': { start: '1234', at: 2, keys: '{Backspace}', code: '134', focus: 2 },
  'Backspace in an empty box goes back': { start: '123', at: 4, keys: '{Backspace}', code: '12', focus: 3 },
  'arrows lead along, and not past the end': {
    start: '1234',
    at: 1,
    keys: '{ArrowLeft}{ArrowRight}{ArrowRight}9',
    code: '1294',
    focus: 4,
  },
};

test('digits are typed, corrected and deleted as in one field', async () => {
  for (const [name, { start, at = 1, keys, code, focus }] of Object.entries(CASES)) {
    const complete: string[] = [];
    const screen = await render(<Code start={start} complete={complete} />);
    // The first box takes the focus on mounting, so only cases that start elsewhere need a press.
    await expect.element(box(1), { message: name }).toHaveFocus();
    if (at > 1) await box(at).click();
    await keyboard(keys);
    await expect.element(page.getByRole('status'), { message: name }).toHaveTextContent(code);
    await expect.element(box(focus), { message: name }).toHaveFocus();
    // Holds for the case that starts with 123456 too: a full code handed in is not one that was
    // entered, and the 9 leaves three digits.
    expect(complete, name).toEqual([]);
    // Boxes are found by label on the whole page; one left over from the last case would match as
    // well.
    await screen.unmount();
  }
});

test('a full code is told once, however it comes', async () => {
  const complete: string[] = [];
  await render(<Code complete={complete} />);
  await keyboard('407163');
  await expect.element(box(6)).toHaveFocus();
  expect(complete).toEqual(['407163']);

  await box(3).click();
  // The paste goes into the third box, yet replaces all six digits. The second one changes nothing
  // and must not be reported again.
  for (let n = 0; n < 2; n++) {
    paste('Your code: 290 518.');
    await expect.element(page.getByRole('status')).toHaveTextContent('290518');
  }
  await expect.element(box(6)).toHaveFocus();
  expect(complete).toEqual(['407163', '290518']);

  // The system fills the whole code into the first box.
  await box(1).fill('112233');
  await expect.element(page.getByRole('status')).toHaveTextContent('112233');
  expect(complete).toEqual(['407163', '290518', '112233']);
});

test('a refused code is typed over from its first digit', async () => {
  const complete: string[] = [];
  const screen = await render(<Code complete={complete} />);
  await keyboard('407163');
  // The state survives this render, so the refused 407163 still stands in the boxes.
  await screen.rerender(<Code complete={complete} invalid />);
  await expect.element(box(1)).toHaveFocus();
  // Its digit is marked already.
  await box(1).click();
  await keyboard('290518');
  expect(complete).toEqual(['407163', '290518']);
});

test('boxes that take nothing more can still be reached', async () => {
  const complete: string[] = [];
  // With five digits there is room for one more, so neither a full code nor an empty field
  // explains why nothing happens.
  await render(<Code disabled start="12345" complete={complete} />);
  await expect.element(box(1)).toHaveFocus();
  await keyboard('6{Backspace}');
  paste('654321');
  await expect.element(page.getByRole('status')).toHaveTextContent('12345');
  expect(complete).toEqual([]);
});
