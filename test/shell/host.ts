import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { onTestFinished, vi } from 'vitest';
import { buildScript } from '../../scripts/build.mjs';
import { findBrowser, root } from '../../scripts/setup.mjs';
import { clearAway, freePort, newHome } from '../support/app';
import type { Inside } from './program/inside';

export type Host = 'chromium' | 'electron' | 'a stand-in of electron';

const electron = join(root, 'node_modules', 'electron');
const scripts: Record<'chromium' | 'electron', Parameters<typeof buildScript>[0][]> = {
  chromium: [
    { name: 'program.js', entry: 'test/shell/program/chromium.ts', format: 'es' },
    { name: 'page.js', entry: 'src/shell/chromium/page.ts', format: 'iife', browser: true },
    { name: 'desk.js', entry: 'src/shell/chromium/deskPage.ts', format: 'iife', browser: true },
  ],
  electron: [
    { name: 'program.js', entry: 'test/shell/program/electron.ts', format: 'es' },
    { name: 'preload.cjs', entry: 'src/shell/electron/preload.ts', format: 'cjs' },
  ],
};

/** Electron's own program is only there where somebody has started the program with it. */
export const isHere = (host: Host): boolean => host !== 'electron' || existsSync(join(electron, 'dist'));

/** Puts a stand-in of the `electron` module where a program in this folder finds it; answers the script that starts one. */
export async function standInForElectron(folder: string): Promise<string> {
  const libraries = join(folder, 'node_modules');
  const place = join(libraries, 'electron');
  const script = {
    name: 'index.js',
    entry: 'test/shell/electron/index.ts',
    format: 'cjs',
    libraries: ['playwright-core'],
  };
  await buildScript(script, place);
  writeFileSync(join(place, 'package.json'), '{ "main": "index.js" }');
  writeFileSync(join(place, 'start.js'), "void require('./index.js').begin();");
  symlinkSync(join(root, 'node_modules', 'playwright-core'), join(libraries, 'playwright-core'), 'junction');
  return join(place, 'start.js');
}

/** Builds the small program of these tests into a folder of its own, laid out like the real one. */
export async function build(host: Host): Promise<{ folder: string; remove(): void }> {
  const folder = mkdtempSync(join(tmpdir(), 'tovrin-shell-'));
  writeFileSync(join(folder, 'package.json'), '{ "type": "module", "main": "out/core/program.js" }');
  const shell = host === 'chromium' ? host : 'electron';
  await Promise.all(scripts[shell].map((script) => buildScript(script, join(folder, 'out', 'core'))));
  if (host === 'a stand-in of electron') await standInForElectron(folder);
  cpSync(join(import.meta.dirname, 'page'), join(folder, 'out', 'pages'), { recursive: true });
  return { folder, remove: () => rmSync(folder, { recursive: true, force: true }) };
}

export const browserPath = findBrowser() ?? '';

export interface Start {
  /** An earlier start's `home`, to find its data again. */
  home?: string;
  args?: string[];
  /** False for a start as users have it, into whose pages nobody looks. */
  seen?: boolean;
  env?: Record<string, string>;
}

/** Starts the small program, and gives the test its inside and its pages. */
export async function start(
  host: Host,
  folder: string,
  { home = newHome(), args = [], seen = true, env = {} }: Start = {},
) {
  const port = await freePort();
  const command = {
    chromium: () => [process.execPath, join(folder, 'out', 'core', 'program.js')],
    electron: () => [join(electron, 'dist', readFileSync(join(electron, 'path.txt'), 'utf8')), folder],
    'a stand-in of electron': () => [process.execPath, join(folder, 'node_modules', 'electron', 'start.js'), folder],
  }[host]();
  const child = spawn(command[0] as string, [...command.slice(1), ...args], {
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    env: {
      ...process.env,
      TOVRIN_CHROMIUM: browserPath,
      TEST_DATA: home,
      TOVRIN_HEADLESS: '1',
      TOVRIN_DEBUG_PORT: seen ? String(port) : '',
      ...env,
    },
  });
  let output = '';
  for (const stream of [child.stdout, child.stderr]) stream?.on('data', (part) => (output += part));
  const ended = once(child, 'exit').then(([code]) => code as number | null);
  onTestFinished(() => clearAway(child, ended));

  const answers = new Map<number, (answer: { value?: unknown; error?: string }) => void>();
  let lastId = 0;
  let browser: Browser | undefined;
  const ready = new Promise<void>((resolve) => {
    child.on('message', ({ id, ...answer }: { id?: number }) => {
      if (id === undefined) resolve();
      else answers.get(id)?.(answer);
    });
  });
  await Promise.race([ready, ended]);

  /** Runs a piece of code inside the program; it sees nothing but what it is given there. */
  async function run<T, A>(code: (inside: Inside, arg: A) => T, arg?: A): Promise<Awaited<T>> {
    lastId += 1;
    const id = lastId;
    const answer = new Promise<{ value?: unknown; error?: string }>((resolve) => answers.set(id, resolve));
    child.send({ id, code: String(code), arg });
    const { value, error } = await Promise.race([
      answer,
      ended.then((code_) => ({ error: `The program has ended (${code_}).\n${output}`, value: undefined })),
    ]);
    if (error) throw new Error(error);
    return value as Awaited<T>;
  }

  return {
    home,
    port,
    ended,
    output: () => output,
    kill: (signal: NodeJS.Signals) => child.kill(signal),
    run,
    /** Waits until the program has heard of this event, and answers what came with it. */
    heard: (name: string): Promise<unknown[]> =>
      vi.waitFor(async () => {
        const heard = await run(({ heard }) => heard);
        const event = heard.find(([event]) => event === name);
        if (!event) throw new Error(`${name} was never heard, only ${JSON.stringify(heard)}.\n${output}`);
        return event.slice(1);
      }),
    /** The open window's page, as its user has it before him. */
    async page(): Promise<Page> {
      await browser?.close();
      browser = await vi.waitFor(() => chromium.connectOverCDP(`http://127.0.0.1:${port}`));
      const [context] = browser.contexts();
      // Without a listener Playwright would answer whether a window may close.
      context?.on('dialog', () => {});
      const page = context?.pages()[0];
      if (!page) throw new Error('No window is open');
      return page;
    },
  };
}
