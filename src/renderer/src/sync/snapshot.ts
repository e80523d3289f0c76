import { accountIdentity } from '../../../shared/account';
import { AI_SYNC_KEYS } from '../../../shared/ai/settings';
import type { Day } from '../../../shared/days';
import type { Past } from '../../../shared/past';
import type { EditKind, PendingKind, SyncPending } from '../../../shared/pending';
import { type Json, listOf, record } from '../../../shared/read';
import { readTask } from '../../../shared/readTasks';
import { readTemplate } from '../../../shared/readTemplates';
import { sameValue } from '../../../shared/same';
import type { SkyDay } from '../../../shared/sky/sky';
import type { Dated, Named, SyncSnapshot } from '../../../shared/snapshot';
import { readProject, readTag, withDefaultProject } from '../../../shared/tags';
import type { HistoryDay } from '../../../shared/tasks';
import { awake } from '../../../shared/templates';
import { samePast, sameSkies } from './compare';
import type { Page, SyncedList, SyncedState } from './contract';
import { type EditLedger, ORDER_KEY } from './ledger';
import { AI_IN_SETTINGS } from './merge';
import { mergeHistory } from './mergeHistory';
import { notAnEdit } from './notAnEdit';
import { activeIn } from './oneOfEach';
import { agreeOnPlaces, type Side, withToday } from './places';

/** Whose documents these are; empty for a guest's. */
const ownerOf = ({ account }: Pick<SyncedState, 'account'>): string =>
  account?.signedIn ? accountIdentity(account.email, account.id) : '';

const pick = (of: object, names: readonly string[]): Json =>
  Object.fromEntries(names.map((name) => [name, record(of)[name]]));

/**
 * All that this device has, but the past and what is counted. Edits made while the core answers may be in it or not: they
 * count as later ones.
 */
export async function buildSnapshot<State extends SyncedState>(
  page: Pick<Page<State>, 'core' | 'settings' | 'store'>,
): Promise<Omit<SyncSnapshot, keyof Past>> {
  const { core } = page;
  const state = page.store.getState();
  const [deletedGalleryDates, deletedMomentIds, aiSettings, pending, paused] = await Promise.all([
    core.constellation.deletedDates(),
    core.constellation.deletedMomentIds(),
    core.ai.getSettings(),
    core.syncPending.get(),
    core.templates.paused(),
  ]);
  const resting = new Set(paused);
  const settings = page.settings.filter(({ apart }) => !apart).map(({ name, of }) => [name, of(state)]);
  const apart = (name: string) => page.settings.find((setting) => setting.name === name)?.of(state) as Json;
  const named = (list: unknown) => list as readonly Named[];
  return {
    v: 2,
    owner: ownerOf(state),
    minimalist: { desktop: apart('minimalist') },
    settings: {
      ...Object.fromEntries(settings),
      ...pick(aiSettings, AI_IN_SETTINGS),
    },
    customization: apart('customization'),
    // The day of the lists: the core may have turned them meanwhile.
    growth: { graceDay: state.currentDay },
    tasks: named(state.tasks),
    // No other device would know that they come back.
    templates: named(state.templates.map((template) => awake(template, resting))),
    tags: named(state.tags),
    projects: named(state.projects),
    ai: pick(aiSettings, AI_SYNC_KEYS),
    deletedTaskIds: pending.tasks,
    deletedChunkIds: pending.chunks,
    deletedTagIds: pending.tags,
    deletedProjectIds: pending.projects,
    deletedTemplateIds: pending.templates,
    deletedGalleryDates,
    deletedMomentIds,
  };
}

/** The deletions that the snapshot tells of, as the ledger knows them. */
export const deletedIn = (snapshot: SyncSnapshot): Record<PendingKind, readonly string[]> => ({
  tasks: snapshot.deletedTaskIds,
  chunks: snapshot.deletedChunkIds,
  tags: snapshot.deletedTagIds,
  projects: snapshot.deletedProjectIds,
  templates: snapshot.deletedTemplateIds,
});

/** How a list from elsewhere becomes one that the page can rely on. */
const READ: { [List in SyncedList]: (sent: unknown) => SyncedState[List] } = {
  tasks: listOf(readTask),
  templates: listOf(readTemplate),
  tags: listOf(readTag),
  projects: (sent) => withDefaultProject(listOf(readProject)(sent)),
};

interface Late {
  isLate(id: string): boolean;
  /** The order here counts, not that of the merge. */
  keepsOrder: boolean;
}

/**
 * The merged list with the user's edits since the merge began: changed and new entries as they are here, and without
 * those that are gone. An entry that is as it was stays the same object, so that only what changed is drawn anew.
 */
function keepLateEdits<Entry extends { readonly id: string }>(
  merged: readonly Entry[],
  current: readonly Entry[],
  { isLate, keepsOrder }: Late,
): readonly Entry[] {
  const here = new Map(current.map((entry) => [entry.id, entry]));
  const there = new Map(merged.map((entry) => [entry.id, entry]));
  const ids = new Set(keepsOrder ? [...here.keys(), ...there.keys()] : [...there.keys(), ...here.keys()]);
  const all = [...ids].flatMap((id) => {
    const mine = here.get(id);
    const entry = isLate(id) ? mine : there.get(id);
    return (mine && sameValue(mine, entry) ? mine : entry) ?? [];
  });
  return all.length === current.length && all.every((entry, at) => entry === current[at]) ? current : all;
}

interface Applying {
  /** This device's documents when the merge began, with the last edit that is in it. */
  local: SyncSnapshot;
  /** The days of the past that are among them. */
  dates: readonly Day[];
  builtAt: number;
  merged: SyncSnapshot;
  ledger: EditLedger;
  /** Fails when the user has changed while the core answered. */
  live<T>(answer: Promise<T>): Promise<T>;
}

/** Puts the merged documents into the place of those here. */
export async function applySnapshot<State extends SyncedState>(page: Page<State>, since: Applying): Promise<void> {
  const { tasks, currentDay } = page.store.getState();
  const applying = { ...since, merged: withToday(since.merged, tasks, currentDay) };
  applyLists(page, applying);
  await retireTemplates(page, applying);
  applySettings(page, applying);
  await applyAi(page, applying);
  await applyHistory(page, applying);
  await applySkies(page, applying);
}

type Isolated = Pick<Applying, 'ledger' | 'builtAt'>;
const isLate = ({ ledger, builtAt }: Isolated, kind: EditKind, key: string): boolean =>
  ledger.seqOf(kind, key) > builtAt;

function applyLists<State extends SyncedState>({ store, save }: Page<State>, { merged, ...since }: Applying): void {
  const state: SyncedState = store.getState();
  const changed: Partial<SyncedState> = {};
  function take<List extends SyncedList>(list: List): void {
    const late = {
      isLate: (id: string) => isLate(since, list, id),
      keepsOrder: list === 'tasks' || isLate(since, list, ORDER_KEY),
    };
    const next = keepLateEdits<{ id: string }>(READ[list](merged[list]), state[list], late) as SyncedState[List];
    if (next !== state[list]) changed[list] = next;
  }
  const lists = ['tasks', 'templates', 'tags', 'projects'] as const;
  lists.forEach(take);
  if (changed.tasks) changed.activeId = activeIn(changed.tasks, state);
  notAnEdit(() => store.setState(changed));
  save(lists.filter((list) => changed[list]));
}

/** A template that another device has archived stays so when a leave on this one is over. */
async function retireTemplates<State extends SyncedState>(
  { core }: Page<State>,
  { local, merged, live }: Applying,
): Promise<void> {
  const inUse = new Set(local.templates.flatMap(({ id, archived }) => (archived ? [] : id)));
  const retired = merged.templates.flatMap(({ id, archived }) => (archived && inUse.has(id) ? id : []));
  if (retired.length > 0) await live(core.templates.retire(retired));
}

function applySettings<State extends SyncedState>(page: Page<State>, { merged, ...since }: Applying): void {
  const state = page.store.getState();
  const sent: Json = { ...merged.settings, minimalist: merged.minimalist?.desktop };
  const changed = page.settings.filter(
    ({ name, of }) => sent[name] !== undefined && !isLate(since, 'settings', name) && !sameValue(sent[name], of(state)),
  );
  const { petNameModeratedAt } = sent;
  notAnEdit(() =>
    page.adopt({ ...Object.fromEntries(changed.map(({ name }) => [name, sent[name]])), petNameModeratedAt }),
  );
}

async function applyAi<State extends SyncedState>(page: Page<State>, applying: Applying): Promise<void> {
  const { local, merged, live } = applying;
  const changed = AI_SYNC_KEYS.filter(
    (name) =>
      merged.ai?.[name] !== undefined &&
      !isLate(applying, 'ai', name) &&
      !sameValue(merged.ai[name], record(local.ai)[name]),
  );
  if (changed.length > 0) await live(page.adoptAi(pick(record(merged.ai), changed)));
}

/** Waits until an answer holds every edit that was made by then. */
async function upToDate<T>({ ledger, live }: Applying, ask: () => Promise<T>): Promise<T> {
  for (;;) {
    const { seq } = ledger;
    const answer = await live(ask());
    if (ledger.seq === seq) return answer;
  }
}

async function applyHistory<State extends SyncedState>(
  { core, pastChanged }: Page<State>,
  applying: Applying,
): Promise<void> {
  const { local, dates, merged, ledger, live } = applying;
  if (samePast(local.history, merged.history)) return;
  // Items that the user has deleted since the merge began are gone from there too.
  const [history, { tasks, chunks }] = await upToDate(applying, () =>
    Promise.all([core.history.listToMerge(dates), core.syncPending.get()]),
  );
  const now = { ...local, history: history as unknown as readonly Dated[], tasks: [], deletedTaskIds: tasks };
  const [mine, theirs] = agreeOnPlaces<Side>(now, merged, ledger);
  const days = mergeHistory(mine, theirs, ledger, new Set([...chunks, ...merged.deletedChunkIds]));
  await live(core.history.replaceAll(days as unknown as HistoryDay[], dates));
  pastChanged();
}

async function applySkies<State extends SyncedState>({ core }: Page<State>, applying: Applying): Promise<void> {
  const { local, merged, live } = applying;
  if (sameSkies(local, merged)) return;
  const { gallery, deletedGalleryDates, deletedMomentIds } = merged;
  // An edit that is on its way is noted once the core has answered it.
  await upToDate(applying, core.constellation.deletedDates);
  const days = gallery.filter(({ date }) => !isLate(applying, 'gallery', date));
  await live(core.constellation.replaceAll(days as unknown as SkyDay[], deletedGalleryDates, deletedMomentIds));
}

/**
 * The user wants none of this device's lists any more. Growth, skies and settings stay. Answers the deletions that nobody has
 * to hear of now.
 */
export async function wipeLists<State extends SyncedState>({
  core,
  store,
  save,
  pastChanged,
}: Page<State>): Promise<SyncPending> {
  notAnEdit(() => store.setState({ tasks: [], templates: [], tags: [], projects: withDefaultProject([]) }));
  save(['tasks', 'templates', 'tags', 'projects']);
  // Days that nobody has read here would stay.
  await core.history.listToMerge();
  await core.history.replaceAll([]);
  pastChanged();
  return core.syncPending.get();
}
