import { focusLock as area, type FocusClaim, type FocusSessionId, type OtherDevice } from '../bridge/focusLock';
import { createTurns } from '../lib/turns';
import { isNumber, isRecord, type Json, record } from '../shared/read';
import type { TimerKind } from '../shared/timer';
import { ACCOUNT_TIMEOUT_MS } from './account/record';
import type { HandlersOf } from './bridge/serve';
import type { DeviceId } from './device';
import { segmentOf } from './service/address';
import type { CallService, ServiceCall } from './service/contract';
import type { MarkSession, Since } from './service/since';
import type { Told } from './social/seat';
import type { PomodoroEngine } from './timer/engine';
import type { Windows } from './windows/register';

/** Keeps this device's focus or break in sight of the account's other devices. No operation fails. */
export interface FocusLock extends Told {
  claim(kind: TimerKind): Promise<FocusClaim>;
  /** Ends what this device holds; `seconds` is what was sat, where it is known. */
  release(seconds?: number | null): Promise<void>;
  /** Whether another device of the account holds the lock. The service may still have a period here that is over: it ends. */
  current(): Promise<OtherDevice>;
  /** Asks whether this device still holds what it did before a sleep, or while the connection was away. */
  makeSure(): Promise<void>;
  /** Ends what a run that died may have left behind. */
  releaseThisDevice(): Promise<void>;
  handlers: HandlersOf<typeof area>;
}

const BEAT_MS = 60_000;

interface Parts {
  callService: CallService;
  markSession: MarkSession;
  deviceId: DeviceId;
  windows: Pick<Windows, 'tellMain'>;
  engine: Pick<PomodoroEngine, 'snapshot'>;
  /** Another device holds the lock: what others read of the user's timer is of that one. */
  onElsewhere(): void;
}

export function createFocusLock(parts: Parts): FocusLock {
  const { callService, markSession, deviceId, windows, engine, onElsewhere } = parts;
  /** The session that this device claimed last, and who was signed in then. */
  let held: { sessionId: FocusSessionId; since: Since } | null = null;
  /** The service may have a period here, also one whose claim it has not answered, until it has heard of the end. */
  let isOpen = true;
  /** When the service last answered. */
  let heardAt = 0;
  let heartbeat: NodeJS.Timeout | undefined;
  /** A release that overtook its claim would leave the lock held for good. */
  const inTurn = createTurns();

  async function ask(call: Omit<ServiceCall, 'timeoutMs'>): Promise<{ accepted: boolean; ok: boolean; said: Json }> {
    const outcome = await callService({ ...call, timeoutMs: ACCOUNT_TIMEOUT_MS });
    if (outcome.kind !== 'answer') return { accepted: false, ok: false, said: {} };
    heardAt = Date.now();
    return { accepted: outcome.ok, ok: outcome.ok && isRecord(outcome.body), said: record(outcome.body) };
  }
  const tell = (path: string, body: Json, as?: ServiceCall['as']) =>
    ask({ path: `/api/focus/${path}`, body: { device_id: deviceId(), ...body }, as });

  function forget(): void {
    clearInterval(heartbeat);
    held = null;
  }

  async function beat(): Promise<void> {
    const lock = held;
    if (!lock?.since.sameToken()) return leave();
    const { said } = await tell('heartbeat', { session_id: lock.sessionId });
    if (said.ok !== false || said.reason !== 'discarded' || held !== lock) return;
    clearInterval(heartbeat);
    windows.tellMain(area.onDiscarded);
  }

  /** Nobody else would ever end what is held in the name of somebody who has left. */
  async function endForeign(): Promise<void> {
    const lock = held;
    if (!lock?.since.token || lock.since.sameToken()) return;
    forget();
    await tell('end', { session_id: lock.sessionId, seconds: null }, { token: lock.since.token });
  }

  const leave = () => inTurn(endForeign);

  const claim = (kind: TimerKind): Promise<FocusClaim> =>
    inTurn(async () => {
      const since = markSession();
      isOpen = true;
      const { ok, said } = await tell('start', { kind });
      if (!ok) return { ok: false, sessionId: null };
      const sessionId = idOf(said.session_id);
      forget();
      held = { sessionId, since };
      if (!since.sameToken()) {
        await endForeign();
        return { ok: false, sessionId: null };
      }
      heartbeat = setInterval(beat, BEAT_MS).unref();
      return { ok: true, sessionId };
    });

  async function end(seconds: number | null): Promise<void> {
    await endForeign();
    const sessionId = held?.sessionId ?? null;
    forget();
    isOpen = !(await tell('end', { session_id: sessionId, seconds })).accepted;
  }

  const release = (seconds: number | null = null): Promise<void> => inTurn(() => end(seconds));

  async function current(): Promise<OtherDevice> {
    const lock = held;
    const { ok, said } = await ask({ path: `/api/focus/current?device_id=${encodeURIComponent(deviceId())}` });
    if (lock && held === lock && ok && said.mine !== true) void beat();
    // Its end was not heard: there was no connection, or the program was killed. Any other is of a copy of this device.
    if (ok && said.mine === true && isOpen && !held && !engine.snapshot().kind) void release();
    // What was so before this device took over is no news.
    const locked = ok && said.has_active === true && said.mine === false && (!held || held === lock);
    if (locked) onElsewhere();
    return { otherDeviceLocked: locked, otherSessionId: locked ? idOf(said.session_id) : null };
  }

  async function remoteCancel(sessionId: FocusSessionId): Promise<boolean> {
    const session = segmentOf(sessionId);
    if (session === null) return false;
    // One that the service does not find any more has ended by itself, and this device has not heard of it.
    return (await tell(`sessions/${session}/remote-cancel`, {})).ok;
  }

  return {
    claim,
    release,
    isHeld: () => isOpen && markSession().token !== null,
    // A claim or an end that is on its way goes first.
    releaseOnQuit: () => inTurn(async () => void (isOpen && (await end(null)))),
    leave,
    current,
    async makeSure() {
      if (held && Date.now() - heardAt > BEAT_MS + ACCOUNT_TIMEOUT_MS) await current();
    },
    releaseThisDevice: () =>
      inTurn(async () => {
        clearInterval(heartbeat);
        isOpen = markSession().token !== null && !(await tell('device-reset', {})).accepted;
      }),
    handlers: {
      claim: ([kind]) => claim(kind === 'break' ? 'break' : 'focus'),
      release: ([seconds]) => release(isNumber(seconds) ? seconds : null),
      current,
      deviceId,
      remoteCancel: ([sessionId]) => remoteCancel(idOf(sessionId)),
    },
  };
}

const idOf = (value: unknown): FocusSessionId => (typeof value === 'string' || isNumber(value) ? value : null);
