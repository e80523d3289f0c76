import type { FocusSessionId } from '../../../bridge/focusLock';
import type { Slice } from './slice';

/** A user focuses on one device at a time. */
export interface Lock {
  /** Another device of the account is in the middle of a focus or a break: nothing starts here. */
  lockedByOther: boolean;
  /** Names what runs there, where it is known. */
  lockedSessionId: FocusSessionId;
  /** When a start was last refused because of it, in milliseconds; 0 before. Every new value wants to be told. */
  focusLockToast: number;
  /** Another device has ended what ran here, and the user does not know yet. */
  cancelledElsewhere: boolean;
  /** Asks the service whether another device is busy. */
  checkLock(): Promise<void>;
  /** Whether another device is busy still. */
  isBusyElsewhere(): Promise<boolean>;
  /** Whether a start has to wait for another device; then the user is told. */
  refusedByLock(): Promise<boolean>;
  /** Ends what runs on the other device, so that something can start here; false when it could not be ended. */
  takeOver(): Promise<boolean>;
}

/** A service that takes longer leaves a start refused. */
const PATIENCE_MS = 3000;

export const lock: Slice<Lock> = (set, get) => ({
  lockedByOther: false,
  lockedSessionId: null,
  focusLockToast: 0,
  cancelledElsewhere: false,
  async checkLock() {
    const { otherDeviceLocked, otherSessionId } = await window.api.focusLock.current();
    set({ lockedByOther: otherDeviceLocked, lockedSessionId: otherSessionId });
  },
  async isBusyElsewhere() {
    if (!get().lockedByOther) return false;
    // The lock that was last heard of may have ended since.
    const late = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS));
    await Promise.race([get().checkLock(), late]).catch(() => undefined);
    return get().lockedByOther;
  },
  async refusedByLock() {
    const refused = await get().isBusyElsewhere();
    if (refused) set({ focusLockToast: Date.now() });
    return refused;
  },
  async takeOver() {
    const { lockedByOther, lockedSessionId } = get();
    // It may have ended by itself before the user answered.
    if (!lockedByOther) return true;
    if (lockedSessionId === null || !(await window.api.focusLock.remoteCancel(lockedSessionId))) return false;
    set({ lockedByOther: false, lockedSessionId: null });
    return true;
  },
});
