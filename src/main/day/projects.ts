import type { projects as area } from '../../bridge/tags';
import { text } from '../../shared/read';
import { DEFAULT_PROJECT_ID, NON_TAG_ID, type ProjectTotal, readProject, withDefaultProject } from '../../shared/tags';
import type { HandlersOf } from '../bridge/serve';
import { createLibrary, type LibraryParts, secondsOf, type Timed } from './library';
import { cleanIds } from './pending';
import type { Tags } from './tags';
import { eachBelow, largestFirst, type Slot, slotsBy, totalsBy, withoutId } from './timeTable';

/** Stands among the tags of a project for all that it got. */
const TOTAL = '_total';

function reportOf(slots: readonly Slot[]): ProjectTotal[] {
  const report = slotsBy(1, slots).map(([projectId, own]) => {
    const buckets = totalsBy(2, own);
    return {
      projectId,
      seconds: buckets.find(({ id }) => id === TOTAL)?.seconds ?? 0,
      tags: buckets.filter(({ id }) => id !== TOTAL).map(({ id, seconds }) => ({ tagId: id, seconds })),
    };
  });
  return report.sort(largestFirst);
}

/** Focus without a tag is counted with the tags. */
export function createProjects(
  parts: LibraryParts & { tags: Pick<Tags, 'recordTime'> },
): HandlersOf<typeof area> & Timed {
  const library = createLibrary(parts, {
    file: 'tovrin-projects.json',
    field: 'projects',
    ids: 2,
    read: readProject,
    complete: withDefaultProject,
  });
  return {
    list: library.list,
    saveLibrary: ([projects]) => library.save(projects),
    removeProject([id]) {
      if (id !== DEFAULT_PROJECT_ID) library.remove(text(id));
    },
    removeTag: ([tagId]) =>
      library.changeTime((time) => eachBelow(time, (day) => eachBelow(day, (got) => withoutId(got, text(tagId))))),
    recordTime([projectId, ids, value]) {
      const project = text(projectId) || DEFAULT_PROJECT_ID;
      const tagIds = cleanIds(ids);
      const seconds = secondsOf(value);
      library.count(
        [TOTAL, ...tagIds].map((bucket) => [project, bucket]),
        seconds,
      );
      if (tagIds.length === 0) parts.tags.recordTime([NON_TAG_ID], seconds);
    },
    report: ([days]) => reportOf(library.recent(days)),
    getTime: library.time,
    mergeRemoteTime: ([remote]) => library.mergeTime(remote),
  };
}
