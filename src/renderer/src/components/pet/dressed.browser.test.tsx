/*
 * Measures the drawn plus skin in a browser, by the boxes its parts take up on the page. Each test
 * renders one view, waits where the drawing comes late, and compares edges in pixels: hats with
 * the top of the picture, feet with the bottom of the window, and parts of the face with the
 * glasses over them.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { EMOTIONS } from '../../../../shared/pet/look';
import { HATS } from '../../../../shared/pet/premiumAccessories';
import { useTovrin } from '../../store/index';
import { openPage } from '../../testing/openPage';
import { CompanionView } from '../companion/CompanionView';
import { PetSnapshot } from './PetSnapshot';
import { PlusFigure } from './PlusFigure';

/**
 * Parts without width are left out. With an empty list Math.min gives Infinity and Math.max gives
 * -Infinity, which would pass the comparisons below, so the tests first poll until something is
 * drawn.
 */
const boxes = (selector: string) =>
  [...document.querySelectorAll(selector)].map((part) => part.getBoundingClientRect()).filter(({ width }) => width > 0);

test('every hat fits the picture that becomes the icon of the program', async () => {
  await page.viewport(512, 512);
  const { rerender } = await render(<p />);
  const tooHigh: string[] = [];
  for (const { id: plusHat } of HATS) {
    const look = JSON.stringify({ blobSkin: 'plus', plusHat });
    history.replaceState(null, '', `?mode=peticon&cos=${encodeURIComponent(look)}`);
    // The address is set before this, and the new key mounts a fresh snapshot for every hat.
    await rerender(<PetSnapshot key={plusHat} />);
    await expect.poll(() => boxes('.plus-body path').length).toBeGreaterThan(0);
    if (Math.min(...boxes('.plus-body path').map(({ top }) => top)) < 4) tooHigh.push(plusHat);
  }
  history.replaceState(null, '', '?');
  expect(tooHigh).toEqual([]);
});

test('the feet stay in a large companion', async () => {
  await openPage();
  history.replaceState(null, '', '?mode=companion');
  await page.viewport(960, 960);
  await render(<CompanionView />);
  useTovrin.setState({ blobSkin: 'plus' });
  await expect.poll(() => boxes('.plus-body ellipse').length).toBeGreaterThan(0);
  // In a window 960 px high the lowest foot has to end above 952.
  expect(Math.max(...boxes('.plus-body ellipse').map(({ bottom }) => bottom))).toBeLessThan(innerHeight - 8);
  history.replaceState(null, '', '?');
});

test.each(['sunglasses', 'face-mask'])('nothing of the face looks out behind the %s', async (glasses) => {
  const wears = { color: 'blue', hat: 'none', hatColor: '', glasses, glassesColor: '' };
  const { rerender } = await render(<p />);
  for (const expression of EMOTIONS) {
    await rerender(<PlusFigure wears={wears} mood="idle" gaze="up" expression={expression} still />);
    const [worn] = boxes('.plus-body > :last-child');
    const cheeks = '[fill="#ff9db1"]';
    // Counts parts that overlap the glasses in height and stick out above or below. With glasses
    // from 100 to 140, a part from 95 to 120 is out, while one from 150 to 160 does not touch
    // them.
    const out = boxes(`.plus-body g[transform*="scale(6)"] :is(path, ellipse, circle):not(${cheeks})`).filter(
      ({ top, bottom }) => worn && top < worn.bottom && bottom > worn.top && (top < worn.top || bottom > worn.bottom),
    );
    // The expression is compared too, so that a failure names it.
    expect([expression, out]).toEqual([expression, []]);
  }
});
