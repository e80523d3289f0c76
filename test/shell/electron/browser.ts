import { type BrowserContext, chromium, type Page, type Route } from 'playwright-core';
import { browserPath, debugPort } from './setting';

/** The switches of the command line that the program adds. */
export const switches: string[] = debugPort ? [`--remote-debugging-port=${debugPort}`] : [];

/** A page asks for something: a window's own, when it is known whose it is. */
export type Serve = (route: Route, page: Page) => Promise<void>;

let browser: ReturnType<typeof chromium.launch> | undefined;
const contexts = new Map<boolean, Promise<BrowserContext>>();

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
  const page = await (await context).newPage();
  await page.route(
    () => true,
    (route) => serve(route, page),
  );
  return page;
}

/** The browser knows no schemes of the program's own: a host that leads nowhere stands in for each. */
export const toBrowser = (address: string): string => address.replace(/^app:\/\/([^/]+)/, 'http://$1.localhost');
export const fromBrowser = (address: string): string => address.replace(/^http:\/\/([^/]+)\.localhost/, 'app://$1');
