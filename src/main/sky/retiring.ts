import type { MarkSession } from '../service/since';
import type { Document } from '../storage/document';
import type { SkyDocument } from './document';
import type { SkyService } from './service';

interface Parts {
  file: Document<SkyDocument>;
  markDiscovered: SkyService['markDiscovered'];
  markSession: MarkSession;
}

/**
 * Tells the service of the discoveries that it has not heard of, so that it hides those shapes no more. What does not
 * arrive waits for the next call.
 */
export function createRetiring({ file, markDiscovered, markSession }: Parts): () => Promise<void> {
  let running = false;

  async function tellAll(): Promise<void> {
    const { sameUser } = markSession();
    for (const date of file.read().pendingRetire) {
      const told = await markDiscovered(date);
      if (!sameUser()) return;
      const skies = file.read();
      if (told === 'retry') continue;
      file.write({ ...skies, pendingRetire: skies.pendingRetire.filter((other) => other !== date) });
    }
  }

  return async () => {
    if (running) return;
    running = true;
    await tellAll().finally(() => {
      running = false;
    });
  };
}
