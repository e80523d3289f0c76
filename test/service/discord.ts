/*
 * Plays the local side of Discord's rich presence for the app under test. Bytes from a socket are
 * gathered into frames, and `take` answers them one by one: a hello first, then activities, which
 * end up in `heard`. That list is shared by the connections and is what a test reads; `open` has
 * to be awaited before the app can connect.
 */
import { once } from 'node:events';
import { createServer, type Socket } from 'node:net';
import { isRecord, type Json, record } from '../../src/shared/read';

const KIND = { hello: 0, frame: 1, close: 2 } as const;

/** The Discord application of this computer, on a socket in a file. */
export function createDiscord() {
  const sockets = new Set<Socket>();
  const heard: (Json | null)[] = [];

  // A frame is eight bytes of head, kind and body length as little-endian numbers, and then JSON.
  // The length counts bytes, not characters: `{}` makes a frame of 10 bytes.
  function say(socket: Socket, kind: number, content: Json): void {
    const body = Buffer.from(JSON.stringify(content));
    const head = Buffer.alloc(8);
    head.writeUInt32LE(kind, 0);
    head.writeUInt32LE(body.length, 4);
    socket.write(Buffer.concat([head, body]));
  }
  function refuse(socket: Socket, code: number, message: string): void {
    say(socket, KIND.close, { code, message });
    socket.end();
  }

  const server = createServer((socket) => {
    // Holds the bytes of a frame that has not fully arrived.
    let rest: Buffer = Buffer.alloc(0);
    let isKnown = false;
    const take = (kind: number, { v, client_id, cmd, args, nonce }: Json) => {
      if (kind === KIND.hello) {
        if (v !== 1 || !client_id) return refuse(socket, 4000, 'Invalid Client ID');
        isKnown = true;
        return say(socket, KIND.frame, { cmd: 'DISPATCH', evt: 'READY', data: { v: 1 } });
      }
      const { pid, activity } = record(args);
      if (!isKnown || kind !== KIND.frame) return refuse(socket, 1003, 'Say hello first');
      // An activity of null is valid and clears the profile; a missing one is answered with an
      // error.
      const isSound = cmd === 'SET_ACTIVITY' && nonce && pid && (activity === null || isRecord(activity));
      if (!isSound) return say(socket, KIND.frame, { cmd, nonce, evt: 'ERROR', data: { code: 4000 } });
      heard.push(activity === null ? null : record(activity));
      say(socket, KIND.frame, { cmd, nonce, evt: null, data: activity });
    };
    sockets.add(socket);
    // Without a listener, an error on the socket would be thrown and end the process.
    socket.on('error', () => {});
    socket.on('close', () => {
      sockets.delete(socket);
      // A user who leaves is shown no more.
      if (isKnown && heard.at(-1)) heard.push(null);
    });
    socket.on('data', (bytes) => {
      rest = Buffer.concat([rest, bytes]);
      // One chunk can hold several frames or part of one. With a body of 20 bytes, nothing is
      // taken until 28 are there.
      while (rest.length >= 8 && rest.length >= 8 + rest.readUInt32LE(4)) {
        const end = 8 + rest.readUInt32LE(4);
        const [kind, body] = [rest.readUInt32LE(0), rest.subarray(8, end).toString()];
        rest = rest.subarray(end);
        take(kind, record(JSON.parse(body)));
      }
    });
  });

  return {
    /** For `TOVRIN_QA_DISCORD`: from now on it runs. */
    async open(path: string): Promise<void> {
      server.listen(path);
      await once(server, 'listening');
    },
    /** The activities that the user's profile has shown, the newest last; null for nothing. */
    heard,
    /** The user quits it. */
    close(): void {
      server.close();
      // `server.close()` only stops new connections; open ones would keep the server alive.
      for (const socket of sockets) socket.destroy();
    },
  };
}
