/*
 * Runs whole devices against one service within a test. `startSyncService` takes each call through
 * a chosen weather to the sync and sky routes. `startSyncedDevice` holds a folder, a sign-in and
 * the page's `kept` map, which outlast the core and the page that each start makes anew. A request
 * of the page goes through `api` and `ask` to a handler in the core's `areas`, and its answer
 * comes back as a copy, in one queue with the events from `tell`. The flags `life.alive` and
 * `own.alive` decide whether a late answer still reaches anyone.
 */
import './syncedMocks';
// Loaded here: on a clock that stands still nobody can wait for it.
import '../../src/renderer/src/store/syncing';

import { onTestFinished } from 'vitest';
import { type Api, areas as areasOfApi } from '../../src/bridge/index';
import type { Operation } from '../../src/bridge/operation';
import { type Listeners, listeners } from '../../src/lib/listeners';
import { createAiSettings } from '../../src/main/ai/settings';
import { createDay } from '../../src/main/day/day';
import { momentHandlers } from '../../src/main/moments/handlers';
import { createMoments } from '../../src/main/moments/log';
import { createPreferences } from '../../src/main/preferences';
import { createHall } from '../../src/main/progression/achievements/hall';
import { createFocusCap } from '../../src/main/progression/focusCap';
import { progressionHandlers } from '../../src/main/progression/handlers';
import { logGrowth } from '../../src/main/progression/logGrowth';
import { createProgression } from '../../src/main/progression/progression';
import { timeOffHandlers } from '../../src/main/progression/timeOff/handlers';
import type { CallService, Outcome } from '../../src/main/service/contract';
import { createMarks } from '../../src/main/service/since';
import { createSettings } from '../../src/main/settings';
import { createSky } from '../../src/main/sky/sky';
import { followPower } from '../../src/main/startup/power';
import { createSync } from '../../src/main/sync/sync';
import { PomodoroEngine } from '../../src/main/timer/engine';
import { createTimerWiring } from '../../src/main/timer/wiring';
import { createTovrin, type Tovrin } from '../../src/renderer/src/store/index';
import { readPreferences } from '../../src/renderer/src/store/preferences';
import { notAnEdit } from '../../src/renderer/src/sync/notAnEdit';
import { type AccountView, accountIdentity } from '../../src/shared/account';
import type { AlarmSchedule } from '../../src/shared/alarms';
import { addDays, startOfDay, today } from '../../src/shared/days';
import type { SyncPending } from '../../src/shared/pending';
import type { Json } from '../../src/shared/read';
import type { Sender, ShellWindow } from '../../src/shell/contract';
import { skyPaths } from '../service/paths/sky';
import { syncPaths } from '../service/paths/sync';
import { createPeople, type Person, type Session } from '../service/people';
import { match, type Reply, reply } from '../service/router';
import { connect, type Life, type World, world } from './pages';
import { startStorage, temporaryFolder } from './storage';

/**
 * Whole devices in one process: the core's documents on a disk, the page's real store, and a service without a network in
 * between. All of them wait only for promises and timers: on a clock that a test moves, a run repeats to the last step.
 */

export { openWindows } from './pages';

/** The fate of a call to the service. */
export type Weather =
  | 'fine'
  | 'slow'
  | 'offline'
  | 'lost on the way'
  | 'lost on the way back'
  | 'refused'
  | 'too long'
  | 'somebody else answers';

/**
 * Spent once on the way there and once on the way back: a fine call takes 40 ms besides the work
 * of its route, a slow one 6000 ms.
 */
const LATENCY_MS = 20;
const SLOW_MS = 3000;
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
/** Calls of a program that was killed end in this. */
const forever = new Promise<never>(() => {});
/**
 * Copies through JSON, so that two sides share no object and a property that is undefined is lost,
 * as on a real wire. A bare undefined is passed on, because `JSON.parse` would throw on it.
 */
const sent = <T>(value: T): T => (value === undefined ? value : JSON.parse(JSON.stringify(value)));

/** With `live` the devices hear at once when another one has sent something. The service has a clock of its own. */
export function startSyncService({ live = false, clock = () => Date.now() } = {}) {
  const people = createPeople();
  const news = listeners<[of: Pick<Person, 'id'>, from: unknown]>();
  // The routes wait for this hook as far as they await it; the news itself goes out 20 ms after
  // the change, with the name of the device that made it, and only if the service is `live`.
  const sync = syncPaths({
    async toPerson(person, _, { origin_device: from } = {}) {
      await pause(LATENCY_MS);
      if (live) news.call(person, from);
    },
  });
  const routes = [...sync.routes, ...skyPaths().routes];
  const received: string[] = [];

  // The date header is the service's own clock in whole seconds, which lets a test have a device
  // whose clock differs from it.
  const outcomeOf = ({ status, body }: Reply): Outcome => ({
    kind: 'answer',
    ok: status < 300,
    status,
    body: sent(body),
    headers: new Headers({ date: new Date(clock()).toUTCString() }),
  });
  const lost = (sent: boolean): Outcome => ({ kind: 'no-answer', why: 'offline', sent, status: null, error: null });

  // Decides the fate of a call in the order of its way. Without a session it ends at once, with no
  // delay. The weathers that return before the route is looked up leave neither a change in the
  // service nor an entry in `received`.
  async function call(
    session: Session | null,
    weather: Weather,
    request: Parameters<CallService>[0],
  ): Promise<Outcome> {
    if (!session) return { kind: 'signed-out' };
    const { method = request.body ? 'POST' : 'GET', headers = {}, body } = request;
    const { pathname: path, searchParams: query } = new URL(request.path, 'http://service');
    const latency = weather === 'slow' ? SLOW_MS : LATENCY_MS;
    await pause(latency);
    if (weather === 'offline') return lost(false);
    // The outcome says `sent`, just as when the answer is lost on the way back. The caller cannot
    // tell the two apart, though here the service has done nothing.
    if (weather === 'lost on the way') return lost(true);
    if (weather === 'refused') return outcomeOf(reply(503));
    // Only a PUT is too long; in this weather other methods go on as in fine weather.
    if (weather === 'too long' && method === 'PUT') return outcomeOf(reply(413));
    // Status 200 makes this outcome `ok` although no route has answered, so only the body can show
    // that it is not from the service.
    if (weather === 'somebody else answers') return outcomeOf(reply(200, [Buffer.from('Log in to this network')]));
    const route = routes.find(({ pattern }) => match(pattern, method, path));
    // Noted before the route is looked for, so a path that nobody serves is in the list too and
    // then gets 404.
    received.push(`${method} ${path}`);
    const arrived = { method, path, query, headers: new Headers(headers), body: sent(body), session, params: {} };
    const answer = route ? await route.answer(arrived) : reply(404);
    await pause(latency);
    // By now the route has run. The change stays in the service while the device believes that the
    // call failed, so a repeated call meets its own earlier effect.
    if (weather === 'lost on the way back') return lost(true);
    const outcome = outcomeOf(answer);
    // A download is handed over as a list of buffers, so the body becomes its JSON bytes. Failures
    // keep their plain body.
    if (outcome.kind === 'answer' && outcome.ok && request.download)
      outcome.body = [Buffer.from(JSON.stringify(outcome.body))];
    return outcome;
  }
  return { people, sync, call, received, onNews: news.add };
}
export type SyncService = ReturnType<typeof startSyncService>;

const from = {} as Sender;
type Handler = (args: unknown, from: Sender) => unknown;

/**
 * One installation. Its core and its page can be killed, and started again on the same disk. With `isWhole` the page follows
 * all that a page follows, instead of the little that syncing needs.
 */
export function startSyncedDevice(
  service: SyncService,
  name: string,
  weather: () => Weather = () => 'fine',
  { isWhole = false } = {},
) {
  // One folder for all starts of this device: `kill` leaves it alone, and it goes when the test
  // ends.
  const { dataFolder, remove } = temporaryFolder();
  onTestFinished(remove);
  // Given to every page of this device, so its entries outlast both a kill and a change of window.
  const kept = new Map<string, string>();
  /** The sign-in, as the secret store would know it. */
  let session: Session | null = null;
  let core: ReturnType<typeof startCore>;
  let page: ReturnType<typeof openPage>;

  // Makes a core on the folder as the last one left it. `session` is read here once to open the
  // storage; the functions below read it again on each call and so follow a later sign-in.
  function startCore(life: Life) {
    const storage = startStorage({ dataFolder, identity: session?.person.email ?? null });
    const { scope, open: openDocument } = storage;
    const callService: CallService = async (request) => {
      const answer = await service.call(session, weather(), request);
      // The service has already done its part when the program dies in the meantime; only the
      // answer is dropped, by a promise that never settles.
      return life.alive ? answer : forever;
    };
    // Belongs to this start: the address counts as unconfirmed until the page asks for
    // `account.refresh` while somebody is signed in.
    const isConfirmed = { emailConfirmed: false };
    const getAccount = (): AccountView =>
      ({
        signedIn: session !== null,
        email: session?.person.email ?? '',
        id: session?.person.id,
        ...isConfirmed,
      }) as AccountView;
    const settings = createSettings({ open: openDocument });
    const deviceId = () => name;
    const markSession = createMarks({
      session: { authToken: () => session?.token ?? null },
      scope,
      // Compared anew at each call, because session and scope do not change in the same step:
      // `signIn` sets the session first, and the scope waits for `dataScope.switch`.
      ownsDocuments: () => scope.scopeMatches(accountIdentity(session?.person.email, 0), session !== null),
    });
    const cap = createFocusCap(storage.app);
    const moments = createMoments({ openDocument });
    const progression = createProgression({ openDocument, settings, scope, cap });
    logGrowth(progression, moments);
    const hall = createHall(progression);
    const sky = createSky({
      callService,
      markSession,
      openDocument,
      scope,
      settings,
      moments,
      hall,
      installId: () => name,
      isClean: () => true,
      invalidateCache() {},
    });
    // The day knows only the progression it is given. This version, put over the original method
    // below, lets the sky hear of a new day as well.
    const noteDayRollover = () => {
      progression.noteDayRollover();
      sky.noteDayRollover();
    };
    const day = createDay({
      ...storage,
      openDocument,
      settings,
      progression: { ...progression, noteDayRollover },
      deviceId,
    });
    const sync = createSync({
      callService,
      markSession,
      invalidateCache() {},
      account: { getAccount },
      scope,
      settings,
      history: day.history,
      countedTime: day.countedTime,
      ledger: day.ledger,
      skies: sky,
      deviceId,
      progression,
      cap,
    });
    let config = { focus: 25 };
    const preferences = createPreferences({
      settings,
      engine: { getConfig: () => config, setConfig: (next: typeof config) => (config = next) } as never,
      system: { opensAtLogin: () => false, setOpensAtLogin() {} },
    });
    const ai = createAiSettings({ ...storage, openDocument });
    const engine = new PomodoroEngine();
    // While the first core starts there is no page yet, so telling gives false. In a later start
    // `page` is still the killed one, which gives false too.
    const windows = {
      get: () => ({}) as ShellWindow,
      tellMain: <O extends Operation<'event'>>(event: O, ...news: unknown[]) => page?.tell(event, news) ?? false,
      mainListens: () => page?.own.alive ?? false,
      onMainReady: () => () => {},
    };
    const alarms: { schedule?: AlarmSchedule } = {};
    const nothing = { ok: false, status: 404 };
    const lock = { otherDeviceLocked: false, otherSessionId: null };
    const timer = createTimerWiring({
      ...storage,
      openDocument,
      engine,
      windows,
      handshakes: { hears: async () => true },
      notify() {},
      mt: String as never,
      settings,
      cap,
      progression,
      moments,
      focusLock: { current: async () => lock, claim: async () => undefined, release: async () => undefined },
      focusStartRefused: () => false,
    });
    // Nothing here calls `others`: unlocking and shutting down can be listened to but do not
    // happen. The other two are called by `sleep` and `resume`.
    const [suspend, resume, others] = [listeners(), listeners(), listeners()];
    const power = { onSuspend: suspend.add, onResume: resume.add, onUnlock: others.add, onShutdown: others.add };
    followPower({ power, windows, timer: engine });
    // The names are those under which a page finds them in its `api`. A handler gets all arguments
    // as one array and then the sender, which is why the small ones here take their first argument
    // apart.
    const areas: Record<string, Record<string, Handler>> = {
      ...day.handlers,
      ...sky.handlers,
      ...preferences,
      progression: progressionHandlers({ progression, moments, deviceId }),
      timeOff: timeOffHandlers({ progression, templates: day.templates, scope }),
      moments: momentHandlers({ moments, settings, takeBack: sky.removeMoment }),
      sync,
      timer: timer.handlers,
      scheduledNotifier: { set: ([schedule]: [AlarmSchedule]) => Object.assign(alarms, { schedule }) },
      focusLock: { claim: () => ({ ok: true, sessionId: 1 }), current: () => lock, deviceId },
      window: { isShown: () => true },
      music: { catalog: () => nothing },
      backgrounds: { catalog: () => nothing, journey: () => nothing },
      ai: {
        getSettings: ai.getSettings,
        setSettings: ([patch]: [object]) => ai.setSettings(patch),
        complete: ([{ feature }]: [{ feature: string }]) => ({ text: feature, usedFallback: false }),
      },
      account: {
        get: getAccount,
        refresh() {
          isConfirmed.emailConfirmed = session !== null;
          return getAccount();
        },
        getCustomization: () => ({ ok: false }),
        activeDevice: () => ({ currentTokenId: null, activeTokenId: null }),
      },
      dataScope: {
        switch: (args: [string | null, boolean]) => scope.switchScope(...args),
        ready: scope.markScopeReady,
      },
    } as never;
    // The steps of a start.
    progression.registerDay();
    // Not awaited, since `startCore` has to return its core in the same step; what the sky does
    // later overlaps with the steps below.
    void sky.registerDay();
    day.rollOver();
    timer.recoverFocusCheckpoint();
    noteDayRollover();
    timer.wireEngine();
    return {
      life,
      areas,
      scope,
      progression,
      day: day.handlers,
      ledger: day.ledger,
      getAccount,
      alarms,
      stopInTray: timer.stop,
      suspend,
      resume,
    };
  }

  // Makes a page with a store and a bridge of its own on the core of this moment. It holds on to
  // that core's `life` and `areas`, so after a new start an old page does not reach the new core.
  function openPage() {
    const { life, areas } = core;
    const own = { kept, alive: true, events: new EventTarget() } as World;
    let last: Promise<void> = Promise.resolve();
    /** Each answer is an event of its own: all that it leads to at once happens before the next. */
    const inTurn = (): Promise<void> => {
      // The caller waits for the turn before its own, and the next caller for fifty promise steps
      // after that. If two answers are ready together, the first goes on at once and the second
      // only when those steps are over.
      const turn = last;
      last = turn.then(async () => {
        for (let step = 0; step < 50; step += 1) await null;
      });
      return turn;
    };
    /** As a bridge does: everything arrives in order, and as a copy. */
    const ask =
      (area: string, operation: string) =>
      async (...args: unknown[]) => {
        const arguments_ = sent(args);
        // Even a handler that answers at once runs after the caller's current step, as it would
        // across processes.
        await null;
        if (!life.alive) return forever;
        // An area or operation that the core here lacks answers undefined instead of failing.
        // Before the handler only the core's life is checked, so a call from a page that has since
        // closed still takes effect; its answer is then dropped.
        const answer = sent(await world.run(life, () => areas[area]?.[operation]?.(arguments_, from)));
        await inTurn();
        return own.alive ? answer : forever;
      };
    const heard = new Map<string, Listeners<unknown[]>>();
    const listenTo =
      ({ channel }: Operation) =>
      (listener: (...news: unknown[]) => void) => {
        const members = heard.get(channel) ?? listeners();
        heard.set(channel, members);
        return members.add(listener);
      };
    /** In order with the answers. */
    function tell({ channel }: Operation, news: unknown[]): boolean {
      // Copied now and not when its turn comes, so that later changes to the object do not alter
      // what the page hears.
      const copy = sent(news);
      void inTurn().then(() => own.alive && world.run(own, () => heard.get(channel)?.call(...copy)));
      // Tells whether the page is alive at this moment, not whether anybody listens on the
      // channel.
      return own.alive;
    }
    const area = (name: string) => {
      const declared: Partial<Record<string, Operation>> = areasOfApi[name as keyof typeof areasOfApi];
      return new Proxy(
        {},
        {
          get(_, operation) {
            const known = declared[String(operation)];
            // Looked at before the declared events: these listeners are gathered in `savers`,
            // which `quit` calls directly and without a turn in the queue.
            if (operation === 'onFlushSaves') return savers.add;
            return known?.kind === 'event' ? listenTo(known) : ask(name, String(operation));
          },
        },
      );
    };
    const savers = listeners();
    const found = new Map<string, object>();
    own.api = new Proxy({} as Api, {
      get(_, name) {
        // Kept after the first look, so that `api.prefs` is the same object each time. The
        // functions taken from it are made anew at each look.
        const known = found.get(String(name)) ?? area(String(name));
        found.set(String(name), known);
        return known;
      },
    });
    const run = <T>(what: (state: Tovrin, api: Api) => T): T => world.run(own, () => what(store.getState(), own.api));
    // Comes after `own.api` is set, so the store is made in a world that already has its bridge.
    own.store = world.run(own, createTovrin);
    const { store } = own;
    if (isWhole) run(connect);
    else run(follow);
    /** The documents alone. */
    function follow(state: Tovrin, api: Api): void {
      // `hydrated` is set last: if one of the steps fails, the store does not count as loaded,
      // while `begin` goes on all the same.
      const read = async () => {
        const stored = await api.prefs.get();
        notAnEdit(() => store.setState(readPreferences(stored)));
        await state.checkDayRollover();
        await state.loadLists();
        await state.loadNudges();
        store.setState({ hydrated: true });
      };
      const begin = async () => {
        await Promise.allSettled([
          read(),
          api.progression.get().then((progression) => store.setState({ progression })),
        ]);
        // The account comes after the documents have been read, or have failed to be, and is then
        // refreshed, which confirms the address.
        await state.setAccount(await api.account.get());
        await state.refreshAccount();
      };
      // Waits until five seconds after the next midnight in the zone of the store: 65 seconds when
      // it is 23:59:00 there. Zone and day are read anew each time, and `finally` sets the next
      // timer even if the check fails.
      const turnAtMidnight = () => {
        const { tz, checkDayRollover } = store.getState();
        const midnight = startOfDay(addDays(today(tz), 1), tz);
        setTimeout(() => void checkDayRollover().finally(turnAtMidnight), midnight + 5000 - Date.now());
      };
      state.beginTodayLoad();
      void begin();
      turnAtMidnight();
    }
    return { own, store, run, tell, savers };
  }

  // The core comes first, because `openPage` reads it. Each start has a new `life`, so whatever
  // the last one left running still sees its own as ended.
  function start(): void {
    const life = { alive: true };
    core = world.run(life, () => startCore(life));
    page = openPage();
  }
  // Nothing is flushed or tidied up. Both flags fall in the same step, so no answer can slip
  // through between the core and the page.
  function kill(): void {
    core.life.alive = false;
    page.own.alive = false;
  }
  start();
  onTestFinished(
    service.onNews(({ id }, from) => {
      // A device does not react to its own changes, and one that is off or signed in as somebody
      // else does not react at all.
      if (core.life.alive && session?.person.id === id && from !== name) page.run((state) => void state.syncNow());
    }),
  );

  return {
    name,
    /** Does something as the page would. */
    run: <T>(what: (state: Tovrin, api: Api) => T): T => page.run(what),
    // Looks up `page` at each call, so a test that keeps this function gets the store of the
    // newest page.
    state: () => page.store.getState(),
    store: () => page.store,
    core: () => core,
    // Compares the objects themselves, so it needs the very `Person` that signed in; null asks
    // whether nobody has.
    isSignedInAs: (person: Person | null) => (session?.person ?? null) === person,
    person: () => session?.person ?? null,
    isOn: () => core.life.alive,
    /** Whether the documents in use are this person's. */
    isShowing: (person: Person) => core.scope.scopeMatches(person.email, true),
    growth: () => sent(core.progression.getRaw()) as unknown as Json,
    ledger: () => core.day.syncPending.get([], from) as SyncPending,
    kill,
    start,
    /** The page gives way to that of another window. */
    changeWindow(): void {
      // Comes first, so that what the old page still had to save is on its way before the new one
      // begins to read.
      page.run((state) => state.flushPendingPersist());
      // Its sent calls still arrive.
      const old = page.own;
      queueMicrotask(() => {
        old.alive = false;
      });
      // From here on the core's events go to the new page, though the old one lives until the
      // microtask above.
      page = openPage();
    },
    async signIn(person: Person | null): Promise<void> {
      // Set before the page hears of it, because the core's answer to `refresh` is made from this
      // variable. With null the device is signed out.
      session = person && service.people.signIn(person, name);
      await page.run(async (state, api) => {
        // Asked before `setAccount`, so that the answer describes the disk as it was before this
        // sign-in.
        const usedDesktopBefore = core.scope.scopeHasData(person?.email ?? '');
        const refreshed = await api.account.refresh();
        await state.setAccount({ ...refreshed, usedDesktopBefore });
      });
    },
    /** The user quits the program. */
    quit(): void {
      // The savers run now and the kill follows 100 ms later. A single fine call of 40 ms can
      // still be answered in that time, a slow one cannot.
      page.run(page.savers.call);
      setTimeout(kill, 100);
    },
    /** Until it wakes, the computer does nothing. */
    sleep(): void {
      // The suspend listeners run before the lists exist, so their work still belongs to the time
      // awake.
      world.run(core.life, core.suspend.call);
      for (const life of [core.life, page.own]) life.late = [];
    },
    /** What is late comes at once, and the desktop's word of it sooner or later. */
    awake(): void {
      for (const life of [core.life, page.own]) {
        const { late = [] } = life;
        // Taken away before the runs, so that they find the device awake. The core's late work
        // comes before the page's.
        life.late = undefined;
        for (const run of late) run();
      }
    },
    // Apart from `awake`, so that a test can choose how long after the late timers this word
    // arrives, or leave it out.
    resume: () => world.run(core.life, core.resume.call),
    /** The user touches the window, which has been open all the time. */
    touch: () => page.run(() => void page.own.events.dispatchEvent(new Event('pointermove'))),
    /** The user comes back to the window. */
    wake: () =>
      page.run((state) => {
        void state.checkDayRollover().catch(() => undefined);
        state.requestWake();
      }),
  };
}
export type SyncedDevice = ReturnType<typeof startSyncedDevice>;
