import { expect, test } from 'vitest';
import { startApp } from '../support/app';
import { startService } from '../support/service';
import { from, startSyncingDevice } from '../support/sync';

test('what a page sends reaches another device of the account, and is settled', async () => {
  const service = await startService();
  const { ada } = service.people;
  const app = await startApp({ env: { TOVRIN_QA_API_BASE: service.address } });
  const pending = await (await app.panel()).evaluate(
    async ([email, password]) => {
      const { account, dataScope, sync, syncPending } = window.api;
      await account.signIn(email, password);
      await dataScope.switch(email, true);
      await dataScope.ready();
      const { version } = await sync.pull();
      await syncPending.update({ edits: { set: { tags: { deep: 1 } } }, pushes: { add: { id: 'one', seq: 1 } } });
      await sync.push('{"tags":["deep"]}', version, { pushId: 'one', seq: 1 });
      return syncPending.get();
    },
    [ada.email, ada.password] as const,
  );
  expect(pending).toMatchObject({ edits: { entries: {}, cleared: 1 }, pushes: [] });

  const laptop = startSyncingDevice(service, 'laptop');
  await laptop.signIn(ada);
  expect(await laptop.sync.pull([], from)).toMatchObject({ ok: true, payload: '{"tags":["deep"]}', version: 1 });
});
