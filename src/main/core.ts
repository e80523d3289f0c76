import { setTimeout as wait } from 'node:timers/promises';
import type { Shell } from '../shell/contract';
import { pageServer } from './bridge/serve';
import { compose } from './compose/compose';
import { handlers } from './handlers';
import { launch } from './startup/launch';
import { openProgram } from './startup/open';

/**
 * Starts the core on a desktop host. The host's entry file calls it once and waits for it before the desktop gets ready;
 * the program opens by itself after that.
 */
export async function startCore(shell: Shell): Promise<void> {
  const launched = await launch(shell);
  if (!launched) return;
  const { log } = launched;
  // The desktop gets ready meanwhile, once it had the moment to begin.
  const ready = shell.app.ready();
  await wait(1);
  const core = compose(shell, launched);
  const server = pageServer(handlers(shell, core), (channel, error) => log.error(channel, error));
  shell.messages.serve(core.handshakes.inOrder(server));

  ready
    .then(() => openProgram(shell, launched, core))
    .catch((error: unknown) => {
      console.error(error);
      log.error('start', error);
      if (!core.windows.get('main')) shell.app.exit(1);
    });
}
