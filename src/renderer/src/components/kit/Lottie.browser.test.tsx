/*
 * Plays the success animation in a real browser and checks that `onComplete` is called once: after
 * normal playing, at once under reduced motion, and when the animation data is broken.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { success } from '../../assets/animations/success';
import { SuccessLottie } from './Lottie';

const pathsIn = (box: Element) => [...box.querySelectorAll('path')].map((path) => path.getAttribute('d'));

test('an animation says once that it is over; where nothing may move, its last picture is there at once', async () => {
  const onComplete = vi.fn();
  const { container } = await render(<SuccessLottie onComplete={onComplete} />);
  // Drawn paths show that the player has loaded, so the next line proves it has not finished yet.
  await expect.poll(() => pathsIn(container).length).toBeGreaterThan(2);
  expect(onComplete).not.toHaveBeenCalled();
  await expect.poll(() => onComplete.mock.calls.length).toBe(1);

  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  // With no frames running, the last picture cannot come from playing.
  vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  const atOnce = vi.fn();
  const { container: other } = await render(<SuccessLottie onComplete={atOnce} />);
  await expect.poll(() => atOnce.mock.calls.length).toBe(1);
  expect(pathsIn(other)).toEqual(pathsIn(container));
});

test('who waits for the end of an animation that cannot be played is not kept waiting', async () => {
  const { layers } = success;
  // The component imports this same object, so the change reaches it and has to be undone below.
  Object.assign(success, { layers: null });
  const onComplete = vi.fn();
  await render(<SuccessLottie onComplete={onComplete} />);
  await expect.poll(() => onComplete.mock.calls.length).toBe(1);
  Object.assign(success, { layers });
});
