import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { homedir, release } from 'node:os';
import { join } from 'node:path';
import { productName, version } from '../../../package.json';
import { listeners } from '../../lib/listeners';
import { createBuilt } from '../built';
import type { BuildFacts, ChildEnd, PageServer, Shell } from '../contract';
import { type Browser, HEADLESS_SCREEN, startBrowser, systemLocale } from './browser';
import { createDesk } from './desk';
import { serveDesk } from './deskServer';
import { createEnding } from './ending';
import { connectOpener, installOpener } from './extension';
import { createFirstWindow, FIRST, type FirstWindow } from './firstWindow';
import { takeLock } from './instance';
import { type Desktop, openPageWindow, type PageWindow } from './pageWindow';
import { createSecrets } from './secrets';
import { type HostServer, startServer } from './server';
import { CHECK_MS } from './webPage';

const HOST = 'app.localhost';
const NO_DISPLAY = `There is no display here, so no window opens. To see and use the program all the same, start it with
TOVRIN_DEBUG_PORT=9222 and open chrome://inspect where there is one: README.md, "Drive it from a script".`;
/** Where the program is installed, seen from the built script in `out/core`. */
const programFolder = join(import.meta.dirname, '..', '..');

/** The desktop on plain Chromium windows. Only tests want it to be a packaged or an app-store build. */
export function createShell({ packaged, appStore }: Pick<BuildFacts, 'packaged' | 'appStore'>): Shell {
  const { env } = process;
  const wantsNoWindow = env.TOVRIN_HEADLESS === '1';
  const headless = wantsNoWindow || !(env.DISPLAY || env.WAYLAND_DISPLAY);
  const applicationData = env.XDG_CONFIG_HOME || join(homedir(), '.config');
  const args = process.argv.slice(2);

  const secondLaunch = listeners<[readonly string[]]>();
  const openLink = listeners<[string]>();
  const activate = listeners();
  const childGone = listeners<[ChildEnd]>();
  const displayChange = listeners();
  const windows = new Map<number, PageWindow>();
  let dataFolder = join(applicationData, productName);
  let graphics = true;
  let starting: Promise<Desktop> | undefined;
  let desktop: Desktop | undefined;
  let browser: Browser | undefined;
  let server: HostServer | undefined;
  let areas = [{ workArea: HEADLESS_SCREEN, primary: true }];
  let lastId = 0;
  let pageServer: PageServer = {
    request: () => Promise.reject(new Error('Nothing answers yet')),
    notice() {},
    blocking() {
      throw new Error('Nothing answers yet');
    },
  };

  const ending = createEnding({
    windows: () => [...windows.values()],
    quiet: async () => server?.quiet(),
    closeBrowser: async () => browser?.close(),
  });
  const desk = createDesk({
    opensForReal: !headless,
    quit: ending.quit,
    activate: activate.call,
    openLink: openLink.call,
    onDark: (dark) => {
      for (const { page } of windows.values()) page.setDark(dark);
    },
  });
  const built = createBuilt({ out: join(programFolder, 'out'), packaged, dataFolder: () => dataFolder });
  const secrets = createSecrets(() => join(dataFolder, 'desk.key'));
  const displays = {
    all: () => areas.map(({ workArea }) => workArea),
    primary: () => (areas.find(({ primary }) => primary) ?? areas[0])?.workArea ?? HEADLESS_SCREEN,
    onChange: displayChange.add,
  };

  function browserFolders() {
    const folder = join(dataFolder, 'chromium');
    return { folder, profile: join(folder, 'profile'), cache: join(folder, 'cache') };
  }

  async function start(): Promise<Desktop> {
    const script = (name: string) => readFileSync(join(import.meta.dirname, name), 'utf8');
    const first = createFirstWindow();
    server = await startServer({
      pages: () => join(built(), 'pages'),
      page: (id) => windows.get(id)?.page,
      first: first.address,
      desk: serveDesk(desk, script('desk.js')),
    });
    const { port, token } = server;
    const address = `http://${HOST}/${token}/`;
    const { folder, profile, cache } = browserFolders();
    browser = await startBrowser({
      profile,
      cache,
      headless,
      debugPort: env.TOVRIN_DEBUG_PORT,
      graphics,
      crashDumps: join(folder, 'crashes'),
      first: address + FIRST,
      switches: [
        installOpener(join(folder, 'windows')),
        // Page storage hangs on the whole address; the port changes with every start.
        `--host-resolver-rules=MAP ${HOST}:80 127.0.0.1:${port}`,
      ],
      onGraphicsGone: (end) => childGone.call({ type: 'GPU', ...end }),
      onGone(message) {
        console.error(message);
        process.exit(1);
      },
    });
    watchTargets(browser, address, first);
    const readDisplays = async () => {
      areas = await opener.displays();
      displayChange.call();
    };
    const opener = connectOpener(browser, {
      onWindowChange: (id) => [...windows.values()].find(({ windowId }) => windowId === id)?.changed(),
      onDisplayChange: readDisplays,
    });
    // Where they are known, the core can go on while the browser is still starting.
    if (!headless) await readDisplays();
    const deskAddress = `http://127.0.0.1:${port}/${token}/desk`;
    writeFileSync(join(dataFolder, 'desk.url'), deskAddress, { mode: 0o600 });
    console.log(`Tray, menus, notifications and dialogs: ${deskAddress}`);
    if (headless && !wantsNoWindow) console.log(NO_DISPLAY);
    setInterval(() => {
      for (const { page } of windows.values()) page.check();
    }, CHECK_MS).unref();
    return {
      browser,
      opener,
      first,
      displays,
      address,
      script: script('page.js'),
      debugged: Boolean(env.TOVRIN_DEBUG_PORT),
      server: () => pageServer,
      popUp: desk.popUp,
    };
  }

  /** Brings what the browser says of its pages to the windows that they belong to. */
  function watchTargets(from: Browser, address: string, first: FirstWindow) {
    const owner = (targetId: string) => [...windows.values()].find((window) => window.targetId === targetId);
    const see = ({ targetInfo }: { targetInfo: { targetId: string; url: string; title: string } }) => {
      const { targetId, url, title } = targetInfo;
      const known = owner(targetId);
      if (known) return known.titled(title);
      if (url === address + FIRST) return first.found(targetId);
      if (!url.startsWith(address)) return;
      windows.get(Number.parseInt(url.slice(address.length), 10))?.found(targetId);
    };
    from.on('Target.targetCreated', see);
    from.on('Target.targetInfoChanged', see);
    from.on<{ targetId: string }>('Target.targetDestroyed', ({ targetId }) => owner(targetId)?.gone());
    from.on<{ targetId: string; status: string; errorCode: number }>('Target.targetCrashed', (crash) =>
      owner(crash.targetId)?.page.died({ reason: crash.status, exitCode: crash.errorCode }),
    );
    from.tell('Target.setDiscoverTargets', { discover: true });
  }

  for (const signal of ['SIGTERM', 'SIGINT', 'SIGHUP'] as const) process.on(signal, desk.shutDown);

  const { tray, menu, dialogs, notifications, power, system } = desk;
  const { quit, exit, relaunch, onBeforeQuit, onQuit } = ending;
  return {
    build: { packaged, appStore, version, platform: process.platform as 'linux', release: release() },
    app: {
      command: process.argv.slice(0, 2),
      args,
      applicationData,
      get dataFolder() {
        return dataFolder;
      },
      get cacheFolders() {
        const { profile, cache } = browserFolders();
        return [profile, join(profile, 'Default'), join(cache, 'Default')];
      },
      built,
      resources: join(programFolder, 'resources'),
      useDataFolder(path) {
        dataFolder = path;
      },
      lock() {
        mkdirSync(dataFolder, { recursive: true });
        const onLaunch = (others: string[]) => {
          if (!ending.decided) secondLaunch.call(others);
          return !ending.decided;
        };
        return takeLock({ folder: dataFolder, args, secrets, onLaunch });
      },
      onSecondLaunch: secondLaunch.add,
      onOpenLink: openLink.add,
      disableGraphicsAcceleration() {
        graphics = false;
      },
      // The browser always keeps them, beside its profile.
      collectCrashDumps() {},
      async ready() {
        starting ??= start();
        desktop = await starting;
      },
      get isReady() {
        return desktop !== undefined;
      },
      locale: systemLocale,
      onActivate: activate.add,
      onChildGone: childGone.add,
      quit,
      exit,
      relaunch,
      onBeforeQuit,
      onQuit,
    },
    windows: {
      open(options) {
        if (!desktop) throw new Error('No window opens before the desktop is ready');
        lastId += 1;
        const id = lastId;
        const window = openPageWindow(id, options, desktop);
        windows.set(id, window);
        window.page.setDark(desk.system.dark());
        window.ended.then(() => windows.delete(id));
        return window;
      },
    },
    displays,
    messages: {
      serve(next) {
        pageServer = next;
      },
    },
    tray,
    menu,
    dialogs,
    notifications,
    power,
    secrets,
    system,
    updates: null,
  };
}
