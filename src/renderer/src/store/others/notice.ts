import { isNumber, isRecord, type Json, list, record, text, word } from '../../../../shared/read';

/** News of other people, as the service tells it. Only ids and plain values travel: `kinds.ts` has the words. */
export interface Notice {
  /** A newer one has a larger number. */
  readonly id: number;
  /** One of `KINDS`, or what a newer service calls its own. */
  readonly type: string;
  readonly at: string;
  readonly read: boolean;
  /** Another person, or a group. */
  readonly actorName: string | null;
  /** The values that go with the type. */
  readonly data: Json;
}

export interface NoticePage {
  /** The newest first. */
  readonly notices: readonly Notice[];
  readonly hasMore: boolean;
}

function readNotice(value: unknown): Notice | undefined {
  if (!isRecord(value) || !isNumber(value.id) || Number.isNaN(Date.parse(text(value.at)))) return undefined;
  const { id, type, at, read, actorName, data } = value;
  return {
    ...{ id, type: text(type), at: text(at), read: read === true },
    actorName: word(actorName) ?? null,
    data: record(data),
  };
}

export function readNoticePage(answer: unknown): NoticePage {
  const { notifications, has_more } = record(answer);
  const notices = list(notifications, readNotice).sort((a, b) => b.id - a.id);
  return { notices, hasMore: has_more === true };
}

/** Both without doubles, the newest first. A notice that both have is taken from `first`. */
export function mergeNotices(first: readonly Notice[], second: readonly Notice[]): readonly Notice[] {
  const ids = new Set(first.map(({ id }) => id));
  return [...first, ...second.filter(({ id }) => !ids.has(id))].sort((a, b) => b.id - a.id);
}

/** The newest page comes to what was read before. Where notices would be missing between the two, it takes its place. */
export function takeNewest(held: NoticePage, fresh: NoticePage): NoticePage {
  const [newest, oldest] = [held.notices[0], fresh.notices.at(-1)];
  if (newest && oldest && oldest.id > newest.id) return fresh;
  const hasMore = held.notices.length > fresh.notices.length ? held.hasMore : fresh.hasMore;
  return { notices: mergeNotices(fresh.notices, held.notices), hasMore };
}
