import { match, type Pattern, type Reply, reply } from './router';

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
  /** The line is slow: so much travels in a millisecond, there and back. */
  bytesPerMs?: number;
  /** Sends half of the answer, and then nothing more. */
  stall?: boolean;
}

/** What somebody in between answers in place of the service: a firewall, a proxy, or with 200 the log-in page of a network. */
export const pageInBetween = (status: 200 | 403 | 404 | 407 | 413 | 502): Reply =>
  reply(status, Buffer.from(`<!doctype html><title>${status}</title>`), { 'content-type': 'text/html' });

export function createFaults() {
  let planned: { pattern: Pattern; fault: Fault; times: number }[] = [];
  let everywhere: Fault | null = null;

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
    /** From now on no request gets through, until they do again; `page` is what is answered in its place. */
    setGone(gone: boolean, page?: Reply): void {
      everywhere = gone ? (page ? { answer: page } : { cut: 'before-reading' }) : null;
    },
    /** The fault that this request meets, if any. */
    take(method: string, path: string): Fault {
      if (everywhere && path.startsWith('/api/')) return everywhere;
      const plan = planned.find(({ pattern, times }) => times > 0 && match(pattern, method, path));
      if (plan) plan.times -= 1;
      return plan?.fault ?? {};
    },
  };
}
