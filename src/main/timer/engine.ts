import { listeners } from '../../lib/listeners';
import { type Day, today } from '../../shared/days';
import { clamp } from '../../shared/read';
import { DEFAULT_CONFIG, type TimerConfig } from '../../shared/settings';
import {
  type BreakSuggestion,
  STRANGER_BLOCK_MAX_MINUTES,
  type Stretch,
  type TimerKind,
  type TimerSnapshot,
} from '../../shared/timer';
import { type ExtendedBlock, extendedBlock } from './extension';

const BASE_SHORT = 5;
const BASE_LONG = 15;
const LONG_BREAK_CAP = 40;
const LONG_EVERY = 4;
const BREAK_FLOOR = 2;
/** A tick lands this long after the full second, so that it never shows the second before. */
const TICK_MARGIN_MS = 30;
/** No page can ask for a period that never ends. */
const LONGEST_MINUTES = 24 * 60;

/**
 * The one timer of focus periods and breaks. It measures on a monotonic clock and counts neither pauses nor the
 * computer's sleep.
 *
 *     idle ── startFocus, startBreak ──▶ running ── pause ──▶ paused ── resume ──▶ running
 *                                        running ── suspend ──▶ asleep ── wake ──▶ running
 *                                        running ── time is up ──▶ idle, after the completion listeners
 *     cancel leads from everywhere to idle; a start replaces the open period, which then counts for nothing.
 */
export class PomodoroEngine {
  private focusLength: number;
  private kind: TimerKind | null = null;
  private remaining = 0;
  private total = 0;
  private isRunning = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** On the wall clock. */
  private startedAt = 0;
  /** Seconds of the open focus that are unsorted focus, or a task's, already. */
  private banked = 0;
  /** Running time of the segments that a pause or a sleep has ended. */
  private accumulatedMs = 0;
  /** Those segments, as the wall clock has seen them. */
  private stretches: readonly Stretch[] = [];
  /** Set exactly while time counts: a period that runs without it is asleep with the computer. */
  private segmentStart: number | null = null;
  private readonly now: () => number;
  private focusJobsSinceLong = 0;
  private recentFocusSeconds: number[] = [];
  private lastFocusOn: Day = '';
  private readonly stateListeners = listeners<[state: TimerSnapshot]>();
  private readonly focusCompleteListeners =
    listeners<[seconds: number, suggestion: BreakSuggestion, stretches: readonly Stretch[], banked: number]>();
  private readonly breakCompleteListeners = listeners<[seconds: number]>();

  constructor(config: TimerConfig = DEFAULT_CONFIG, now: () => number = () => performance.now()) {
    this.focusLength = config.focus;
    this.now = now;
  }

  /** Without a length above 0, the configured one. */
  startFocus(minutes = 0): TimerSnapshot {
    return this.begin('focus', minutes > 0 ? minutes : this.focusLength);
  }

  startBreak(minutes = 0): TimerSnapshot {
    return this.begin('break', minutes > 0 ? minutes : BASE_SHORT);
  }

  pause(): TimerSnapshot {
    if (this.isRunning) {
      this.endSegment();
      this.stopTimer();
      this.isRunning = false;
      this.emit();
    }
    return this.snapshot();
  }

  resume(): TimerSnapshot {
    if (this.kind && !this.isRunning) {
      this.isRunning = true;
      this.continueCounting();
    }
    return this.snapshot();
  }

  /** The computer goes to sleep. */
  suspend(): void {
    if (this.segmentStart === null) return;
    this.endSegment();
    this.stopTimer();
  }

  /** The computer woke. */
  wake(): void {
    if (this.isRunning && this.segmentStart === null) this.continueCounting();
  }

  cancel(): TimerSnapshot {
    this.close();
    this.total = 0;
    this.emit();
    return this.snapshot();
  }

  /** The minutes moved: 0 at the longest or shortest length, null when no focus is open or none of it is left. */
  extendFocus(minutes: number, maxMinutes = STRANGER_BLOCK_MAX_MINUTES): number | null {
    if (this.kind !== 'focus') return null;
    this.syncRemaining();
    const block = extendedBlock(this.remaining, this.total / 60, minutes, maxMinutes);
    if (block.applied === 0) return 0;
    this.blockMover(block);
    if (this.segmentStart !== null) this.schedule();
    this.emit();
    return block.countdown > 0 ? block.applied : null;
  }

  /** The open focus runs for so many seconds more, unless it would run longer; in all for no longer than `maxMinutes`. */
  goOnFor(seconds: number, maxMinutes: number): TimerSnapshot {
    if (this.kind !== 'focus') return this.snapshot();
    this.syncRemaining();
    const more = Math.min(Math.round(seconds) - this.remaining, maxMinutes * 60 - this.total);
    if (more > 0) this.total += more;
    this.syncRemaining();
    if (!this.isRunning) return this.resume();
    if (this.segmentStart !== null) this.schedule();
    this.emit();
    return this.snapshot();
  }

  getConfig(): TimerConfig {
    return { focus: this.focusLength };
  }

  /** So much of the open focus is unsorted focus, or a task's, now. */
  noteBanked(seconds: number): void {
    this.banked = seconds;
    this.emit();
  }

  /** Another user sits here now: the rest of an open focus is a new one, unless it is less than a minute. */
  handOver(): void {
    const { kind, remaining, isRunning } = this.snapshot();
    if (kind !== 'focus') return;
    if (remaining < 60) return void this.cancel();
    this.begin(kind, remaining / 60);
    if (!isRunning) this.pause();
  }

  /** An open period keeps its length. */
  setConfig(config: TimerConfig): TimerSnapshot {
    this.focusLength = config.focus;
    return this.snapshot();
  }

  snapshot(): TimerSnapshot {
    if (this.segmentStart !== null) this.syncRemaining();
    const { kind, remaining, total, isRunning, startedAt, banked, stretches } = this;
    const state = { kind, remaining, total, isRunning };
    if (!kind) return state;
    return {
      ...state,
      startedAt,
      ...(banked > 0 && { banked }),
      ...(stretches.length > 0 && { stretches }),
    };
  }

  onState(listener: (state: TimerSnapshot) => void): () => void {
    return this.stateListeners.add(listener);
  }

  /** `seconds` is the planned length with its extensions. The state that follows shows the timer idle. */
  onFocusComplete(
    listener: (seconds: number, suggestion: BreakSuggestion, stretches: readonly Stretch[], banked: number) => void,
  ): () => void {
    return this.focusCompleteListeners.add(listener);
  }

  onBreakComplete(listener: (seconds: number) => void): () => void {
    return this.breakCompleteListeners.add(listener);
  }

  private begin(kind: TimerKind, minutes: number): TimerSnapshot {
    this.kind = kind;
    this.startedAt = Date.now();
    this.total = Math.round(Math.min(minutes, LONGEST_MINUTES) * 60);
    this.remaining = this.total;
    this.isRunning = true;
    this.accumulatedMs = 0;
    this.stretches = [];
    this.banked = 0;
    this.continueCounting();
    return this.snapshot();
  }

  private continueCounting(): void {
    this.segmentStart = this.now();
    this.schedule();
    this.emit();
  }

  private elapsedMs(): number {
    return this.accumulatedMs + (this.segmentStart === null ? 0 : Math.max(0, this.now() - this.segmentStart));
  }

  private syncRemaining(): void {
    this.remaining = Math.max(0, this.total - Math.floor(this.elapsedMs() / 1000));
  }

  private endSegment(): void {
    const elapsed = this.elapsedMs();
    this.stretches = [...this.stretches, { seconds: (elapsed - this.accumulatedMs) / 1000, until: Date.now() }];
    this.accumulatedMs = elapsed;
    this.segmentStart = null;
    this.syncRemaining();
  }

  /** Measures anew for each tick, so that a late one does not delay those after it. */
  private schedule(): void {
    this.stopTimer();
    const elapsed = this.elapsedMs();
    const toEnd = Math.max(0, this.total * 1000 - elapsed);
    // Timers drop the fraction: rounded up, the last tick never comes just before the end.
    this.timer = setTimeout(() => this.tick(), Math.ceil(Math.min(toEnd, 1000 - (elapsed % 1000) + TICK_MARGIN_MS)));
  }

  private stopTimer(): void {
    clearTimeout(this.timer);
  }

  private tick(): void {
    this.syncRemaining();
    if (this.remaining <= 0) {
      this.complete();
    } else {
      this.schedule();
      this.emit();
    }
  }

  private complete(): void {
    this.endSegment();
    const { kind, total, stretches, banked } = this;
    this.close();
    if (kind === 'focus') this.focusCompleteListeners.call(total, this.buildSuggestion(total), stretches, banked);
    else this.breakCompleteListeners.call(total);
    this.emit();
  }

  private close(): void {
    this.stopTimer();
    this.kind = null;
    this.isRunning = false;
    this.remaining = 0;
    this.accumulatedMs = 0;
    this.segmentStart = null;
    this.stretches = [];
    this.banked = 0;
  }

  /** A fifth of the focus just finished; after every fourth of a day, a long break of a fifth of the last four. */
  private buildSuggestion(focusSeconds: number): BreakSuggestion {
    if (this.lastFocusOn !== today()) {
      this.focusJobsSinceLong = 0;
      this.recentFocusSeconds = [];
      this.lastFocusOn = today();
    }
    this.focusJobsSinceLong += 1;
    this.recentFocusSeconds = [...this.recentFocusSeconds, focusSeconds].slice(-LONG_EVERY);
    const long = this.focusJobsSinceLong >= LONG_EVERY;
    if (long) this.focusJobsSinceLong = 0;
    const focused = long ? this.recentFocusSeconds.reduce((sum, seconds) => sum + seconds, 0) : focusSeconds;
    const fifth = Math.round(focused / 60 / 5);
    const suggested = long ? clamp(fifth, BASE_LONG, LONG_BREAK_CAP) : clamp(fifth, BASE_SHORT, 2 * BASE_SHORT);
    return { type: long ? 'long' : 'short', suggested, min: BREAK_FLOOR, max: Math.round(suggested * 1.5) };
  }

  /** Moves the measured time along with the numbers where the countdown was held at a bound. */
  private blockMover({ countdown, planned }: ExtendedBlock): void {
    this.total = Math.round(planned * 60);
    this.remaining = countdown;
    this.accumulatedMs += (this.total - countdown - Math.floor(this.elapsedMs() / 1000)) * 1000;
  }

  private emit(): void {
    this.stateListeners.call(this.snapshot());
  }
}
