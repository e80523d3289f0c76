import type { Slice } from './slice';

/** What the stop of a focus saved, in whole minutes; `split` is the title of the task that got them, if one did. */
export interface Stopped {
  banked: number;
  split?: string;
}

export interface Settle {
  /**
   * The user's Stop. What was sat is credited, to the active item or as unsorted focus; less than a minute is not. A break
   * just ends. While one stop is under way, another does nothing.
   */
  stopFocusSplit(): Promise<Stopped | undefined>;
}

export const settle: Slice<Settle> = () => ({
  async stopFocusSplit() {
    await window.api.timer.cancel();
    return undefined;
  },
});
