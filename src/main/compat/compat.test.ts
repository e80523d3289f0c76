/*
 * Tests how the program reacts to the service's verdict on its version: what it tells the windows,
 * which calls it still lets out, and when it downloads, installs or refuses a focus. `start` joins
 * a test service to the real client parts and a fake downloader whose downloads end only when the
 * test says so. A verdict set on the service has no effect until a call brings it back, which is
 * what `judge` does.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import type { Verdict } from '../../../test/service/paths/program';
import { connect, startService } from '../../../test/support/service';
import type { ClientCompatView } from '../../bridge/clientCompat';
import type { Sender, System } from '../../shell/contract';
import { createClientStatus } from './status';

const from = {} as Sender;
const UNSUPPORTED: Verdict = { status: 'unsupported', minimum: '3.0', downloadUrl: 'https://tovrin.example/get' };

/** The program with a service that judges it, and an update that comes when the test says so. */
async function start({ appStore = false } = {}) {
  const service = await startService();
  const downloads: { progress(percent: number): void; end(done: boolean): void }[] = [];
  const install = vi.fn();
  // Each call adds an entry, so the length of `downloads` counts the attempts, and an old attempt
  // can still report progress later.
  const ensure = (progress: (percent: number) => void) =>
    new Promise<boolean>((end) => downloads.push({ progress, end }));
  const client = connect(service, { downloader: { ensure, install } });
  // Keeps a focus that a test left open from running on after it.
  onTestFinished(() => void client.engine.cancel());
  const opened: string[] = [];
  const system = { openInBrowser: (address: string) => void opened.push(address) } as System;
  const { handlers } = createClientStatus({ ...client, system, build: { appStore } });
  const call = (method: 'GET' | 'POST', path: string) =>
    client.callService({ method, path, as: 'nobody', timeoutMs: 5_000 });
  return {
    ...client,
    service,
    handlers,
    install,
    opened,
    call,
    /** The service says this of the version from now on, and the program hears of it. */
    async judge(verdict: Verdict) {
      service.program.judge(verdict);
      await call('GET', '/api/client-status');
    },
    downloads,
    async finish(done: boolean) {
      downloads.at(-1)?.end(done);
      // The result is handled after the promise settles, so the view has to be waited for.
      await vi.waitFor(() => expect(client.compat.get().download).toBe(done ? 'ready' : 'failed'));
    },
    phase: () => client.compat.get().phase,
    views: () => client.told.map(([, view]) => view as ClientCompatView),
  };
}

test('an outdated version hears until when it is served, once', async () => {
  const { judge, compat, views } = await start();
  const outdated: Verdict = { status: 'outdated', updateBy: '2026-04-01', latest: '2.0' };
  await judge(outdated);
  // The same verdict leaves the view as it was, so the windows are not told again.
  await judge(outdated);
  expect(views()).toEqual([expect.objectContaining({ ...outdated, phase: 'none' })]);
  await judge({ status: 'ok' });
  // `latest` outlives a verdict that does not name it, while `updateBy` is cleared.
  expect(compat.get()).toMatchObject({ status: 'ok', updateBy: null, latest: '2.0' });
});

test('a version that is no longer served asks nothing but how to get out of it', async () => {
  const { judge, call, service, handlers, compat } = await start();
  service.program.judge(UNSUPPORTED);
  expect(await call('GET', '/api/friends')).toMatchObject({ status: 426 });
  const before = service.received().length;
  expect(await call('GET', '/api/crash-reports')).toMatchObject({
    kind: 'answer',
    ok: false,
    status: 426,
    body: { error: 'client_unsupported', minimum: '3.0', downloadUrl: 'https://tovrin.example/get' },
  });
  // The count has not moved: the 426 was answered inside the program, with the minimum and the
  // address of the earlier verdict.
  expect(service.received()).toHaveLength(before);
  // Sending a crash report is still let through, even with a slash at the end, while reading from
  // the same path is not.
  expect(await call('POST', '/api/crash-reports/')).toMatchObject({ status: 202 });

  service.program.judge({ status: 'ok' });
  // No other call goes out here, so it is the retry that fetches the new verdict and lifts the
  // block.
  handlers.retry([], from);
  await vi.waitFor(() => expect(compat.blocked()).toBe(false));
  await judge({ status: 'ok' });
  // The 401 comes from the service itself, so calls reach it again.
  expect(await call('GET', '/api/friends')).toMatchObject({ status: 401 });
});

test('a focus that was there first runs to its end, and no other begins', async () => {
  const { engine, judge, phase, compat, finish, handlers, install, views } = await start();
  engine.startFocus(25);
  await judge(UNSUPPORTED);
  // A paused focus still counts as open, so the dialog goes on waiting.
  engine.pause();
  expect(phase()).toBe('waiting');
  expect(compat.focusStartRefused()).toBe(false);
  await finish(true);
  // The update is ready, but the phase is `waiting`, and installing needs the phase `ready`.
  handlers.install([], from);
  expect(install).not.toHaveBeenCalled();

  // The end of the focus changes the timer's kind, which makes the program tell the windows the
  // new phase.
  engine.cancel();
  expect(views().at(-1)?.phase).toBe('ready');
  expect(compat.focusStartRefused()).toBe(true);
  // Waiting is granted only to a focus that was open when the block began, so a later start cannot
  // bring that phase back.
  engine.startFocus(25);
  expect(phase()).toBe('ready');
  handlers.install([], from);
  expect(install).toHaveBeenCalledTimes(1);
});

test('one download at a time; what failed is tried again when asked, or when the service insists', async () => {
  const { judge, phase, finish, downloads, handlers, views } = await start();
  await judge(UNSUPPORTED);
  // The second verdict finds a download under way and starts no other.
  await judge(UNSUPPORTED);
  expect(downloads).toHaveLength(1);
  for (const percent of [12.4, 12.3, 250]) downloads[0]?.progress(percent);
  // The first view comes from the start of the download; 12.4 and 12.3 both round to 12 and are
  // told once, and 250 is cut to 100.
  expect(views().map(({ percent }) => percent)).toEqual([null, 12, 100]);
  await finish(false);
  expect(phase()).toBe('failed');
  handlers.retry([], from);
  await vi.waitFor(() => expect(downloads).toHaveLength(2));
  // Progress of the first attempt is ignored, since a second one has replaced it.
  downloads[0]?.progress(50);
  expect(views().at(-1)).toMatchObject({ download: 'downloading', percent: null });

  await finish(false);
  // A repeated verdict does restart a download that has failed.
  await judge(UNSUPPORTED);
  expect(downloads).toHaveLength(3);
  await finish(false);
  // With the block gone, the failure is cleared too, so the view returns to `idle`.
  await judge({ status: 'ok' });
  expect(views().at(-1)).toMatchObject({ phase: 'none', download: 'idle' });
});

test('"update now" installs as soon as the update is there, unless a focus is open then', async () => {
  const { handlers, finish, install, engine } = await start();
  handlers.updateNow([], from);
  engine.startFocus(25);
  // The wish to install is used up here, although the open focus prevents it; that is why the
  // cancel below installs nothing.
  await finish(true);
  expect(install).not.toHaveBeenCalled();
  engine.cancel();
  expect(install).not.toHaveBeenCalled();
  // The update is already on hand and no focus is open, so this installs without another download.
  handlers.updateNow([], from);
  expect(install).toHaveBeenCalledTimes(1);
});

test('the download page opens in the browser; what a store keeps up to date opens the store', async () => {
  const { service, call, handlers, opened } = await start();
  // Before any verdict, the address is the site's own download page; afterwards it is the one that
  // the verdict named.
  handlers.openDownload([], from);
  service.program.judge(UNSUPPORTED);
  await call('GET', '/api/friends');
  handlers.openDownload([], from);
  expect(opened).toEqual([expect.stringMatching(/^https:.*\/download$/), UNSUPPORTED.downloadUrl]);

  const store = await start({ appStore: true });
  store.handlers.retry([], from);
  store.handlers.updateNow([], from);
  store.handlers.openDownload([], from);
  // Each of the three requests opens the store, and none starts a download.
  expect(store.opened).toHaveLength(3);
  expect(store.downloads).toHaveLength(0);
});
