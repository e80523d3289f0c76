import { expect, test } from 'vitest';
import { type Marks, mergeMarks, setMark, withdrawMark } from './marks';

const none: Marks = { set: {}, setAt: {}, withdrawnAt: {} };
const DAY = '2026-07-15';

test('each step is later than those before, whatever the clock says', () => {
  let marks = setMark(none, DAY, 1000);
  marks = withdrawMark(marks, DAY, 10);
  expect(marks).toEqual({ set: {}, setAt: {}, withdrawnAt: { [DAY]: 1001 } });
  marks = setMark(marks, DAY, 10);
  expect(marks).toEqual({ set: { [DAY]: true }, setAt: { [DAY]: 1002 }, withdrawnAt: {} });
});

test('a merge keeps the later step, on either device', () => {
  const declared = setMark(none, DAY, 1000);
  const withdrawn = withdrawMark(declared, DAY, 1000);
  const again = setMark(withdrawn, DAY, 1000);
  for (const [earlier, later] of [
    [declared, withdrawn],
    [withdrawn, again],
    [declared, again],
  ] as const) {
    for (const merged of [mergeMarks(earlier, later), mergeMarks(later, earlier)]) {
      expect(merged.set).toEqual(later.set);
      expect(mergeMarks(merged, earlier)).toEqual(merged);
    }
  }
});
