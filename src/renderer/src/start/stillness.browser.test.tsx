import { expect, onTestFinished, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { stopTime } from '../../../../test/support/time';
import { window as area } from '../../../bridge/window';
import { Blob } from '../components/pet/Blob';
import { fakeCore } from '../testing/fakeCore';
import { letPetRest, markUnseen, wakePet } from './stillness';

const moving = () => document.getAnimations().filter(({ playState }) => playState === 'running').length;

test('a pet that nobody sees stands still; one that is left alone rests in between, until somebody comes or something happens', async () => {
  stopTime();
  onTestFinished(() => void vi.useRealTimers());
  const core = fakeCore();
  markUnseen();
  letPetRest();
  await render(<Blob mood="idle" />);
  expect(moving()).toBe(3);
  core.tell(area.onShownChange, false);
  expect(moving()).toBe(0);
  core.tell(area.onShownChange, true);
  const seconds = [27, 9, 9, 9].map((time) => {
    vi.advanceTimersByTime(time * 1000);
    return moving();
  });
  expect(seconds).toEqual([3, 0, 3, 0]);
  const somebody = () => window.dispatchEvent(new PointerEvent('pointermove'));
  for (const comes of [somebody, wakePet]) {
    comes();
    expect(moving()).toBe(3);
    // Large things move for people alone.
    expect(document.documentElement.hasAttribute('data-alone')).toBe(comes === wakePet);
    vi.advanceTimersByTime(36_000);
    expect(moving()).toBe(0);
  }
});
