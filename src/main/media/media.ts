/*
 * Puts music, pictures and the relay to the player together, and hands out their handlers under
 * the names the pages use. The service, the session and the scope are shared by all of them, and a
 * sign-out empties both caches.
 */
import type { Account } from '../account/account';
import type { CallService } from '../service/contract';
import type { MarkSession } from '../service/since';
import type { DataScope } from '../storage/scope';
import type { MainWindow } from '../windows/mainWindow';
import type { Windows } from '../windows/register';
import { createMusic } from './music';
import { createPictures } from './pictures';
import { createRelay } from './relay';

interface Parts {
  callService: CallService;
  markSession: MarkSession;
  scope: Pick<DataScope, 'resolve' | 'onScopeChange' | 'writeRefused'>;
  account: Pick<Account, 'onSignIn'>;
  telemetry: { installId(): string };
  windows: Pick<Windows, 'get' | 'tellMain' | 'onPageGone'>;
  main: Pick<MainWindow, 'onOpen'>;
}

/** Soundscapes and scenes: those that the service has, and those that are kept here. */
export function createMedia({ account, telemetry, ...parts }: Parts) {
  const music = createMusic({ ...parts, installId: telemetry.installId, relay: createRelay(parts) });
  const pictures = createPictures(parts);
  // Called for sign-ins too, which must leave the kept files alone; only false deletes them.
  account.onSignIn((signedIn) => {
    if (signedIn) return;
    music.purge();
    pictures.purge();
  });
  return {
    handlers: { music: music.handlers, backgrounds: pictures.handlers },
    refreshMusic: () => void music.refresh(),
    /** Both catalogues, for a start without the service. */
    refresh() {
      // Nobody waits for the results: what matters is that each good answer is written to the disk
      // as it arrives.
      void music.refresh();
      void pictures.refresh();
    },
  };
}
