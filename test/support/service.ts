import { onTestFinished } from 'vitest';
import { createClientCompat, type Downloader } from '../../src/main/compat/controller';
import { createGate } from '../../src/main/compat/gate';
import { createForward } from '../../src/main/service/forward';
import { createService } from '../../src/main/service/service';
import { socialManner } from '../../src/main/social/manner';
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
  /** The signed-in person, as `service.people.signIn` answers it. */
  session?: Session | null;
  storage?: ReturnType<typeof startStorage>;
  downloader?: Downloader;
  /** Whether the documents in use are the account's; without an answer they are once somebody is signed in. */
  ownsDocuments?(): boolean;
}

const noUpdate: Downloader = { ensure: async () => false, install() {} };

/** The core's way to the service at this address, with what the pages are told of it. */
export function connect(
  { address }: { address: string },
  { session = null, storage = newStorage(), downloader = noUpdate, ownsDocuments }: Connection = {},
) {
  const told: unknown[][] = [];
  const tell: Windows['tellMain'] = ({ channel }, ...payload) => told.push([channel, ...payload]) > 0;
  const windows = { tellAll: tell, tellMain: tell };
  /** Change them as the world changes. */
  const held = { token: session?.token ?? null, online: true, fetch };
  const engine = new PomodoroEngine();
  const compat = createClientCompat({ engine, windows, downloader });
  const service = createService({
    address: () => address,
    session: { authToken: () => held.token },
    gate: createGate({ version: ' 1.2.3 ', compat }),
    system: { online: () => held.online, fetch: (...request) => held.fetch(...request) },
    windows,
    scope: storage.scope,
    openDocument: storage.open,
    ownsDocuments: ownsDocuments ?? (() => held.token !== null),
  });
  return { ...service, forward: createForward(service, socialManner), storage, engine, compat, windows, told, held };
}
