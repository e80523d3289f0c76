import type { WebSocket } from 'ws';
import type { PageServer, ShellPage } from '../contract';
import { decode, encode } from './codec';
import type { FromPage, SyncCall, ToPage } from './messages';

/** The core's end of one page's bridge. */
export interface Link {
  /** False while the page has no document that listens. */
  send(channel: string, args: unknown[]): boolean;
  connect(document: string, socket: WebSocket): void;
  /** Answers a synchronous call; throws what its handler throws. */
  call(body: string): string;
  /** The document has gone, and with it all that would still be sent to it. */
  drop(): void;
}

/** One life of the page's document. */
interface Life {
  document: string;
  socket?: WebSocket;
  /** Number of the last message taken. */
  received: number;
  unsent: string[];
}

export function createLink(page: () => ShellPage, server: () => PageServer): Link {
  let current: Life | undefined;

  function life(document: string): Life {
    if (current?.document !== document) current = { document, received: 0, unsent: [] };
    return current;
  }

  function post(to: Life, message: ToPage) {
    const text = encode(message);
    if (to.socket?.readyState === 1) to.socket.send(text);
    else to.unsent.push(text);
  }

  /** A message can come twice: on the socket and with a synchronous call that was faster. */
  function take(from: Life, [kind, number, channel, args]: FromPage) {
    if (number <= from.received) return;
    from.received = number;
    const sender = { page: page(), document: from.document };
    if (kind === 'notice') return server().notice(channel, args, sender);
    server()
      .request(channel, args, sender)
      .then((value) => post(from, ['answer', number, value]))
      .catch((error) => post(from, ['failure', number, error instanceof Error ? error.message : String(error)]));
  }

  return {
    send(channel, args) {
      if (!current) return false;
      post(current, ['event', channel, args]);
      return true;
    },
    connect(document, socket) {
      const own = life(document);
      own.socket = socket;
      for (const text of own.unsent.splice(0)) socket.send(text);
      socket.on('message', (data) => {
        take(own, decode(String(data)) as FromPage);
        post(own, ['received', own.received]);
      });
    },
    call(body) {
      const { document, unconfirmed, channel, args } = decode(body) as SyncCall;
      const own = life(document);
      for (const message of unconfirmed) take(own, message);
      return encode(server().sync(channel, args, { page: page(), document }));
    },
    drop() {
      current = undefined;
    },
  };
}
