import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';

export type LibraryName = 'tags' | 'projects';

interface Filed {
  tags?: readonly string[];
  projectId?: string;
  chunks: readonly { tags?: readonly string[] }[];
}

/** How many of these carry each tag, on themselves or on a step, or belong to each project. */
export function usesOf(library: LibraryName, items: readonly Filed[]): ReadonlyMap<string, number> {
  const uses = new Map<string, number>();
  for (const { tags = [], projectId = DEFAULT_PROJECT_ID, chunks } of items) {
    const ids = library === 'projects' ? [projectId] : [tags, ...chunks.map((chunk) => chunk.tags ?? [])].flat();
    for (const id of new Set(ids)) uses.set(id, (uses.get(id) ?? 0) + 1);
  }
  return uses;
}
