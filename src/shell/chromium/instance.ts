import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { connect, createServer, type Socket } from 'node:net';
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
    try {
      const args = JSON.parse(secrets.decrypt(Buffer.from(await readAll(socket), 'base64')));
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
  // A name that is still being looked up holds the process back for seconds after its end.
  process.once('exit', () => server.close());
  return true;
}

async function tellHolder(
  address: string,
  { args, secrets }: Instance,
  patience: number,
): Promise<'heard' | 'silent' | 'gone'> {
  const socket = connect(address);
  socket.end(Buffer.from(secrets.encrypt(JSON.stringify(args))).toString('base64'));
  const answer = readAll(socket).then(
    (said) => (said === HEARD ? 'heard' : 'gone'),
    () => 'gone' as const,
  );
  const result = await Promise.race([answer, wait(patience, 'silent' as const, { ref: false })]);
  socket.destroy();
  return result;
}

/** Reads the other side until it has ended its half; unlike the stream helpers this leaves ours open. */
async function readAll(socket: Socket): Promise<string> {
  let said = '';
  socket.setEncoding('utf8').on('data', (part: string) => {
    said += part;
  });
  await once(socket, 'end');
  return said;
}
