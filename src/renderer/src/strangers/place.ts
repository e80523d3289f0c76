import type { PageSide } from '../../../bridge/operation';
import type { stranger } from '../../../bridge/stranger';
import { number, record, whole } from '../../../shared/read';
import { readFailure } from '../failure';
import type { CofocusSession, Company } from '../store/company';
import { type QueueAnswer, readQueueAnswer, readSessionAnswer, type SessionAnswer, sessionBeside } from './answers';
import { decodeHandoff, encodeHandoff } from './handoff';

/**
 * The user's place beside somebody unknown: it is held here, and told to the service for as long as it is.
 *
 *              join             found            sit down            both sit
 *     idle ───────────▶ waiting ──────▶ matched ─────────▶ joined ─────────────▶ sitting ──▶ idle
 *       ▲                  │ ▲             │                 │
 *       └── stop, run out ─┘ └── the other one has gone ─────┘
 *
 * It knows neither React nor the store: its calls, its clock and the place where it shows its state are handed in.
 */

/** The state that pages show; `session` is the slot that it shares with friends. */
export interface Shown
  extends Pick<
    Company,
    | 'strangerPhase'
    | 'strangerPartner'
    | 'strangerPartnerJoined'
    | 'strangerWaited'
    | 'strangerExpired'
    | 'strangerSeat'
  > {
  session: CofocusSession | null;
  /** The stranger who has just gone, with the session, while the user focuses on. */
  strangerLeft: string | null;
}

interface Clock {
  /** In milliseconds, here and below. */
  now(): number;
  /** Answers the function that ends it. */
  every(ms: number, run: () => Promise<unknown>): () => void;
  pause(ms: number): Promise<unknown>;
}

interface Parts {
  calls: PageSide<typeof stranger>;
  clock: Clock;
  shown: { get(): Shown; set(change: Partial<Shown>): void };
  /** The hand-over to the next page. */
  kept: { read(): string | null; write(text: string | null): void };
  /** The user's own timer. */
  timer: {
    isOpen(): boolean;
    /** A focus runs. */
    isFocusing(): boolean;
    /** Its last seconds run. */
    isEnding(): boolean;
    /** A focus for the session, unless there is one; false when there is none after all. One that is paused may stay so. */
    start(seconds: number, staysPaused: boolean): Promise<boolean>;
  };
  isGuest(): boolean;
}

/** The outcome of a request for more time. */
export type Extension = { applied: number; atCap?: boolean };

const QUEUE_MS = 2_000;
const SESSION_MS = 3_000;
const CHECKS = 3;
const CHECK_MS = 1_500;

const NOBODY = { strangerPartner: null, strangerPartnerJoined: false, strangerSeat: null } as const;

/** The request may have been heard all the same. */
function outcomeUnknown(failure: unknown): boolean {
  const { status, said } = readFailure(failure);
  return status === 0 ? !said.startsWith('I18N::') : status >= 500;
}

function refusedAtCap(failure: unknown): boolean {
  const { status, said } = readFailure(failure);
  return status === 409 && /^extend_cap\b/.test(said);
}

/** The place is no longer there for this user: the service does not know it, or they have signed out. */
function isGone(failure: unknown): boolean {
  const { status, said } = readFailure(failure);
  return status === 404 || status === 410 || said.startsWith('I18N::');
}

export function createPlace({ calls, clock, shown, kept, timer, isGuest }: Parts) {
  let token: string | null = null;
  let minutes = 25;
  let guest = true;
  /** Grows with every end of the wait: an answer from before is no longer good. */
  let epoch = 0;
  /** Questions about the session, and the last whose answer counts. */
  let asked = 0;
  let heard = 0;
  /** The user's latest decision about a replacement, while the service is told. */
  let wish: boolean | null = null;
  /** The user's own focus has begun for this session. */
  let begun = false;
  /** It ran when they took the seat: who has paused it since has not come back. */
  let ranBefore = false;
  let leaving: Promise<unknown> = Promise.resolve();

  const queue = repeating(QUEUE_MS, pollQueue);
  const session = repeating(SESSION_MS, poll);

  /** Asks again only once there is an answer. */
  function repeating(ms: number, ask: () => Promise<unknown>) {
    let end: (() => void) | undefined;
    let asking = false;
    async function tick() {
      if (asking) return;
      asking = true;
      await ask();
      asking = false;
    }
    return {
      start() {
        end ??= clock.every(ms, tick);
      },
      stop() {
        end?.();
        end = undefined;
      },
    };
  }

  function keep(): void {
    const { strangerPhase: phase } = shown.get();
    kept.write(encodeHandoff({ at: clock.now(), minutes, token, phase, guest }));
  }

  function show(change: Partial<Shown>): void {
    shown.set(change);
    keep();
  }

  function stopQueue(): void {
    queue.stop();
    epoch += 1;
  }

  /** A slot that a friend holds is theirs. */
  const emptied = () => (shown.get().session?.source === 'stranger' ? { session: null } : {});

  /** The user sits nowhere from here on; answers the session to leave. */
  function standUp(): string | null {
    const left = token;
    token = null;
    begun = false;
    wish = null;
    stopQueue();
    session.stop();
    show({ strangerPhase: 'idle', strangerWaited: 0, ...NOBODY, ...emptied() });
    return left;
  }

  /**
   * A new search for company waits until the service has heard it. It may have put a user whose match has gone back
   * into the queue by itself: until both sit, that is left too. Never fails.
   */
  function tellGone(left: string | null = null, mayWait = true): Promise<unknown> {
    /** Strangers would wait for a user who is gone: a call that was not heard is repeated. */
    const surely = (say: () => Promise<unknown>) =>
      say()
        .catch((error) => outcomeUnknown(error) && clock.pause(CHECK_MS).then(say))
        .catch(() => undefined);
    const tell = async () => {
      if (left) await surely(() => calls.sync(left, true));
      if (mayWait) await surely(calls.leaveQueue);
    };
    leaving = Promise.allSettled([leaving, tell()]);
    return leaving;
  }

  /** An answer for a user who has stopped waiting: somebody may have been found for them, or their place just taken. */
  function hearLate(answer: Partial<QueueAnswer> | undefined): void {
    // A user who waits again by now has taken the place over.
    if (shown.get().strangerPhase === 'idle') void tellGone(answer?.token);
  }

  /** Gives the place up, whatever it is. The user's own focus goes on. */
  async function leave(): Promise<void> {
    const { strangerPhase: phase } = shown.get();
    if (phase !== 'idle') await tellGone(standUp(), phase !== 'sitting');
  }

  /** Answers why it failed, or null. */
  async function join(wanted: number): Promise<unknown> {
    minutes = whole(wanted, 1, Number.POSITIVE_INFINITY, 1);
    show({ strangerPhase: 'waiting', strangerWaited: 0, strangerExpired: null });
    const since = epoch;
    await leaving;
    if (since !== epoch) return null;
    guest = isGuest();
    // The next page has to know whose place it is, also before there is an answer.
    keep();
    let failure: unknown = null;
    let answer: QueueAnswer | undefined;
    try {
      answer = readQueueAnswer(await calls.join(minutes));
    } catch (error) {
      failure = error;
    }
    const mayWait = answer || !failure || outcomeUnknown(failure);
    if (since !== epoch) {
      if (mayWait) hearLate(answer);
      return null;
    }
    if (!answer) {
      stopQueue();
      show({ strangerPhase: 'idle', strangerWaited: 0 });
      // Nobody must be brought together with a user who has given up.
      if (mayWait) void tellGone();
      return failure ?? new Error('');
    }
    hearQueue(answer);
    if (shown.get().strangerPhase === 'waiting') queue.start();
    return null;
  }

  async function pollQueue(): Promise<void> {
    const since = epoch;
    const gone: Partial<QueueAnswer> = { state: 'gone' };
    const answer = await calls.poll().then(readQueueAnswer, (error) => (isGone(error) ? gone : undefined));
    if (answer && since === epoch) hearQueue(answer as QueueAnswer);
    else if (answer?.token) hearLate(answer);
    keep();
  }

  function hearQueue(answer: QueueAnswer): void {
    const { strangerPhase: phase } = shown.get();
    const { state, partner, partnerIsIn, waitedSeconds } = answer;
    if (state === 'matched' && answer.token) {
      token = answer.token;
      queue.start();
      show({ strangerPhase: 'matched', strangerPartner: partner, strangerPartnerJoined: partnerIsIn });
      // A user who focuses already is not asked: the other one joins them.
      if (phase !== 'matched' && timer.isFocusing()) void sitDown();
    } else if (state === 'waiting') {
      token = null;
      show({ strangerPhase: 'waiting', strangerWaited: waitedSeconds, ...NOBODY });
    } else {
      standUp();
      if (state !== 'expired' || phase !== 'waiting') return;
      show({ strangerExpired: { minutes: answer.minutes ?? minutes, waitedSeconds } });
    }
  }

  /** The user takes the seat beside the stranger who was found. */
  async function sitDown(): Promise<void> {
    if (!token) return;
    stopQueue();
    const { strangerPartner: partner, strangerPartnerJoined } = shown.get();
    show({ strangerPhase: 'joined' });
    ranBefore = timer.isFocusing();
    // It is as good as begun, but only the service's word starts the time.
    if (partner && strangerPartnerJoined)
      occupy(sessionBeside({ status: 'active', partner, presence: 'here', remaining: null }, minutes));
    await poll();
    if (token) session.start();
  }

  /** Puts the session where one with a friend would be, unless there is one. */
  function occupy(beside: CofocusSession): boolean {
    const { session: held } = shown.get();
    if (held && held.source !== 'stranger') return false;
    shown.set({ session: beside });
    return true;
  }

  async function poll(): Promise<void> {
    const of = token;
    if (!of) return session.stop();
    keep();
    asked += 1;
    const nth = asked;
    let answer: SessionAnswer | undefined;
    let isOver = false;
    try {
      answer = readSessionAnswer(await calls.sync(of));
    } catch (error) {
      isOver = isGone(error);
    }
    if (token !== of || nth <= heard) return;
    if (isOver || answer?.status === 'ended') return end();
    if (!answer) return;
    heard = nth;
    hearSession(answer);
  }

  function hearSession(answer: SessionAnswer): void {
    const { partner, presence, seat, status } = answer;
    shown.set({
      strangerPartner: partner,
      strangerPartnerJoined: presence === 'here',
      strangerSeat: { ...seat, wantsReplacement: wish ?? seat.wantsReplacement ?? true, heldAt: clock.now() },
    });
    if (status !== 'active') {
      // It was as good as begun, and is not.
      if (shown.get().strangerPhase === 'joined') shown.set(emptied());
      return;
    }
    const beside = sessionBeside(answer, minutes);
    if (!occupy(beside)) return void leave();
    if (shown.get().strangerPhase !== 'sitting') show({ strangerPhase: 'sitting' });
    if (!begun) void begin(beside);
  }

  async function begin({ remaining }: CofocusSession): Promise<void> {
    begun = true;
    const of = token;
    const focuses = await timer.start(Math.max(1, Math.round(remaining ?? minutes * 60)), ranBefore).catch(() => false);
    // Nobody is to sit beside a user who does not focus.
    if (!focuses && token === of) void leave();
  }

  /** The session is over, by the service's word. One that never began leaves the user waiting for somebody else. */
  function end(): void {
    const { strangerPhase: phase, strangerPartner } = shown.get();
    const sat = phase === 'sitting';
    // The rest of the user's own focus still belongs to it.
    if (sat && timer.isEnding()) return;
    const hasSignedOut = !guest && isGuest();
    standUp();
    if (hasSignedOut) return;
    if (!sat) void joinAgain();
    else if (timer.isOpen()) shown.set({ strangerLeft: strangerPartner?.name ?? '' });
  }

  async function joinAgain(): Promise<void> {
    const wanted = minutes;
    const failure = await join(wanted);
    // They did not ask just now, so that it is no failure to them: nobody came.
    if (failure && shown.get().strangerPhase === 'idle')
      show({ strangerExpired: { minutes: wanted, waitedSeconds: 0 } });
  }

  async function replace(wants: boolean, endHold?: true): Promise<boolean> {
    const of = token;
    if (!of) return false;
    wish = wants;
    const { strangerSeat: seat } = shown.get();
    if (seat) shown.set({ strangerSeat: { ...seat, wantsReplacement: wants } });
    const isTaken = await calls.replacement(of, wants, endHold).then(
      () => true,
      () => false,
    );
    if (token !== of) return isTaken;
    wish = null;
    // The answer to an earlier poll does not know of it.
    heard = asked;
    await poll();
    return isTaken;
  }

  /** Whether a request without an answer has landed, and with how many minutes. */
  async function landed(of: string, add: number, before: Shown['strangerSeat']): Promise<number> {
    for (let check = 0; check < CHECKS && token === of; check += 1) {
      if (check > 0) await clock.pause(CHECK_MS);
      const now = await calls.sync(of).then(readSessionAnswer, () => undefined);
      const { extensions = null, extendRoom = null } = now?.seat ?? {};
      const { extensions: count = null, extendRoom: room = null } = before ?? {};
      if (count === null || extensions === null || extensions <= count) continue;
      return room === null || extendRoom === null ? add : Math.max(1, Math.min(add, room - extendRoom));
    }
    return 0;
  }

  return {
    join,
    /** The same again, once nobody has come. */
    async keepWaiting(): Promise<unknown> {
      const { strangerExpired } = shown.get();
      if (!strangerExpired) return null;
      const failure = await join(strangerExpired.minutes);
      if (failure && shown.get().strangerPhase === 'idle') show({ strangerExpired });
      return failure;
    },
    dismissExpired: (): void => shown.set({ strangerExpired: null }),
    sitDown,
    leave,
    replace: (wants: boolean): Promise<boolean> => replace(wants),
    /** Does not wait for somebody who has dropped out. */
    findSomeoneElse: (): Promise<boolean> => replace(true, true),
    /** Whether the service has taken it; then the user has left, too. */
    async report(): Promise<boolean> {
      const of = token;
      if (!of) return false;
      const isSent = await calls.report(of, true).then(
        (said) => record(said).ok === true,
        () => false,
      );
      if (isSent && token === of) void leave();
      return isSent;
    },
    /** Asks for a longer seat; false when it was refused. */
    async extend(more: number): Promise<Extension | false> {
      const of = token;
      if (!of) return false;
      const add = whole(more, 1, Number.POSITIVE_INFINITY, 1);
      const { strangerSeat: before } = shown.get();
      let applied = 0;
      let atCap = false;
      try {
        const { extend } = record(await calls.extend(of, add, crypto.randomUUID()));
        applied = number(record(extend).appliedMinutes) ?? add;
      } catch (error) {
        atCap = refusedAtCap(error);
        if (outcomeUnknown(error)) applied = await landed(of, add, before);
      }
      if (applied <= 0) {
        void poll();
        return atCap && { applied: 0, atCap };
      }
      // Another place has a length of its own.
      if (token === of) minutes += applied;
      await poll();
      return { applied };
    },
    /** The user's own focus or break is over, and with it the time beside the stranger. */
    async timeIsUp(): Promise<void> {
      const { session, strangerPhase: phase } = shown.get();
      // A page that has just opened has not heard of the session yet.
      if (session?.source === 'stranger' || phase === 'sitting') await leave();
    },
    /** The user of before is gone. The core has given back what they held. */
    userChanged(): void {
      if (!guest) standUp();
    },
    /** Goes on where the page before has stopped. */
    async restore(): Promise<void> {
      const found = decodeHandoff(kept.read(), clock.now());
      if (!found) return;
      ({ minutes, token, guest } = found);
      const sits = token !== null && (found.phase === 'joined' || found.phase === 'sitting');
      begun = found.phase === 'sitting';
      ranBefore = timer.isFocusing();
      show({ strangerPhase: sits || found.phase === 'matched' ? found.phase : 'waiting' });
      if (!sits) {
        queue.start();
        return pollQueue();
      }
      // It has ended while no page was there.
      if (begun && !timer.isOpen()) return leave();
      session.start();
      await poll();
    },
    /** The page goes; the next one may take the place over. */
    end(): void {
      queue.stop();
      session.stop();
    },
  };
}
