import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import type { JourneyElementData, JourneyTier, SceneMotion } from '../../../../shared/media/scenes';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { aView } from '../../testing/fixtures';
import { BackgroundLayer } from './BackgroundLayer';
import { elementMotion } from './elementMotion';
import { World } from './World';

const PICTURE = `data:image/svg+xml;base64,${btoa('<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9"/>')}`;

const [WIDTH, HEIGHT] = [400, 200];

/** Draws a thing of no size at (0.25, 0.5) of a box, and answers where it is and how it looks at a share of its cycle. */
async function moving(motions: SceneMotion | SceneMotion[]) {
  const { style, keyframes } = elementMotion(motions, { x: 0.25, y: 0.5, id: 'a/1' });
  const { container } = await render(
    <div style={{ position: 'relative', width: WIDTH, height: HEIGHT, containerType: 'size' }}>
      <style>{keyframes.map(({ rule }) => rule).join('')}</style>
      <div style={{ position: 'absolute', left: '25%', top: '50%', width: 20, height: 20, margin: -10 }}>
        <div className="bg-motion" style={{ ...style, height: 20 }} />
      </div>
    </div>,
  );
  const thing = container.querySelector('.bg-motion') as HTMLElement;
  const box = container.firstElementChild?.getBoundingClientRect() as DOMRect;
  return (share: number) => {
    for (const animation of thing.getAnimations()) {
      const { duration, delay = 0 } = animation.effect?.getTiming() ?? {};
      animation.pause();
      animation.currentTime = delay + Number(duration) * share;
    }
    const { left, top, width, height } = thing.getBoundingClientRect();
    const { opacity, rotate } = getComputedStyle(thing);
    return {
      at: [Math.round(left + width / 2 - box.left), Math.round(top + height / 2 - box.top)],
      opacity: Math.round(Number(opacity) * 100) / 100,
      turned: Math.round(Number.parseFloat(rotate) || 0),
    };
  };
}

const HOME = [100, 100];

// Shares of a cycle, and where the thing is by then. The box is 400 by 200; the thing stands at (100, 100).
test.each<[preset: string, params: object, stops: [share: number, is: object][]]>([
  [
    'linear-loop',
    { bx: 0.75, easing: 'linear' },
    [
      [0, { at: HOME }],
      [0.5, { at: [200, 100] }],
    ],
  ],
  [
    'linear-loop',
    { bx: 0.75, orient: true },
    [
      [0.45, { at: [300, 100], turned: 0 }],
      [0.5, { turned: 180 }],
    ],
  ],
  [
    'circular',
    { radius: 0.1 },
    [
      [0, { at: [140, 100] }],
      [0.25, { at: [100, 140] }],
      [0.5, { at: [60, 100] }],
    ],
  ],
  ['circular', { radius: 0.1, direction: 'ccw' }, [[0.25, { at: [100, 60] }]]],
  [
    'oval',
    { rx: 0.1, ry: 0.05, orient: true },
    [
      [0, { at: [140, 100], turned: 90 }],
      [0.75, { at: [100, 80], turned: 360 }],
    ],
  ],
  [
    'arc',
    { radius: 0.1, sweep: 180 },
    [
      [0, { at: [60, 100] }],
      [0.5, { at: [100, 60] }],
    ],
  ],
  [
    'blink',
    { minOpacity: 0.2 },
    [
      [0, { opacity: 1 }],
      [0.5, { opacity: 0.2 }],
    ],
  ],
  ['self-rotate', {}, [[0.25, { turned: 90 }]]],
  [
    'self-rotate',
    { mode: 'range', from: -10, to: 30, easing: 'linear' },
    [
      [0, { turned: -10 }],
      [0.5, { turned: 10 }],
    ],
  ],
  [
    'path-once',
    { bx: 0.75, by: 0.5, interval: 10, duration: 5 },
    [
      [0, { at: HOME, opacity: 0 }],
      [0.5, { at: [300, 100], opacity: 1 }],
      [0.9, { opacity: 0 }],
    ],
  ],
  ['path-once', { bx: 0.75, by: 0.5, interval: 10, duration: 20 }, [[0.99, { opacity: 1 }]]],
  [
    'path',
    { points: [{ x: 0.25, y: 0.5 }, { x: 0.5, y: 0 }, { x: 'no' }] },
    [
      [0.5, { at: [200, 0] }],
      [0.75, { at: [150, 50] }],
    ],
  ],
  [
    'drift',
    { dx: 0.1, dy: 0.1 },
    [
      [0, { at: [60, 80] }],
      [0.5, { at: HOME }],
    ],
  ],
  [
    'shooting-star',
    { dx: 0.5, dy: 0.25 },
    [
      [0.02, { opacity: 1 }],
      [0.12, { at: [300, 150], opacity: 0 }],
    ],
  ],
])('%s %o', async (preset, params, stops) => {
  const at = await moving({ preset, params: params as SceneMotion['params'] });
  for (const [share, is] of stops) expect(at(share)).toMatchObject(is);
});

test('motions of one thing combine; what is no motion, or switched off, adds none', async () => {
  const both = await moving([
    { preset: 'glow-pulse' },
    { preset: 'rain' },
    { preset: 'drift', enabled: false },
    { preset: 'circular', params: { radius: 0.1, period: '10' } },
    { preset: 'blink', params: { minOpacity: 0 } },
  ]);
  expect(both(0.5)).toMatchObject({ at: [60, 100], opacity: 0 });
  const { style, keyframes } = elementMotion([{ preset: 'path', params: { points: [{ x: 1, y: 1 }] } }], {
    x: 0,
    y: 0,
    id: '',
  });
  expect([style, keyframes]).toEqual([{}, []]);
});

test('over a picture there are as many things as a scene asks for, within bounds, and no style but its own', async () => {
  const motions: SceneMotion[] = [
    { preset: 'rain', params: { density: 1, length: 200, thickness: 0 } },
    { preset: 'fireflies', params: { count: 50, color: 'red; position: fixed' } },
    { preset: 'twinkle-stars', params: { density: 0 } },
    { preset: 'falling-particles', params: { sprite: 'confetti', spriteSvg: 'javascript:alert(1)' } },
    { preset: 'ken-burns', params: { toScale: 2 } },
    { preset: 'hail' },
    { preset: 'drifting-clouds', enabled: false },
  ];
  fakeCore();
  const scene = (hold = false) => (
    <div className="relative size-50">
      <BackgroundLayer imageUrl={PICTURE} motions={motions} hold={hold} />
    </div>
  );
  const { container, rerender } = await render(scene());
  const all = (selector: string) => [...container.querySelectorAll<HTMLElement>(selector)];
  const things = (preset: string) => all(`[data-overlay="${preset}"] .bg-motion`);
  await expect.poll(() => things('rain').length).toBe(140);
  expect(['fireflies', 'twinkle-stars', 'falling-particles'].map((preset) => things(preset).length)).toEqual([
    20, 0, 24,
  ]);
  expect(all('.overlay')).toHaveLength(4);
  expect([things('rain')[0]?.offsetHeight, things('rain')[0]?.offsetWidth]).toEqual([80, 1]);
  expect(getComputedStyle(things('fireflies')[0] as Element).backgroundColor).toBe('rgb(253, 230, 138)');
  expect(getComputedStyle(things('falling-particles')[0] as Element).backgroundColor).toBe('rgb(249, 168, 212)');

  const states = () => new Set(all('.bg-motion').map((one) => getComputedStyle(one).animationPlayState.split(',')[0]));
  expect(states()).toEqual(new Set(['running']));
  const first = things('rain')[0]?.style.left;
  await rerender(scene(true));
  expect([states(), things('rain')[0]?.style.left]).toEqual([new Set(['paused']), first]);
  document.documentElement.setAttribute('data-static-bg', '');
  expect(container.getAnimations({ subtree: true })).toEqual([]);
  document.documentElement.removeAttribute('data-static-bg');

  useTovrin.setState({ minimalist: true });
  await expect.poll(() => [all('.overlay').length, all('canvas').length]).toEqual([0, 1]);
  expect(container.getAnimations({ subtree: true })).toEqual([]);
});

test('another picture takes the place of the one before, also where nobody saw it come', async () => {
  fakeCore();
  const scene = (url: string, hidden = false) => (
    <div className="relative size-50" style={{ display: hidden ? 'none' : undefined }}>
      <BackgroundLayer imageUrl={url} motions={[]} />
    </div>
  );
  const { container, rerender } = await render(scene(PICTURE));
  const shown = () => [...container.querySelectorAll('canvas:not(.opacity-0)')].length;
  await expect.poll(shown).toBe(1);
  await rerender(scene(`${PICTURE}#2`, true));
  await expect.poll(shown).toBe(2);
  await rerender(scene(`${PICTURE}#2`));
  await expect.poll(shown).toBe(1);
});

const thing = (id: number, more: Partial<JourneyElementData> = {}): JourneyElementData => ({
  id,
  x: 0.5,
  y: 0.5,
  scale: 0.1,
  z: 0,
  opacity: 1,
  sublevel: id,
  slot: 0,
  asset: { version: 'v1' },
  facePoint: { x: 0.5, y: 0.5 },
  visibleDesktop: true,
  ...more,
});

test('a world holds what the user has reached and not hidden; another one takes its place softly', async () => {
  const tier = (n: number, elements: JourneyElementData[]): JourneyTier => ({
    tier: n,
    image: { url: `/api/backgrounds/${n}/image`, version: 'v1', hdVersion: 'hd' },
    elements,
  });
  const asked: unknown[][] = [];
  fakeCore({
    backgrounds: {
      journeyScene: (...wanted) => {
        asked.push(wanted);
        return wanted[2] ? null : PICTURE;
      },
      element: () => PICTURE,
    },
  });
  useTovrin.setState({
    progression: aView({ title: 3, titleRank: 2 }),
    journeyHiddenElements: { 2: [4] },
    journeyTiers: [
      tier(2, [
        thing(1, { z: 2 }),
        thing(4),
        thing(10),
        thing(5, { asset: null }),
        thing(6, { visibleDesktop: false }),
      ]),
      tier(3, [thing(21, { sublevel: 2 }), thing(22, { sublevel: 3 })]),
    ],
  });
  const { container, rerender } = await render(<World tier={2} />);
  const worlds = () =>
    [...container.querySelectorAll('.world')].map((world) => world.querySelectorAll('.world-thing').length);
  await expect.poll(worlds).toEqual([2]);
  expect(asked).toEqual([
    [2, 'hd', true],
    [2, 'v1', false],
  ]);
  await rerender(<World tier={3} />);
  await expect.poll(worlds).toEqual([2, 1]);
  await expect.poll(worlds).toEqual([1]);
});
