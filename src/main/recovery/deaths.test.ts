/*
 * Feeds the death policy lists of seconds and checks which help it picks for each death, with and
 * without leave to relaunch.
 */
import { expect, test } from 'vitest';
import { createDeathPolicy } from './deaths';

test.each<[string, number[], boolean, string[]]>([
  ['again and again', [0, 10, 20, 30, 40], true, ['reload', 'reload', 'recreate', 'relaunch', 'relaunch']],
  ['again and again after a relaunch', [0, 10, 20, 30], false, ['reload', 'reload', 'recreate', 'recover']],
  ['once in a while', [0, 30, 61, 91], true, ['reload', 'reload', 'reload', 'reload']],
  ['just a minute apart', [0, 1, 60], true, ['reload', 'reload', 'reload']],
  ['while the clock is set back', [100, 101, 50], true, ['reload', 'reload', 'reload']],
])('a page that dies %s, at %j s', (_, seconds, mayRelaunch, actions) => {
  // One policy takes all deaths of a row in order: at 60 s the death at 0 s no longer counts.
  const policy = createDeathPolicy(() => mayRelaunch);
  expect(seconds.map((second) => policy.onDeath(second * 1000).action)).toEqual(actions);
});
