import { today } from '../../../shared/days';
import { type Emotion, isEmotion } from '../../../shared/pet/look';
import { type Json, number, text, texts, word } from '../../../shared/read';
import { pageMode } from '../start/mode';
import { scopeCurrent, scopeTicket } from '../sync/scope';
import { keep } from './kept';
import { readMark, setMark } from './pacing';
import type { Slice } from './slice';

/** What the pet says. */
export interface AiBubble {
  /** A card that wants a reaction, the invitation to name interests, or a word that only wants to be closed. */
  kind: 'fun' | 'invite' | 'encourage';
  text: string;
  /** How the pet looks meanwhile. */
  face: Emotion;
  /** Of a fun card the unhappy reaction first, the happy one last. */
  buttons: readonly string[];
  /** Why the card was shown. */
  why?: string;
  /** The last button also opens the interests. */
  action?: 'set-interests';
  /** Which text an invitation has: 0 to 2. */
  variant?: number;
  greeting?: 'rest';
  /** No AI wrote it. */
  canned?: boolean;
}

/** How far the page is with cards and invitations, in milliseconds. */
export interface FunTurn {
  /** One is out and waits for its answer: no other is asked for. */
  awaiting: boolean;
  /** None is shown before. */
  readyAt: number;
  /** Between two cards that are shown. */
  cooldownMs: number;
  /** One that was taken away without an answer comes back, but not before `reshowAt`. */
  pending: AiBubble | null;
  reshowAt: number;
}

export interface Bubbles {
  aiBubble: AiBubble | null;
  /** What is open beside a fun card. */
  openBubblePanel: 'report' | 'why' | null;
  dismissAiBubble(): void;
  /** The next card or invitation, until there is a quiet moment. */
  funBuffer: AiBubble | null;
  funTurn: FunTurn;

  /** The user presses a button of a fun card. */
  respondFun(index: number): void;
  resolveInterestInvite(choice: 'off' | 'ignore' | 'go'): void;
  /** Whether the service took it. */
  reportFun(reason: string): Promise<boolean>;
  /** No rest day is greeted any more. */
  silenceRestGreeting(): void;

  /** A focus begins: what waits for an answer comes back later, anything else is gone. */
  putBubbleAway(): void;
  /** Takes up the card that the user has not answered before the page began. */
  rehydratePendingFun(): Promise<void>;
  /** For another user. */
  resetFunState(): void;

  /** A look back at yesterday; null when there is none to read. */
  reflection: string | null;
}

const FUN_SNOOZE_MS = 3 * 60 * 1000;
const INVITE_COOLDOWN_MS = 2 * 60 * 60 * 1000;
export const INVITE_VARIANTS = 3;

export const REST_GREETING_OFF_KEY = 'tovrin.timeOff.greetOff';
const INVITE_AT = 'tovrin.fun.inviteNextAt';
const SHOWN_AT = 'tovrin.fun.lastShownAt';
const countKey = (zone: string): string => `tovrin.fun.count.${today(zone)}`;

/** How many cards the user got today. */
export const funCountToday = (zone: string): number => readMark(countKey(zone));
export const bumpFunCount = (zone: string): void => setMark(countKey(zone), funCountToday(zone) + 1);
export const funLastShownAt = (): number => readMark(SHOWN_AT);
export const markFunShown = (now: number): void => setMark(SHOWN_AT, now);
/** No invitation comes before. */
export const inviteNextAt = (): number => readMark(INVITE_AT);

const NO_TURN: FunTurn = { awaiting: false, readyAt: 0, cooldownMs: 30 * 60 * 1000, pending: null, reshowAt: 0 };

export const bubbles: Slice<Bubbles> = (set, get) => {
  const close = () => set({ aiBubble: null, openBubblePanel: null });
  const turn = (change: Partial<FunTurn>) => set(({ funTurn }) => ({ funTurn: { ...funTurn, ...change } }));
  const comeBack = (pending: AiBubble) => turn({ awaiting: true, pending, reshowAt: Date.now() + FUN_SNOOZE_MS });
  function answered(): void {
    close();
    turn({ awaiting: false, pending: null });
    window.api.fun.clearPending();
  }

  return {
    aiBubble: null,
    openBubblePanel: null,
    dismissAiBubble: close,
    funBuffer: null,
    funTurn: NO_TURN,

    respondFun(index) {
      const { aiBubble } = get();
      if (aiBubble?.kind !== 'fun') return;
      const { text: statement, face, buttons: options } = aiBubble;
      const ts = Date.now();
      const chosen = options[index] ?? options.at(-1) ?? '';
      window.api.fun.record({ id: `${ts}-fun`, ts, statement, face, options, chosen });
      answered();
    },
    resolveInterestInvite(choice) {
      answered();
      setMark(INVITE_AT, Date.now() + INVITE_COOLDOWN_MS);
      if (choice === 'off')
        get()
          .setAiPrefs({ funContent: false })
          .catch(() => undefined);
      if (choice !== 'go') return;
      if (pageMode() === 'companion') window.api.window.setMode('panel');
      get().goToPage('settings', { tab: 'ai', at: 'funTouches' });
    },
    async reportFun(reason) {
      const { aiBubble, lang } = get();
      if (!aiBubble) return false;
      return window.api.fun.report({ statement: aiBubble.text, reason, locale: lang }).catch(() => false);
    },
    silenceRestGreeting() {
      keep(REST_GREETING_OFF_KEY, '1');
      close();
    },

    putBubbleAway() {
      const { aiBubble } = get();
      if (!aiBubble) return;
      close();
      if (aiBubble.kind !== 'encourage') comeBack(aiBubble);
    },
    async rehydratePendingFun() {
      const ticket = scopeTicket();
      const held = await window.api.fun.getPending().catch(() => null);
      const bubble = held && readBubble(held.bubble);
      if (bubble && scopeCurrent(ticket)) comeBack(bubble);
    },
    resetFunState() {
      close();
      set({ funBuffer: null });
      turn({ awaiting: false, pending: null, reshowAt: 0 });
    },

    reflection: null,
  };
};

/** A card as another version may have kept it; null for what is none. */
function readBubble({ kind, text: said, face, buttons, why, action, variant }: Json): AiBubble | null {
  if (kind !== 'fun' && kind !== 'invite') return null;
  return {
    kind,
    text: text(said),
    face: isEmotion(face) ? face : 'wink',
    buttons: texts(buttons),
    why: word(why),
    action: action === 'set-interests' ? action : undefined,
    variant: number(variant),
  };
}
