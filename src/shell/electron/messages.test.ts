import { ipcMain } from 'electron';
import { expect, test, vi } from 'vitest';
import type { PageServer, ShellPage } from '../contract';
import { createMessages } from './messages';
import { channels } from './wire';

vi.mock('electron', async () => {
  const { EventEmitter } = await import('node:events');
  const ipc = new EventEmitter();
  const handle = (channel: string, handler: (...all: unknown[]) => unknown) =>
    ipc.on(channel, (event, ...sent) => {
      event.returnValue = handler(event, ...sent);
    });
  return { ipcMain: Object.assign(ipc, { handle }), app: { isPackaged: true } };
});

const page = { id: 7 } as ShellPage;
const mainFrame = { parent: null, url: 'app://tovrin/index.html?mode=panel' };
const fromPage = { sender: { id: 7 }, senderFrame: mainFrame };

function serve() {
  const heard: unknown[] = [];
  const answer: PageServer['blocking'] = (channel, args, from) => {
    if (channel === 'fails') throw new Error('too large to save');
    heard.push([channel, args, from]);
    return 'done';
  };
  ipcMain.removeAllListeners();
  createMessages(new Map([[7, page]])).serve({
    request: async (...all) => answer(...all),
    notice: answer,
    blocking: answer,
  });
  return heard;
}

/** What the page gets back for a message of this kind. */
function send(kind: 'request' | 'notice' | 'blocking', from: object, channel: string, ...args: unknown[]): unknown {
  const event = { ...from, returnValue: undefined };
  ipcMain.emit(channels[kind], event, channel, args, 'life');
  return event.returnValue;
}

test('messages of the page reach the core with their sender, and its failures come back in their own words', async () => {
  const heard = serve();
  expect(await send('request', fromPage, 'a', 1)).toEqual({ value: 'done' });
  send('notice', fromPage, 'b');
  // A document that is being left has no frame any more.
  expect(send('blocking', { ...fromPage, senderFrame: null }, 'c', 2, 3)).toEqual({ value: 'done' });
  const from = { page, document: 'life' };
  expect(heard).toEqual([
    ['a', [1], from],
    ['b', [], from],
    ['c', [2, 3], from],
  ]);
  expect(await send('request', fromPage, 'fails')).toEqual({ error: 'too large to save' });
  expect(send('blocking', fromPage, 'fails')).toEqual({ error: 'too large to save' });
});

test.each<[string, object]>([
  ['another frame of the page', { ...fromPage, senderFrame: { ...mainFrame, parent: mainFrame } }],
  ['a page without the bridge', { ...fromPage, sender: { id: 8 } }],
  ...['https://tovrin/index.html', 'app://tovrin.example/index.html', 'app://tovrin/index.html/x', 'app://tovrin/'].map(
    (url): [string, object] => [url, { ...fromPage, senderFrame: { ...mainFrame, url } }],
  ),
])('nothing is taken from %s', async (_, event) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const heard = serve();
  expect(await send('request', event, 'a')).toEqual({ error: expect.any(String) });
  expect(send('blocking', event, 'a')).toEqual({ error: expect.any(String) });
  send('notice', event, 'a');
  expect(heard).toEqual([]);
});
