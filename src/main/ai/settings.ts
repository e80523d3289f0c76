import {
  AI_MODES,
  AI_PROVIDERS,
  type AiProvider,
  type AiSettings,
  type AiUsageSummary,
  DAILY_CAP_DEFAULT,
  DAILY_CAP_MAX,
  DAILY_CAP_MIN,
  DEFAULT_AI_SETTINGS,
  MODEL_DEFAULTS,
  syncedAiDefaults,
  type UsagePeriod,
} from '../../shared/ai/settings';
import { isClean } from '../../shared/moderation/filter';
import { flag, isRecord, type Json, map, number, numeric, record, string, texts, whole, word } from '../../shared/read';
import { SITE } from '../../shared/site';
import type { ShellApp } from '../../shell/contract';
import { type Logs, notePreReady } from '../logs';
import type { OpenDocument } from '../storage/document';
import { type DataScope, GUEST, type ScopeKey } from '../storage/scope';
import { type Bucket, readUsage, summarise, type Usage, utcToday, withCall } from './usage';
import { type AiUsers, type ModeInForce, NO_USERS, readUsers } from './users';

/**
 * The settings and counts of the AI on this device. Keys are not here: they lie in the secret store.
 *
 * The preferences among the settings are a person's own. They go along with a guest who signs in; to anybody else who comes
 * they are those of somebody who has chosen nothing.
 */
export interface AiSettingsStore {
  /** Where the product's service is. Asked before it is known whose documents are in use. */
  serviceAddress(): string;
  getSettings(): AiSettings;
  /** Takes what is sound of the patch and fit for others, and answers the settings as they are then. */
  setSettings(patch: Patch): AiSettings;
  /** `edit` goes by who is here; the preferences stay whose they are. */
  changeMode(edit: (now: ModeInForce) => ModeInForce): void;
  /** An AI has answered. Without a bucket it is the one of the mode. */
  incrementCalls(feature: string, bucket?: Bucket): void;
  /** Since midnight in UTC, in the current mode. */
  callsToday(): number;
  effectiveDailyCap(): number;
  usageSummary(period: UsagePeriod): AiUsageSummary;
}

type Patch = { readonly [Name in keyof AiSettings]?: unknown };

interface AiDocument extends Usage {
  /** Without an address it is the build's own, so that a later build goes where it belongs. */
  settings: Omit<AiSettings, 'hostedBaseUrl'> & { hostedBaseUrl?: string };
  /** Whose preferences they are; earlier versions did not say it. */
  owner?: ScopeKey;
  users?: AiUsers;
}

interface Parts {
  app: Pick<ShellApp, 'isReady'>;
  logs: Logs;
  openDocument: OpenDocument;
  scope: Pick<DataScope, 'currentScope' | 'beforeScopeChange' | 'onScopeChange'>;
}

const FILE = 'tovrin-ai.json';

export function createAiSettings({ app, logs, openDocument, scope }: Parts): AiSettingsStore {
  const document = openDocument({ file: FILE, scoped: false, empty: () => clean({ users: NO_USERS }), clean });

  function known(): AiDocument {
    if (app.isReady) return document.read();
    notePreReady(logs, FILE);
    return clean({});
  }

  const isFree = (owner?: ScopeKey): boolean => owner === undefined || owner === GUEST;

  /** Settings that were nobody's in particular go to the user who is here. */
  function claim(): void {
    const owner = scope.currentScope();
    document.change((stored) => (isFree(stored.owner) && stored.owner !== owner ? { ...stored, owner } : stored));
  }
  scope.beforeScopeChange(claim);
  scope.onScopeChange(claim);

  const serviceAddress = (): string => known().settings.hostedBaseUrl ?? SITE;

  function settingsIn({ settings, owner }: AiDocument): AiSettings {
    const isTheirs = isFree(owner) || owner === scope.currentScope();
    return { ...settings, ...(!isTheirs && syncedAiDefaults()), hostedBaseUrl: settings.hostedBaseUrl ?? SITE };
  }
  const getSettings = (): AiSettings => settingsIn(known());

  const bucketOfMode = (): Bucket => (getSettings().mode === 'hosted' ? 'hosted' : 'byo');

  return {
    serviceAddress,
    getSettings,
    setSettings(patch) {
      const changed = readKnown(patch);
      for (const name of ['customPersona', 'interests'] as const) {
        if (!isClean(changed[name] ?? '')) delete changed[name];
      }
      const owner = scope.currentScope();
      document.change((stored) => {
        const { hostedBaseUrl, ...settings } = settingsIn(stored);
        const next = {
          ...settings,
          hostedBaseUrl: readAddress(hostedBaseUrl),
          ...changed,
          features: { ...settings.features, ...changed.features },
        };
        return { ...stored, settings: next, owner };
      });
      return getSettings();
    },
    changeMode(edit) {
      document.change((stored) => {
        const { settings, owner } = stored;
        const now = { mode: settings.mode, provider: settings.provider, users: stored.users, owner };
        const next = edit(now);
        const { mode, provider, users } = next;
        return next === now ? stored : { ...stored, users, settings: { ...settings, mode, provider } };
      });
    },
    incrementCalls(feature, bucket = bucketOfMode()) {
      document.change((stored) => ({ ...stored, ...withCall(stored, feature, bucket) }));
    },
    callsToday() {
      const { usage } = known();
      return usage.date === utcToday() ? usage[bucketOfMode()] : 0;
    },
    effectiveDailyCap() {
      const { mode, dailyCap = DAILY_CAP_DEFAULT } = getSettings();
      return mode === 'byo' ? dailyCap : DAILY_CAP_DEFAULT;
    },
    usageSummary: (period) => summarise(known(), period),
  };
}

const oneOf =
  <T extends string>(all: readonly T[]) =>
  (value: unknown): T | undefined =>
    all.find((known) => known === value);

/** Undefined for the build's own address, and for that of the machine on which the program was once developed. */
const readAddress = (value: unknown): string | undefined =>
  typeof value === 'string' && /^https?:\/\/\S+$/i.test(value) && !OWN_ADDRESSES.includes(value.replace(/\/$/, ''))
    ? value
    : undefined;
const OWN_ADDRESSES = [SITE, 'http://127.0.0.1:8080', 'http://localhost:8080'];

/** How each setting is read; undefined for what is none. */
const READ: { readonly [Name in keyof AiSettings]-?: (value: unknown) => AiSettings[Name] | undefined } = {
  persona: word,
  customPersona: string,
  funContent: flag,
  interests: string,
  interestCategories: (value) => (Array.isArray(value) ? texts(value) : undefined),
  funCap: number,
  aiFeedback: flag,
  features: (value) => (isRecord(value) ? (map(value, flag) as AiSettings['features']) : undefined),
  mode: oneOf(AI_MODES),
  provider: oneOf(AI_PROVIDERS),
  chunkSuggestTime: flag,
  chunkSuggestTags: flag,
  claudeModel: string,
  openaiModel: string,
  ollamaModel: string,
  ollamaUrl: string,
  hostedAccountEmail: string,
  hostedBaseUrl: readAddress,
  dailyCap: (value) => whole(numeric(value), DAILY_CAP_MIN, DAILY_CAP_MAX, Number.NaN) || undefined,
};

/** Without them there is a default, so that a value which is none takes them away. */
const OPTIONAL = ['hostedBaseUrl', 'dailyCap'];

function readKnown(given: Patch): Partial<AiSettings> {
  const read = Object.entries(READ).flatMap(([name, read]) => {
    if (!Object.hasOwn(given, name)) return [];
    const value = read((given as Json)[name]);
    return value === undefined && !OPTIONAL.includes(name) ? [] : [[name, value]];
  });
  return Object.fromEntries(read);
}

/** The AI of this provider that the user has chosen. */
export const modelOf = (settings: AiSettings, provider: AiProvider): string =>
  settings[`${provider}Model`] || MODEL_DEFAULTS[provider];

function clean(stored: unknown): AiDocument {
  const document = record(stored);
  const settings = record(document.settings);
  const known = readKnown(settings);
  // A default that was written down would outlive the one of a later version.
  for (const provider of AI_PROVIDERS) {
    if (known[`${provider}Model`] === MODEL_DEFAULTS[provider]) delete known[`${provider}Model`];
  }
  return {
    ...document,
    ...readUsage(document),
    owner: word(document.owner),
    users: readUsers(document.users),
    settings: {
      ...settings,
      ...DEFAULT_AI_SETTINGS,
      hostedBaseUrl: undefined,
      ...known,
      features: { ...DEFAULT_AI_SETTINGS.features, ...known.features },
    },
  };
}
