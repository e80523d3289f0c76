import { pageMode } from '../../start/mode';
import { beat, giveUpSeat, isSeatHere, leaveCofocus, pollCofocus } from '../cofocus';
import type { CofocusSession } from '../company';
import { followFocus } from '../followFocus';
import { useTovrin } from '../index';
import { endAll, quietly } from './source';

const { getState, subscribe } = useTovrin;

const BEAT_MS = 30_000;
const RETRY_MS = 15_000;
const RETRIES = 3;

/** The session with a friend that runs on this device. */
function ownSession(): CofocusSession | undefined {
  const { session } = getState().cofocus;
  return session?.phase === 'active' && session.source !== 'stranger' && isSeatHere(session) ? session : undefined;
}

const focusKind = () => getState().timer?.kind === 'focus';

/** One call after the other: the service believes the last one. */
function inTurn() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(call: () => Promise<T>): Promise<T> => {
    const next = last.then(call);
    last = next.catch(() => undefined);
    return next;
  };
}

/**
 * The consequences of a session with a friend, for a signed-in user. While both sit, this device has the user's focus,
 * shows that it is there, and says when they pause. Friends are told when the user is busy and when they are free
 * again.
 */
export function openCofocus(): () => void {
  const { friends } = window.api;
  const tell = inTurn();
  let over = false;
  let retry: ReturnType<typeof setTimeout> | undefined;
  /** The service has not heard yet that the user has left. */
  let owesLeave = false;

  /**
   * The end of a focus ends the session that it was for. A message that does not get through is sent again, until the
   * next focus.
   */
  async function sayFree(leaves: boolean, tries = 0): Promise<void> {
    try {
      await tell(leaves ? leaveCofocus : friends.cofocusFree);
      if (leaves) owesLeave = false;
      else await pollCofocus();
    } catch {
      owesLeave ||= leaves;
      if (over || tries >= RETRIES || focusKind()) return;
      retry = setTimeout(() => focusKind() || void sayFree(leaves, tries + 1), RETRY_MS);
    }
  }

  const endFollow = followFocus({
    onBegin(minutes) {
      clearTimeout(retry);
      // Else this focus would seem to be beside the friend whom they have left.
      if (owesLeave && !ownSession()) void sayFree(true, RETRIES);
      quietly(tell(() => friends.cofocusBusy(minutes)).then(pollCofocus));
    },
    onEnd() {
      const { session } = getState().cofocus;
      const withFriend = session !== null && session.source !== 'stranger';
      // It goes on at another device.
      if (withFriend && session.phase === 'active' && !isSeatHere(session)) return;
      if (withFriend) giveUpSeat();
      void sayFree(withFriend);
    },
  });

  /** The invitation whose focus has begun here. */
  let running: CofocusSession['invite_id'] | undefined;
  /** The one that the user has seen come. A window that only finds it running leads nowhere. */
  let expected: typeof running;
  let beats: ReturnType<typeof setInterval> | undefined;
  let saidPaused: boolean | undefined;

  async function begin({ remaining, minutes }: CofocusSession): Promise<void> {
    const began = await getState()
      .startSessionFocus(remaining ?? minutes * 60)
      .catch(() => false);
    if (began || over) return;
    // Nobody keeps a seat without a focus.
    giveUpSeat();
    void sayFree(true);
  }

  function look(): void {
    const { session: known } = getState().cofocus;
    if (known && known.phase !== 'active') expected = known.invite_id;
    const session = ownSession();
    if (session?.invite_id !== running) {
      running = session?.invite_id;
      clearInterval(beats);
      saidPaused = undefined;
      if (!session) return;
      if (session.invite_id === expected && pageMode() === 'panel') getState().setNavTo('focus');
      void begin(session);
      const live = () => {
        const now = ownSession();
        if (now) void beat(now);
      };
      live();
      beats = setInterval(live, BEAT_MS);
    }
    const { timer } = getState();
    if (!session || timer?.kind !== 'focus' || saidPaused === !timer.isRunning) return;
    saidPaused = !timer.isRunning;
    quietly(tell(saidPaused ? friends.cofocusPause : friends.cofocusResume));
  }

  look();
  void pollCofocus();
  return endAll(subscribe(look), endFollow, () => {
    over = true;
    clearInterval(beats);
    clearTimeout(retry);
  });
}
