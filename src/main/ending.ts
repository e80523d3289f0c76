/** How the program ends. Once `quitting` is true it stays so: whoever would hide, ask, recover or rebuild asks first. */
export interface Ending {
  readonly quitting: boolean;
  markQuitting(): void;
  /** Ends this process at once and starts the program again with these of its own flags. */
  relaunchWith(flags: readonly string[], reason: string): void;
  /** Starts again without backgrounds, music and stories, and without graphics acceleration after graphics trouble. */
  startSafely(): void;
}
