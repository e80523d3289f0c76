import type { Shell } from '../shell/contract';
import { launch } from './startup/launch';

/**
 * Starts the core on a desktop host. The host's entry file calls it once and waits for it before the desktop gets ready;
 * the program opens by itself after that.
 */
export async function startCore(shell: Shell): Promise<void> {
  const launched = await launch(shell);
  if (!launched) return;
  // Read only now, while the desktop gets ready.
  const { run } = await import('./run');
  run(shell, launched);
}
