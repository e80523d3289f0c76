import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import type { Person } from '../service/people';
import type { StandIn } from '../service/service';
import { type App, signIn, signOut, startApp } from '../support/app';
import { startService } from '../support/service';

async function sitDown(service: StandIn, person: Person) {
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await app.panel();
  await signIn(page, person);
  return { app, page };
}

const addTask = (page: Page, title: string) =>
  page.evaluate((title) => void window.useTovrin?.getState().addTask(title), title);
const titles = (page: Page) => page.evaluate(() => window.useTovrin?.getState().tasks.map((task) => task.title) ?? []);
const pushed = (service: StandIn) => service.received('PUT /api/sync').length;

test('a change at one program shows at the other, also what was done without the service', async () => {
  const service = await startService();
  const { ada, ben } = service.people;
  const channel = `private-user.${ada.id}`;
  const desk = await sitDown(service, ada);
  // The desk must be listening before the hold begins, or its own request to join the channel
  // would be held too.
  await vi.waitFor(() => expect(service.live.listeners(channel)).toBe(1));
  // Sent after the laptop has asked what there is, and before it can hear of it.
  const letIn = service.hold('POST /broadcasting/auth');
  const laptop = await sitDown(service, ada);
  await laptop.page.evaluate(() => window.useTovrin?.getState().syncNow());
  await addTask(desk.page, 'Essay');
  await vi.waitFor(() => expect(JSON.stringify(service.sync.document(ada))).toContain('Essay'));
  // Checked before the hold is lifted: the one listener is the desk, and the laptop knows nothing
  // of the task yet.
  expect([await titles(laptop.page), service.live.listeners(channel)]).toEqual([[], 1]);
  letIn();
  await vi.waitFor(async () => expect(await titles(laptop.page)).toEqual(['Essay']));
  await addTask(desk.page, 'Walk');
  await vi.waitFor(async () => expect(await titles(laptop.page)).toEqual(['Essay', 'Walk']));

  // Killed with an edit that could not be sent, it sends that at its next start.
  const end = service.fail('PUT /api/sync', { cut: 'before-reading' });
  await addTask(laptop.page, 'Letter');
  // The kill may come only once the edit is noted as pending in the program; an edit known to the
  // page alone would be lost with it.
  await vi.waitFor(async () => {
    const { edits } = await laptop.page.evaluate(() => window.api.syncPending.get());
    expect(edits.entries).toHaveProperty('tasks');
  });
  await laptop.app.kill();
  // Lifted before the restart, so that the kept edit can go through.
  end();
  const again: App = await startApp({ home: laptop.app.home, env: { TOVRIN_QA_API_BASE: service.address } });
  const page = await again.panel();
  await vi.waitFor(() => expect(JSON.stringify(service.sync.document(ada))).toContain('Letter'));
  expect(await titles(page)).toEqual(['Essay', 'Walk', 'Letter']);

  // The next user finds their own.
  await signOut(page);
  expect(await titles(page)).toEqual([]);
  await signIn(page, ben);
  await addTask(page, 'Run');
  // Ben's task has to arrive before the user changes again, and his document must hold nothing of
  // Ada's.
  await vi.waitFor(() => expect(JSON.stringify(service.sync.document(ben))).toContain('Run'));
  expect(JSON.stringify(service.sync.document(ben))).not.toContain('Essay');
  const before = pushed(service);
  await signIn(page, ada);
  await vi.waitFor(async () => expect(await titles(page)).toEqual(['Essay', 'Walk', 'Letter']));
  // Coming back to an account may cost two pushes at most, which rules out one for each task or an
  // endless exchange.
  expect(pushed(service) - before).toBeLessThan(3);
});
