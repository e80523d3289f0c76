import type { tags as area } from '../../bridge/tags';
import { text } from '../../shared/read';
import { readTag } from '../../shared/tags';
import type { HandlersOf } from '../bridge/serve';
import { createLibrary, type LibraryParts, secondsOf, type Timed } from './library';
import { cleanIds } from './pending';
import { totalsBy } from './timeTable';

export interface Tags {
  recordTime(ids: readonly string[], seconds: number): void;
  handlers: HandlersOf<typeof area> & Timed;
}

export function createTags(parts: LibraryParts): Tags {
  const library = createLibrary(parts, { file: 'tovrin-tags.json', field: 'tags', ids: 1, read: readTag });
  const recordTime: Tags['recordTime'] = (ids, seconds) =>
    library.count(
      ids.map((id) => [id]),
      seconds,
    );
  return {
    recordTime,
    handlers: {
      list: library.list,
      saveLibrary: ([tags]) => library.save(tags),
      removeTag: ([id]) => library.remove(text(id)),
      recordTime: ([ids, seconds]) => recordTime(cleanIds(ids), secondsOf(seconds)),
      report: ([days]) => totalsBy(1, library.recent(days)).map(({ id, seconds }) => ({ tagId: id, seconds })),
      getTime: library.time,
      mergeRemoteTime: ([remote]) => library.mergeTime(remote),
    },
  };
}
