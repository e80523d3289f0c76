import { afterEach, beforeEach, expect, it, type Mock, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { type BrowserBounds, createFrame, type Frame } from './frame';

const screen = { x: 0, y: 0, width: 1600, height: 1000 };
let told: string[];
let put: Mock<(bounds: BrowserBounds) => void>;
let frame: Frame;

beforeEach(async () => {
  stopTime();
  told = [];
  put = vi.fn();
  frame = createFrame({
    bounds: { x: 100, y: 50, width: 400, height: 300 },
    minimum: { width: 200, height: 200 },
    screen: () => screen,
    put,
    raise: vi.fn(),
  });
  for (const name of [
    'onShow',
    'onHide',
    'onMinimize',
    'onRestore',
    'onMaximize',
    'onBounds',
    'onUserResize',
  ] as const) {
    frame[name](() => told.push(name));
  }
  await new Promise(setImmediate);
});
afterEach(() => void vi.useRealTimers());

const real = { left: 100, top: 50, width: 400, height: 300, windowState: 'normal' } as const;

it('leaves the screen when nobody has shown it by its first frame', () => {
  frame.drawn();
  expect(put.mock.calls).toEqual([[{ windowState: 'minimized' }]]);
  frame.observe({ windowState: 'minimized' });
  expect(told).toEqual([]);

  frame.setBounds({ x: 10 });
  frame.show();
  expect(put.mock.calls.slice(1)).toEqual([
    [{ windowState: 'normal' }],
    [{ left: 10, top: 50, width: 400, height: 300 }],
  ]);
});

it('tells what the user does to it', () => {
  frame.show();
  frame.drawn();
  vi.advanceTimersByTime(5000);
  told = [];
  frame.observe({ windowState: 'minimized' });
  frame.observe(real);
  frame.observe({ ...real, left: 0 });
  frame.observe({ ...real, left: 0, width: 500 });
  frame.observe({ left: 0, top: 0, width: 1600, height: 1000, windowState: 'maximized' });
  expect(told).toEqual(['onMinimize', 'onRestore', 'onBounds', 'onUserResize', 'onBounds', 'onMaximize', 'onBounds']);
  expect(put).not.toHaveBeenCalled();
  expect(frame.bounds).toEqual(screen);
});

it('is shown when the user fetches it back', () => {
  frame.show();
  frame.drawn();
  frame.hide();
  frame.observe(real);
  expect([frame.visible, told]).toEqual([true, ['onShow', 'onHide', 'onShow']]);
});

it('puts right what the user has made too small', () => {
  frame.show();
  frame.drawn();
  frame.observe({ ...real, width: 90 });
  expect(frame.bounds.width).toBe(200);
  expect(put).toHaveBeenCalledExactlyOnceWith({ left: 100, top: 50, width: 200, height: 300 });
});

it('ends silent', () => {
  frame.end();
  frame.show();
  frame.setBounds({ x: 1 });
  expect([told, put.mock.calls]).toEqual([[], []]);
});
