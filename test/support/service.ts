import { onTestFinished } from 'vitest';
import { createClientCompat, type Downloader } from '../../src/main/compat/controller';
import { createGate } from '../../src/main/compat/gate';
import { createService } from '../../src/main/service/service';
import { PomodoroEngine } from '../../src/main/timer/engine';
import type { Windows } from '../../src/main/windows/register';
import type { Session } from '../service/people';
import { type StandIn, startStandIn } from '../service/service';
import { startStorage, temporaryFolder } from './storage';

/** The stand-in of the web service, until the test ends. */
export async function startService(): Promise<StandIn> {
  const service = await startStandIn();
  onTestFinished(service.close);
  return service;
}

function newStorage() {
  const folder = temporaryFolder();
  onTestFinished(folder.remove);
  return startStorage(folder);
}

interface Connection {
  /** Who is signed in, as `service.people.signIn` answers it. */
  session?: Session | null;
  storage?: ReturnType<typeof startStorage>;
  downloader?: Downloader;
}

const noUpdate: Downloader = { ensure: async () => false, install() {} };

/** The core's way to the service at this address, with what the pages are told of it. */
export function connect(
  { address }: { address: string },
  { session = null, storage = newStorage(), downloader = noUpdate }: Connection = {},
) {
  const told: unknown[][] = [];
  const windows: Pick<Windows, 'tellAll'> = {
    tellAll({ channel }, ...payload) {
      told.push([channel, ...payload]);
    },
  };
  /** Change them as the world changes. */
  const held = { token: session?.token ?? null, online: true };
  const engine = new PomodoroEngine();
  const compat = createClientCompat({ engine, windows, downloader });
  const service = createService({
    address: () => address,
    session: { authToken: () => held.token },
    gate: createGate({ version: ' 1.2.3 ', compat }),
    system: { online: () => held.online },
    windows,
    scope: storage.scope,
    openDocument: storage.open,
  });
  return { ...service, storage, engine, compat, told, held };
}
