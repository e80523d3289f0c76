import type { clientCompat } from '../../bridge/clientCompat';
import { STORE_PAGE } from '../../shared/site';
import type { BuildFacts, System } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { CallService } from '../service/contract';
import { openInBrowser } from '../windows/webAddress';
import type { ClientCompat } from './controller';
import { readStatusBody } from './verdict';

interface Parts {
  compat: ClientCompat;
  callService: CallService;
  system: System;
  build: Pick<BuildFacts, 'appStore'>;
}

const TIMEOUT_MS = 12_000;
const RECHECK_MS = 6 * 60 * 60_000;

export interface ClientStatus {
  handlers: HandlersOf<typeof clientCompat>;
  /** Asks the service now and then every six hours whether it still serves this version. */
  startChecks(): void;
}

export function createClientStatus({ compat, callService, system, build }: Parts): ClientStatus {
  async function checkClientStatus(): Promise<void> {
    const outcome = await callService({ path: '/api/client-status', as: 'nobody', timeoutMs: TIMEOUT_MS });
    const verdict = outcome.kind === 'answer' && outcome.ok ? readStatusBody(outcome.body, outcome.status) : null;
    if (verdict) compat.report(verdict);
  }

  /** A program that a store keeps up to date is not updated from here. */
  const orStore = (action: () => void) => () => {
    if (build.appStore) openInBrowser(system, STORE_PAGE);
    else action();
  };

  return {
    handlers: {
      get: compat.get,
      install: compat.installNow,
      retry: orStore(() => void checkClientStatus().then(compat.retry)),
      updateNow: orStore(compat.updateNow),
      openDownload: orStore(() => openInBrowser(system, compat.get().downloadUrl)),
    },
    startChecks() {
      void checkClientStatus();
      setInterval(checkClientStatus, RECHECK_MS).unref();
    },
  };
}
