/*
 * Reads one page of public groups for a query and keeps it with the query it answers. A counter
 * numbers the requests, so that answers arriving late or after a change are dropped.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import type { GroupQuery } from '../../../../../bridge/groups';
import { finite, list, record } from '../../../../../shared/read';
import { type Group, readGroup } from '../../../store/others/group';
import { answered, useOffline } from '../../../store/reading';
import type { Direction } from './order';

export const PUBLIC_SORTS = ['members', 'name', 'daily', 'weekly', 'monthly', 'created'] as const;
export const PAGE_SIZES = [10, 25, 50] as const;

/** Which public groups are asked for. */
export interface DiscoverQuery extends Required<GroupQuery> {
  sort: (typeof PUBLIC_SORTS)[number];
  dir: Direction;
}
export const DISCOVER: DiscoverQuery = { q: '', sort: 'members', dir: 'desc', page: 1, perPage: 10, region: 'global' };

interface DiscoverPage {
  groups: readonly Group[];
  page: number;
  totalPages: number;
}

const readPage = (answer: unknown): DiscoverPage => {
  const { groups, page, totalPages } = record(answer);
  return { groups: list(groups, readGroup), page: finite(page, 1), totalPages: finite(totalPages, 1) };
};

interface Found {
  page?: DiscoverPage;
  /** The query that `page` answers. */
  of?: DiscoverQuery;
  error?: unknown;
}

/** The page that was asked for last. The one before it stays until then, and through a failure to read it again. */
export function useDiscover(query: DiscoverQuery) {
  const offline = useOffline();
  const [found, setFound] = useState<Found>({});
  const asked = useRef(0);
  const load = useCallback(async () => {
    asked.current += 1;
    const nth = asked.current;
    // Offline takes the same path as a failed request, so both end as an error in `found`.
    const asking = offline
      ? Promise.reject(new Error('I18N::error.network'))
      : window.api.groups.discover(query).then(answered);
    const answer = await asking.then(
      (page): Found => ({ page: readPage(page), of: query }),
      (error): Found => ({ error }),
    );
    // If a second load starts before the first is answered, the first finds 1 against 2 and is
    // ignored.
    if (nth !== asked.current) return;
    // A failed reread of the same query keeps the page and drops the error. A failure for a new
    // query replaces the old page, so the error shows.
    setFound((before) => (answer.page || before.of !== query ? answer : before));
  }, [query, offline]);
  useEffect(() => {
    void load();
    // Outdates a pending request when the query changes or the component unmounts.
    return () => {
      asked.current += 1;
    };
  }, [load]);
  return { ...found, load };
}
