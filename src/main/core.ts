import type { Shell } from '../shell/contract';

/** Starts the core on a desktop host; called once by the host's entry file, which waits for it before `ready`. */
export async function startCore(_shell: Shell, _scripts: { hangWatch: string }): Promise<void> {}
