import { SITE } from '../site';

/** How an AI is reached: not at all, with a key of the user's own, or through their account. */
export const AI_MODES = ['off', 'byo', 'hosted'] as const;
export type AiMode = (typeof AI_MODES)[number];

export const AI_PROVIDERS = ['claude', 'openai', 'ollama'] as const;
export type AiProvider = (typeof AI_PROVIDERS)[number];

/** The tones that the pet has. */
export const PERSONA_IDS = ['cheerful', 'chill', 'coach', 'deadpan', 'custom'] as const;
export type Persona = (typeof PERSONA_IDS)[number];

/** The user's preferences for the AI; the same on all their devices. */
export interface AiPreferences {
  /** One of `PERSONA_IDS`, or one that only newer versions know. */
  persona: string;
  /** The user's own words for the tone "custom". */
  customPersona: string;
  /** Whether the pet drops a playful word about what the user likes. */
  funContent: boolean;
  interests: string;
  /** Ids of `INTEREST_CATEGORIES`. */
  interestCategories: readonly string[];
  /** Playful words in a day. */
  funCap: number;
  /** Whether the user may be asked how good an answer was. */
  aiFeedback: boolean;
  features: AiFeatures;
}

/** The features for which the AI may be asked. Newer versions know more. */
export type AiFeatures = Readonly<Record<'chunk' | 'encourage' | 'reflect' | 'dailySummary', boolean>>;

/** The preferences, and what each device chooses by itself. */
export interface AiSettings extends AiPreferences {
  mode: AiMode;
  /** Whose key it is in mode "byo". */
  provider: AiProvider;
  /** Whether steps come with minutes, and with tags. */
  chunkSuggestTime: boolean;
  chunkSuggestTags: boolean;
  /** Empty for the provider's entry in `MODEL_DEFAULTS`. */
  claudeModel: string;
  openaiModel: string;
  ollamaModel: string;
  ollamaUrl: string;
  /** Where the product's web service is, for all that the program asks of it. */
  hostedBaseUrl: string;
  hostedAccountEmail: string;
  /** The most calls in a day with a key of one's own; `DAILY_CAP_DEFAULT` while the user has chosen none. */
  dailyCap?: number;
}

export const MODEL_DEFAULTS: Readonly<Record<AiProvider, string>> = {
  claude: 'claude-haiku-4-5-20251001',
  openai: 'gpt-4o-mini',
  ollama: 'llama3.2',
};

export const DAILY_CAP_DEFAULT = 50;
export const DAILY_CAP_MIN = 1;
export const DAILY_CAP_MAX = 10_000;
/** The tokens that a call is reckoned to cost. */
export const AVG_TOKENS_PER_CALL = 600;

const PREFERENCES: AiPreferences = {
  persona: 'cheerful',
  customPersona: '',
  funContent: false,
  interests: '',
  interestCategories: [],
  funCap: 6,
  aiFeedback: false,
  features: { chunk: true, encourage: false, reflect: false, dailySummary: true },
};

export const AI_SYNC_KEYS = Object.keys(PREFERENCES) as (keyof AiPreferences)[];

/** The preferences of somebody who has chosen nothing. */
export const syncedAiDefaults = (): AiPreferences => structuredClone(PREFERENCES);

export const DEFAULT_AI_SETTINGS: AiSettings = {
  ...PREFERENCES,
  mode: 'off',
  provider: 'claude',
  chunkSuggestTime: false,
  chunkSuggestTags: false,
  claudeModel: '',
  openaiModel: '',
  ollamaModel: '',
  ollamaUrl: 'http://127.0.0.1:11434',
  hostedBaseUrl: SITE,
  hostedAccountEmail: '',
};

/** How far the AI is set up on this device. */
export interface AiStatus {
  mode: AiMode;
  provider: AiProvider;
  /** A key of the current provider is stored, or it needs none. */
  hasKey: boolean;
  hasHostedToken: boolean;
  /** Whether the system can keep a key safe. */
  keychainAvailable: boolean;
  /** Since midnight in UTC, in the current mode. */
  callsToday: number;
  dailyCap: number;
}

export const USAGE_PERIODS = ['day', 'week', 'month', 'year', 'total'] as const;
export type UsagePeriod = (typeof USAGE_PERIODS)[number];

/** Calls made with the user's own key. */
export interface AiUsageSummary {
  period: UsagePeriod;
  total: number;
  byFeature: Readonly<Record<string, number>>;
}
