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
   * changes nothing. Undefined when the change is refused, as it is to pages while a change of user settles. The change runs
   * again, as of the same instant, when the document could not be read before.
   */
  grow<T>(change: (growth: Growth) => T, hooks?: Hooks): T | undefined;
  /** False while the document cannot be read: it seems to be that of somebody new. */
  isFound(): boolean;
  /** The document could not be read until now; what has changed meanwhile is in it. */
  onFound(listener: () => void): () => void;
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

  /** Changes that the listeners are still to hear of. */
  const untold: GrowthNews[] = [];
  function tellAll(): void {
    for (let news = untold.shift(); news; news = untold.shift()) tell(news);
  }
  file.onFound(tellAll);

  /** Changes what differs; false when it did not come into force. */
  function save(edit: (stored: ProgressionDocument, isOwn: boolean) => ProgressionDocument): boolean {
    let next: ProgressionDocument | undefined;
    file.change((stored, isOwn) => {
      next = edit(stored, isOwn);
      const fields = Object.keys(next) as (keyof ProgressionDocument)[];
      if (fields.every((field) => next?.[field] === stored[field])) next = stored;
      return next;
    });
    // A disk that fails leaves the change in force for this run.
    return file.read() === next;
  }

  function load(at: Instant): ProgressionDocument {
    let document = file.read();
    if (!isWelcome(document)) save((stored) => (document = welcome(stored, at)));
    return document;
  }

  return {
    look(at) {
      const now = instant();
      return at(load(now), now);
    },
    grow(change, { badges = false, streak = false, saved } = {}) {
      const now = instant();
      const others = untold.length;
      let result: ReturnType<typeof change> | undefined;
      const isInForce = save((stored, isOwn) => {
        const growth = beginGrowth(welcome(stored, now), now);
        const extendStreak = streak ? watchStreak(growth) : undefined;
        result = change(growth);
        if (badges) reconcileAchievements(growth);
        // The focus counts, whatever becomes of its celebration.
        if (extendStreak) attempt(extendStreak);
        // What looks new on a stand-in may be old: the news is that of the user's own document.
        if (isOwn) untold.push(...growth.news);
        return growth.document;
      });
      if (!isInForce) {
        untold.length = others;
        return undefined;
      }
      saved?.();
      // After the save, so that a listener may change progression in its turn.
      tellAll();
      return result;
    },
    isFound: file.isFound,
    onFound: file.onFound,
  };
}

const isWelcome = ({ achievementsBackfilled, freezeGranted }: ProgressionDocument): boolean =>
  achievementsBackfilled && freezeGranted;

/** Gives every document once the badges that its user has earned before there were any, and two freezes. */
function welcome(stored: ProgressionDocument, at: Instant): ProgressionDocument {
  if (isWelcome(stored)) return stored;
  const growth = beginGrowth(stored, at);
  const { document } = growth;
  if (!document.achievementsBackfilled) unlockSilently(growth);
  document.achievementsBackfilled = true;
  if (!document.freezeGranted) document.freezeBankSeconds = Math.max(document.freezeBankSeconds, FREEZE_PAIR_SECONDS);
  document.freezeGranted = true;
  return document;
}
