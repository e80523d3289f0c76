import { newDocumentId, type PageTransport } from '../../bridge/page';
import { type Listeners, listeners } from '../../lib/listeners';
import { decode, encode } from './codec';
import type { BlockingCall, FromPage, ToPage } from './messages';

const RECONNECT_MS = 200;

/**
 * What a page sends can be sent again later, as it was. A press or a function has no copy: the page that hands one over hears
 * it here as it would in the installed program.
 */
const copy = (args: readonly unknown[]): unknown[] => structuredClone([...args]);

/** The page's end of the bridge. */
export function connect(path: string): PageTransport {
  const document = newDocumentId();
  const events = new Map<string, Listeners<unknown[]>>();
  const calls = new Map<number, { resolve(value: unknown): void; reject(error: Error): void }>();
  let unconfirmed: FromPage[] = [];
  let lastNumber = 0;
  let socket = open();

  function open(): WebSocket {
    const next = new WebSocket(`${location.origin.replace('http', 'ws')}${path}?document=${document}`);
    next.onopen = () => {
      for (const message of unconfirmed) next.send(encode(message));
    };
    next.binaryType = 'arraybuffer';
    next.onmessage = ({ data }) =>
      take(
        typeof data === 'string'
          ? (decode(data) as ToPage)
          : ['answer', new Uint32Array(data, 0, 1)[0] ?? 0, new Uint8Array(data, 4)],
      );
    next.onclose = () =>
      setTimeout(() => {
        socket = open();
      }, RECONNECT_MS);
    return next;
  }

  function take(message: ToPage) {
    switch (message[0]) {
      case 'event':
        return events.get(message[1])?.call(...message[2]);
      case 'answer':
        calls.get(message[1])?.resolve(message[2]);
        return calls.delete(message[1]);
      case 'failure':
        calls.get(message[1])?.reject(new Error(message[2]));
        return calls.delete(message[1]);
      case 'received':
        unconfirmed = unconfirmed.filter(([, number]) => number > message[1]);
    }
  }

  function send(kind: FromPage[0], channel: string, args: readonly unknown[]): number {
    const message: FromPage = [kind, lastNumber + 1, channel, copy(args)];
    lastNumber += 1;
    unconfirmed.push(message);
    if (socket.readyState === WebSocket.OPEN) socket.send(encode(message));
    return lastNumber;
  }

  return {
    request: (channel, args) =>
      new Promise((resolve, reject) => calls.set(send('request', channel, args), { resolve, reject })),
    notice: (channel, args) => void send('notice', channel, args),
    blocking(channel, args) {
      const call = new XMLHttpRequest();
      call.open('POST', path, false);
      call.send(encode({ document, unconfirmed, channel, args: copy(args) } satisfies BlockingCall));
      unconfirmed = [];
      if (call.status !== 200) throw new Error(call.responseText);
      return decode(call.responseText);
    },
    on(channel, listener) {
      const own = events.get(channel) ?? listeners<unknown[]>();
      events.set(channel, own);
      return own.add(listener);
    },
  };
}
