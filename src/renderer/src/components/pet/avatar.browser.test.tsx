import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import { hueFor, PetAvatar } from './PetAvatar';

test.each([
  ['', 0, '🌱'],
  ['  sam', 25, 'S'],
  ['Sam', 289, 'S'],
  ['🌱', 276, '🌱'],
  ['abc', 294, 'A'],
])('without a pet, "%s" is a letter of its own colour', async (name, hue, letter) => {
  await render(<PetAvatar name={name} />);
  expect(hueFor(name)).toBe(hue);
  await expect.element(page.getByText(letter, { exact: true })).toBeVisible();
});

test('on air the letter is hidden, and the colour stays', async () => {
  useTovrin.setState({ streamerMode: true });
  await render(<PetAvatar name="Sam" />);
  const letter = page.getByText('•', { exact: true });
  await expect.element(letter).toHaveStyle({ backgroundColor: 'hsl(289 45% 40%)' });
});
