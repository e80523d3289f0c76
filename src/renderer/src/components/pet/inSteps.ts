/**
 * `ease-in-out` in steps of the same height, for motions that go on all day: a step is too small to see, and between two of
 * them the window need not be put together again.
 */
export function inSteps(count: number): string {
  const last = count - 1;
  // When half the way to the next step is behind.
  const until = (step: number) => (100 * Math.acos(1 - (2 * step + 1) / last)) / Math.PI;
  const steps = Array.from({ length: count }, (_, step) => {
    const [from, to] = [step > 0 ? until(step - 1) : 0, step < last ? until(step) : 100];
    return `${(step / last).toFixed(3)} ${from.toFixed(1)}% ${to.toFixed(1)}%`;
  });
  return `linear(${steps})`;
}
