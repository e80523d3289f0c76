import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { dropLostCaret } from './lostCaret';

test('a field takes its caret with it', async () => {
  dropLostCaret();
  document.body.innerHTML = '<input aria-label="Name" value="Essay"><button>Next</button>';
  const caret = () => document.getSelection()?.type;
  const field = page.getByLabelText('Name');
  await field.click();
  expect(caret()).toBe('Caret');
  await userEvent.tab();
  expect(caret()).toBe('None');
  await field.click();
  field.element().remove();
  expect(caret()).toBe('None');
});
