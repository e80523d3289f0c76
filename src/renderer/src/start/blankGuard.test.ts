/*
 * Tests the guard twice: as a pure step, fed with a row of checks, and installed on a fake page
 * with a stopped clock. The table threads each step's guard into the next and notes the positions
 * at which a reload was asked for.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import { type Guard, guardStep, installBlankGuard } from './blankGuard';

const fresh: Guard = { armed: false, emptyRuns: 0, reloaded: false };

// In the last row the reload comes at check 2; the blanks at 5 and 6 are again two in a row, but
// the one reload is spent.
test.each<[what: string, shown: boolean[], reloadsAt: number[]]>([
  ['never shown anything', [false, false, false, false], []],
  ['shown, then blank', [true, false, false], [2]],
  ['blank for one check only', [true, false, true, false, true], []],
  ['blank for good, though it reloaded', [true, false, false, false, true, false, false], [2]],
])('a window that has %s', (_, shown, reloadsAt) => {
  let guard = fresh;
  const reloads = shown.flatMap((hasContent, at) => {
    const step = guardStep(guard, hasContent);
    guard = step.guard;
    return step.reload ? [at] : [];
  });
  expect(reloads).toEqual(reloadsAt);
});

afterEach(() => vi.useRealTimers());

test('a blank window is reported and reloaded, even when a check or the report fails', () => {
  stopTime();
  vi.stubGlobal('location', { hash: '#today', pathname: '/' });
  const shown = { childElementCount: 1 } as Element;
  // The checks get, in order: content at 5 s, which arms the guard, a throw at 10 s, then null at
  // 15 s and 20 s. The second blank triggers the report.
  const root = vi.fn<() => Element | null>(() => null).mockReturnValueOnce(shown);
  root.mockImplementationOnce(() => {
    throw new Error('no document');
  });
  const reload = vi.fn();
  const report = vi.fn(() => {
    throw new Error('no bridge');
  });
  const end = installBlankGuard({ root, reload, report });
  vi.advanceTimersByTime(20_000);
  expect(report).toHaveBeenCalledExactlyOnceWith({
    name: 'BlankWindow',
    message: 'The window went blank with no error — recovering by reloading.',
    stack: null,
    context: { kind: 'blank-guard', breadcrumbs: ['0.0s blank:detected'], route: '#today' },
  });
  // The reload waits 250 ms on a timer set before the report, so the throwing report cannot
  // prevent it.
  expect(reload).not.toHaveBeenCalled();
  vi.advanceTimersByTime(60_000);
  expect(reload).toHaveBeenCalledOnce();
  expect(report).toHaveBeenCalledOnce();
  end();
});
