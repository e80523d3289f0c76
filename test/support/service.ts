import { onTestFinished } from 'vitest';
import { clientHeaders } from '../../src/main/compat/gate';
import { createService } from '../../src/main/service/service';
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
}

/** The core's way to the service at this address, with what the pages are told of it. */
export function connect({ address }: { address: string }, { session = null, storage = newStorage() }: Connection = {}) {
  const told: unknown[][] = [];
  const held = { token: session?.token ?? null, online: true };
  const service = createService({
    address: () => address,
    session: { authToken: () => held.token },
    gate: { headers: clientHeaders('1.2.3'), refusal: () => null, observe() {} },
    system: { online: () => held.online },
    windows: {
      tellAll({ channel }, ...payload) {
        told.push([channel, ...payload]);
      },
    },
    scope: storage.scope,
    openDocument: storage.open,
  });
  return { ...service, storage, told, held };
}
