import { match, type Pattern, type Reply } from './router';

/** The fault of a request. */
export interface Fault {
  /** Answers this much later. */
  delayMs?: number;
  /** Answers only after this. */
  after?: Promise<unknown>;
  /** Answers this, and does nothing. */
  answer?: Reply;
  /**
   * Ends the connection: with the request's body unread, with the work done but nothing answered, or in the middle of the
   * answer.
   */
  cut?: 'before-reading' | 'before-answering' | 'while-answering';
  /** Sends half of the answer, and then nothing more. */
  stall?: boolean;
}

export function createFaults() {
  let planned: { pattern: Pattern; fault: Fault; times: number }[] = [];
  let gone = false;

  /** Plans a fault for the next requests to this path; without `times` for all of them. Returns what ends it. */
  function add(pattern: Pattern, fault: Fault, times = Number.POSITIVE_INFINITY): () => void {
    const plan = { pattern, fault, times };
    planned.push(plan);
    return () => {
      planned = planned.filter((other) => other !== plan);
    };
  }

  return {
    add,
    /** Keeps the next request to this path waiting for its answer; returns what lets it go. */
    hold(pattern: Pattern): () => void {
      let letGo = () => {};
      const after = new Promise<void>((resolve) => {
        letGo = resolve;
      });
      add(pattern, { after }, 1);
      return letGo;
    },
    /** From now on no request gets through, until they do again. */
    setGone(next: boolean): void {
      gone = next;
    },
    /** The fault that this request meets, if any. */
    take(method: string, path: string): Fault {
      if (gone && path.startsWith('/api/')) return { cut: 'before-reading' };
      const plan = planned.find(({ pattern, times }) => times > 0 && match(pattern, method, path));
      if (plan) plan.times -= 1;
      return plan?.fault ?? {};
    },
  };
}
