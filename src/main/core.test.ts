import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { startWholeCore as start } from '../../test/support/core';
import { newFolder, startStorage } from '../../test/support/storage';
import { from } from '../../test/support/windows';

/** The files of all documents of a user that the core has opened. */
const usersFiles = vi.hoisted(() => new Set<string>());
vi.mock(import('./storage/document'), async (load) => {
  const { createDocuments } = await load();
  return {
    createDocuments(parts) {
      const documents = createDocuments(parts);
      const openDocument: typeof documents.openDocument = (kind) => {
        if (kind.scoped) usersFiles.add(kind.file);
        return documents.openDocument(kind);
      };
      return { ...documents, openDocument };
    },
  };
});

test('opens the window in the saved mode and goes through its stages in order', async () => {
  vi.stubEnv('TOVRIN_QA_PROFILE', 'not-in-a-packaged-build');
  const { window, server, lines } = await start((_, dataFolder) =>
    writeFileSync(
      join(dataFolder, 'tovrin-settings.json'),
      JSON.stringify({ mode: 'companion', config: { focus: 50 } }),
    ),
  );
  expect(window.options.content).toMatchObject({ facts: { platform: 'linux', safe: false, qa: false } });
  window.page.finishLoading();
  server.notice('startup:stage', ['script'], from(window));
  server.notice('startup:ready', [], from(window));
  expect(lines().slice(2)).toEqual([
    'ready',
    'launch',
    'scope guest',
    'data',
    'window mode=companion',
    'page loading',
    'page dom',
    'page shown',
    'page loaded',
    'page script',
    'page ready',
  ]);
  expect(await server.request('timer:start-focus', [], from(window))).toMatchObject({ kind: 'focus', total: 3000 });
  await server.request('timer:cancel', [], from(window));
});

test('a start without a window ends at once, so that the next one starts safely', async () => {
  const { did, lines } = await start((desktop) => {
    desktop.windows.open = () => {
      throw new Error('no display');
    };
  });
  expect(did).toEqual([['exit', 1]]);
  expect(lines().slice(-2)).toEqual([
    'window failed: Error: no display',
    'no window could be made: closing so the next launch starts clean',
  ]);
});

test('a second launch brings the window forward; its page hears of a wake-up before the timer counts on', async () => {
  const { window, server, power, secondLaunch } = await start();
  window.page.finishLoading();
  window.hide();
  secondLaunch.call([]);
  expect(window).toMatchObject({ visible: true, focused: true });

  server.notice('startup:ready', [], from(window));
  await server.request('timer:start-focus', [25], from(window));
  const { told } = window.page;
  told.length = 0;
  power('suspend');
  power('resume');
  power('unlock');
  expect(told.map(([channel, payload]) => (typeof payload === 'string' ? `${channel} ${payload}` : channel))).toEqual([
    'system:resume',
    'system:wake resume',
    'timer:state',
    'system:resume',
    'system:wake unlock',
  ]);
  await server.request('timer:cancel', [], from(window));
});

test('a link opens the window anew that was closed on a Mac, where no second launch comes with it', async () => {
  const { window, desktop, openLink } = await start();
  const { opened } = desktop;
  const before = opened.length;
  window.destroy();
  openLink.call('tovrin://g/ab12');
  expect(opened.slice(before)).toMatchObject([{ options: { content: { query: { mode: 'panel' } } } }]);
});

test('a focus that ends behind the crash screen is told to the page that comes after it', async () => {
  const { window, server } = await start();
  const ready = () => {
    window.page.finishLoading();
    server.notice('startup:ready', [], from(window));
  };
  ready();
  await server.request('crash:report', [{ isFatal: true }], from(window));
  await server.request('timer:start-focus', [0.001], from(window));
  await vi.waitFor(async () =>
    expect(await server.request('timer:get-state', [], from(window))).toMatchObject({ kind: null }),
  );
  const announced = () => window.page.told.filter(([channel]) => channel === 'timer:focus-complete');
  expect(announced()).toHaveLength(0);
  window.page.reload();
  ready();
  expect(announced()).toHaveLength(1);
});

test('a guest who signs in takes every document along, but for those that are named here', async () => {
  await start();
  const dataFolder = newFolder();
  const guests = join(dataFolder, 'profiles', 'guest');
  mkdirSync(guests, { recursive: true });
  for (const file of usersFiles) writeFileSync(join(guests, file), '{}');
  startStorage({ dataFolder }).scope.switchScope('ada@example.org', true);
  // A document that stays behind by mistake belongs into the lists of `storage/scope.ts`.
  expect(readdirSync(guests)).toEqual([
    // The changes that an account is still to be told: a guest had none.
    'tovrin-sync-pending.json',
  ]);
});
