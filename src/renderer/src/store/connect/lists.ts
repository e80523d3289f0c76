import { useTovrin } from '../index';
import { quietly, type Source } from './source';

const RETRY_MS = 60_000;

/** Reads the lists beside the tasks. A list that cannot be read now is tried again. */
export const followLists: Source = () => {
  async function read(): Promise<void> {
    const { hasRead, loadLists, spawnDueTemplates } = useTovrin.getState();
    if (hasRead('tags') && hasRead('projects') && hasRead('templates')) return;
    await loadLists();
    await spawnDueTemplates();
  }
  quietly(read());
  const retries = setInterval(() => quietly(read()), RETRY_MS);
  return () => clearInterval(retries);
};
