/*
 * Builds the core and serves the page's messages at once, then opens the program when `ready`
 * resolves. A rejected `ready` and a failed opening end in the same catch, which exits with 1
 * unless a main window is there.
 */
import type { Shell } from '../shell/contract';
import { pageServer } from './bridge/serve';
import { compose } from './compose/compose';
import { handlers } from './handlers';
import type { Launch } from './startup/launch';
import { openProgram } from './startup/open';

/** Joins the core, and opens the program once the desktop is ready. */
export function run(shell: Shell, launched: Launch): void {
  const { log, ready } = launched;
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
