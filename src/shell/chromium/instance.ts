import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { connect, createServer, type Socket } from 'node:net';
import { text } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import type { Secrets } from '../contract';

/** Longer than the core's own measure of a hung holder, so that it can tell one from a busy one. */
const PATIENCE_MS = 15_000;
const HEARD = 'heard';

export interface Instance {
  folder: string;
  args: readonly string[];
  /** Any user of this computer can reach the socket; only this one can read the key that seals the messages. */
  secrets: Pick<Secrets, 'encrypt' | 'decrypt'>;
  /** False while this instance ends: the other launch then waits for its end and takes its place. */
  onLaunch(args: string[]): boolean;
}

/**
 * Whether this process is now the only instance for the folder. If not, the other has heard of this launch or does not
 * answer. The lock is a socket without a file, so the system frees it however the process ends.
 */
export async function takeLock(instance: Instance, patience = PATIENCE_MS): Promise<boolean> {
  const owner = createHash('sha256').update(`${process.getuid?.()} ${instance.folder}`).digest('hex').slice(0, 32);
  const address = `\0tovrin-${owner}`;
  for (const deadline = Date.now() + patience; Date.now() < deadline; await wait(10)) {
    if (await listen(address, instance)) return true;
    if ((await tellHolder(address, instance, deadline - Date.now())) !== 'gone') return false;
  }
  return false;
}

async function listen(address: string, { secrets, onLaunch }: Instance): Promise<boolean> {
  const server = createServer({ allowHalfOpen: true }, async (socket) => {
    socket.on('error', () => {});
    try {
      // Read to its end, the socket would be gone before the answer.
      const sealed = await text(socket.iterator({ destroyOnReturn: false }));
      const args = JSON.parse(secrets.decrypt(Buffer.from(sealed, 'base64')));
      if (onLaunch(args)) socket.end(HEARD);
    } catch {
      socket.destroy();
    }
  });
  server.listen(address);
  try {
    await once(server, 'listening');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EADDRINUSE') return false;
    throw error;
  }
  server.unref();
  return true;
}

async function tellHolder(
  address: string,
  { args, secrets }: Instance,
  patience: number,
): Promise<'heard' | 'silent' | 'gone'> {
  const socket: Socket = connect(address);
  const silence = new Promise<'silent'>((resolve) => setTimeout(resolve, patience, 'silent').unref());
  socket.end(Buffer.from(secrets.encrypt(JSON.stringify(args))).toString('base64'));
  const answer = text(socket).then(
    (said) => (said === HEARD ? ('heard' as const) : ('gone' as const)),
    () => 'gone' as const,
  );
  const result = await Promise.race([answer, silence]);
  socket.destroy();
  return result;
}
