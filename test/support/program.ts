/*
 * Starts the core on a pretend desktop, joins it to a page's bridge within the same process, and
 * then loads the store on top. Requests go from the bridge straight to the core's server, and
 * events come back through the window's `send` to listeners kept by channel. The order matters:
 * the globals must stand before the store's modules are loaded.
 */
import './navigator';

import { onTestFinished, vi } from 'vitest';
import { createPageGlobals, type PageTransport } from '../../src/bridge/page';
import { type Listeners, listeners } from '../../src/lib/listeners';
import type { Person } from '../service/people';
import type { StandIn } from '../service/service';
import { startWholeCore } from './core';
import { from } from './windows';

/**
 * The whole core, which reaches this service over HTTP, and on its bridge the real store with what tells friends of the
 * timer. `network` pulls the cable; a program that has quit says nothing more.
 */
export async function startProgram({ address }: StandIn) {
  let hasQuit = false;
  const { desktop, server, window } = await startWholeCore(({ app, system }) => {
    // Taken before it is replaced, or the new `quit` would call itself.
    const { quit } = app;
    app.quit = () => {
      quit();
      // A quit that somebody held leaves `ended` false, and the program keeps its network.
      hasQuit = desktop.ended;
    };
    system.fetch = async (url, request) => {
      // The same error as Node's `fetch` gives when it cannot connect, so the core takes its usual
      // path for a lost network.
      if (hasQuit || !system.online()) throw new TypeError('fetch failed');
      return fetch(String(url).replace(/^https:..[^/]+/, address), request);
    };
  });

  const news = new Map<string, Listeners<unknown[]>>();
  const on: PageTransport['on'] = (channel, listener) => {
    const heard = news.get(channel) ?? listeners();
    news.set(channel, heard);
    return heard.add(listener);
  };
  window.page.send = (channel, ...payload) => {
    // An event on a channel that nobody listens to is dropped, yet counts as sent.
    news.get(channel)?.call(...payload);
    return true;
  };
  const sender = from(window);
  const { api, startup } = createPageGlobals(
    {
      on,
      request: (channel, args) => server.request(channel, args, sender),
      notice: (channel, args) => server.notice(channel, args, sender),
      blocking: (channel, args) => server.blocking(channel, args, sender),
    },
    { platform: 'linux', macAppStore: false, safe: false, qa: false, theme: null, lang: 'en', keptAt: 0 },
  );
  vi.stubGlobal('window', Object.assign(globalThis, { api, startup }));
  // Makes the imports below evaluate their modules anew, so a second start in one test file gets a
  // store of its own.
  vi.resetModules();
  window.page.finishLoading();
  startup.ready();

  const { useTovrin } = await import('../../src/renderer/src/store/index');
  const { catchUpCofocus } = await import('../../src/renderer/src/store/cofocus');
  const { openCofocus } = await import('../../src/renderer/src/store/connect/cofocus');
  const { followTimer } = await import('../../src/renderer/src/store/connect/timer');
  onTestFinished(followTimer(() => {}));
  const state = useTovrin.getState;
  return {
    api,
    desktop,
    state,
    network: (on: boolean) => desktop.desk.act({ do: 'switch', which: 'online', on }),
    async signIn({ email, password }: Person) {
      const { account } = await api.account.signIn(email, password);
      // The account is put in the store before `openCofocus` runs, and what that returns is called
      // when the test ends.
      useTovrin.setState({ account });
      onTestFinished(openCofocus());
    },
    /** What a page asks when its live connection opens again. */
    catchUp: () => Promise.all([state().checkLock(), catchUpCofocus()]),
  };
}
