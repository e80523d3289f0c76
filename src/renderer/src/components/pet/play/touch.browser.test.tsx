/*
 * Exercises the pet's pointer play in a real browser, from bare event handling up to the rendered
 * pet. The table plays synthetic pointer events on a plain box under stopped time and compares the
 * accents it reports, then checks that they fade. The next test reads the drawn geometry instead,
 * and another feeds `lookTo` fixed points. The last one renders the pet and waits in real time,
 * since its eyes move by animation frames.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../../../test/support/time';
import { useTovrin } from '../../../store/index';
import { fakeCore } from '../../../testing/fakeCore';
import { aView } from '../../../testing/fixtures';
import { muchLater } from '../../../testing/later';
import { LivePet } from '../LivePet';
import { type Accent, NO_ACCENT, reactToPointer } from './reactions';
import { lookTo } from './usePetGaze';

/** A box of 200 px whose middle lies at (200, 200). */
function touchable({ calm = false, tired = false } = {}) {
  const element = document.createElement('div');
  Object.assign(element.style, {
    position: 'absolute',
    inset: '100px auto auto 100px',
    width: '200px',
    height: '200px',
  });
  document.body.append(element);
  const accents: (Accent['face'] | number)[][] = [];
  let last = NO_ACCENT;
  const onAccent = (accent: Accent) => {
    last = accent;
    const { face, blush } = accent;
    // Compared by identity: a fade and a tired pet hand over the `NO_ACCENT` object itself and are
    // left out, while a drag by the body, also without blush, is a new object and is kept as
    // `[0]`.
    if (accent !== NO_ACCENT) accents.push(face ? [face, blush] : [blush]);
  };
  const end = reactToPointer(element, { calm, isTired: () => tired, onAccent });
  onTestFinished(() => {
    end();
    element.remove();
  });
  const at = (type: string, x: number, y: number, more: PointerEventInit = {}) =>
    element.dispatchEvent(
      new PointerEvent(type, { pointerId: 1, pointerType: 'mouse', clientX: x, clientY: y, ...more }),
    );
  return {
    element,
    accents,
    isCalm: () => last === NO_ACCENT,
    end,
    press: (x = 200, y = 200, more?: PointerEventInit) => at('pointerdown', x, y, more),
    move: (x: number, y: number) => at('pointermove', x, y),
    // Where it is let go does not matter: the handler reads only the pointer's id.
    letGo: () => at('pointerup', 0, 0),
    /** How it is drawn now: its middle, as far as it has moved, and its size. */
    shape() {
      const { x, y, width, height } = element.getBoundingClientRect();
      return [x + width / 2 - 200, y + height / 2 - 200, width, height].map(Math.round);
    },
  };
}

// Each row: name, what is done, the accents expected as `[face, blush]` or `[blush]`, and options
// for `touchable`.
test.each<[string, (pet: ReturnType<typeof touchable>) => void, unknown[], Parameters<typeof touchable>[0]?]>([
  ['a tap delights it', (pet) => tap(pet), [['delighted', 0.45]]],
  ['during a focus it only blushes', (pet) => tap(pet), [[0.35]], { calm: true }],
  ['one that is tired shows nothing', (pet) => tap(pet), [], { tired: true }],
  [
    'the third tap tickles, and the next begins anew',
    (pet) => [0, 750, 750, 0].map((pause) => tap(pet, pause)),
    [
      ['delighted', 0.45],
      ['delighted', 0.45],
      ['laugh', 0.75],
      ['delighted', 0.45],
    ],
  ],
  [
    'taps that come slowly do not',
    (pet) => [0, 750, 751].map((pause) => tap(pet, pause)),
    [
      ['delighted', 0.45],
      ['delighted', 0.45],
      ['delighted', 0.45],
    ],
  ],
  [
    'a press that is held pokes it',
    (pet) => {
      pet.press();
      // Just long enough for the hold to fire. The poke reports 0.3 once when it begins and again
      // when it springs back.
      vi.advanceTimersByTime(180);
      pet.letGo();
    },
    [[0.3], [0.3]],
  ],
  [
    'a little way is still a tap',
    (pet) => {
      pet.press();
      // Exactly 6 px, which does not yet count as a drag; the 7 px used below do.
      pet.move(206, 200);
      pet.letGo();
    },
    [['delighted', 0.45]],
  ],
  [
    'pulled by the body it keeps its face, pulled by a cheek it blushes',
    (pet) => {
      for (const x of [200, 160]) {
        pet.press(x, 210);
        pet.move(x + 7, 210);
        pet.letGo();
      }
    },
    [[0], [0], [0.9], [0.9]],
  ],
  [
    'its corners and the other buttons are not for it',
    (pet) => {
      pet.press(110, 110);
      pet.letGo();
      pet.press(200, 200, { button: 2 });
      pet.letGo();
    },
    [],
  ],
])('%s', (_, touch, heard, how) => {
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
  const pet = touchable(how);
  touch(pet);
  expect(pet.accents).toEqual(heard);
  // As long as the longest accent lasts, so the fade has run whichever row was played.
  vi.advanceTimersByTime(8000);
  expect(pet.isCalm()).toBe(true);
});

function tap(pet: ReturnType<typeof touchable>, pause = 0): void {
  // Pauses of 750 and 750 put the third tap 1500 ms after the first, still inside the window; with
  // 751 the first drops out and only two count.
  vi.advanceTimersByTime(pause);
  pet.press();
  pet.letGo();
}

test('a pet that is pulled stretches, but not far; a press while it springs back finds it at rest', () => {
  const pet = touchable();
  pet.press();
  pet.move(1200, 200);
  // 0.6 of the reach of 60 px.
  const [dx = 0, dy, width = 0, height = 0] = pet.shape();
  expect([dx, dy]).toEqual([36, 0]);
  expect(width).toBeGreaterThan(height);
  pet.letGo();
  pet.press();
  expect(pet.shape()).toEqual([0, 0, 200, 200]);
  // Leaves it displaced, so that ending has a pose to ease back from.
  pet.move(200, 300);
  // A focus begins.
  pet.end();
  const eases = pet.element.getAnimations();
  expect(eases).toHaveLength(1);
  // The listeners are gone by now, so letting go must not start a second animation.
  pet.letGo();
  expect(pet.element.getAnimations()).toEqual(eases);
  eases[0]?.finish();
  expect(pet.shape()).toEqual([0, 0, 200, 200]);
});

test.each([
  [300, 200, 'oval', [11, 0]],
  [400, 200, 'oval', [11, 0]],
  [401, 200, 'oval', null],
  [250, 200, 'oval', [5.5, 0]],
  [200, 285, 'oval', [0, 7]],
  [200, 390, 'oval', null],
  [200, 390, 'circle', [0, 7]],
] as const)('for a pointer at %i, %i (%s) its eyes go to %j', (x, y, shape, eyes) => {
  const look = lookTo({ x, y }, new DOMRect(100, 100, 200, 200), shape);
  // Rounding removes the tiny remainders of sine and cosine. At (250, 200) the pointer is 50 / 200
  // = 0.25 of the reach away, half of the ramp, so the eyes go half of 11.
  expect(look && [look.x, look.y].map((way) => Number(way.toFixed(3)))).toEqual(eyes);
});

test('the eyes follow a pointer that is near, when the user wants that and is not focusing', async () => {
  fakeCore();
  useTovrin.setState({ hydrated: true, progression: aView(), eyeTracking: true });
  await render(<LivePet size={200} />);
  const pupils = () => document.querySelector('.blob-pupils')?.getBoundingClientRect().x;
  const pointAt = (clientX: number) => window.dispatchEvent(new PointerEvent('pointermove', { clientX, clientY: 100 }));
  // Points again at each poll, as the listener may not be there at first; `dispatchEvent` returns
  // true here, so the pupils are what is polled.
  await expect.poll(() => pointAt(180) && pupils()).toBeDefined();
  const right = pupils();
  pointAt(20);
  await expect.poll(pupils).toBeLessThan((right ?? 0) - 3);
  window.dispatchEvent(new Event('blur'));
  await expect.poll(pupils).toBeUndefined();
  useTovrin.setState({ timer: { kind: 'focus', isRunning: true, total: 60, remaining: 50 } as never });
  pointAt(180);
  // An absence would pass at once if polled, so time is given for pupils to appear wrongly.
  await muchLater();
  expect(pupils()).toBeUndefined();
});
