import { expect, test } from 'vitest';
import { TriggerCoalescer } from './coalescer';

test('a burst is one run, and whatever comes during a run is one more, also after a failure', async () => {
  const scheduled: (() => void)[] = [];
  let fail = (_error: Error) => {};
  const run = () =>
    new Promise((_resolve, reject) => {
      fail = reject;
    });
  const coalescer = new TriggerCoalescer(run, 250, (then) => scheduled.push(then));
  const burst = () => {
    for (let times = 0; times < 3; times += 1) coalescer.trigger();
  };
  burst();
  expect(scheduled).toHaveLength(1);
  scheduled[0]?.();
  burst();
  expect(scheduled).toHaveLength(1);
  fail(new Error('offline'));
  await expect.poll(() => scheduled.length).toBe(2);
  scheduled[1]?.();
  expect(coalescer.runs).toBe(2);
});
