import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { from, windowParts } from '../../../test/support/windows';
import type { PageServer } from '../../shell/contract';

beforeEach(() => stopTime());
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** A visible companion, and what its page and the user do. */
function companion() {
  const parts = windowParts({ mode: 'companion' });
  const window = parts.start();
  window.page.told.length = 0;
  return {
    ...parts,
    window,
    told: window.page.told,
    hide: () => parts.handshakes.hideBlanked(window),
    answer: () => parts.handshakes.handlers.blanked([], from(window)),
  };
}

test('a companion is hidden a moment after its page drew nothing', async () => {
  const { window, hide, answer, told } = companion();
  hide();
  hide();
  expect(told).toEqual([['window:blank']]);
  await pass(100);
  answer();
  await pass(79);
  answer();
  expect(window.visible).toBe(true);
  await pass(1);
  expect(window.visible).toBe(false);

  window.show();
  expect(told).toContainEqual(['window:unblank']);
  await pass(1000);
  expect(window.visible).toBe(true);
});

test('a page that does not answer is hidden after its time, a dead one at once', async () => {
  const slow = companion();
  slow.hide();
  await pass(249);
  expect(slow.window.visible).toBe(true);
  await pass(1);
  expect(slow.window.visible).toBe(false);

  const dead = companion();
  dead.window.page.die();
  dead.hide();
  await pass(0);
  expect(dead.window.visible).toBe(false);
});

test('a companion that is wanted back before it was hidden stays', async () => {
  const { window, hide, answer, main, told } = companion();
  hide();
  answer();
  await pass(40);
  main.bringForward();
  await pass(1000);
  expect(window.visible).toBe(true);
  expect(told.at(-1)).toEqual(['window:unblank']);
});

test.each<[string, number, (old: ReturnType<typeof retiring>) => void]>([
  ['has saved', 120, ({ flushed }) => flushed()],
  ['died', 120, ({ panel }) => panel.page.die()],
  ['had its time', 500, () => {}],
])('a new main page reads nothing before the old one %s', async (_, after, end) => {
  const old = retiring();
  const { read, panel, companion, save } = old;
  read('first');
  read('second');
  await pass(after - 1);
  save();
  expect(old.served).toEqual(['panel saves']);
  expect(panel.destroyed).toBe(false);
  end(old);
  await pass(after === 500 ? 1 : 0);
  expect(panel.destroyed).toBe(true);
  expect(old.served).toEqual(['panel saves', 'first', 'second']);
  read('third');
  expect(old.served).toHaveLength(4);
  expect(companion.destroyed).toBe(false);
});

/** A panel that was just replaced by a companion, before a server that writes down what reaches it. */
function retiring() {
  const { start, main, newest, handshakes } = windowParts();
  const panel = start();
  main.switchMode('companion');
  expect(panel.page.told.at(-1)).toEqual(['window:flush-saves']);
  const companion = newest();
  const served: string[] = [];
  const server = handshakes.inOrder({
    request: async (channel) => served.push(channel),
    notice: () => {},
    blocking: () => null,
  } satisfies PageServer);
  return {
    panel,
    companion,
    served,
    read: (what: string) => void server.request(what, [], from(companion)),
    save: () => void server.request('panel saves', [], from(panel)),
    flushed: () => handshakes.handlers.flushed([], from(panel)),
  };
}
