import type { Day } from '../../shared/days';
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
 * Tells the service of the discoveries that it has not heard of, so that it hides those shapes no more. Those that do
 * not arrive wait for the next call.
 */
export function createRetiring({ file, markDiscovered, markSession }: Parts): () => Promise<void> {
  let running: Promise<void> | undefined;

  async function tellAll(): Promise<void> {
    const { sameUser } = markSession();
    const tried = new Set<Day>();
    // Another may be discovered meanwhile.
    const next = () => file.read().pendingRetire.find((date) => !tried.has(date));
    for (let date = next(); date; date = next()) {
      tried.add(date);
      const told = await markDiscovered(date);
      if (!sameUser()) return;
      if (told === 'retry') continue;
      file.change((skies) => ({ ...skies, pendingRetire: skies.pendingRetire.filter((other) => other !== date) }));
    }
  }

  return () => {
    running ??= tellAll().finally(() => {
      running = undefined;
    });
    return running;
  };
}
