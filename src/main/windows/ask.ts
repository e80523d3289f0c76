import type { Operation } from '../../bridge/operation';
import type { ShellPage } from '../../shell/contract';
import { tell } from '../bridge/serve';

export type Outcome = 'answered' | 'timeout' | 'gone';

type Question = Operation<'event', () => void>;

/**
 * Asks a page something and waits until it has answered, has gone or has had its time, if that is limited. The answer
 * comes as a notice of its own: the handler of that notice calls `answered` with the question.
 */
export interface Questions {
  ask(page: ShellPage, question: Question, patience?: number): Promise<Outcome>;
  answered(page: ShellPage, question: Question): void;
}

export function createQuestions(): Questions {
  const open = new Map<(outcome: Outcome) => void, string>();
  const key = (page: ShellPage, question: Question) => `${page.id} ${question.channel}`;
  return {
    ask: (page, question, patience) =>
      new Promise((resolve) => {
        const end = (outcome: Outcome) => {
          open.delete(end);
          clearTimeout(timer);
          for (const stop of stops) stop();
          resolve(outcome);
        };
        const timer = patience === undefined ? undefined : setTimeout(end, patience, 'timeout');
        const stops = [page.onGone(() => end('gone')), page.onDestroyed(() => end('gone'))];
        open.set(end, key(page, question));
        if (page.crashed || !tell(page, question)) end('gone');
      }),
    answered(page, question) {
      for (const [end, asked] of open) if (asked === key(page, question)) end('answered');
    },
  };
}
