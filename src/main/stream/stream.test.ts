import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createDiscord } from '../../../test/service/discord';
import type { Preferences } from '../../shared/settings';
import { createLanguage } from '../language';
import type { Row } from '../service/forward';
import { createSeat } from '../social/seat';
import { PomodoroEngine } from '../timer/engine';
import { createDiscordPresence } from './discord';
import { connectDiscord } from './discordSocket';
import { createOverlay } from './overlay';
import { startOverlayServer } from './overlayServer';
import { createPlan } from './plan';
import { pickRoomScene } from './scene';
import { createStatusSharing } from './status';
import { createTimerWatch } from './watch';

const MINUTE = 60_000;

beforeEach(
  () =>
    void vi.useFakeTimers({
      toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance'],
    }),
);
afterEach(() => void vi.useRealTimers());

function startStream(prefs: Preferences = {}) {
  const engine = new PomodoroEngine();
  const preferences = {
    read: () => prefs,
    isFound: () => true,
    save(changed: Preferences) {
      prefs = { ...prefs, ...changed };
    },
  };
  return { engine, preferences, plan: createPlan({ preferences, engine }), watch: createTimerWatch({ engine }) };
}

test('the service hears of a focus when it begins and when it is over, and again what did not arrive', async () => {
  const { engine, plan, watch } = startStream();
  const sent: [at: number, status: unknown][] = [];
  let fails: number | false = false;
  let isSame = true;
  let enabled = true;
  let began = Date.now();
  const run = async ({ method, body }: Row) => {
    if (method === 'GET') return { enabled };
    sent.push([(Date.now() - began) / 1000, (body as { kind: unknown }).kind]);
    if (fails) throw new Error(`HTTP${fails}::`);
    return {};
  };
  const mark = () => ({ token: 'one', sameToken: () => isSame, sameUser: () => isSame, ownDocuments: () => isSame });
  let isBusyElsewhere = false;
  const sharing = createStatusSharing({
    ...{ forward: { run } as never, markSession: mark, watch, plan },
    isBusyElsewhere: async () => isBusyElsewhere,
    streamSeat: createSeat({ forward: { run }, markSession: mark }),
  });
  // The user goes on at another device, which takes a moment: that they do nothing here is not for chat.
  await sharing.sync();
  await vi.advanceTimersByTimeAsync(500);
  isBusyElsewhere = true;
  await vi.advanceTimersByTimeAsync(5000);
  expect(sent).toEqual([]);
  isBusyElsewhere = false;
  began = Date.now() + 2000;
  await sharing.sync();
  await vi.advanceTimersByTimeAsync(2000);
  expect(sent.splice(0)).toEqual([[0, null]]);

  plan.set({ blocks: 4, focus: 25, brk: 5 });
  await vi.advanceTimersByTimeAsync(10_000);
  sent.length = 0;
  engine.startFocus(25);
  await vi.advanceTimersByTimeAsync(25 * MINUTE + 10_000);
  expect(sent.splice(0)).toEqual([
    [10, 'focus'],
    [1512, null],
  ]);

  fails = 503;
  engine.startBreak(5);
  await vi.advanceTimersByTimeAsync(2 * MINUTE);
  expect(sent.splice(0).map(([at]) => at)).toEqual([1520, 1580, 1640]);
  // One that the service does not want is not said again.
  fails = 403;
  await vi.advanceTimersByTimeAsync(2 * MINUTE);
  expect(sent.splice(0).map(([at]) => at)).toEqual([1700]);
  fails = false;

  // For somebody else it shares nothing, not even what was still to be said.
  isSame = false;
  engine.cancel();
  await vi.advanceTimersByTimeAsync(2 * MINUTE);
  expect(sent).toEqual([]);
  isSame = true;
  enabled = false;
  await sharing.sync();
  engine.startFocus(5);
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect(sent).toEqual([]);
});

test('the picture shows the plan and the room only to whoever has its address', async () => {
  vi.useRealTimers();
  const pages = mkdtempSync(join(tmpdir(), 'pages-'));
  mkdirSync(join(pages, 'assets'));
  writeFileSync(join(pages, 'overlay.html'), '<p>here</p>');
  writeFileSync(join(pages, 'assets', 'a.js'), '1');
  const { engine, preferences, plan } = startStream({ overlayPort: 0 });
  const texts = mkdtempSync(join(tmpdir(), 'texts-'));
  const language = createLanguage({ settings: null as never, locale: () => 'en', texts });
  const { handlers, react } = createOverlay({
    preferences,
    plan,
    engine,
    language,
    pages,
    windows: { tellMain: () => true },
  });
  const { status, setEnabled, newUrl, scene, setPlan } = handlers;
  const page = {} as never;
  expect(await status([], page)).toMatchObject({ enabled: false, running: false, port: 0, viewers: 0, plan: null });

  // Two presses and a change of mind leave one port at most.
  const [, , on] = await Promise.all([setEnabled([true], page), setEnabled([false], page), setEnabled([true], page)]);
  expect(on).toMatchObject({ enabled: true, running: true, error: null });
  const { port, urls } = on;
  const get = (path: string, headers = {}, method = 'GET') =>
    new Promise<[number | undefined, string]>((resolve, reject) => {
      const asked = request({ port, path, method, headers: { host: `127.0.0.1:${port}`, ...headers } }, (response) => {
        let body = '';
        response.on('data', (more) => {
          body += more;
        });
        response.on('end', () => resolve([response.statusCode, body]));
      });
      asked.on('error', reject).end();
    });
  const address = new URL(urls.pet);
  expect(await get(address.pathname + address.search)).toEqual([200, '<p>here</p>']);
  expect(await get('/overlay?k=wrong')).toEqual([403, 'Forbidden']);
  expect(await get(address.pathname + address.search, { host: 'evil.example' })).toEqual([403, 'Forbidden']);
  expect(await get('/assets/a.js')).toEqual([200, '1']);
  expect(await get('/assets/..%2foverlay.html')).toEqual([404, 'Not found']);
  expect(await get('/overlay', {}, 'POST')).toEqual([405, 'Method not allowed']);

  const frames: { lang: string; labels: object; count: number; react: unknown }[] = [];
  let isOver = false;
  request({ port, path: `/overlay/events${address.search}`, headers: { host: `127.0.0.1:${port}` } }, (response) => {
    response.on('data', (more) => {
      for (const [, frame] of String(more).matchAll(/^data: (.*)$/gm)) frames.push(JSON.parse(frame ?? ''));
    });
    response.on('end', () => {
      isOver = true;
    });
  }).end();
  await vi.waitFor(() => expect(frames).toHaveLength(1));
  await setPlan([{ blocks: '4', focus: 50, brk: 10 }], page);
  await setPlan([{ blocks: 25, focus: 50, brk: 10 }], page);
  scene([{ look: {}, room: { name: 'Early birds', count: 2 }, members: [{ k: 1 }], count: 2 }], page);
  react('raid');
  await vi.waitFor(() => expect(frames.at(-1)?.react).toEqual({ kind: 'raid', seq: 1 }));
  expect(frames.at(-1)?.labels).toMatchObject({ plan: '1 of 4 · 50/10', room: 'Early birds · 2 focusing now' });
  expect(await status([], page)).toMatchObject({ viewers: 1 });
  writeFileSync(join(texts, 'nl.json'), '{"overlay.plan":"{n} van {total} · {focus}/{brk}"}');
  language.setLang('nl');
  await vi.waitFor(() => expect(frames.at(-1)).toMatchObject({ lang: 'nl', labels: { plan: '1 van 4 · 50/10' } }));

  const renewed = await newUrl([], page);
  await vi.waitFor(() => expect(isOver).toBe(true));
  expect(renewed.urls.pet).not.toBe(urls.pet);
  const taken = createOverlay({
    ...{ engine, language, pages, plan },
    preferences: { ...preferences, read: () => ({ ...preferences.read(), overlayPort: port }) },
    windows: { tellMain: () => true },
  });
  expect(await taken.handlers.setEnabled([true], page)).toMatchObject({ running: false, error: 'in-use', port });
  await setEnabled([false], page);
  await expect(get('/assets/a.js')).rejects.toThrow();
});

test('a picture that nobody reads for a while is the newest when they read again', async () => {
  vi.useRealTimers();
  let nth = 0;
  const payload = () => ({ nth, people: 'x'.repeat(10_000) });
  const server = await startOverlayServer({ port: 0, token: () => 'key', payload, pages: '' });
  const client = connect(server.port, '127.0.0.1');
  client.write(`GET /overlay/events?k=key HTTP/1.1\r\nHost: 127.0.0.1:${server.port}\r\n\r\n`);
  await vi.waitFor(() => expect(server.clients()).toBe(1));
  const FRAMES = 3000;
  for (nth = 1; nth <= FRAMES; nth += 1) {
    server.push();
    await new Promise(setImmediate);
  }
  const seen: number[] = [];
  client.on('data', (part) => {
    for (const [, at] of String(part).matchAll(/"nth":(\d+)/g)) seen.push(Number(at));
  });
  await vi.waitFor(() => expect(seen.at(-1)).toBe(nth));
  expect(seen.length).toBeLessThan(FRAMES);
  client.destroy();
  await server.stop();
});

test('what pages say of a room is taken as it should be, or left out', () => {
  const member = (k: unknown, name: unknown = null) => ({
    k,
    name,
    look: { color: 'mint', eyes: 'x'.repeat(41), bad: '1' },
  });
  const scene = pickRoomScene(
    {
      members: [member('3'), member(2.5, '  Ada  '), member(-4), 7],
      more: 3,
      goal: { current: 9, goal: 0.4 },
      sky: { stars: 0 },
      stage: 'room',
    },
    false,
  );
  expect(scene).toEqual({
    members: [
      { k: 3, name: 'Ada', look: { color: 'mint' } },
      { k: 0, name: null, look: { color: 'mint' } },
    ],
    more: 3,
    count: 2,
    goal: null,
    sky: { stars: 0 },
    stage: 'list',
  });
  expect(pickRoomScene({ members: [member('no')], count: 5 }, undefined)).toMatchObject({ count: 0, stage: 'room' });
});

test('Discord shows the focus, comes back after it was closed, and is left in order', async () => {
  vi.useRealTimers();
  const place = join(mkdtempSync(join(tmpdir(), 'discord-')), 'socket');
  const path = process.platform === 'win32' ? join('\\\\?\\pipe', place) : place;
  const discord = createDiscord();
  await discord.open(path);
  const shown = () => discord.heard.map((activity) => activity?.details ?? null);
  const { engine, watch } = startStream();
  const closed = vi.fn();
  const presence = createDiscordPresence({
    watch,
    offered: true,
    connect: (onClose) =>
      connectDiscord('id', [`${path}-none`, path], () => {
        closed();
        onClose();
      }),
  });
  presence.setEnabled(true);
  presence.setEnabled(true);
  await vi.waitFor(() => expect(shown()).toEqual([null]));
  engine.startFocus(25);
  engine.pause();
  await vi.waitFor(() => expect(shown().slice(1)).toEqual(['Focusing', 'Focusing (paused)']));
  presence.shutdown();
  await vi.waitFor(() => expect(shown().slice(3)).toEqual([null]));
  presence.setEnabled(true);
  await vi.waitFor(() => expect(shown().slice(4)).toEqual(['Focusing (paused)']));
  discord.close();
  await vi.waitFor(() => expect(closed).toHaveBeenCalledOnce());
  presence.shutdown();
  engine.cancel();
});
