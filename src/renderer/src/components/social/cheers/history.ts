import { type Id, list, number, record, text, word } from '../../../../../shared/read';

/** A cheer between the user and one friend. */
export interface CheerHistoryItem {
  readonly id: Id;
  readonly direction: 'sent' | 'received';
  readonly message_id: string;
  readonly at: string;
  /** How it was answered. */
  readonly reply_id?: string;
  readonly ignored: boolean;
}

export const readCheerHistory = (answer: unknown): CheerHistoryItem[] =>
  list(record(answer).history, (row) => {
    const { id: named, direction, message_id, at, reply_id, status } = record(row);
    const id = word(named) ?? number(named);
    if (id === undefined || (direction !== 'sent' && direction !== 'received')) return undefined;
    const ignored = status === 'ignored';
    return { id, direction, message_id: text(message_id), at: text(at), reply_id: word(reply_id), ignored };
  });
