import type { ReceivedCheer } from '../../../../../shared/cheers';
import { readId } from '../../../../../shared/read';
import type { Notice } from '../../../store/others/notice';
import { kindOf, type NoticeCategory } from './kinds';

/** The filter of the feed: everything, or one category. */
export type Filter = 'all' | NoticeCategory;

const DAY_MS = 86_400_000;

const later = (iso: unknown): number => (typeof iso === 'string' ? Date.parse(iso) : Number.NaN);

/** Some notices say what can only be done for a while. */
export function isRelevant({ type, at, data }: Notice, now: number): boolean {
  if (!kindOf(type).perishes) return true;
  const ends = later(data.expiresAt);
  return (Number.isNaN(ends) ? Date.parse(at) + DAY_MS : ends) > now;
}

export interface FeedRow {
  readonly key: string;
  readonly at: string;
  readonly unseen: boolean;
  readonly cheer?: ReceivedCheer;
  readonly notice?: Notice;
  /** All that is told of one invitation to focus together, the newest first. */
  readonly chain?: readonly Notice[];
}

interface Told {
  cheers: readonly ReceivedCheer[];
  notices: readonly Notice[];
  filter: Filter;
  now: number;
}

export function feedRows({ cheers, notices, filter, now }: Told): FeedRow[] {
  const shown = (category: NoticeCategory) => filter === 'all' || filter === category;
  const passing = notices.filter((notice) => shown(kindOf(notice.type).category) && isRelevant(notice, now));
  const single: FeedRow[] = [];
  const chains = new Map<number, Notice[]>();
  for (const notice of passing) {
    const { type, id, at, read, data } = notice;
    const invite = data.invite_id;
    if (kindOf(type).category !== 'cofocus' || typeof invite !== 'number') {
      single.push({ key: `n${id}`, at, unseen: !read, notice });
      continue;
    }
    const chain = chains.get(invite);
    if (chain) chain.push(notice);
    else chains.set(invite, [notice]);
  }
  return [
    ...(shown('cheers') ? cheers : []).map((cheer) => ({
      ...{ key: `c${cheer.id}`, at: cheer.at, cheer },
      unseen: cheer.status === 'queued',
    })),
    ...single,
    ...[...chains].map(([invite, chain]) => ({
      key: `x${invite}`,
      at: chain.reduce((latest, { at }) => (Date.parse(at) > Date.parse(latest) ? at : latest), chain[0]?.at ?? ''),
      unseen: chain.some(({ read }) => !read),
      chain,
    })),
  ];
}

/**
 * New rows come first, then the newest. `frozen` holds the rows that were new when the user first saw them: one that
 * they have seen since keeps its place while they read.
 */
export function orderFeed(rows: readonly FeedRow[], frozen: Map<string, boolean>): FeedRow[] {
  const placed = rows.map((row) => {
    const identity = `${row.key}@${row.at}`;
    const unseen = frozen.get(identity) ?? row.unseen;
    frozen.set(identity, unseen);
    return { row, unseen, at: Date.parse(row.at) || 0 };
  });
  return placed.sort((a, b) => Number(b.unseen) - Number(a.unseen) || b.at - a.at).map(({ row }) => row);
}

/** The invitation that a chain is about. */
export const inviteOf = (chain: readonly Notice[]) => readId(chain[0]?.data.invite_id);
