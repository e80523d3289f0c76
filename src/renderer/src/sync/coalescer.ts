/**
 * Folds what comes in bursts into few runs: whatever is triggered before a run begins is one run, and whatever is triggered
 * during it is one more after it.
 */
export class TriggerCoalescer {
  /** How many runs have begun. */
  runs = 0;
  #scheduled = false;
  #running = false;
  #again = false;
  readonly #run: () => unknown;
  readonly #debounceMs: number;
  readonly #schedule: (run: () => void, ms: number) => unknown;

  constructor(
    run: () => unknown,
    debounceMs: number,
    schedule: (run: () => void, ms: number) => unknown = (then, ms) => setTimeout(then, ms),
  ) {
    this.#run = run;
    this.#debounceMs = debounceMs;
    this.#schedule = schedule;
  }

  trigger(): void {
    if (this.#running) this.#again = true;
    else if (!this.#scheduled) {
      this.#scheduled = true;
      this.#schedule(() => void this.#start(), this.#debounceMs);
    }
  }

  async #start(): Promise<void> {
    this.#scheduled = false;
    this.#running = true;
    this.runs += 1;
    try {
      await this.#run();
    } catch {
      // The caller does not wait for the run; it tells of its failures itself.
    }
    this.#running = false;
    if (!this.#again) return;
    this.#again = false;
    this.trigger();
  }
}
