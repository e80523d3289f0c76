import { own } from './read';

type Entries<T> = Readonly<Record<string, T>>;

export function without<T>(map: Entries<T>, key: string): Record<string, T> {
  const { [key]: _, ...rest } = map;
  return rest;
}

/** The entries of both; `merge` makes those that the remote map has. */
export function joinMaps<T>(
  local: Entries<T>,
  remote: Entries<T>,
  merge: (local: T | undefined, remote: T) => T,
): Record<string, T> {
  const merged = Object.entries(remote).map(([key, value]) => [key, merge(own(local, key), value)]);
  return { ...local, ...Object.fromEntries(merged) };
}
