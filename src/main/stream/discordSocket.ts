import { randomUUID } from 'node:crypto';
import { connect, type Socket } from 'node:net';
import { join } from 'node:path';
import { type Json, record } from '../../shared/read';

/**
 * The Discord application listens on this computer. Each frame is a kind and a length, four bytes each, and JSON. It opens
 * the first free of ten sockets.
 */
export interface DiscordClient {
  /** Shows the user's activity; null for none. */
  setActivity(activity: Json | null): void;
  close(): void;
}

const KIND = { hello: 0, frame: 1, close: 2, ping: 3, pong: 4 } as const;
const LONGEST = 64 * 1024;
const ANSWER_MS = 10_000;

export function discordPaths(platform: NodeJS.Platform, env: NodeJS.ProcessEnv): string[] {
  const folder = env.XDG_RUNTIME_DIR || env.TMPDIR || env.TMP || env.TEMP || '/tmp';
  return Array.from({ length: 10 }, (_, n) =>
    platform === 'win32' ? `\\\\?\\pipe\\discord-ipc-${n}` : join(folder, `discord-ipc-${n}`),
  );
}

function written(kind: number, content: Json): Buffer {
  const body = Buffer.from(JSON.stringify(content));
  const head = Buffer.alloc(8);
  head.writeUInt32LE(kind, 0);
  head.writeUInt32LE(body.length, 4);
  return Buffer.concat([head, body]);
}

/** Takes the whole frames off a stream of bytes. */
function reader(take: (kind: number, content: Json) => void): (bytes: Buffer) => void {
  let rest: Buffer = Buffer.alloc(0);
  return (bytes) => {
    rest = Buffer.concat([rest, bytes]);
    while (rest.length >= 8) {
      const length = rest.readUInt32LE(4);
      if (length > LONGEST) throw new Error('Not Discord');
      if (rest.length < 8 + length) return;
      const [kind, body] = [rest.readUInt32LE(0), rest.subarray(8, 8 + length).toString()];
      rest = rest.subarray(8 + length);
      take(kind, record(JSON.parse(body || '{}')));
    }
  };
}

const open = (path: string): Promise<Socket> =>
  new Promise((resolve, reject) => {
    const socket = connect(path);
    socket.once('error', reject);
    socket.once('connect', () => resolve(socket.off('error', reject)));
  });

async function openFirst(paths: readonly string[]): Promise<Socket> {
  for (const path of paths) {
    const socket = await open(path).catch(() => null);
    if (socket) return socket;
  }
  throw new Error('Discord is not running');
}

/** Fails when Discord is not there or does not want this application. `onClose` is told once, after a success. */
export async function connectDiscord(
  appId: string,
  paths: readonly string[],
  onClose: () => void,
): Promise<DiscordClient> {
  const socket = await openFirst(paths);
  // The close that follows tells of the failure.
  socket.on('error', () => {});
  await new Promise<void>((resolve, reject) => {
    const limit = setTimeout(() => socket.destroy(), ANSWER_MS);
    const read = reader((kind, { evt }) => {
      if (kind === KIND.ping) socket.write(written(KIND.pong, {}));
      if (kind === KIND.close) socket.destroy();
      if (kind !== KIND.frame || evt !== 'READY') return;
      clearTimeout(limit);
      resolve();
    });
    socket.on('data', (bytes) => {
      try {
        read(bytes);
      } catch {
        socket.destroy();
      }
    });
    socket.once('close', () => {
      clearTimeout(limit);
      reject(new Error('Discord did not answer'));
    });
    socket.write(written(KIND.hello, { v: 1, client_id: appId }));
  });
  socket.once('close', onClose);
  return {
    setActivity: (activity) =>
      void socket.write(
        written(KIND.frame, { cmd: 'SET_ACTIVITY', args: { pid: process.pid, activity }, nonce: randomUUID() }),
      ),
    close() {
      socket.off('close', onClose);
      socket.end();
    },
  };
}
