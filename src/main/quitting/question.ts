import { app } from '../../bridge/app';
import type { Sender, ShellWindow } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import { tell } from '../bridge/serve';
import type { Language } from '../language';
import type { Logs } from '../logs';
import type { Windows } from '../windows/register';
import { type BoxParts, warn } from './box';

/** The user's wish that met a running focus. */
export type Intent = 'close' | 'quit' | 'update';

/**
 * Asks the user before a running focus is cut short. There is one question at a time:
 *
 *     the page is asked ── it shows its dialog ──▶ waits for the user
 *             └─ 6 s without a word ──▶ the system's own box waits for the user
 *
 * It is dropped with whatever showed it: a page that reloads, dies or gives way to another.
 */
export interface QuitQuestion {
  /** Whether the question is out; `agreed` then runs when the user agrees. Without a page to ask nobody is asked. */
  ask(intent: Intent, agreed: () => void): boolean;
  handlers: Pick<HandlersOf<typeof app>, 'quitAsking' | 'confirmQuit' | 'cancelQuit'>;
}

export interface QuestionParts extends BoxParts {
  windows: Pick<Windows, 'get'>;
  logs: Logs;
  mt: Language['mt'];
}

interface Open {
  readonly window: ShellWindow;
  intent: Intent;
  agreed: () => void;
  /** Where the user can answer. A page that wakes up late may show its dialog beside the box. */
  inPage: boolean;
  inBox: boolean;
  /** Until the page says that it shows the question. */
  readonly fallback: ReturnType<typeof setTimeout>;
  /** End what watches over the page. */
  readonly stops: (() => void)[];
}

const PAGE_PATIENCE_MS = 6000;
const QUIT = 0;
const KEEP = 1;

export function createQuitQuestion(parts: QuestionParts): QuitQuestion {
  const { windows, main, logs, mt } = parts;
  let open: Open | undefined;
  const askedOf = ({ page }: Sender) => (open?.window.page.id === page.id ? open : undefined);

  function askPage(window: ShellWindow, intent: Intent, agreed: () => void) {
    const { page } = window;
    const askedAt = performance.now();
    const lost = () => keepIn(question, 'inPage');
    const question: Open = {
      window,
      intent,
      agreed,
      inPage: true,
      inBox: false,
      fallback: setTimeout(() => askInBox(question, Math.round(performance.now() - askedAt)), PAGE_PATIENCE_MS),
      stops: [page.onLoading(lost), page.onGone(lost), window.onClosed(lost)],
    };
    open = question;
    tell(page, app.onQuitConfirm);
  }

  function end(question: Open | undefined) {
    clearTimeout(question?.fallback);
    for (const stop of question?.stops ?? []) stop();
    if (open === question) open = undefined;
  }

  async function askInBox(question: Open, waitedMs: number) {
    const { window, intent } = question;
    question.inPage = false;
    question.inBox = true;
    const state = `window=${window.visible ? 'visible' : 'hidden'} · crashed=${window.page.crashed}`;
    logs.to(
      'quit.log',
      'warn',
      `native fallback after ${waitedMs}ms · intent=${intent} · acknowledged=false · ${state}`,
    );
    const buttons = [mt('quit.quit'), mt('quit.keep')];
    const warning = { title: mt('quit.title'), detail: mt('quit.native.detail'), buttons, safe: KEEP };
    const answer = await warn(parts, warning, window);
    if (answer === QUIT) agree(question);
    else keepIn(question, 'inBox');
  }

  function agree(question: Open | undefined) {
    if (!question || question !== open) return;
    end(question);
    question.agreed();
  }

  function keepIn(question: Open, place: 'inPage' | 'inBox') {
    question[place] = false;
    if (!question.inPage && !question.inBox) end(question);
  }

  return {
    ask(intent, agreed) {
      const window = windows.get('main');
      if (!window || window.page.crashed) return false;
      if (open?.window !== window) {
        end(open);
        askPage(window, intent, agreed);
      } else if (intent !== 'close') {
        Object.assign(open, { intent, agreed });
      }
      main.bringForward();
      return true;
    },
    handlers: {
      quitAsking(_, from) {
        const question = askedOf(from);
        if (!question) return;
        clearTimeout(question.fallback);
        question.inPage = true;
      },
      confirmQuit: (_, from) => agree(askedOf(from)),
      cancelQuit(_, from) {
        const question = askedOf(from);
        if (question) keepIn(question, 'inPage');
      },
    },
  };
}
