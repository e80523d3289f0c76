/** What the timer tells progression, and what it asks of it. */
export interface FocusCredit {
  /** The longest focus block that counts, in whole minutes. */
  maxBlockMinutes(): number;
  clampFocusBlock(seconds: number): number;
  creditCompletedFocus(seconds: number, beforeMidnight: number): void;
  creditStoppedFocus(seconds: number, options: { free?: boolean; sourceId?: string }): void;
  creditStoppedFocusOnYesterday(seconds: number): void;
  recordBreak(seconds: number): void;
  /** Since when a focus or break is open. */
  noteSessionRunning(since: number | null): void;
  /** Since when a focus is open. */
  noteFocusOpen(since: number | null): void;
}
