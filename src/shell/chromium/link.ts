import type { WebSocket } from 'ws';
import { messageOf } from '../../lib/errors';
import type { PageServer, ShellPage } from '../contract';
import { decode, encode } from './codec';
import type { BlockingCall, FromPage, ToPage } from './messages';

/** The core's end of one page's bridge. */
export interface Link {
  /** False while the page has no document. */
  send(channel: string, args: unknown[]): boolean;
  /** A document begins to load: messages from now on are meant for it. */
  begin(): void;
  connect(document: string, socket: WebSocket): void;
  /** Answers a blocking call; throws what its handler throws. */
  call(body: string): string;
  /** The document has gone, and with it all that would still be sent to it. */
  drop(): void;
}

/** One life of the page's document. */
interface Life {
  socket?: WebSocket;
  /** Number of the last message taken. */
  received: number;
  unsent: string[];
}

export function createLink(page: () => ShellPage, server: () => PageServer): Link {
  const lives = new Map<string, Life>();
  let latest: Life | undefined;
  /** The latest document has not spoken yet, so its name is not known. */
  let nameless = false;

  function lifeOf(document: string): Life {
    const known = lives.get(document);
    if (known) return known;
    if (!latest || !nameless) latest = { received: 0, unsent: [] };
    nameless = false;
    lives.set(document, latest);
    return latest;
  }

  function post(to: Life, message: ToPage) {
    const [kind, number, value] = message;
    if (kind === 'answer' && value instanceof Uint8Array && to.socket?.readyState === 1) {
      // Bytes alone go as they are: as text they would cost more than all else.
      to.socket.send(new Uint32Array([number]), { binary: true, fin: false });
      to.socket.send(value, { binary: true });
      return;
    }
    const text = encode(message);
    if (to.socket?.readyState === 1) to.socket.send(text);
    else to.unsent.push(text);
  }

  /** A message can come twice: on the socket, and with a blocking call that was faster. */
  function take(from: Life, document: string, [kind, number, channel, args]: FromPage) {
    if (number <= from.received) return;
    from.received = number;
    const sender = { page: page(), document };
    if (kind === 'notice') return server().notice(channel, args, sender);
    server()
      .request(channel, args, sender)
      .then((value) => post(from, ['answer', number, value]))
      .catch((error) => post(from, ['failure', number, messageOf(error)]));
  }

  return {
    send(channel, args) {
      if (latest) post(latest, ['event', channel, args]);
      return latest !== undefined;
    },
    begin() {
      latest = { received: 0, unsent: [] };
      nameless = true;
    },
    connect(document, socket) {
      const life = lifeOf(document);
      life.socket = socket;
      for (const text of life.unsent.splice(0)) socket.send(text);
      socket.on('message', (data) => {
        take(life, document, decode(String(data)) as FromPage);
        post(life, ['received', life.received]);
      });
      socket.on('close', () => life !== latest && lives.delete(document));
    },
    call(body) {
      const { document, unconfirmed, channel, args } = decode(body) as BlockingCall;
      const life = lifeOf(document);
      for (const message of unconfirmed) take(life, document, message);
      return encode(server().blocking(channel, args, { page: page(), document }));
    },
    drop() {
      latest = undefined;
    },
  };
}
