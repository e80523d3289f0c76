import { expect, test } from 'vitest';
import { growthOn } from '../../../test/support/progression';
import { mergePair, reduce } from './counters';

test('a reduction takes what there is, into the twin', () => {
  const day = growthOn({ days: { '2026-07-15': { focusSeconds: 500 } } }).day();
  reduce(day, 'focusSeconds', 200);
  expect(day).toMatchObject({ focusSeconds: 300, focusRemovedSeconds: 200 });
  reduce(day, 'focusSeconds', 900);
  expect(day).toMatchObject({ focusSeconds: 0, focusRemovedSeconds: 500 });
  reduce(day, 'focusSeconds', -5);
  expect(day).toMatchObject({ focusSeconds: 0, focusRemovedSeconds: 500 });
});

test.each([
  { when: 'a removal made elsewhere arrives', local: [100, 0], remote: [50, 50], merged: [50, 50] },
  { when: 'the larger wins, nothing is added up', local: [110, 0], remote: [120, 0], merged: [120, 0] },
  { when: 'fractions become whole', local: [12.6, 0], remote: [3, 0], merged: [13, 0] },
  { when: 'nothing falls below zero', local: [-5, 0], remote: [10, 40], merged: [10, 40] },
])('in a merge $when', ({ local, remote, merged }) => {
  const pair = ([net = 0, removed = 0]: number[]) => ({ net, removed });
  expect(mergePair(pair(local), pair(remote))).toEqual(pair(merged));
  expect(mergePair(pair(remote), pair(local))).toEqual(pair(merged));
  expect(mergePair(pair(merged), pair(remote))).toEqual(pair(merged));
});
