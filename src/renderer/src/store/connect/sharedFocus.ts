import { splitAtMidnight } from '../../../../shared/midnight';
import type { TimerSnapshot } from '../../../../shared/timer';
import { onScopeChange } from '../../sync/scope';
import { type Tovrin, useTovrin } from '../index';
import { satOf } from '../settlement';
import { keepShared, payShared, readShared, sharedOf } from '../sharedFocus';
import { isAlone, withWhom } from '../withWhom';
import { endAll, type Source } from './source';

const isTogether = (state: Tovrin): boolean => !isAlone(withWhom(state));

/** Pays what was sat of the focus that is open, or was until now. */
function paySat(startedAt: number, timer: TimerSnapshot, { progression, tz }: Tovrin): void {
  const sat = satOf(timer, progression);
  payShared(startedAt, sat, splitAtMidnight(sat, timer.stretches ?? [], Date.now(), tz));
}

/**
 * Minutes beside others are shared focus however they end. A focus that is settled pays them itself; here is paid what was
 * sat by a user who goes on alone, whose focus was ended from elsewhere, or whose program did not live to its end.
 */
export const followSharedFocus: Source = () => {
  let left = readShared();

  /** The open focus is somebody else's from here on. The core hears of the part so far before it turns to them. */
  function handOver(): void {
    const state = useTovrin.getState();
    const { timer, progression } = state;
    const startedAt = timer?.kind === 'focus' ? timer.startedAt : undefined;
    const together = isTogether(state);
    const sat = satOf(timer, progression);
    if (timer && startedAt && together) paySat(startedAt, timer, state);
    keepShared(startedAt ? { startedAt, paid: sat, together } : null);
    left = null;
  }

  function follow(state: Tovrin, before: Tovrin): void {
    const { timer } = state;
    const startedAt = timer?.kind === 'focus' ? timer.startedAt : undefined;
    const was = before.timer?.kind === 'focus' ? before.timer : undefined;
    const together = isTogether(state);
    if (was?.startedAt && isTogether(before) && !(together && was.startedAt === startedAt)) {
      if (state.meterSessionEnded !== was.startedAt) paySat(was.startedAt, was, state);
    }
    // Until the last page went, somebody was there; they may not be any more.
    if (timer && !was && left?.together && startedAt === left.startedAt) {
      paySat(left.startedAt, timer, state);
    }
    if (!startedAt || (startedAt === was?.startedAt && together === isTogether(before))) return;
    keepShared({ startedAt, paid: sharedOf(startedAt), together });
  }
  return endAll(
    useTovrin.subscribe(follow),
    onScopeChange(handOver),
    window.api.timer.onFocusRecovered((_minutes, lost) => {
      const known = readShared();
      if (known?.together && known.startedAt === lost.startedAt) payShared(known.startedAt, lost.seconds, lost);
    }),
  );
};
