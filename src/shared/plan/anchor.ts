import type { PlanDraft, PlanIntent } from './draft';
import { type PlanKind, PREVIEW_TABS } from './format';
import type { PlanIssue } from './read';

/** Brings what a later check finds to the rows that it speaks of. */

/** The path of an issue that names a row. */
const ISSUE_AT = /^(projects|tags|recurring)\[(\d+)\]/;

/** For each kind, which intent stands at a place of a document. */
export type PlanKeys = Record<PlanKind, readonly (string | undefined)[]>;

/** The rows of the document that was read. */
export function arrivedKeys(draft: PlanDraft): PlanKeys {
  const keysOf = (intents: readonly PlanIntent[]) => {
    const keys: (string | undefined)[] = [];
    for (const { key, docIndex } of intents) if (docIndex !== undefined) keys[docIndex] = key;
    return keys;
  };
  return {
    projects: keysOf(draft.projects),
    tags: keysOf(draft.tags),
    recurring: keysOf(draft.recurring),
  };
}

/** `loose` are the issues that belong to no row of the draft. */
export function anchorIssues(
  draft: PlanDraft,
  issues: readonly PlanIssue[],
  keys: PlanKeys,
): { draft: PlanDraft; loose: PlanIssue[] } {
  const found = new Map<PlanIntent, PlanIssue[]>();
  const intents = Object.fromEntries(
    PREVIEW_TABS.map((kind) => [kind, new Map<string, PlanIntent>(draft[kind].map((one) => [one.key, one]))]),
  );
  const loose = issues.filter((issue) => {
    const [, kind = '', at] = ISSUE_AT.exec(issue.path) ?? [];
    const intent = intents[kind]?.get(keys[kind as PlanKind][Number(at)] ?? '');
    if (intent) found.set(intent, [...(found.get(intent) ?? []), issue]);
    return !intent;
  });
  if (found.size === 0) return { draft, loose };
  const marked = <Intent extends PlanIntent>(intent: Intent): Intent => {
    const said = new Set(intent.problems.map(({ message }) => message));
    const more = (found.get(intent) ?? []).filter(({ message }) => !said.has(message));
    return more.length > 0 ? { ...intent, problems: [...intent.problems, ...more] } : intent;
  };
  return {
    draft: {
      ...draft,
      projects: draft.projects.map(marked),
      tags: draft.tags.map(marked),
      recurring: draft.recurring.map(marked),
    },
    loose,
  };
}
