import { addDays, type Day, today } from '../../shared/days';
import { type Counted, type PastApart, rowsOf, saysSomething, skyOf } from '../../shared/past';
import { type Json, own, record, texts } from '../../shared/read';
import { readPastDay } from '../../shared/readTasks';
import { sameValue } from '../../shared/same';
import { withoutTakenBack } from '../../shared/sky/day';
import { readSkyDay } from '../../shared/sky/read';
import type { SkyDay } from '../../shared/sky/sky';
import { readTakenBack } from '../../shared/sky/takenBack';
import { type Dated, parseSnapshot, readSnapshot, type SyncSnapshot } from '../../shared/snapshot';
import type { DayDocuments } from '../day/day';
import type { History, PastDay } from '../day/history';
import type { Ledger } from '../day/ledger';
import type { Progression } from '../progression/progression';
import type { Settings } from '../settings';
import type { Skies } from '../sky/skies';
import type { DataScope } from '../storage/scope';
import { sameCounted, withForeign } from './counted';

export interface PastParts {
  history: Pick<History, 'days'>;
  progression: Pick<Progression, 'getRaw'>;
  countedTime: DayDocuments['countedTime'];
  skies: Pick<Skies, 'list' | 'deletedMomentIds'>;
  ledger: Pick<Ledger, 'load'>;
  settings: Pick<Settings, 'readTz'>;
  scope: Pick<DataScope, 'onScopeChange'>;
}

/** The JSON of each day, by its date. Where another client has sent a day in parts, these follow each other. */
type Texts = ReadonlyMap<Day, string>;
const partsIn = (text = ''): Dated[] => JSON.parse(`[${text}]`);

/** The account's documents, as the service has them. */
interface Served {
  version: number;
  text: string | null;
  /** Without the past. */
  snapshot: SyncSnapshot;
  history: Texts;
  gallery: Texts;
}

function takeApart(snapshot: SyncSnapshot): Omit<Served, 'version' | 'text'> {
  function textsOf(days: readonly Dated[]): Texts {
    const texts = new Map<Day, string>();
    for (const day of days) {
      const before = texts.get(day.date);
      texts.set(day.date, (before ? `${before},` : '') + JSON.stringify(day));
    }
    return texts;
  }
  return {
    snapshot: { ...snapshot, history: [], gallery: [] },
    history: textsOf(snapshot.history.filter(saysSomething)),
    gallery: textsOf(snapshot.gallery),
  };
}

function wholeText({ snapshot, history, gallery }: ReturnType<typeof takeApart>): string {
  const listOf = (all: Texts, dates: Day[]) => `[${dates.map((date) => all.get(date)).join()}]`;
  const past: Record<string, string> = {
    history: listOf(history, [...history.keys()].sort().reverse()),
    gallery: listOf(gallery, [...gallery.keys()].sort()),
  };
  const fields = Object.entries(snapshot).flatMap(([name, value]) => {
    const text = own(past, name) ?? JSON.stringify(value);
    return text === undefined ? [] : `${JSON.stringify(name)}:${text}`;
  });
  return `{${fields.join()}}`;
}

const sameDay = (mine: PastDay, { date, ...theirs }: Json): boolean => sameValue(mine, readPastDay(theirs));
const sameSky = (mine: SkyDay, theirs: Json): boolean =>
  sameValue(skyOf({ ...mine }), skyOf({ ...(readSkyDay(theirs) ?? theirs) }));

const hasAny = ({ tasks }: PastDay, ids: ReadonlySet<unknown>): boolean =>
  tasks.some(({ id, chunks }) => ids.has(id) || chunks.some((step) => ids.has(step.id)));

/**
 * Keeps what the service has of the past. Pages get and send only the days in which this device differs from it, so that no
 * edit costs more for the years that its user has behind them. Growth and counted time they don't send at all: the core has
 * merged those itself.
 */
export function createPast({ history, progression, countedTime, skies, ledger, settings, scope }: PastParts) {
  let served: Served | null = null;
  scope.onScopeChange(() => {
    served = null;
  });
  /** By a day of this device, the service's text that says the same. */
  const alike = new WeakMap<object, string>();

  function isAlike<D extends object>(
    mine: D | undefined,
    text: string | undefined,
    same: (mine: D, theirs: Json) => boolean,
  ): boolean {
    if (!mine || !text) return !mine && !text;
    if (alike.get(mine) !== text) {
      const [theirs = {}, ...more] = partsIn(text);
      if (more.length === 0 && same(mine, theirs)) alike.set(mine, text);
    }
    return alike.get(mine) === text;
  }

  /** The dates on which a merge may change something. `listed` are the tasks on the list here, and their days. */
  function datesApart(
    there: Served,
    days: ReadonlyMap<Day, PastDay>,
    nights: ReadonlyMap<Day, SkyDay>,
    listed: readonly string[],
  ) {
    const { tasks, growth, deletedChunkIds, deletedGalleryDates, deletedMomentIds } = there.snapshot;
    // Tasks that are on a list although their day is over go into that day.
    const listedFor = new Set([...listed, record(growth).graceDay, ...tasks.map(({ plannedFor }) => plannedFor)]);
    const deleted = new Set(deletedGalleryDates);
    const takenBack = readTakenBack([...deletedMomentIds, ...skies.deletedMomentIds()]);
    const stays = (sky: SkyDay) => !deleted.has(sky.date) && withoutTakenBack(sky, takenBack) === sky;
    // Where these are not over, their tasks may be on the list.
    const yesterday = addDays(today(settings.readTz()), -1);

    const all = new Set([days, nights, there.history, there.gallery].flatMap((dates) => [...dates.keys()]));
    const apart = new Set(
      [...all].filter((date) => {
        const night = nights.get(date);
        return (
          date >= yesterday ||
          listedFor.has(date) ||
          !isAlike(days.get(date), there.history.get(date), sameDay) ||
          !isAlike(night, there.gallery.get(date), sameSky) ||
          !(night === undefined || stays(night))
        );
      }),
    );

    // A task has one place, and a step that was deleted has none.
    const moving = [...apart].flatMap((date) => [days.get(date), ...partsIn(there.history.get(date))]);
    // Those of early versions have no id.
    const named = texts([...tasks, ...moving.flatMap((day) => rowsOf(day?.tasks))].map(({ id }) => id));
    const { tasks: deletedTasks, chunks: deletedSteps } = ledger.load();
    const elsewhere = new Set([...listed, ...named, ...deletedTasks, ...deletedSteps, ...deletedChunkIds]);
    for (const [date, day] of days) if (hasAny(day, elsewhere)) apart.add(date);
    return [...apart];
  }

  /** What the service gets next: this device has merged what is there. */
  const countedOn = ({ snapshot }: Served): Counted =>
    withForeign({ growth: progression.getRaw() as unknown as Json, ...countedTime() }, snapshot);

  return {
    /** Hears what the service has, and answers it without the past. */
    take(version: number, text: string | null): string | null {
      // Mostly there is no news.
      if (served && served.text === text) served = { ...served, version };
      else {
        const snapshot = text === null ? readSnapshot({ v: 2 }) : parseSnapshot(text);
        served = snapshot ? { ...takeApart(snapshot), version, text } : null;
      }
      // What becomes of one that cannot be read is for the page to say.
      return text && served ? JSON.stringify(served.snapshot) : text;
    },

    /** Null when the service's documents, as they were last heard of, are of another version. */
    compare(version: number, listed: readonly string[]): PastApart | null {
      if (served?.version !== version) return null;
      const { history: theirDays, gallery: theirNights } = served;
      const days = history.days();
      const nights = new Map(skies.list().map((sky) => [sky.date, sky]));
      const dates = datesApart(served, days, nights, listed);
      const mine = (all: ReadonlyMap<Day, object>) =>
        dates.flatMap((date) => (all.has(date) ? { ...all.get(date), date } : []));
      const theirs = (all: Texts) => dates.flatMap((date) => partsIn(all.get(date)));
      return {
        dates,
        here: { history: mine(days), gallery: mine(nights) },
        there: {
          history: theirs(theirDays),
          gallery: theirs(theirNights),
          growth: { graceDay: record(served.snapshot.growth).graceDay },
          tagTime: {},
          projectTime: {},
        },
        countsDiffer: !sameCounted(countedOn(served), served.snapshot),
      };
    },

    /**
     * The whole text of documents in which a page has joined the days of these dates, with the function to call once the
     * service has it. Null when what the service has of the others is not known under this version.
     */
    complete(version: number, payload: string, dates: readonly Day[]) {
      const joined = parseSnapshot(payload);
      const before = served;
      if (before?.version !== version || !joined) return null;
      const { growth, ...times } = countedOn(before);
      const { graceDay } = record(joined.growth);
      const next = takeApart({ ...joined, growth: { ...growth, graceDay }, ...times });
      const seen = new Set(dates);
      // A day that the page has not seen would be lost.
      if ([...next.history.keys()].some((date) => !seen.has(date) && before.history.has(date))) return null;
      const withOthers = (changed: Texts, all: Texts): Texts => {
        const whole = new Map(all);
        for (const date of dates) whole.delete(date);
        for (const [date, text] of changed) whole.set(date, text);
        return whole;
      };
      next.history = withOthers(next.history, before.history);
      next.gallery = withOthers(next.gallery, before.gallery);
      const text = wholeText(next);
      return {
        text,
        landed(version: number): void {
          if (served === before) served = { ...next, version, text };
        },
      };
    },
  };
}
