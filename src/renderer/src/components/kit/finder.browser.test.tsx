/*
 * Drives the finder with mouse and keyboard through one unbroken session. Home keeps the chosen
 * value and hands it back to the finder, so that each choice can be read from the button's name or
 * text. The steps depend on their order: t50 becomes t51, then t7, which must outlast a search in
 * vain.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type Choice, Finder } from './Finder';

const { keyboard } = userEvent;
/**
 * Enough rows that number 50 has to be scrolled to. `words` is in lower case, unlike `label`.
 */
const TOWNS: readonly Choice[] = Array.from({ length: 90 }, (_, at) => ({
  value: `t${at}`,
  label: `Town ${at}`,
  words: `town ${at}`,
}));
const towns = () => TOWNS;

function Home({ onChoice = () => {} }: { onChoice?: (value: string) => void }) {
  const [town, setTown] = useState('t50');
  return (
    <Finder
      label="Home"
      chosen={town}
      value={town}
      choices={towns}
      first={{ value: '', label: 'Anywhere' }}
      onChange={(value) => {
        setTown(value);
        onChoice(value);
      }}
      placeholder="Search"
      none={(query) => `No town matches "${query}"`}
      width={240}
    >
      {town || 'Anywhere'}
    </Finder>
  );
}

test('a long list opens with the chosen row in its middle, and is searched and chosen from with the keyboard', async () => {
  await render(<Home />);
  const button = page.getByRole('button', { name: /^Home/ });
  const field = page.getByRole('combobox', { name: 'Search' });
  const option = (name: string) => page.getByRole('option', { name, exact: true });
  await button.click();
  await expect.element(field).toHaveFocus();
  await expect.element(option('Town 50')).toBeInViewport({ ratio: 1 });
  // The arrow starts from the chosen row, so one step leads from t50 to t51.
  await keyboard('{ArrowDown}{Enter}');
  await expect.element(button).toHaveAccessibleName('Home: t51');
  await expect.element(button).toHaveFocus();

  // Enter on the focused button opens the list again. Town 17 and Town 70 contain a 7 too, so this
  // holds only while Town 7 is the first answer.
  await keyboard('{Enter}7{Enter}');
  await expect.element(button).toHaveAccessibleName('Home: t7');
  // The row that is always there is no answer to a search.
  await keyboard('{Enter} x {Enter}');
  await expect.element(page.getByText('No town matches " x "')).toBeVisible();
  await keyboard('{Escape}');
  await expect.element(field).not.toBeInTheDocument();
  await expect.element(button).toHaveAccessibleName('Home: t7');
  // Words that were searched in vain are still there.
  await keyboard('{Enter}');
  await expect.element(field).toHaveValue(' x ');
  // No town matches the words still in the field, so the arrow reaches the row given as `first`.
  await keyboard('{ArrowDown}{Enter}');
  await expect.element(button).toHaveTextContent('Anywhere');
});
