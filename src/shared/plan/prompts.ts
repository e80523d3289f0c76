/*
 * Builds the text of a prompt as a row of blocks with a blank line between them. Sentences come
 * from the `plan.prompt` keys through the translator, while the schema and history texts go in as
 * they stand. The key lists below fix which bullets appear and in what order, and
 * `buildPlanPrompt` puts the blocks together for an import or a review. One frozen set of
 * variables goes with each translated sentence.
 */
import type { CatalogKey, Translate, Vars } from '../../i18n/translate';
import { SITE } from '../site';
import { PLAN_HISTORY, PLAN_SCHEMA } from './schema';

/** The text that a user copies to a chatbot, in the user's language and voice. */

/** Words of the file format reach a sentence only so: no translation can change them. */
const PLAN_TOKENS = {
  recurring: '"recurring"',
  periods: '"periods"',
  weekdays: '"weekdays"',
  mon: '"mon"',
  priority: '"priority"',
  minutes: '"minutes"',
  steps: '"steps"',
  history: '"history"',
  tasks: '"tasks"',
  timeOff: '"timeOff"',
  ref: '"ref"',
  archiveTrue: '"archive": true',
  tagsEmpty: '"tags": []',
  defaultRef: '"ref": "default"',
} as const;

/**
 * Runs when the module loads, so `SITE` has to be an absolute URL: `new URL` throws on anything
 * else, and the import would fail with it.
 */
const PLAN_PRODUCT = `Tovrin (${new URL(SITE).host})`;

/**
 * Shared by all calls and therefore frozen. A placeholder that a prompt sentence uses needs its
 * entry here or in `PLAN_TOKENS`.
 */
const PLAN_VARS: Vars = Object.freeze({ ...PLAN_TOKENS, product: PLAN_PRODUCT });

const WIZARD = [
  'plan.prompt.wizard.default',
  'plan.prompt.wizard.choice',
  'plan.prompt.wizard.batch',
  'plan.prompt.wizard.safe',
  'plan.prompt.wizard.known',
  'plan.prompt.wizard.shape',
] as const;
const CANNOT = ['plan.prompt.cannot.tasks', 'plan.prompt.cannot.timeOff', 'plan.prompt.cannot.past'] as const;
const REVISION = [
  'plan.prompt.review.same',
  'plan.prompt.review.refs',
  'plan.prompt.review.absence',
  'plan.prompt.review.archive',
  'plan.prompt.review.fields',
  'plan.prompt.review.default',
] as const;

export type PlanPromptKind = 'import' | 'review';

/**
 * An import gives 11 blocks. A review gives 14: it adds its own bullets, the lead to the history
 * and the history text, and puts one more question at the end of the wizard's list.
 */
export function buildPlanPrompt(kind: PlanPromptKind, t: Translate): string {
  const isReview = kind === 'review';
  // The cast lets one call serve any key with the same variables. In exchange the compiler no
  // longer checks that `PLAN_VARS` covers what a sentence needs.
  const say = (key: CatalogKey) => (t as (key: CatalogKey, vars: Vars) => string)(key, PLAN_VARS);
  const bullets = (keys: readonly CatalogKey[]) => keys.map((key) => `- ${say(key)}`).join('\n');
  const section = (head: CatalogKey, body: string) => `${say(head)}\n${body}`;
  return [
    say('plan.prompt.what'),
    say(isReview ? 'plan.prompt.review.lead' : 'plan.prompt.import.lead'),
    say('plan.prompt.oneBlock'),
    say('plan.prompt.twoTurns'),
    section('plan.prompt.wizard.title', bullets(isReview ? [...WIZARD, 'plan.prompt.review.ask'] : WIZARD)),
    section('plan.prompt.noInvent.title', say('plan.prompt.noInvent.body')),
    section('plan.prompt.cannot.title', bullets(CANNOT)),
    say('plan.prompt.schemaLead'),
    PLAN_SCHEMA,
    // It speaks of two fields that the schema has just shown.
    say('plan.prompt.stepMinutes'),
    ...(isReview
      ? [section('plan.prompt.review.title', bullets(REVISION)), say('plan.prompt.review.historyLead'), PLAN_HISTORY]
      : []),
    say('plan.prompt.next'),
  ].join('\n\n');
}
