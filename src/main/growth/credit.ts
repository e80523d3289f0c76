/** How long a focus block can count. */
export interface FocusCap {
  /** Whole minutes. */
  maxBlockMinutes(): number;
  clampFocusBlock(seconds: number): number;
}

const BLOCK_MINUTES = 180;

/** In force while the service has named no other length. */
export const standardCap: FocusCap = {
  maxBlockMinutes: () => BLOCK_MINUTES,
  clampFocusBlock: (seconds) => Math.min(seconds, BLOCK_MINUTES * 60),
};

/** What the timer tells progression. While nothing keeps progression there is none, and nothing is credited. */
export interface FocusCredit {
  creditCompletedFocus(seconds: number, beforeMidnight: number): void;
  creditStoppedFocus(seconds: number, options: { free?: boolean; sourceId?: string }): void;
  creditStoppedFocusOnYesterday(seconds: number): void;
  recordBreak(seconds: number): void;
  /** Since when a focus or break is open. */
  noteSessionRunning(since: number | null): void;
  /** Since when a focus is open. */
  noteFocusOpen(since: number | null): void;
}
