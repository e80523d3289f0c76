/*
 * Runs the flush handshake of `createPageGlobals` over a fake transport, whose notices land in the
 * same list as the saves to show their order.
 */
import { expect, test, vi } from 'vitest';
import { listeners } from '../lib/listeners';
import { createPageGlobals } from './page';

test('before its window goes, a page saves all that it can and says so', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const flush = listeners();
  const done: string[] = [];
  const { api } = createPageGlobals(
    {
      request: async () => null,
      notice: (channel) => done.push(channel),
      blocking: () => null,
      on: (channel, listener) => (channel === 'window:flush-saves' ? flush.add(listener) : () => {}),
    },
    { platform: 'linux', macAppStore: false, safe: false, qa: false, theme: null, lang: 'en', keptAt: 0 },
  );
  // Goes first: uncaught, its error would stop the later saver and the closing notice.
  api.window.onFlushSaves(() => {
    throw new Error('full');
  });
  const stop = api.window.onFlushSaves(() => done.push('gone'));
  api.window.onFlushSaves(() => done.push('saved'));
  stop();
  // The second call finds nothing left to delete and must leave the other savers registered.
  stop();
  flush.call();
  expect(done).toEqual(['saved', 'window:flushed']);
});
