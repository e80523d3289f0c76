export type WindowMode = 'panel' | 'companion';

/** The timer's configuration; `focus` in whole minutes. */
export interface TimerConfig {
  focus: number;
}

/** Preferences are an open record: the core keeps keys that it does not know. */
export type Preferences = Record<string, unknown>;
