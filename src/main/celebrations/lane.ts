import { constellation } from '../../bridge/constellation';
import type { EventArgs, Operation } from '../../bridge/operation';
import { progression } from '../../bridge/progression';
import type { Day } from '../../shared/days';
import type { StreakMoment } from '../../shared/progression/view';
import { isRecord, texts } from '../../shared/read';
import type { ShellPage } from '../../shell/contract';
import type { Document } from '../storage/document';
import type { ScopeKey } from '../storage/scope';

/**
 * Keeps what there is to celebrate until a page can play it, each for the user whose it is:
 *
 *     held ── a part of the page listens ──▶ handed to the page ── played ──▶ done
 *       ▲                                           │
 *       └── that part goes, or the page does ───────┘
 *
 * An extended streak is done as soon as it is handed over: the page asks for the streak itself. All else also waits for
 * the next run: minimalist mode may hold it back for days.
 */
export interface CelebrationLane {
  unlocked(achievements: readonly unknown[]): void;
  discovered(date: Day): void;
  streakExtended(moment: StreakMoment): void;

  /** A part of the page listens from now on; `document` tells one life of the page from the next. */
  attach(page: number, document: string, host: string, channels: readonly unknown[]): void;
  detach(page: number, document: string, host: string): void;
  played(page: number, document: string, key: string): void;

  pageGone(page: number): void;
  /** The data of one user now belongs to another. */
  adopt(from: ScopeKey, into: ScopeKey): void;
  /** Hands over what can be, after a change that the lane does not see. */
  flush(): void;
}

interface LaneEvent {
  readonly channel: string;
  readonly payload: unknown;
  /** Tells the same celebration when it is raised again. */
  readonly key: string;
  readonly scope: ScopeKey;
  /** The order in which they were raised. */
  readonly seq: number;
}

interface LanePage {
  readonly document: string;
  readonly hosts: Map<string, readonly unknown[]>;
  handed: LaneEvent[];
}

interface Parts {
  /** The page that can be told now, if any. */
  target(): ShellPage | undefined;
  currentScope(): ScopeKey;
  /** The keys of what the user of now has not seen, the latest last. */
  unseen: Pick<Document<readonly string[]>, 'read' | 'change'>;
}

const STREAK = progression.onStreakExtended.channel;
/** After months, nobody wants to sit through all of it: the hall and the gallery have what is older. */
const MOST_UNSEEN = 20;

export function createCelebrationLane({ target, currentScope, unseen }: Parts): CelebrationLane {
  const pages = new Map<number, LanePage>();
  let held: LaneEvent[] = [];
  let raised = 0;

  const listens = ({ hosts }: LanePage, channel: string): boolean =>
    [...hosts.values()].some((channels) => channels.includes(channel));

  const of =
    (key: string, scope = currentScope()) =>
    (event: LaneEvent): boolean =>
      event.key === key && event.scope === scope;

  function isKnown(key: string): boolean {
    return [...held, ...[...pages.values()].flatMap(({ handed }) => handed)].some(of(key));
  }

  function raise<O extends Operation<'event'>>({ channel }: O, key: string, ...[payload]: EventArgs<O>): void {
    raised += 1;
    held.push({ channel, payload, key, scope: currentScope(), seq: raised });
    flush();
  }

  function flush(): void {
    const page = target();
    const known = page && pages.get(page.id);
    if (!known) return;
    const scope = currentScope();
    held = held.filter((event) => {
      const { channel, payload } = event;
      if (event.scope !== scope || !listens(known, channel) || !page.send(channel, payload)) return true;
      if (channel !== STREAK) known.handed.push(event);
      return false;
    });
  }

  const noteUnseen = (key: string) =>
    unseen.change((keys) => (keys.includes(key) ? keys : [...keys, key].slice(-MOST_UNSEEN)), 'owner');
  const noteSeen = (key: string) =>
    unseen.change((keys) => (keys.includes(key) ? keys.filter((other) => other !== key) : keys), 'owner');

  function takeBack(events: readonly LaneEvent[]): void {
    held = [...held, ...events].sort((one, other) => one.seq - other.seq);
  }

  /** `a:` and a badge, or `d:` and the day of a sky. */
  function earned(key: string): void {
    if (isKnown(key)) return;
    noteUnseen(key);
    const what = key.slice(2);
    if (key.startsWith('a:')) raise(progression.onAchievementUnlocked, key, [what]);
    else raise(constellation.onDiscovered, key, what);
  }

  return {
    unlocked(achievements) {
      for (const id of texts(achievements)) earned(`a:${id}`);
    },
    discovered: (date) => earned(`d:${date}`),
    streakExtended(moment) {
      const scope = currentScope();
      held = held.filter((event) => event.channel !== STREAK || event.scope !== scope);
      raise(progression.onStreakExtended, `s:${moment.date}`, moment);
    },

    attach(id, document, host, channels) {
      let page = pages.get(id);
      if (page?.document !== document) {
        takeBack(page?.handed ?? []);
        page = { document, hosts: new Map(), handed: [] };
        pages.set(id, page);
      }
      page.hosts.set(host, channels);
      // Those of an earlier run are not known yet.
      unseen.read().forEach(earned);
      flush();
    },
    detach(id, document, host) {
      const page = pages.get(id);
      if (page?.document !== document || !page.hosts.delete(host)) return;
      takeBack(page.handed.filter(({ channel }) => !listens(page, channel)));
      page.handed = page.handed.filter(({ channel }) => listens(page, channel));
      flush();
    },
    played(id, document, key) {
      const page = pages.get(id);
      const handed = page?.document === document ? page.handed : [];
      // Two users may have earned the same badge.
      const event = handed.find(of(key)) ?? handed.find((event) => event.key === key);
      if (page && event) page.handed = handed.filter((other) => other !== event);
      // The page may show what it learnt of otherwise before it was told.
      else held = held.filter((event) => event.channel === STREAK || !of(key)(event));
      if (!event || event.scope === currentScope()) noteSeen(key);
    },

    pageGone(id) {
      const page = pages.get(id);
      pages.delete(id);
      takeBack(page?.handed ?? []);
      flush();
    },
    adopt(from, into) {
      const move = (event: LaneEvent): LaneEvent => {
        if (event.scope !== from) return event;
        const { payload } = event;
        // A streak says itself whose it is.
        return { ...event, scope: into, payload: isRecord(payload) ? { ...payload, scope: into } : payload };
      };
      held = held.map(move);
      for (const page of pages.values()) page.handed = page.handed.map(move);
      flush();
    },
    flush,
  };
}
