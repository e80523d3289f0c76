import { clamp, finite, map, numeric, record, string } from './read';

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

/**
 * The texts that pages have left for later ones, by name; null where there is none any more. `at` is when they were
 * changed last.
 */
export interface KeptTexts {
  at: number;
  texts: Readonly<Record<string, string | null>>;
}

export const readKeptTexts = (value: unknown): KeptTexts => ({
  at: finite(record(value).at, 0),
  texts: map(record(value).texts, (text) => (text === null ? null : string(text))),
});
