import './navigator';

import { vi } from 'vitest';
import { randomFrom } from './random';

/** Parts that whole devices in one process do without. To be imported before anything that imports these. */

vi.mock('node:fs', async (load) => {
  const { memoryDisk } = await import('./memoryDisk');
  return { ...(await load<object>()), ...memoryDisk() };
});
vi.mock('../../src/i18n/load', async () => {
  const { translator } = await import('../../src/i18n/translate');
  const t = translator('en', {});
  return { hasTexts: () => true, loadTexts: async () => ({ t, all: async () => t }) };
});

// Ids decide ties: a seed has to give the same ones again.
const ids = vi.hoisted(() => ({ next: (): string => '' }));
vi.mock('node:crypto', async (load) => ({ ...(await load<object>()), randomUUID: () => ids.next() }));

export function idsFrom(seed: number): void {
  const names = randomFrom(seed);
  ids.next = () => `${names.below(1e9)}-${names.below(1e9)}`;
  vi.spyOn(crypto, 'randomUUID').mockImplementation(() => ids.next() as ReturnType<typeof crypto.randomUUID>);
}
