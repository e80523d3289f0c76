import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, vi } from 'vitest';
import { listeners } from '../../src/lib/listeners';
import { startCore } from '../../src/main/core';
import type { PageServer, Shell } from '../../src/shell/contract';
import { type FakeWindow, fakeShell } from './shell';
import { temporaryFolder, testSecrets } from './storage';

/** The whole core on a desktop without anything to see, and without a network unless the change brings one. */
export async function startWholeCore(
  change: (desktop: ReturnType<typeof fakeShell>, dataFolder: string) => void = () => {},
) {
  // The program listens for errors that nobody caught; those of other tests are not its business.
  vi.spyOn(process, 'on').mockReturnValue(process);
  vi.spyOn(console, 'error').mockReturnValue();
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  const desktop = fakeShell();
  desktop.system.fetch = () => Promise.reject(new Error('no network'));
  change(desktop, dataFolder);
  const on = {
    quit: listeners(),
    secondLaunch: listeners<[readonly string[]]>(),
    openLink: listeners<[string]>(),
  };
  const none = () => () => {};
  // As on Electron, the system is ready only after the core has been joined, and opens nothing before.
  const secrets = testSecrets();
  secrets.works = false;
  let getReady = () => {};
  const ready = new Promise<void>((resolve) => {
    getReady = resolve;
  });
  let server = {} as PageServer;
  const shell = {
    ...desktop,
    app: {
      ...desktop.app,
      args: [],
      dataFolder,
      get isReady() {
        return secrets.works;
      },
      useDataFolder() {},
      lock: async () => true,
      ready: () => ready,
      locale: () => 'nl-BE',
      collectCrashDumps() {},
      onQuit: on.quit.add,
      onSecondLaunch: on.secondLaunch.add,
      onOpenLink: on.openLink.add,
      onChildGone: none,
      onActivate: none,
    },
    secrets,
    messages: {
      serve(given: PageServer) {
        server = given;
      },
    },
  } as unknown as Shell;
  await startCore(shell);
  secrets.works = true;
  getReady();
  onTestFinished(() => on.quit.call());
  await vi.waitFor(() => expect(desktop.opened.length + desktop.did.length).toBeGreaterThan(0));
  return {
    ...on,
    desktop,
    did: desktop.did,
    power: (event: 'suspend' | 'resume' | 'unlock') => desktop.desk.act({ do: 'power', event }),
    window: desktop.opened[0] as FakeWindow,
    server,
    /** Names of the start-up log's lines. */
    lines: () =>
      readFileSync(join(dataFolder, 'startup.log'), 'utf8')
        .split('\n')
        .map((line) => line.replace(/^\S+ \[(info|warn|error)\] /, '').replace(/ \+\d+ms/, ''))
        .filter(Boolean),
  };
}
