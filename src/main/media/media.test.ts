/*
 * Drives the handlers for music and pictures against a test service and a data folder on the disk,
 * with a hidden window as the player. Each test builds its own set with `start`, then makes the
 * service fail, wait or vanish. What counts is the answer a page gets, the files left in the
 * folders and the messages told to each window.
 */
import { existsSync, readdirSync, writeFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { reply } from '../../../test/service/router';
import { connect, startService } from '../../../test/support/service';
import { from, windowParts } from '../../../test/support/windows';
import { music as bridge } from '../../bridge/music';
import { listeners } from '../../lib/listeners';
import type { PlayerState } from '../../shared/media/player';
import { createMedia } from './media';

const FIRE = 11;

async function start({ signedIn = true } = {}) {
  const service = await startService();
  const session = signedIn ? service.people.signIn(service.people.ada) : null;
  const connection = connect(service, { session });
  const { scope } = connection.storage;
  // Takes the place of the account: `signOut` only calls these listeners with false. The token and
  // the scope stay as they were, so a test that needs those changed does it by hand.
  const signIns = listeners<[boolean]>();
  const parts = windowParts();
  const media = createMedia({
    ...connection,
    ...parts,
    scope,
    account: { onSignIn: signIns.add },
    telemetry: { installId: () => 'this-installation' },
  });
  const player = parts.shell.windows.open({
    title: '',
    look: 'hidden',
    background: '#000000',
    bounds: { width: 1, height: 1 },
    content: { html: '' },
    inspector: false,
  }) as ReturnType<typeof parts.newest>;
  parts.windows.set('player', player);
  const { music, backgrounds } = media.handlers;
  const sender = from(player);

  // Loads first, because `read` never asks the service: it finds only what `load` has left on the
  // disk or in memory. Each offset grows by the length of the piece before, so 300 000 bytes would
  // come as 262 144 and 37 856. A missing or empty piece before the end gives null, which also
  // keeps the loop from running forever.
  async function bytesOf(id: number, version?: string): Promise<Buffer | null> {
    const loaded = await music.load([id, version], sender);
    if (!loaded.ok) return null;
    const pieces: Uint8Array[] = [];
    for (let at = 0; at < loaded.size; at += pieces.at(-1)?.length ?? 0) {
      const piece = await music.read([id, version, at], sender);
      if (!piece?.length) return null;
      pieces.push(piece);
    }
    return Buffer.concat(pieces);
  }
  // A purge removes the folder itself, so a folder that is not there counts as empty.
  const files = (folder: string) => (existsSync(scope.resolve(folder)) ? readdirSync(scope.resolve(folder)) : []);
  const ask = <A extends unknown[], R>(handler: (args: A, from: typeof sender) => R, ...args: A) =>
    handler(args, sender);
  return {
    ...parts,
    service,
    media,
    music,
    backgrounds,
    scope,
    player,
    sender,
    ask,
    bytesOf,
    files,
    held: connection.held,
    signOut: () => signIns.call(false),
  };
}

const STREAM = `GET /api/music/tracks/${FIRE}/stream` as const;

test('a track is fetched once for all who ask, and plays without a network from then on', async () => {
  const { service, music, ask, bytesOf, files, player } = await start();
  // Both calls have the same path and version, hence the same key among the downloads under way:
  // the second joins the first, and one request goes out.
  const [bytes] = await Promise.all([bytesOf(FIRE, 'a-1'), ask(music.ensure, FIRE, 'a-1')]);
  const [request, ...more] = service.received(STREAM);
  expect([bytes?.subarray(0, 4).toString(), more.length]).toEqual(['RIFF', 0]);
  expect(request?.headers.get('x-tovrin-install')).toBe('this-installation');
  // The version 'a-1' has become 'a1', since a file name is read back only with letters and digits
  // in its version. The ending follows from the type the service sent.
  expect([files('music-cache'), ask(music.cached)]).toEqual([[`${FIRE}__a1.wav`], { [FIRE]: ['a1'] }]);
  const heard = player.page.told.map(([, progress]) => progress as { received: number; total: number });
  expect(heard.at(-1)).toEqual({ trackId: FIRE, received: bytes?.length, total: bytes?.length });

  service.setGone(true);
  // 'a1' comes from the disk without a request. 'b2' is not there and has to be asked for, and no
  // answer at all is status 0.
  expect((await bytesOf(FIRE, 'a1'))?.equals(bytes as Buffer)).toBe(true);
  expect(await ask(music.load, FIRE, 'b2')).toEqual({ ok: false, status: 0 });
  service.setGone(false);
  await ask(music.ensure, FIRE, 'b2');
  // One file is kept for each id: the download of 'b2' removes 'a1' just before its own file gets
  // its final name.
  expect(files('music-cache')).toEqual([`${FIRE}__b2.wav`]);
  // What is no list counts as an empty one, so no id is spared and every track goes.
  ask(music.reconcile, 'nonsense' as never);
  expect(files('music-cache')).toEqual([]);
});

test('what finds no room on the disk plays all the same; half a file, or one that is not to be had, is none', async () => {
  const { service, scope, bytesOf, files, ask, music } = await start();
  service.fail(STREAM, { cut: 'while-answering' }, 1);
  // A body that breaks off is no answer, so the download ends before anything is written.
  expect([await bytesOf(FIRE, 'a1'), files('music-cache')]).toEqual([null, []]);
  expect(await ask(music.load, 12, 'a1')).toEqual({ ok: false, status: 403 });

  // Where the folder would be, nothing can be written.
  writeFileSync(scope.resolve('music-cache'), '');
  // The folder cannot be made, so the track is held in memory and found there under '11/a1'. Being
  // longer than one piece of 262 144 bytes, it also shows that later offsets are read rightly from
  // memory.
  expect((await bytesOf(FIRE, 'a1'))?.length).toBeGreaterThan(300_000);
});

test('what arrives after a change of user is kept for nobody', async () => {
  const { service, scope, held, bytesOf, files, ask, music } = await start();
  const letGo = service.hold(STREAM);
  const track = bytesOf(FIRE, 'a1');
  const catalogue = ask(music.catalog);
  // The user may change only once the request has arrived: by then the download has marked the
  // session it began in, and the change falls between request and answer.
  await expect.poll(() => service.received(STREAM).length).toBe(1);
  scope.switchScope('ben@example.org', true);
  held.token = null;
  letGo();
  // Who asked still gets the track, from memory. Only the writing depends on the session being the
  // same.
  expect((await track)?.length).toBeGreaterThan(300_000);
  expect(await catalogue).toMatchObject({ ok: true });
  expect([files('music-cache'), existsSync(scope.resolve('music-catalog.json'))]).toEqual([[], false]);
});

// No answer is status 0 and reads as 'offline'. A 500 reads as 'unavailable', and so does a
// catalogue without tracks, which is rejected and counted as 502. A 401 is below 500, so the kept
// copy is not even looked at.
test.each([
  ['no answer', { cut: 'before-reading' }, { ok: true, cached: 'offline' }],
  ['a server that fails', { answer: { status: 500 } }, { ok: true, cached: 'unavailable' }],
  ['nonsense', { answer: { status: 200, body: { tracks: [] } } }, { ok: true, cached: 'unavailable' }],
  ['a refusal', { answer: reply(401) }, { ok: false, status: 401 }],
] as const)('after %s the kept catalogue is offered, except to who was refused', async (_, fault, expected) => {
  const { service, ask, music, scope } = await start();
  // This good answer writes the copy that the fault then falls back on.
  expect(await ask(music.catalog)).toMatchObject({ ok: true, data: { tracks: { length: 12 } } });
  service.fail('GET /api/music/catalog', fault);
  expect(await ask(music.catalog)).toMatchObject(expected);
  // A torn copy cannot be read as a catalogue, so nothing is left to offer and the failure itself
  // is the answer.
  writeFileSync(scope.resolve('music-catalog.json'), '{"tra');
  expect(await ask(music.catalog)).toMatchObject({ ok: false });
});

test('only pictures are kept as pictures, and one that was damaged is fetched anew', async () => {
  const { service, ask, backgrounds, files, scope, signOut } = await start();
  const path = 'GET /api/backgrounds/1/image';
  // The header promises a picture, but the first bytes decide: the answer turns into a 502 and no
  // file is made.
  const page = new TextEncoder().encode('<html>Please sign in to this network</html>');
  service.fail(path, { answer: { status: 200, body: page, headers: { 'content-type': 'image/png' } } }, 1);
  expect(await ask(backgrounds.imageResult, 1, 'v1')).toEqual({ ok: false, status: 502 });
  expect(files('bg-cache')).toEqual([]);

  const url = await ask(backgrounds.image, 1, 'v1');
  expect([url?.slice(0, 26), files('bg-cache')]).toEqual(['data:image/svg+xml;base64,', ['1__v1.svg']]);
  // What lies on the disk has to pass the same check as what arrives. When it does not, it counts
  // as not there and is downloaded again.
  writeFileSync(`${scope.resolve('bg-cache')}/1__v1.svg`, '');
  expect(await ask(backgrounds.image, 1, 'v1')).toBe(url);
  await ask(backgrounds.image, 2, '');
  expect(files('bg-cache')).toEqual(['1__v1.svg']);

  // Puts a catalogue on the disk first, or its absence after the sign-out would prove nothing.
  await ask(backgrounds.catalog);
  signOut();
  expect([files('bg-cache'), existsSync(scope.resolve('bg-catalog.json'))]).toEqual([[], false]);
});

test('who waits long for a catalogue gets the one that was kept, and the next time the new one', async () => {
  const { service, music, ask } = await start();
  expect(await ask(music.catalog)).not.toHaveProperty('cached');
  // Held beyond the 3000 ms a page waits, so the timer wins the race and the kept copy is handed
  // out. The request itself is not given up.
  const letGo = service.hold('GET /api/music/catalog');
  expect(await ask(music.catalog)).toMatchObject({ ok: true, cached: 'unavailable', data: { tracks: { length: 12 } } });
  letGo();
  expect(await ask(music.catalog)).not.toHaveProperty('cached');
});

test('a like says what the service has made of it', async () => {
  const { ask, music, held } = await start();
  expect(await ask(music.like, FIRE)).toEqual({ ok: true, liked: true });
  // The same call takes the like back, so the answer has to come from the service's reply and not
  // from what was asked.
  expect(await ask(music.like, FIRE)).toEqual({ ok: true, liked: false });
  held.token = null;
  expect(await ask(music.like, FIRE)).toEqual({ ok: false, status: 401 });
});

test('commands reach the player alone; a hidden window hears of the position when it shows, and of a dead player at once', async () => {
  const { ask, music, player, start: openMain } = await start();
  const main = openMain();
  main.show();
  const state = { track: { id: 1 }, queue: [], playing: true, currentTime: 1 } as unknown as PlayerState;
  const heard = () =>
    main.page.told.filter(([channel]) => channel === bridge.onState.channel).map(([, changed]) => changed);

  ask(music.remote, 'setVolume' as never, { v: 0.5 } as never);
  expect(player.page.told.at(-1)).toEqual([bridge.onRemote.channel, 'setVolume', { v: 0.5 }]);
  // A state is accepted from the player's window alone; this one comes from the main window and
  // leaves nothing behind.
  music.pushState([state], from(main));
  expect(ask(music.getState)).toBeNull();

  ask(music.pushState, state);
  main.hide();
  // Changes of the position alone are not told to a hidden window. The later one replaces the
  // earlier, so showing it brings just `{ currentTime: 3 }`, while `getState` has it merged into
  // the whole state.
  ask(music.pushState, { currentTime: 2 });
  ask(music.pushState, { currentTime: 3 });
  expect(heard()).toEqual([state]);
  main.show();
  expect([heard().at(-1), ask(music.getState)]).toEqual([{ currentTime: 3 }, { ...state, currentTime: 3 }]);

  // No further state can come from a dead page, so a stopped one without a track is told in its
  // place.
  player.page.die();
  expect(heard().at(-1)).toMatchObject({ playing: false, track: null, currentTime: 0 });
});
