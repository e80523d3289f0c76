import { expect, test, vi } from 'vitest';
import { installRendererCrashReporting } from './crashReports';

const event = (type: string, facts: object) => Object.assign(new Event(type), facts);
/**
 * The stack is fixed by hand, so that the expected report can name it exactly.
 */
const broken = Object.assign(new TypeError('x is undefined'), { stack: 'TypeError: x is undefined\n    at app.js' });

test.each([
  [
    event('error', { error: broken, message: 'Uncaught', filename: 'app.js' }),
    { name: 'TypeError', message: 'x is undefined', stack: broken.stack, context: { route: '/index.html' } },
  ],
  [
    event('error', { error: 'text', message: 'Uncaught text', filename: 'app.js' }),
    { name: 'Error', message: 'Uncaught text', stack: null, context: { route: '/index.html', filename: 'app.js' } },
  ],
  [
    event('error', { message: '', filename: '' }),
    { name: 'Error', message: 'Unknown renderer error', stack: null, context: { route: '/index.html', filename: '' } },
  ],
  [
    event('unhandledrejection', { reason: broken }),
    { name: 'TypeError', message: 'x is undefined', stack: broken.stack, context: { route: '/index.html' } },
  ],
  [
    event('unhandledrejection', { reason: 'x' }),
    { name: 'UnhandledRejection', message: 'x', stack: null, context: { route: '/index.html' } },
  ],
])('what nothing caught is reported (%#)', (thrown, failure) => {
  // The report fails in every case: `reportCrash` must swallow that, and must not report it in
  // turn, or there would be a second call.
  const report = vi.fn(async () => {
    throw new Error('no core');
  });
  // A new target for each case, so listeners of earlier cases do not hear the event.
  const window = Object.assign(new EventTarget(), { crashReporter: { report } });
  vi.stubGlobal('window', window);
  vi.stubGlobal('location', { hash: '', pathname: '/index.html' });
  installRendererCrashReporting();
  window.dispatchEvent(thrown);
  // No waiting is needed, as the listener reaches `report` before its first `await` gives way.
  expect(report).toHaveBeenCalledExactlyOnceWith({ ...failure, isFatal: false });
});
