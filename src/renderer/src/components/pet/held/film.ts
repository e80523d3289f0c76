/**
 * From one picture to the next. Slow movement needs no more, and each has the window put together anew. Every loop of a
 * motion lasts a whole number of them, so that all that moves stays in step.
 */
const PICTURE_MS = 50;

/** Has all that goes on and on with a thing in the pet's hand drawn as in a film: seldom, and all of it at once. */
export function drawAsFilm(held: HTMLElement): void {
  const pet = held.closest('.idle-petwrap')?.getAnimations() ?? [];
  for (const animation of [...pet, ...held.getAnimations({ subtree: true })]) {
    const { duration, iterations } = animation.effect?.getTiming() ?? {};
    if (typeof duration !== 'number' || iterations !== Number.POSITIVE_INFINITY) continue;
    animation.effect?.updateTiming({ easing: `steps(${Math.round(duration / PICTURE_MS)})` });
    const begin = ({ startTime }: Animation) => {
      if (typeof startTime === 'number') animation.startTime = Math.round(startTime / PICTURE_MS) * PICTURE_MS;
    };
    // One that is taken away before it begins never does.
    animation.ready.then(begin, () => undefined);
  }
}
