/*
 * Checks the double click guard in a real browser, on a list where ticking one task puts the next
 * in its place. The steps build on one another: the first leaves Two showing, the second needs it
 * there.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useDoubleClicks } from './doubleClick';

/** Each that is done makes room for the next one. */
function Tasks() {
  useDoubleClicks();
  const [left, setLeft] = useState(['One', 'Two', 'Three']);
  const [count, setCount] = useState(0);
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
    </>
  );
}

test('a double click does nothing to what has taken the place of the first', async () => {
  await render(<Tasks />);
  // The first click removes One and its checkbox. The second would land on Two, a different
  // control, and is dropped; otherwise Three would show.
  await page.getByRole('checkbox').dblClick();
  await expect.element(page.getByText('Two')).toBeVisible();
  // One click after the other counts, on the label too.
  await page.getByText('Two').click();
  await expect.element(page.getByText('Three')).toBeVisible();
  // The button is still the same element at the second click, so both count: 0, 1, 2.
  await page.getByRole('button').dblClick();
  await expect.element(page.getByRole('button')).toHaveTextContent('More: 2');
});
