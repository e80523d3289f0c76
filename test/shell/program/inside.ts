import { appendFileSync } from 'node:fs';
import { join } from 'node:path';
import type { PageFacts } from '../../../src/bridge/index';
import type { Shell, ShellWindow, WindowOptions } from '../../../src/shell/contract';

/** The parts that a test can reach in the program's own process. */
export interface Inside {
  shell: Shell;
  /** Opens a window with the small page of these tests, unless the options say otherwise. */
  open(options?: Partial<WindowOptions>): void;
  /** The one opened last. */
  window: ShellWindow;
  /** The events of windows, pages and the host since the window was opened: their names and arguments. */
  heard: unknown[][];
}

const facts: PageFacts = {
  platform: 'linux',
  macAppStore: false,
  safe: false,
  qa: true,
  theme: null,
  keptAt: 0,
  lang: 'en',
};

/** A program that does nothing by itself: it runs the pieces of code that the test sends, one after the other. */
export async function obey(shell: Shell): Promise<void> {
  const inside: Inside = {
    shell,
    heard: [],
    window: undefined as never,
    open(options) {
      const { heard } = inside;
      heard.length = 0;
      inside.window = shell.windows.open({
        title: 'Test',
        bounds: { width: 500, height: 400 },
        content: { query: {}, facts },
        look: 'plain',
        background: '#ffffff',
        inspector: true,
        ...options,
      });
      record(inside.window);
      record(inside.window.page);
    },
  };
  const record = (source: object) => {
    for (const [name, listen] of Object.entries(source)) {
      if (!name.startsWith('on') || typeof listen !== 'function') continue;
      listen((...args: unknown[]) => inside.heard.push([name, ...args]));
    }
  };

  // biome-ignore lint/correctness/useHookAtTopLevel: this is no hook
  shell.app.useDataFolder(String(process.env.TEST_DATA));
  const first = await shell.app.lock();
  shell.app.onSecondLaunch((args) => inside.heard.push(['onSecondLaunch', ...args]));
  if (!first) return shell.app.exit(7);
  // A start that the program itself has made can be found here.
  appendFileSync(join(shell.app.dataFolder, 'starts'), `${process.pid} ${shell.app.args}\n`);

  shell.messages.serve({
    async request(channel, args, { document }) {
      inside.heard.push(['request', channel, document]);
      if (args[0] === 'refuse') throw new Error('This is refused');
      return args[0];
    },
    notice: (channel, args) => void inside.heard.push(['notice', channel, ...args]),
    /** The notices that have arrived before. */
    blocking: () => inside.heard.filter(([kind]) => kind === 'notice').map(([, , ...args]) => args),
  });
  process.on('message', async ({ id, code, arg }: { id: number; code: string; arg: unknown }) => {
    try {
      const run = new Function('inside', 'arg', `return (${code})(inside, arg)`);
      process.send?.({ id, value: await run(inside, arg) });
    } catch (error) {
      process.send?.({ id, error: String(error) });
    }
  });
  await shell.app.ready();
  process.send?.({ ready: true });
}
