import { join } from 'node:path';
import type { storiesKept } from '../bridge/stories';
import { sanitizeKeptStories } from '../shared/stories/document';
import type { ShellApp } from '../shell/contract';
import type { HandlersOf } from './bridge/serve';
import { plainFile } from './storage/plainFile';

const MAX_FILE = 8_000_000;

/** The stories of earlier versions, for every user of this computer. */
export function createKeptStories(app: Pick<ShellApp, 'dataFolder'>): HandlersOf<typeof storiesKept> {
  const file = plainFile(join(app.dataFolder, 'kept-stories.json'), sanitizeKeptStories);
  return {
    read: file.read,
    write([docs]) {
      const kept = sanitizeKeptStories(docs);
      if (JSON.stringify(kept).length > MAX_FILE) throw new Error('kept stories are too large to save');
      // Only who has tried knows whether the file can be read; if not, it is not written over.
      file.read();
      if (!file.write(kept)) throw new Error('kept stories could not be saved');
    },
  };
}
