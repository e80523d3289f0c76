/*
 * Draws the pet in a browser and reads its look back from what was drawn. Most tests put a look
 * into the shared store or the page's address, render, and compare the SVG's attributes. The tray
 * test renders nothing itself: it collects the pictures sent to a fake core and compares single
 * pixels. Where a result comes later than its cause, the test polls for it.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { aView } from '../../testing/fixtures';
import { Blob } from './Blob';
import { PetSnapshot } from './PetSnapshot';
import { sendTrayIcon, watchTrayIcon } from './trayIcon';

const VIOLET = '#5a61e0';
const MINT = '#14b8a6';
const TIRED = '#6b7099';

/** The colour that the body is really painted with. */
function coat(pet: Element): string | null {
  // The fill has the form `url(#id)`, so cutting four characters in front and one behind leaves
  // `#id`, which serves as a selector. The search covers the whole document: if two pets shared an
  // id, both would report the first one's colour.
  const fill = pet.querySelector('path[fill^=url]')?.getAttribute('fill') ?? '';
  return document.querySelector(`${fill.slice(4, -1)} stop:last-child`)?.getAttribute('stop-color') ?? null;
}

test('each pet has its name and its own colours, also beside others', async () => {
  useTovrin.setState({ blobColor: 'mint', eyes: 'angry', progression: aView() });
  await render(
    <>
      <Blob mood="idle" label="Miso" />
      <Blob mood="tired" label="Sleepy Miso" />
      <Blob mood="idle" cosmetics={{ blobColor: 'violet', eyes: 'angry' }} />
    </>,
  );
  // Without `exact`, "Miso" would match "Sleepy Miso" too.
  await expect.element(page.getByRole('img', { name: 'Miso', exact: true })).toBeVisible();
  // The third pet has no label and so does not count as an image.
  expect(page.getByRole('img').elements()).toHaveLength(2);
  const pets = [...document.querySelectorAll('.pet')];
  // Being tired wins over the user's mint, and a look given as `cosmetics` wins over the store.
  expect(pets.map(coat)).toEqual([MINT, TIRED, VIOLET]);
  // The user's level has yet to open these eyes; a look that is only shown needs no level.
  const eyes = () => pets.map((pet) => pet.querySelectorAll('.blob-eyes ellipse').length);
  expect(eyes()).toEqual([2, 0, 0]);
});

test('the plus skin comes when it is needed; what a shown look leaves empty is not taken from the user', async () => {
  useTovrin.setState({ blobSkin: 'plus', plusHat: 'crown', plusHatColor: '#ff0000', plusGlasses: 'sunglasses' });
  // An empty string means "none" here: no sunglasses, and the crown in its own colour, not the
  // user's red. The hat is not named at all, so it still comes from the store.
  const { container } = await render(<Blob mood="idle" cosmetics={{ plusGlasses: '', plusHatColor: '' }} />);
  const worn = () =>
    [...container.querySelectorAll('.plus-body > path[transform]')].map((item) => item.getAttribute('fill'));
  await expect.poll(worn).toEqual(['#f5c518']);
  useTovrin.setState({ streamSessionHat: 'sprout' });
  await expect.poll(worn).toEqual(['#22c55e']);
});

test('the picture for the icon shows the look that the address names', async () => {
  fakeCore();
  // `eyes` is deliberately no string: one bad field must not spoil the colour beside it.
  history.replaceState(null, '', `?cos=${encodeURIComponent('{"blobColor":"mint","eyes":7}')}&face=angry`);
  const { container, unmount } = await render(<PetSnapshot />);
  expect(coat(container)).toBe(MINT);
  expect(container.querySelector('.pet')?.getBoundingClientRect().width).toBe(448);
  await unmount();
  // JSON that cannot be parsed gives the default look.
  history.replaceState(null, '', '?cos={');
  expect(coat((await render(<PetSnapshot />)).container)).toBe(VIOLET);
});

test('the tray shows the pet, anew when its look changes and only then', async () => {
  const core = fakeCore();
  const pictures = () => core.sent('tray.setIcon').map(([picture]) => picture as string);
  await sendTrayIcon();
  const end = watchTrayIcon();
  useTovrin.setState({ petName: 'Miso' });
  await expect.poll(pictures).toHaveLength(2);
  useTovrin.setState({ petName: 'Momo' });
  // If the new name sent a picture too, the third one would lack the patch and the comparison of
  // pixels below would fail.
  useTovrin.setState({ accessory: 'eyepatch' });
  await expect.poll(pictures).toHaveLength(3);
  useTovrin.setState({ blobSkin: 'plus', plusColor: 'red' });
  await expect.poll(pictures).toHaveLength(4);
  end();

  const [first, again, patched, plus] = pictures();
  expect(again).toBe(first);
  // Just above the pupil of the right eye.
  const [body, patch, face] = await Promise.all([first, patched, plus].map((picture) => pixel(picture, 25, 17)));
  expect(body).not.toBe(patch);
  expect([patch, face]).toEqual(['#1e1b3a', '#ef4444']);
});

async function pixel(picture: string | undefined, x: number, y: number): Promise<string> {
  const image = new Image();
  image.src = picture ?? '';
  await image.decode();
  expect([image.width, image.height]).toEqual([44, 44]);
  const pen = new OffscreenCanvas(44, 44).getContext('2d') as OffscreenCanvasRenderingContext2D;
  pen.drawImage(image, 0, 0);
  // The fourth byte, alpha, is dropped. Each other byte takes two digits: 30, 27, 58 becomes
  // `#1e1b3a`.
  return `#${[...pen.getImageData(x, y, 1, 1).data.slice(0, 3)].map((c) => c.toString(16).padStart(2, '0')).join('')}`;
}
