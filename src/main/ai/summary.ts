/*
 * Gets one card for the day from the first source that has a text, and passes feedback on it to
 * the service. `dailyRead` joins overlapping calls; `summary` marks the session before its first
 * wait and checks that mark again afterwards, so that a text is neither shown to nor stored for
 * another user. Failed requests become null or an empty string, which moves the flow on to the
 * next source. The last shared AI text is held in memory, the one made for an own key in a scoped
 * document.
 */
import type { DailySummaryCard, SummaryFeedback } from '../../shared/ai/request';
import { type AiSettings, DEFAULT_AI_SETTINGS } from '../../shared/ai/settings';
import { today } from '../../shared/days';
import { isNumber, type Json, record, text, word } from '../../shared/read';
import type { Language } from '../language';
import type { Progression } from '../progression/progression';
import type { DailySummaryStats } from '../progression/view';
import { queryOf } from '../service/address';
import type { CallService, ServiceCall } from '../service/contract';
import type { MarkSession, Since } from '../service/since';
import type { Settings } from '../settings';
import type { OpenDocument } from '../storage/document';
import type { DataScope } from '../storage/scope';

import { boundText } from './bounds';
import { cannedSummary } from './canned';

import { TIMEOUT_MS } from './hosted';
import type { AiProviders } from './providers';
import type { AiSettingsStore } from './settings';

/**
 * A few sentences on the user's day. Where the device syncs it is the account's, the same on every device:
 *
 *     the service's read of the day ─▶ written here with the user's own key, if the service wants that
 *          │ none
 *          ▼
 *     this device's own, by its mode ─▶ a fixed text with the day's numbers ─▶ nothing, for who has hardly begun
 */
export interface DailySummary {
  /** Calls that overlap share one answer. */
  dailyRead(locale: string, shared: boolean): Promise<DailySummaryCard | null>;
  getFeedback(date: string): Promise<SummaryFeedback | null>;
  /** Whether the service took it. */
  submitFeedback(date: string, feedback: SummaryFeedback): Promise<boolean>;
}

interface Parts {
  aiSettings: AiSettingsStore;
  settings: Pick<Settings, 'readTz'>;
  providers: AiProviders;
  progression: Pick<Progression, 'dailySummaryStats'>;
  callService: CallService;
  markSession: MarkSession;
  language: Pick<Language, 'textsIn'>;
  openDocument: OpenDocument;
  scope: Pick<DataScope, 'onScopeChange'>;
}

/** Of all focus ever: before, there is nothing to sum up. */
const SUMMARY_MIN_LIFETIME_MIN = 30;
/** The service may have to write it first. */
const SHARED_TIMEOUT_MS = 45_000;
const OWN_TIMEOUT_MS = 20_000;
const OWN_TOKENS = 500;
const SHARED_PATH = '/api/ai/daily-read';

/** One summary, with the day and the language that it is for. */
interface Written {
  /**
   * The service's day for a shared read, the device's own day for a stored text.
   */
  date: string;
  locale: string;
  text: string;
}

const readWritten = (stored: unknown): Written => {
  const { date, locale, text: said } = record(stored);
  return { date: text(date), locale: text(locale, 'en'), text: text(said) };
};

export function createDailySummary(parts: Parts): DailySummary {
  const { aiSettings, settings, providers, progression, callService, markSession, openDocument, scope } = parts;
  const { textsIn } = parts.language;
  const document = openDocument({
    file: 'tovrin-daily-summary.json',
    scoped: true,
    empty: () => readWritten({}),
    clean: readWritten,
  });
  /** The last one that an AI wrote for all devices. */
  let finalRead: Written | null = null;
  const underWay = new Map<string, Promise<DailySummaryCard | null>>();
  // Calls still running are dropped from the map, not stopped: a new user does not join them, and
  // their own session check turns them into null.
  scope.onScopeChange(() => {
    finalRead = null;
    underWay.clear();
  });

  // Gives null both for a failed call and for an answer that is not ok, such as a 503, so callers
  // handle one case.
  async function ask(call: Omit<ServiceCall, 'timeoutMs'>, timeoutMs = TIMEOUT_MS): Promise<Json | null> {
    const outcome = await callService({ ...call, timeoutMs, aside: true });
    return outcome.kind === 'answer' && outcome.ok ? record(outcome.body) : null;
  }

  // A rejected question gives an empty text: the shared path then sends nothing back, and the
  // local one turns to the fixed text.
  async function byoSummary(ai: AiSettings, statsLine: string, language: string): Promise<string> {
    const ollamaUrl = ai.ollamaUrl || DEFAULT_AI_SETTINGS.ollamaUrl;
    const question = { system: systemOf(language), user: `Numbers: ${statsLine}.`, maxTokens: OWN_TOKENS };
    return providers.ask({ ...ai, ollamaUrl }, question, OWN_TIMEOUT_MS).catch(() => '');
  }

  /** Null where there is none to be had: then the device makes its own. */
  async function sharedRead(ai: AiSettings, language: string, since: Since): Promise<DailySummaryCard | null> {
    if (!since.token || !since.ownDocuments()) return null;
    // One language is remembered at a time: after a read in en, de asks the service, and its AI
    // text then replaces the en one.
    if (finalRead?.date === today(settings.readTz()) && finalRead.locale === language) {
      return { text: finalRead.text, ai: true };
    }
    // Where there is no key, byo goes out as off, so the branch that writes here is not taken.
    const mode = ai.mode === 'byo' && !providers.hasKey(ai.provider) ? 'off' : ai.mode;
    let read = await ask({ path: `${SHARED_PATH}?${queryOf({ locale: language, mode })}` }, SHARED_TIMEOUT_MS);
    if (!text(read?.text)) return null;
    const { needsGeneration, statsLine, date } = record(read);
    if (needsGeneration === true && mode === 'byo' && text(statsLine) && text(date)) {
      const written = await byoSummary(ai, text(statsLine), language);
      const body = { date, text: written, locale: language };
      // The user may have changed while the model was writing, so this is checked again before the
      // text is sent.
      const taken = written && since.ownDocuments() ? await ask({ path: SHARED_PATH, body }) : null;
      // The service's answer is shown rather than the text written here; if it gives none, the
      // first read stands.
      if (text(taken?.text)) read = taken;
    }
    const said = record(read);
    const isFinal = said.ai === true;
    // Without the user check, a late answer would refill what a scope change has just cleared.
    // Text by rules is not kept, so it is asked for each time.
    if (isFinal && text(said.date) && since.sameUser()) {
      finalRead = { date: text(said.date), locale: language, text: text(said.text) };
    }
    return { text: text(said.text), ai: isFinal };
  }

  async function localSummary(ai: AiSettings, locale: string, since: Since): Promise<string> {
    const language = locale.toLowerCase();
    // Comes before the limit below, so a hosted user with 0 minutes can still get a text; a failed
    // call goes on to the device's numbers.
    if (ai.mode === 'hosted' && since.ownDocuments()) {
      const said = await ask({ path: `/api/ai/daily-summary?${queryOf({ locale: language })}` }, OWN_TIMEOUT_MS);
      if (text(said?.text)) return text(said?.text);
    }
    const stats = progression.dailySummaryStats();
    if (stats.lifetimeMin < SUMMARY_MIN_LIFETIME_MIN) return '';
    if (ai.mode !== 'byo') return cannedSummary(stats, textsIn(locale));
    const kept = document.read();
    // Taken before the wait, so a text finished after midnight stays with the day of its numbers.
    const date = today();
    if (kept.text && kept.date === date && kept.locale === language) return kept.text;
    // The fixed text is stored as well: after a failure the provider is not asked again while that
    // record matches the day and language.
    const said = (await byoSummary(ai, summaryStatsLine(stats), language)) || cannedSummary(stats, textsIn(locale));
    // Replaces the whole record, so en overwrites pt-br, and asking for pt-br again means a new
    // question.
    if (since.sameUser()) document.change(() => ({ date, locale: language, text: said }));
    return said;
  }

  async function summary(locale: string, shared: boolean): Promise<DailySummaryCard | null> {
    const ai = aiSettings.getSettings();
    if (!ai.features.dailySummary) return null;
    const since = markSession();
    let card = shared ? await sharedRead(ai, locale.toLowerCase(), since) : null;
    if (!card && since.sameUser()) card = { text: await localSummary(ai, locale, since), ai: null };
    // An empty text, as from 29 lifetime minutes, becomes null here.
    return card?.text && since.sameUser() ? { ...card, text: boundText(card.text) } : null;
  }

  return {
    dailyRead(locale, shared) {
      const key = `${locale} ${shared}`;
      const reading =
        underWay.get(key) ??
        summary(locale, shared).finally(() => {
          // After a scope change a newer call may stand under the same key, such as `en true`, and
          // the older one must not remove it.
          if (underWay.get(key) === reading) underWay.delete(key);
        });
      underWay.set(key, reading);
      return reading;
    },
    // A failed call and an answer without a numeric rating both give null.
    async getFeedback(date) {
      const { rating, liked, improve } = record(await ask({ path: `/api/ai/summary-feedback?${queryOf({ date })}` }));
      return isNumber(rating) ? { rating, liked: word(liked) ?? null, improve: word(improve) ?? null } : null;
    },
    submitFeedback: async (date, { rating, liked, improve }) =>
      (await ask({
        path: '/api/ai/summary-feedback',
        body: { date, rating, liked: liked || null, improve: improve || null },
        headers: { 'x-tovrin-platform': 'desktop' },
      })) !== null,
  };
}

/**
 * The language arrives in lower case; plain en adds no sentence about it, while en-us would.
 */
function systemOf(language: string): string {
  const pieces = [
    "You write a warm, specific daily summary of a person's focus progress from a few numbers — about 3 to 5 short sentences (roughly 55-90 words).",
    'Note 1-2 things going well and 1-2 gentle things to try — never "should", not preachy, no markdown.',
    'Write complete sentences and finish your final thought — never stop mid-sentence or end with "...".',
    'Reply with only the summary text.',
    language !== 'en' &&
      `Always write your entire reply in the language with IETF code "${language}", using natural, friendly wording.`,
  ];
  return pieces.filter(Boolean).join(' ');
}

const hourOf = (hour: number): string => `${String(hour).padStart(2, '0')}:00`;

/**
 * Hour 9 reads 09:00 and hour 0 stays in as 00:00; null leaves the piece out.
 */
function summaryStatsLine(stats: DailySummaryStats): string {
  const { streak, todayMin, sessionsToday, weekMin, avgMin, energy, level, busiestHour } = stats;
  const numbers = [
    `current streak=${streak} days`,
    `today=${todayMin} min focused in ${sessionsToday} sessions`,
    `this week=${weekMin} min (avg ${avgMin}/day)`,
    `energy=${energy}/100`,
    `overall level=${level}`,
    busiestHour !== null && `busiest hour=${hourOf(busiestHour)}`,
  ];
  return numbers.filter(Boolean).join(', ');
}
