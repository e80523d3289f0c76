import { expect, test } from 'vitest';
import { placeCard } from './tourPlace';

const at = (left: number, top: number, width = 40, height = 20) => ({ left, top, width, height });
const inWindow = { width: 620, height: 768, cardHeight: 150 };

test.each([
  ['below it', at(290, 100), inWindow, { side: 'is-below', left: 165, top: 134, arrow: '145px' }],
  ['above it near the bottom', at(290, 700), inWindow, { side: 'is-above', left: 165, top: 536, arrow: '145px' }],
  ['inside the window, its arrow off the corner', at(0, 100, 10), inWindow, { left: 12, arrow: '16px' }],
  ['over what fills the window', at(0, 0, 620, 768), inWindow, { side: 'is-above', top: 12 }],
  ['in the middle when there is nothing to point at', null, inWindow, { side: '', left: 165, top: 309 }],
  ['narrower in a narrow window', at(0, 0), { ...inWindow, width: 300 }, { width: 276, left: 12 }],
])('the card of a tour stands %s', (_, target, room, expected) => {
  const { side, style } = placeCard({ target, ...room });
  expect({ side, ...style, arrow: Object(style)['--arrow'] }).toMatchObject(expected);
});
