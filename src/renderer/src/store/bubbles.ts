import type { AiSettings } from '../../../shared/ai/settings';
import { type Emotion, isEmotion } from '../../../shared/pet/look';
import { type Json, number, text, texts, word } from '../../../shared/read';
import { pageMode } from '../start/mode';
import { scopeCurrent, scopeTicket } from '../sync/scope';
import type { Tovrin } from './index';
import { keep } from './kept';
import { readMark, setMark } from './pacing';
import type { Slice } from './slice';

/** A message of the pet. */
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

/** The panels that can be open beside a text of an AI. */
export type BubblePanel = 'report' | 'why';

/** How far the page is with cards and invitations, in milliseconds. */
export interface FunTurn {
  /** One is out and waits for its answer: no other is asked for. */
  awaiting: boolean;
  /** None is shown before. */
  readyAt: number;
  /** None is asked for before. */
  askAt: number;
  /** One that was taken away without an answer comes back, but not before `reshowAt`. */
  pending: AiBubble | null;
  reshowAt: number;
}

/** The pet's present message, and its end. `speech/` has the pet say something. */
export interface Bubbles {
  aiBubble: AiBubble | null;
  openBubblePanel: BubblePanel | null;
  dismissAiBubble(): void;
  /** The next card or invitation, until there is a quiet moment. */
  funBuffer: AiBubble | null;
  funTurn: FunTurn;

  /** The user presses a button of a fun card. */
  respondFun(index: number): void;
  resolveInterestInvite(choice: 'off' | 'ignore' | 'go'): void;
  /** Takes back what the user does not want any more by these settings, on screen or not. */
  dropUnwanted(settings: AiSettings): void;
  /** The card or invitation that is out has had its answer, or is not wanted any more. */
  endCard(): void;
  /** Whether the service took it. */
  reportFun(reason: string): Promise<boolean>;
  /** No rest day is greeted any more. */
  silenceRestGreeting(): void;

  /** Something else needs its place: a message that waits for an answer comes back later, any other is gone. */
  putBubbleAway(): void;
  /** Takes up the card that the user has not answered before the page began. */
  rehydratePendingFun(): Promise<void>;
  /** Leaves a user in peace who has just come to the computer. */
  holdCards(): void;
  /** For another user. */
  resetFunState(): void;

  /** A look back at yesterday; null when there is none to read. */
  reflection: string | null;
}

const FUN_SNOOZE_MS = 3 * 60 * 1000;
const INVITE_COOLDOWN_MS = 2 * 60 * 60 * 1000;
const SETTLE_MS = 2 * 60 * 1000;

export const REST_GREETING_OFF_KEY = 'tovrin.timeOff.greetOff';
const INVITE_AT = 'tovrin.fun.inviteNextAt';
/** No invitation comes before. */
export const inviteNextAt = (): number => readMark(INVITE_AT);

export const wantsCards = ({ mode, funContent }: AiSettings): boolean => mode !== 'off' && funContent;
export const hasInterests = ({ interests, interestCategories }: AiSettings): boolean =>
  interestCategories.length > 0 || interests.trim() !== '';

const isUnwanted = (card: AiBubble | null, settings: AiSettings): boolean =>
  card !== null &&
  card.kind !== 'encourage' &&
  (!wantsCards(settings) || (card.kind === 'invite' && hasInterests(settings)));

/** On air the companion keeps its cards to itself: it stands among what others watch. */
export const isOnAir = ({ streamerMode }: Pick<Tovrin, 'streamerMode'>): boolean =>
  streamerMode && pageMode() === 'companion';

/** The card that this window shows. */
export const shownBubble = (state: Pick<Tovrin, 'aiBubble' | 'streamerMode'>): AiBubble | null =>
  isOnAir(state) ? null : state.aiBubble;

const NO_TURN: FunTurn = { awaiting: false, readyAt: 0, askAt: 0, pending: null, reshowAt: 0 };

export const bubbles: Slice<Bubbles> = (set, get) => {
  const close = () => set({ aiBubble: null, openBubblePanel: null });
  const turn = (change: Partial<FunTurn>) => set(({ funTurn }) => ({ funTurn: { ...funTurn, ...change } }));
  const comeBack = (pending: AiBubble) => turn({ awaiting: true, pending, reshowAt: Date.now() + FUN_SNOOZE_MS });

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
      get().endCard();
    },
    resolveInterestInvite(choice) {
      get().endCard();
      setMark(INVITE_AT, Date.now() + INVITE_COOLDOWN_MS);
      if (choice === 'off')
        get()
          .setAiPrefs({ funContent: false })
          .catch(() => undefined);
      if (choice === 'go') get().goToPage('settings', { tab: 'ai', at: 'funTouches' });
    },
    dropUnwanted(settings) {
      const { aiBubble, funBuffer, funTurn, endCard } = get();
      if (isUnwanted(funBuffer, settings)) set({ funBuffer: null });
      if (isUnwanted(aiBubble, settings) || isUnwanted(funTurn.pending, settings)) endCard();
    },
    endCard() {
      if (get().aiBubble?.kind !== 'encourage') close();
      turn({ awaiting: false, pending: null });
      window.api.fun.clearPending();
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
      if (bubble && bubble.kind !== 'encourage' && scopeCurrent(ticket)) comeBack(bubble);
    },
    holdCards: () => turn({ readyAt: Date.now() + SETTLE_MS }),
    resetFunState() {
      close();
      set({ funBuffer: null });
      turn({ awaiting: false, askAt: 0, pending: null, reshowAt: 0 });
    },

    reflection: null,
  };
};

/** Reads a bubble that another version may have kept; null for anything else. */
export function readBubble({ kind, text: said, face, buttons, why, action, variant }: Json): AiBubble | null {
  if (kind !== 'fun' && kind !== 'invite' && kind !== 'encourage') return null;
  // Nobody could answer it.
  if (kind !== 'invite' && texts(buttons).length === 0) return null;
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
