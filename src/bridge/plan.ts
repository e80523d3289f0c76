import { request } from './operation';

/** The outcome of asking the user for a plan file. `name` is the file's, without its folder. */
export type PlanOpened =
  | { kind: 'file'; raw: string; name: string }
  /** In bytes. */
  | { kind: 'too-large'; name: string; size: number; limit: number }
  | { kind: 'unreadable'; name: string }
  | { kind: 'cancelled' };

export type PlanSaved =
  { kind: 'saved'; path: string; name: string } | { kind: 'unwritable'; name: string } | { kind: 'cancelled' };

/** Pages read and write the documents; the core asks the user for the file. */
export const plan = {
  open: request<() => PlanOpened>('plan:open'),
  save: request<(contents: string) => PlanSaved>('plan:save'),
};
