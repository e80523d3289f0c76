import type { Api } from '../../../bridge/index';
import type { AccountView } from '../../../shared/account';
import type { Day } from '../../../shared/days';
import type { ProgressionView } from '../../../shared/progression/view';
import type { Json } from '../../../shared/read';
import type { Project, Tag } from '../../../shared/tags';
import type { Task } from '../../../shared/tasks';
import type { Template } from '../../../shared/templates';

/** The page that syncing works for. */
export interface Page<State extends SyncedState = SyncedState> {
  store: PageStore<State>;
  core: Core;
  settings: readonly TravellingSetting<State>[];
  /** Turns the list to today and reads what has not been read; fails while some of it cannot be. */
  prepare(): Promise<void>;
  hasRead(list: SyncedList): boolean;
  /** Has the core save these lists as the store has them now, and all that is still to be saved. */
  save(lists: readonly SyncedList[]): void;
  /** Runs as soon as nothing is still to be saved. */
  afterSaves(run: () => void): void;
  /** Takes over settings of another device, by the names that they travel under. */
  adopt(settings: Json): void;
  /** The same of what the user likes of the AI, which the core keeps. */
  adoptAi(preferences: Json): Promise<void>;
  /** The core has merged what another device has grown. */
  readGrowth(): Promise<void>;
  /** The past days of this device are others now. */
  pastChanged(): void;
  /** Answers the function to call once the service has been asked, whatever came of it: today's list waits for that. */
  awaitToday(): () => void;
  refreshAccount(): Promise<void>;
  /** The service has answered to this account: it is synced from here on. */
  turnOn(): void;
  /** The account's documents, as the service has them, are here now. */
  joined(): void;
  /** The service refuses those of this device, and may go on to, or it does no longer. */
  noteRefused(isRefused: boolean): void;
  /** The account's documents were deleted on the service; `at` is when, as the service says it. */
  purge: {
    isAnswered(at: unknown): boolean;
    answer(at: unknown): void;
    ask(prompt: SyncPurgedPrompt): void;
  };
}

export interface SyncOutcome {
  /** Nothing has failed, here, there or on the way. */
  ok: boolean;
  /** The service had documents, and they are here now. */
  merged: boolean;
}

/** The user has to say what becomes of this device's data. Each answer takes the prompt away before its work. */
export interface SyncPurgedPrompt {
  version: number;
  /** This device's data becomes the account's. */
  syncPurgeUploadFresh(): void;
  /** This device's lists go too. */
  syncPurgeWipe(): void;
}

export type SyncedList = 'tasks' | 'templates' | 'tags' | 'projects';

/** The part of the store that syncing reads and writes. */
export interface SyncedState {
  tasks: readonly Task[];
  templates: readonly Template[];
  tags: readonly Tag[];
  projects: readonly Project[];
  /** The task or step that a focus is credited to. */
  activeId: string | null;
  /** The day that the tasks belong to. */
  currentDay: Day | null;
  /** The user's time zone. */
  tz: string;
  progression: ProgressionView | null;
  account: AccountView | null;
  syncOn: boolean;
}

interface PageStore<State> {
  getState(): State;
  setState(change: Partial<SyncedState>): void;
}

/** A setting that follows the user to every device. */
export interface TravellingSetting<State> {
  /** In the ledger, and in the snapshot. */
  name: string;
  of(state: State): unknown;
  /** Where it lies in the snapshot, unless that is among the settings. */
  apart?: boolean;
  /** The code that changes it says so, since it also changes by itself. */
  unwatched?: boolean;
}

export type Core = Pick<
  Api,
  | 'ai'
  | 'constellation'
  | 'history'
  | 'progression'
  | 'projects'
  | 'sync'
  | 'syncPending'
  | 'tags'
  | 'tasks'
  | 'templates'
>;
