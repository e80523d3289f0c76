import type { Document, OpenDocument } from '../storage/document';
import { attempt } from '../storage/files';
import { reconcileAchievements, unlockSilently } from './achievements/reconcile';
import type { ProgressionDocument } from './document';
import { FREEZE_PAIR_SECONDS } from './freezes';
import { beginGrowth, type Growth, type GrowthNews, type Instant } from './growth';
import { readDocument } from './seed';
import { watchStreak } from './watch';

/** Steps that complete a change before it is saved. */
export interface Hooks {
  /** Badges that it earns or loses. */
  badges?: boolean;
  /** The streak that it may extend: for every credit of focus. */
  streak?: boolean;
  /** Called as soon as the change is saved, before anybody is told of it. */
  saved?(): void;
}

export interface ProgressionStore {
  /** Answers from the document in force, without a change. */
  look<T>(at: (document: ProgressionDocument, instant: Instant) => T): T;
  /**
   * The one way to change progression: loads, runs the change, reconciles, saves and then tells. A change that throws
   * changes nothing. Undefined when the change is refused, as it is to pages while a change of user settles.
   */
  grow<T>(change: (growth: Growth) => T, hooks?: Hooks): T | undefined;
}

interface Parts {
  openDocument: OpenDocument;
  instant(): Instant;
  tell(news: GrowthNews): void;
}

export function createProgressionStore({ openDocument, instant, tell }: Parts): ProgressionStore {
  const file: Document<ProgressionDocument> = openDocument({
    file: 'tovrin-progression.json',
    scoped: true,
    empty: () => readDocument({}),
    clean: readDocument,
  });

  /** Saves what differs; false when it did not come into force. */
  function save(before: ProgressionDocument, next: ProgressionDocument): boolean {
    const fields = Object.keys(next) as (keyof ProgressionDocument)[];
    if (fields.every((field) => next[field] === before[field])) return true;
    // A disk that fails leaves the change in force for this run.
    file.write(next);
    return file.read() === next;
  }

  function load(at: Instant): ProgressionDocument {
    const stored = file.read();
    if (stored.achievementsBackfilled && stored.freezeGranted) return stored;
    const growth = beginGrowth(stored, at);
    welcome(growth);
    save(stored, growth.document);
    return growth.document;
  }

  return {
    look(at) {
      const now = instant();
      return at(load(now), now);
    },
    grow(change, { badges = false, streak = false, saved } = {}) {
      const now = instant();
      const before = load(now);
      const growth = beginGrowth(before, now);
      const extendStreak = streak ? watchStreak(growth) : undefined;
      const result = change(growth);
      if (badges) reconcileAchievements(growth);
      // The focus counts, whatever becomes of its celebration.
      if (extendStreak) attempt(extendStreak);
      if (!save(before, growth.document)) return undefined;
      saved?.();
      // After the save, so that a listener may change progression in its turn.
      for (const news of growth.news) tell(news);
      return result;
    },
  };
}

/** Gives every document once the badges that its user has earned before there were any, and two freezes. */
function welcome(growth: Growth): void {
  const { document } = growth;
  if (!document.achievementsBackfilled) unlockSilently(growth);
  document.achievementsBackfilled = true;
  if (!document.freezeGranted) document.freezeBankSeconds = Math.max(document.freezeBankSeconds, FREEZE_PAIR_SECONDS);
  document.freezeGranted = true;
}
