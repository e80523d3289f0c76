import { useEffect, useRef, useSyncExternalStore } from 'react';
import { create } from 'zustand';
import { type Id, isRecord, type Json } from '../../../shared/read';
import { onScopeChange, onScopeSettled, scopeChanges, scopeCurrent, settledTicket } from '../sync/scope';
import { useTovrin } from './index';

/**
 * One thing that the service tells and several screens show. They show the same answer, and the newest: that to an older
 * question never takes its place, nor does a failure.
 *
 *     const friends = createReading(async () => readFriends(await window.api.friends.list()));
 *
 *     useFresh(friends);
 *     const { value, failed } = friends.use();
 */
interface Answer<T> {
  /** Undefined until there is one for the present user. */
  readonly value?: T;
  /** When it came, in milliseconds; 0 before. */
  readonly readAt: number;
  /** The newest question had no answer. */
  readonly failed: boolean;
  /** Why. */
  readonly error?: unknown;
  /** How much news of others there had been when it was asked for. */
  readonly news: number;
}

/** How long an answer is good while nothing is heard of others. */
const FRESH_MS = 20_000;

const newsHeard = (): number => {
  const { socialPulse, roomsPulse } = useTovrin.getState();
  return socialPulse + roomsPulse;
};

export type Reading<T> = ReturnType<typeof createReading<T>>;

export function createReading<T>(ask: () => Promise<T>) {
  const nothing: Answer<T> = { value: undefined, readAt: 0, failed: false, error: undefined, news: 0 };
  const use = create<Answer<T>>()(() => nothing);
  let asked = 0;
  let settled = 0;
  const unfollow = onScopeChange(() => use.setState(nothing));

  /** Asks the service. Fails when it does, and when the answer is for a user who has gone. */
  async function read(): Promise<T> {
    const ticket = await settledTicket();
    asked += 1;
    const nth = asked;
    const news = newsHeard();
    const isNews = () => {
      if (!scopeCurrent(ticket) || nth < settled) return false;
      settled = nth;
      return true;
    };
    try {
      const value = await ask();
      if (isNews()) use.setState({ value, readAt: Date.now(), failed: false, error: undefined, news });
      else if (!scopeCurrent(ticket)) throw new Error('The user has changed');
      return value;
    } catch (error) {
      if (isNews()) use.setState({ failed: true, error });
      throw error;
    }
  }
  return {
    use,
    read,
    /** Takes the answer to a change that the user has made: it is newer than any that was asked for before. */
    take(value: T): void {
      asked += 1;
      settled = asked;
      use.setState({ value, readAt: Date.now(), failed: false, error: undefined, news: newsHeard() });
    },
    /** For a reading that does not live as long as the page: an answer that is still on its way is told to nobody. */
    end(): void {
      settled = Number.POSITIVE_INFINITY;
      unfollow();
    },
    /** The same for a page that only shows it; never fails. */
    refresh: (): Promise<unknown> => read().catch(() => undefined),
    /** Whether a screen that opens now can do without asking. */
    isFresh(): boolean {
      const { readAt, failed, news } = use.getState();
      return !failed && Date.now() - readAt < FRESH_MS && news === newsHeard();
    },
  };
}

/** For an answer that cannot be the service's, such as the log-in page of a hotel's network. */
export const notAnswered = (): Error => new Error('I18N::error.network');

/**
 * The answer of the service. The core answers an empty record for one that says nothing: that must not look like a list
 * without friends or a week without focus.
 */
export function answered(answer: unknown): Json {
  if (isRecord(answer) && Object.keys(answer).length > 0) return answer;
  throw notAnswered();
}

/** Such a reading for each group: made when it is first asked for, and then the same for all screens. */
export function readingsOf<T>(ask: (id: Id) => Promise<T>): (id: Id) => Reading<T> {
  const readings = new Map<Id, Reading<T>>();
  return (id) => {
    const reading = readings.get(id) ?? createReading(() => ask(id));
    readings.set(id, reading);
    return reading;
  };
}

/** Signed in, but the service cannot be reached. */
export const useOffline = (): boolean =>
  useTovrin(({ account }) => account?.signedIn === true && account.offline === true);

/** Whether anybody can see the page. Those of hidden windows are told that they are visible: the core knows better. */
export interface PageVisibility {
  isVisible(): boolean;
  /** Ends with what it answers. */
  subscribe(onChange: () => void): () => void;
}

export const pageVisibility: PageVisibility = {
  isVisible: () => useTovrin.getState().shown && document.visibilityState === 'visible',
  subscribe(onChange) {
    document.addEventListener('visibilitychange', onChange);
    const end = useTovrin.subscribe((state, before) => state.shown !== before.shown && onChange());
    return () => {
      document.removeEventListener('visibilitychange', onChange);
      end();
    };
  },
};

/** News of other people is asked for so often, where it is not told live. */
export const REFRESH_MS = 30_000;

interface RefreshOptions {
  reread(): unknown;
  visibility?: PageVisibility;
  ms?: number;
}

/**
 * Reads anew from time to time while the page is seen, and at once when it is seen again; with 0 `ms` only then. The first
 * read is the caller's.
 */
export function createRefresh({ reread, visibility = pageVisibility, ms = REFRESH_MS }: RefreshOptions) {
  let timer: ReturnType<typeof setInterval> | undefined;
  let seen = false;
  const look = (first = false) => {
    const before = seen;
    seen = visibility.isVisible();
    if (seen === before) return;
    clearInterval(timer);
    if (!seen) return;
    if (ms > 0) timer = setInterval(() => void reread(), ms);
    if (!first) reread();
  };
  const end = visibility.subscribe(() => look());
  look(true);
  return {
    stop() {
      end();
      clearInterval(timer);
    },
  };
}

interface Fresh {
  refresh: () => unknown;
  isFresh?: () => boolean;
}

/**
 * Keeps what a screen shows fresh while it is there: read at once, with each change of `news`, for a new user, and from time
 * to time. While the service cannot be reached it is only read again when it can. With `isFresh`, a screen that is left and
 * opened again asks nothing so soon.
 */
export function useFresh({ refresh, isFresh }: Fresh, news?: unknown, everyMs = REFRESH_MS): void {
  const offline = useOffline();
  const opened = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of these is a reason to ask.
  useEffect(() => {
    if (opened.current || !isFresh?.()) void refresh();
    opened.current = true;
  }, [refresh, news, offline]);
  useEffect(() => onScopeSettled(refresh), [refresh]);
  useEffect(
    () => (offline ? undefined : createRefresh({ reread: refresh, ms: everyMs }).stop),
    [refresh, offline, everyMs],
  );
}

/** Another one for every user: as the `key` of what is drawn, it leaves nothing of the one before. */
export const useUserKey = (): number => useSyncExternalStore(onScopeChange, scopeChanges);
