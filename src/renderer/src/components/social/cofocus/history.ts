import { type Id, list, number, record, text, whole, word } from '../../../../../shared/read';

/** A session that two friends have had. */
export interface PastSession {
  readonly id: Id;
  readonly from: string;
  readonly to: string;
  /** An instant. */
  readonly at: string;
  readonly minutes: number;
  readonly bothCompleted: boolean;
  /** Minutes that each has focused in it. */
  readonly fromSpent: number;
  readonly toSpent: number;
}

export interface SessionPage {
  readonly items: readonly PastSession[];
  readonly lastPage: number;
}

const minutes = (value: unknown) => whole(value, 0, 24 * 60, 0);

export function readSessionPage(said: unknown): SessionPage {
  const { items, last_page } = record(said);
  return {
    lastPage: whole(last_page, 1, Number.MAX_SAFE_INTEGER, 1),
    items: list(items, (item) => {
      const { id, from_name, to_name, at, both_completed, from_spent, to_spent, ...more } = record(item);
      const known = word(id) ?? number(id);
      if (known === undefined) return undefined;
      return {
        id: known,
        from: text(from_name),
        to: text(to_name),
        at: text(at),
        minutes: minutes(more.minutes),
        bothCompleted: both_completed === true,
        fromSpent: minutes(from_spent),
        toSpent: minutes(to_spent),
      };
    }),
  };
}
