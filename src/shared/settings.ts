import { clamp, numeric, record } from './read';

export type WindowMode = 'panel' | 'companion';

/** The timer's configuration; `focus` in whole minutes. */
export interface TimerConfig {
  focus: number;
}

export const DEFAULT_CONFIG: TimerConfig = { focus: 25 };

export const sanitizeConfig = (config: unknown): TimerConfig => ({
  focus: clamp(Math.round(numeric(record(config).focus) || DEFAULT_CONFIG.focus), 1, 180),
});

/** Preferences are an open record: the core keeps keys that it does not know. */
export type Preferences = Record<string, unknown>;
