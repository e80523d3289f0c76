import type { Day } from '../../../shared/days';
import type { Slice } from './slice';

export type Refusal = 'insufficient-bank';

export interface Credit {
  /** The user types a new logged time for a task or step. */
  editCreditedTime(taskId: string, chunkId: string | undefined, seconds: number): { ok: boolean; reason?: Refusal };
  /** Sorts unsorted focus onto a task or step of the list: today's, or yesterday's while it can still be had. */
  allocateUnsorted(seconds: number, taskId: string, chunkId?: string, day?: Day): void;
}

export const credit: Slice<Credit> = () => ({
  editCreditedTime: () => ({ ok: false }),
  allocateUnsorted() {},
});
