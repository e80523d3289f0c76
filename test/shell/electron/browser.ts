import { type BrowserContext, chromium, type Page, type Route } from 'playwright-core';
import { createTurns } from '../../../src/lib/turns';
import { browserPath, debugPort } from './setting';

/** The switches of the command line that the program adds. */
export const switches: string[] = debugPort ? [`--remote-debugging-port=${debugPort}`] : [];

/** A page asks for something: a window's own, when it is known whose it is. */
export type Serve = (route: Route, page: Page) => Promise<void>;

let browser: ReturnType<typeof chromium.launch> | undefined;
const contexts = new Map<boolean, Promise<BrowserContext>>();
const inTurn = createTurns();

/** In a window of its own: of several tabs, the browser hardly draws those behind, and they never come to rest. */
const newWindow = (context: BrowserContext): Promise<Page> =>
  inTurn(async () => {
    const tab = await context.newPage();
    const devtools = await context.newCDPSession(tab);
    const { browserContextId } = (await devtools.send('Target.getTargetInfo')).targetInfo;
    const opened = context.waitForEvent('page');
    await devtools.send('Target.createTarget', { url: 'about:blank', newWindow: true, browserContextId });
    await tab.close();
    return opened;
  });

/** Opens an empty page; nothing that any page asks for reaches the network. */
export async function openPage(runsScripts: boolean, serve: Serve): Promise<Page> {
  browser ??= chromium.launch({
    executablePath: browserPath,
    args: ['--no-sandbox', ...switches],
    // These are for the program to answer.
    handleSIGHUP: false,
    handleSIGINT: false,
    handleSIGTERM: false,
  });
  const context =
    contexts.get(runsScripts) ?? browser.then((all) => all.newContext({ javaScriptEnabled: runsScripts }));
  contexts.set(runsScripts, context);
  const page = await newWindow(await context);
  await page.route(
    () => true,
    (route) => serve(route, page),
  );
  return page;
}

/** The browser knows no schemes of the program's own: a host that leads nowhere stands in for each. */
export const toBrowser = (address: string): string => address.replace(/^app:\/\/([^/]+)/, 'http://$1.localhost');
export const fromBrowser = (address: string): string => address.replace(/^http:\/\/([^/]+)\.localhost/, 'app://$1');
