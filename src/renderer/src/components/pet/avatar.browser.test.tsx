/*
 * Checks in a browser what PetAvatar puts on the page: a coloured letter for somebody without a
 * pet, the right clothes for somebody with one, and a limited number of moving pets in a crowd.
 * The settings of the user go straight into the shared store, before rendering or while the avatar
 * stands there, and the tests then read the result from the page, polling where it comes late.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import { hueFor, PetAvatar } from './PetAvatar';

const CROWN = '#f5c518';

// Both spellings of Sam show an S but differ in hue, so the hue cannot come from the letter shown.
// An empty name still gets a sign, and an emoji has to stay whole although it takes two UTF-16
// units.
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

test('somebody else wears what their look names, and nothing of the user', async () => {
  useTovrin.setState({ plusHat: 'top-hat', plusHatColor: '#ff0000', plusGlasses: 'sunglasses', accessory: 'eyepatch' });
  await render(
    <>
      <PetAvatar
        name="Ada"
        pet={{ skin: 'plus', plusHat: 'crown', plusHatColor: 'url("https://example.org/a.svg#a")' }}
      />
      <PetAvatar name="Ben" pet={{ color: 'mint' }} size={84} extraBottom={20} />
    </>,
  );
  const pet = (name: string) => page.getByRole('img', { name }).element();
  // Queried anew at each poll, as the clothes may be drawn late. Exactly one fill is expected: the
  // crown's own, because a url() is no #rrggbb, and no glasses, though the store names some.
  const worn = () => [...pet('Ada').querySelectorAll('.plus-body > path[transform]')];
  await expect.poll(() => worn().map((item) => item.getAttribute('fill'))).toEqual([CROWN]);
  expect(pet('Ben').querySelector('svg')?.getAttribute('viewBox')).toBe('10 -10 220 240');
  expect(pet('Ben').querySelector('svg > :last-child')?.getAttribute('d')).toContain('M106 148');
  useTovrin.setState({ streamerMode: true });
  await expect.element(page.getByRole('img', { name: 'Ada' })).not.toBeInTheDocument();
});

test('of many in sight a few live at a time, then others; who stands behind a page takes nobody their turn', async () => {
  const crowd = (from: number) =>
    Array.from({ length: 9 }, (_, n) => <PetAvatar key={names(from + n)} name={names(from + n)} pet={{}} />);
  const living = () => [...document.querySelectorAll('[data-lives] [role="img"]')].map((pet) => pet.ariaLabel);
  const { rerender } = await render(<div>{crowd(0)}</div>);
  await expect.poll(living).toHaveLength(4);
  // Three for each of the four that live. They have to be finite, since finish() throws on an
  // endless animation.
  expect(document.getAnimations()).toHaveLength(12);

  for (const motion of document.getAnimations()) motion.finish();
  await expect.poll(living).toHaveLength(0);
  await expect.poll(living).toHaveLength(4);

  await rerender(
    <>
      <div inert>{crowd(0)}</div>
      <PetAvatar name="in front" pet={{}} />
    </>,
  );
  await expect.poll(living).toEqual(['in front']);
});

/**
 * Set after the tests are registered, but before their bodies run.
 */
const names = (n: number) => `Friend ${n}`;
