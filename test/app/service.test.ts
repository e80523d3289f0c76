/*
 * Changes how the service answers the status request and checks what the page is told. Listeners
 * in the page pass their news to one list in the test, and each `askAgain` makes the program ask
 * once more under the new conditions.
 */
import { expect, test } from 'vitest';
import { reply } from '../service/router';
import { startApp, startFocus } from '../support/app';
import { startService } from '../support/service';

test('a page hears when the service fails, answers again, and no longer serves this version', async () => {
  const service = await startService();
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  const [first] = service.received('GET /api/client-status');
  expect(first?.headers.get('x-tovrin-client')).toMatch(/^tovrin-desktop\/\d/);

  // One list for three sources, so that the order between them can be checked too.
  const heard: unknown[] = [];
  await page.exposeFunction('hear', (news: unknown) => void heard.push(news));
  await page.evaluate(() => {
    const { hear } = window as unknown as { hear(news: unknown): void };
    window.api.net.onServerUnreachable(hear);
    window.api.net.onServerOnline(() => hear('online'));
    window.api.clientCompat.onChange(({ phase }) => hear(phase));
  });
  const askAgain = () => page.evaluate(() => window.api.clientCompat.retry());
  // The failure is set for one request, so the next `askAgain` is answered normally.
  service.fail('GET /api/client-status', { answer: reply(503) }, 1);
  await askAgain();
  await app.until('the failure is told', () => heard.includes('server'));
  await askAgain();
  await app.until('the answer is told', () => heard.includes('online'));

  service.program.judge({ status: 'unsupported' });
  await askAgain();
  // Nothing can update an unpacked build.
  await app.until('the download has failed', () => heard.includes('failed'));
  expect(heard.slice(0, 3)).toEqual(['server', 'online', 'downloading']);
  // A version that is no longer served can still start a focus.
  expect(await startFocus(page, 25)).toMatchObject({ kind: null });
});
