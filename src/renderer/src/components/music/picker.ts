import type { MusicTrack } from '../../../../shared/media/music';

/** Puts the list itself into a random order. */
export function shuffleInPlace<T>(list: T[], random = Math.random): T[] {
  for (let at = list.length - 1; at > 0; at--) {
    const other = Math.floor(random() * (at + 1));
    [list[at], list[other]] = [list[other] as T, list[at] as T];
  }
  return list;
}

/** Tracks of all categories in turn, as far as they last. */
function categorySpreadPick(pool: readonly MusicTrack[], count: number, random = Math.random): MusicTrack[] {
  const categories = shuffleInPlace([...new Set(pool.map(({ categoryId }) => categoryId))], random);
  const groups = categories.map((id) =>
    shuffleInPlace(
      pool.filter(({ categoryId }) => categoryId === id),
      random,
    ),
  );
  const picked: MusicTrack[] = [];
  for (let round = 0; picked.length < Math.min(count, pool.length); round++) {
    picked.push(...groups.flatMap((group) => group[round] ?? []));
  }
  return picked.slice(0, count);
}

/** The tracks that were played last, as far as they still can be, and then some of every category. */
export function buildPickerList(
  recents: readonly MusicTrack[],
  accessible: readonly MusicTrack[],
  count: number,
  random = Math.random,
): MusicTrack[] {
  const known = new Set(recents.flatMap(({ id }) => accessible.find((track) => track.id === id) ?? []));
  const others = accessible.filter((track) => !known.has(track));
  const first = [...known].slice(0, count);
  return [...first, ...categorySpreadPick(others, count - first.length, random)];
}
